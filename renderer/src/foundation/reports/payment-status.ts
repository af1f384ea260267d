/*
 * Puts a stored payment status into words. The plain label depends on the status code and the
 * document type; the second function puts a label with the days overdue in its place where that
 * applies, and otherwise falls back on the first.
 */
import { isOverdue } from '@shared/transactions/overdue';
import { TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import { isBlank } from './cell-texts';

/** The word for a stored payment status; payments themselves are "used" where documents are "paid". */
export function paymentStatusLabel(txnType: unknown, status: unknown): string {
  if (isBlank(status)) return '';
  // Codes may come as texts, so "2" counts as 2, and a text such as "n/a" is shown unchanged.
  const code = Number(status);
  if (Number.isNaN(code)) return String(status);
  if (code === TxnPaymentStatusConstants.OVERDUE) return StringConstants.paymentStatusOverDue;
  return TxnPaymentStatusConstants.getPaymentStatusForUI(Number(txnType) || 0, code);
}

export function paymentStatusWithOverdue(
  row: object,
  overdueLabel?: (days: number) => string,
  typeField = 'txnType',
): string {
  const { paymentStatus, overdueDays, [typeField]: type } = row as Record<string, unknown>;
  const days = Number(overdueDays) || 0;
  // A blank status stays blank however many days have passed.
  return overdueLabel && !isBlank(paymentStatus) && isOverdue(paymentStatus, days > 0)
    ? overdueLabel(days)
    : paymentStatusLabel(type, paymentStatus);
}
