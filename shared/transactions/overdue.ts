import { type Day, daysSince, todayYmd } from '../format/days';
import { TxnPaymentStatusConstants as Status } from '../vocabulary/statuses';

/**
 * A document is late from the day after its due day, and overdue while it is also not paid. Whatever judges otherwise is
 * named here; the same for queries is `main/repositories/overdue-sql.ts`.
 */

/**
 * Lists and reports name nothing overdue otherwise: nobody knows then what is paid, or when it should be. The page of a
 * party wants more: payment terms that were turned on, not those that are on by default.
 */
export const overdueEnabled = (on: Record<'billToBill' | 'paymentTerms', boolean>): boolean =>
  on.billToBill && on.paymentTerms;

/** Whole days since the due day: 0 on the day itself and without one, below 0 before it. Ageing counts to a chosen day. */
export const dueDaysFrom = (dueDay: string | null, today?: Day): number => daysSince(dueDay, today) ?? 0;

/**
 * The same as days above 0, for long lists: counting them for each of 100,000 rows would be felt. Sums of money ask only
 * this, as an open balance is late whatever status its document bears.
 */
export const isPastDue = (dueDay: string, today = todayYmd()): boolean => dueDay !== '' && dueDay < today;

export const isStoredAsPaid = (paymentStatus: unknown): boolean => Number(paymentStatus) === Status.PAID;

export const isOverdue = (paymentStatus: unknown, isLate: boolean): boolean => isLate && !isStoredAsPaid(paymentStatus);

/**
 * An order is late as soon as its due day has begun: that is the day on which the goods are expected. Until somebody
 * chooses a day, it is the day of the order itself, which expects nothing.
 */
export const isOrderOverdue = (orderDay: string, dueDay: string, today = todayYmd()): boolean =>
  dueDay !== '' && dueDay !== orderDay && dueDay <= today;

/** By how many days a document in its form is late. The balance decides, as it does in the warning about its party. */
export const overdueDays = (openBalance: number, dueDay: string, today?: Day): number =>
  openBalance > 0 ? Math.max(dueDaysFrom(dueDay, today), 0) : 0;
