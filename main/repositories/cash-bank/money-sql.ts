import { upToDay } from '@shared/format/days';
import { calendarDay, type DateValue } from '@shared/format/stored-days';
import { LoanTxnType } from '@shared/loans/loan-rules';
import { TransactionStatus } from '@shared/vocabulary/statuses';

/** What was paid with a completed order has passed on to its invoice, and counts there. */
export const NOT_COMPLETED = `IS NOT ${TransactionStatus.TXN_ORDER_COMPLETE}`;

/** What a loan row takes out of its account or brings in. Only an EMI has interest. */
export const LOAN_AMOUNT = `principal_amount + iif(loan_txn_type = ${LoanTxnType.EMI}, interest_amount, 0)`;

/** The last moment of a day as dates are stored, for `@cutOff`; without a day there is no cut-off. */
export const cutOffOf = (day: DateValue | null | undefined): string | null => (day ? upToDay(calendarDay(day)) : null);

export const upToCutOff = (column: string): string => `(@cutOff IS NULL OR ${column} <= @cutOff)`;
