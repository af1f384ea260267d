import { TxnPaymentStatusConstants as Status } from '@shared/vocabulary/statuses';

/**
 * What `shared/transactions/overdue.ts` says, for rows of `kb_transactions`. Bind `today`. An empty due date, which only
 * old files hold, comes before every day.
 */
export const IS_PAST_DUE = 'substr(txn_due_date, 1, 10) < @today';

const IS_NOT_PAID = `txn_payment_status <> ${Status.PAID}`;

/** The reports differ in what they make of a due date that is missing or empty. */
export const IS_OVERDUE = {
  /** Sales and purchases: an invoice without a due date is due at once. */
  missingIsDue: `(txn_due_date IS NULL OR (txn_due_date <> '' AND ${IS_PAST_DUE})) AND ${IS_NOT_PAID}`,
  /** Expenses: most are paid when they are entered, and have none. */
  missingNeverDue: `txn_due_date <> '' AND ${IS_PAST_DUE} AND ${IS_NOT_PAID}`,
  /** All transactions: among them are many that leave nothing to be paid. */
  zeroBalanceNeverDue: `${IS_PAST_DUE} AND txn_balance_amount <> 0 AND ${IS_NOT_PAID}`,
};
