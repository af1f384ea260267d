import { dateKey } from '@renderer/foundation/dates/day-keys';
import { featureOn, useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { toNum } from '@shared/format/lenient-numbers';
import type { TxnListRow } from '@shared/ipc/operations/documents';
import { isOverdue, isPastDue, overdueEnabled } from '@shared/transactions/overdue';
import { TxnPaymentStatusConstants as Status } from '@shared/vocabulary/statuses';
import { useMemo } from 'react';

/** What the lists read of a row. Payments have an `amount` in place of the totals of a document. */
export type ListedTxn = Partial<TxnListRow> & { id: number; description?: string; amount?: number };

export interface TxnListSettings {
  billToBill: boolean;
  paymentTerms: boolean;
}

const txnListSettings = (): TxnListSettings => ({
  billToBill: featureOn('bill_to_bill_enabled'),
  paymentTerms: featureOn('payment_terms_enabled'),
});

/** The same object until one of the two switches changes. */
export function useTxnListSettings(): TxnListSettings {
  useSettingsSnapshot();
  const { billToBill, paymentTerms } = txnListSettings();
  return useMemo(() => ({ billToBill, paymentTerms }), [billToBill, paymentTerms]);
}

/** What is open now, after the payments that were linked to the document. */
export const openBalance = (row: ListedTxn): number => toNum(row.currentBalance ?? row.balanceAmount);

export function paymentStatusCode(row: ListedTxn): number {
  const stored = Number(row.paymentStatus);
  if (stored === Status.UNPAID || stored === Status.PARTIAL || stored === Status.PAID) return stored;
  return Status.getPaymentStatusBasedOnAmount(openBalance(row), toNum(row.totalAmount));
}

export function statusKey(code: number): 'PAID' | 'PARTIAL' | 'UNPAID' {
  if (code === Status.PAID) return 'PAID';
  return code === Status.PARTIAL ? 'PARTIAL' : 'UNPAID';
}

export const isListedOverdue = (row: ListedTxn, settings: TxnListSettings, today?: string): boolean =>
  overdueEnabled(settings) && isOverdue(row.paymentStatus, isPastDue(dateKey(row.dueDate), today));

export const STATUS_CODE: Readonly<Record<string, number>> = {
  unpaid: Status.UNPAID,
  partial: Status.PARTIAL,
  paid: Status.PAID,
};

/** An overdue row also passes as unpaid or partial. */
export function matchesStatus(row: ListedTxn, status: string, settings: TxnListSettings, today?: string): boolean {
  if (!status) return true;
  if (status === 'overdue') return isListedOverdue(row, settings, today);
  return paymentStatusCode(row) === STATUS_CODE[status];
}
