/*
 * Moves a loan transaction between its stored row, the texts of its form and the payload that is
 * saved. The check and the payload both read the amounts through typedAmounts, so what is checked
 * is what is sent. The one stored text, txn_desc, is the name of a charge but the description of
 * the other kinds, so it is sorted by type on the way in and again on the way out.
 */
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { todayYmd } from '@shared/format/days';
import type { LoanAccountRecord, LoanTxnInput, LoanTxnRow } from '@shared/ipc/operations/loans';
import { LoanTxnType, loanDay, validateLoanTxn } from '@shared/loans/loan-rules';
import { numberText } from '../kit/entry-values';

const { EMI, ADJUSTMENT, CHARGE } = LoanTxnType;

/** The kinds that are entered by hand, each with the key of its texts. */
const LOAN_TXN_KINDS: Readonly<Record<number, string>> = { [EMI]: 'emi', [ADJUSTMENT]: 'adjust', [CHARGE]: 'charge' };

export const loanKindTexts = (type: number): string =>
  `loanAccounts.txn.kinds.${LOAN_TXN_KINDS[type] ?? LOAN_TXN_KINDS[EMI]}`;

export function loanTxnValues(type: number, row?: LoanTxnRow) {
  const text = row?.txn_desc ?? '';
  return {
    type,
    principal: numberText(row?.principal_amount),
    interest: numberText(row?.interest_amount),
    name: type === CHARGE ? text : '',
    description: type === CHARGE ? '' : text,
    date: loanDay(row?.txn_date) ?? todayYmd(),
    /** None stands for the default of the kind. */
    paymentId: row && (row.payment_acc_id || CASH_PAYMENT_TYPE_ID),
  };
}

type LoanTxnValues = ReturnType<typeof loanTxnValues>;

/**
 * An EMI falls back to cash. The other kinds prefer the account that the loan was received in, and
 * use cash when that is empty or the loan is not loaded yet.
 */
export const defaultLoanTxnAccount = (type: number, account?: LoanAccountRecord | null): number =>
  (type !== EMI && account?.loanReceivedIn) || CASH_PAYMENT_TYPE_ID;

/**
 * Interest counts for an EMI alone: a charge with principal '50' and a leftover interest of '20'
 * gives 50 and 0.
 */
export const typedAmounts = ({ type, principal, interest }: LoanTxnValues) => ({
  principal: Number(principal) || 0,
  interest: (type === EMI && Number(interest)) || 0,
});

/** The core's own rule, asked before sending. */
export const loanTxnError = (values: LoanTxnValues, account: LoanAccountRecord, row?: LoanTxnRow): string | null =>
  validateLoanTxn({
    ...values,
    ...typedAmounts(values),
    openingDate: account.openingDate,
    currentBalance: account.currentBalance,
    previousPrincipal: row?.principal_amount,
  });

export function buildLoanTxnPayload(values: LoanTxnValues, account: LoanAccountRecord, row?: LoanTxnRow): LoanTxnInput {
  // The default takes effect only when paymentId is undefined, which is how the form marks that
  // nobody has chosen an account.
  const { type, date, name, description, paymentId = defaultLoanTxnAccount(type, account) } = values;
  const { principal, interest } = typedAmounts(values);
  return {
    ...(row && { txnId: row.loan_txn_id }),
    accountId: account.loan_account_id,
    txnType: type,
    amount: principal,
    interestAmount: interest,
    date,
    paymentId,
    description: type === CHARGE ? name.trim() : description,
  };
}
