import { HISTORY_TYPES, isSaleOrPurchase } from '@renderer/foundation/transactions/row-types';
import type { PartyTxnRow } from '@shared/ipc/operations/parties';
import { dueDaysFrom } from '@shared/transactions/overdue';
import { TxnPaymentStatusConstants as Status } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { StringConstants } from '@shared/vocabulary/ui-strings';

const DAY = /^\d{4}-\d{2}-\d{2}/;

const SHOW_STATUS_FOR: readonly number[] = [
  ...HISTORY_TYPES.filter((type) => type !== Type.TXN_TYPE_EXPENSE),
  Type.TXN_TYPE_LINKED_CASHIN_OPENINGBALANCE,
  Type.TXN_TYPE_LINKED_CASHOUT_OPENINGBALANCE,
];

/** The due day of a sale or purchase that is still open; empty for every other row. */
export function partyTxnDueDate({ paymentTerms, txnTypeId, txnDueDate, txnPaymentStatus }: PartyTxnRow): string {
  const isDue = paymentTerms && isSaleOrPurchase(txnTypeId) && txnPaymentStatus !== Status.PAID;
  return (isDue && txnDueDate?.match(DAY)?.[0]) || '';
}

export const partyTxnStatusValue = (row: PartyTxnRow, today = new Date()): number | null =>
  dueDaysFrom(partyTxnDueDate(row), today) > 0 ? Status.OVERDUE : row.txnPaymentStatus;

/** Empty while payments are not linked to invoices: nobody knows then what is paid. */
export function partyTxnStatus(row: PartyTxnRow, today = new Date()): string {
  if (!row.billToBill) return '';
  const days = dueDaysFrom(partyTxnDueDate(row), today);
  if (days > 0) return `Overdue ${days} Days`;
  if (!SHOW_STATUS_FOR.includes(row.txnTypeId) || row.txnPaymentStatus === null) return '';
  return Status.getPaymentStatusForUI(row.txnTypeId, row.txnPaymentStatus);
}

export const partyTxnStatusOptions = (paymentTermsOn: boolean): { value: number; label: string }[] => [
  ...Status.getFilterOptions().map(({ value, label }) => ({ value, label })),
  ...(paymentTermsOn ? [{ value: Status.OVERDUE, label: StringConstants.paymentStatusOverDue }] : []),
];
