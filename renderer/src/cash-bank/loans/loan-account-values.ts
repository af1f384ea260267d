/*
 * Converts a loan account into form values, checks them and builds the input for saving. Figures
 * are kept as text while they are edited and become numbers only in the check and the payload. The
 * payload expects checked values: it does not test them again, trims the texts, leaves out an
 * empty date, and sends a blank or zero rate or term as ''.
 */
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { asSeen } from '@shared/format/as-seen';
import { isDay, todayYmd, ymd } from '@shared/format/days';
import type { LoanAccountInput, LoanAccountRecord } from '@shared/ipc/operations/loans';
import { LOAN_RATE_LIMIT, LOAN_TERM_MAX_DIGITS } from '@shared/loans/loan-limits';
import { numberText } from '../kit/entry-values';

/**
 * A new loan starts with a blank balance, so the required check catches it if untouched, while a
 * stored 0 shows as "0" and passes. Payment accounts use || so that 0 falls back to cash as well
 * as null.
 */
export const loanAccountFormFromRow = (row?: LoanAccountRecord) => ({
  accountName: row?.loan_account_name ?? '',
  lender: row?.lender ?? '',
  accountNumber: row?.account_number ?? '',
  description: row?.loan_desc ?? '',
  /** None stands for the default firm. */
  firmId: row?.firmId,
  openingBalance: row ? String(row.openingBalance) : '',
  openingDate: row ? ymd(row.openingDate) : todayYmd(),
  interestRate: numberText(row?.interest_rate),
  termDuration: String(row?.term_duration ?? ''),
  processingFee: numberText(row?.processingFee),
  processingFeePaidFrom: row?.processingFeePaidFrom || CASH_PAYMENT_TYPE_ID,
  loanReceivedIn: row?.loanReceivedIn || CASH_PAYMENT_TYPE_ID,
  isCloseBook: row?.isCloseBook ?? false,
});

export type LoanAccountValues = ReturnType<typeof loanAccountFormFromRow>;

type Fault = [field: keyof LoanAccountValues, key: string];

/**
 * Zero digits are allowed, so a blank term passes; signs and decimals do not.
 */
const TERM = new RegExp(`^\\d{0,${LOAN_TERM_MAX_DIGITS}}$`);

/** The first wrong field, with the key of its text. */
export function loanAccountFormError(values: LoanAccountValues, otherNames: readonly string[]): Fault | null {
  const balance = Number(values.openingBalance);
  const rate = Number(values.interestRate);
  if (!values.accountName.trim()) return ['accountName', 'required'];
  // Both sides go through asSeen, so names count as equal when they read the same, not just when
  // they are identical.
  if (otherNames.some((name) => asSeen(name) === asSeen(values.accountName))) return ['accountName', 'nameNotUnique'];
  if (!values.openingBalance.trim()) return ['openingBalance', 'required'];
  // Written as a negation so that NaN, which fails every comparison, is refused too.
  if (!(balance >= 0)) return ['openingBalance', 'negative'];
  // Stops Infinity, which passes the test above; "1e999" becomes that.
  if (!Number.isFinite(balance)) return ['openingBalance', 'number'];
  // Skipped for a loan with isCloseBook, whose date field is disabled and could not be corrected.
  if (!values.isCloseBook && !isDay(values.openingDate)) return ['openingDate', 'date'];
  // The limit itself is refused. A blank rate counts as 0 and passes.
  if (!(rate >= 0 && rate < LOAN_RATE_LIMIT)) return ['interestRate', 'rate'];
  if (!TERM.test(values.termDuration.trim())) return ['termDuration', 'term'];
  // A blank fee counts as 0, so it is optional.
  return Number(values.processingFee) >= 0 ? null : ['processingFee', 'negative'];
}

/** Without a firm the core takes the default one, which the form may not know yet. */
export const loanAccountPayload = (values: LoanAccountValues, accountId?: number): LoanAccountInput => ({
  ...(accountId && { accountId }),
  accountName: values.accountName.trim(),
  lender: values.lender.trim(),
  accountNumber: values.accountNumber.trim(),
  description: values.description.trim(),
  firmId: values.firmId,
  openingBalance: Number(values.openingBalance),
  ...(values.openingDate && { openingBalanceDate: values.openingDate }),
  interestRate: Number(values.interestRate) || '',
  termDuration: Number(values.termDuration) || '',
  processingFee: Number(values.processingFee),
  processingFeePaidFrom: values.processingFeePaidFrom,
  loanReceivedIn: values.loanReceivedIn,
});
