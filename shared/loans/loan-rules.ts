import { roundToCents } from '../format/rounded-amounts';
import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';
import { LOAN_MESSAGES } from './loan-limits';

/** The kinds of loan row, by the short names that the rules of loans use. */
export const LoanTxnType = {
  OPENING: Type.TXN_TYPE_LOAN_STARTING_BALANCE,
  PROCESSING_FEE: Type.TXN_TYPE_LOAN_PROCESSING_FEE,
  ADJUSTMENT: Type.TXN_TYPE_LOAN_ADJUSTMENT,
  EMI: Type.TXN_TYPE_LOAN_EMI_PAYMENT,
  CARRY_FORWARD: Type.TXN_TYPE_LOAN_CLOSE_BOOK_ADJ,
  CHARGE: Type.TXN_TYPE_LOAN_CHARGES,
} as const;
const { PROCESSING_FEE, ADJUSTMENT, EMI, CHARGE } = LoanTxnType;

/** What is entered by hand. The other kinds are written with their account, or by a close of the books. */
export const LOAN_USER_TXN_TYPES: readonly number[] = [EMI, ADJUSTMENT, CHARGE];

export function loanTxnTypeLabel(type: number | string, description?: string | null): string {
  if (Number(type) === CHARGE && description?.trim()) return description;
  return (Type.isLoanTxnType(type) && Type.getTxnTypeForUI(type)) || 'Unknown';
}

/** How a row moves what is owed. Interest, fees and charges are costs of the loan and leave it as it is. */
export function loanBalanceDelta(type: number, principal: number): number {
  if (!principal || type === PROCESSING_FEE || type === CHARGE) return 0;
  return type === EMI ? -principal : principal;
}

/** Balances of loans are compared to the cent: their sums are rarely exact. */
export const roundLoanAmount = roundToCents;

/** The day that a text begins with, if it begins with one. */
export const loanDay = (value: unknown): string | undefined => /^\d{4}-\d\d-\d\d/.exec(String(value).trim())?.[0];

interface LoanTxnCheck {
  type: number;
  principal: number;
  interest?: number;
  /** Of a charge. */
  name?: string | null;
  date: string;
  openingDate: string;
  /** What is owed with every stored row counted. */
  currentBalance: number;
  /** The principal of the row before this change; none for a new row. */
  previousPrincipal?: number;
}

/** Why the row may not be saved, or null when it may. */
export function validateLoanTxn(txn: LoanTxnCheck): string | null {
  const principal = txn.principal || 0;
  const previous = txn.previousPrincipal || 0;
  const balance = txn.currentBalance || 0;
  const day = loanDay(txn.date);
  const isBeforeOpening = day !== undefined && day < (loanDay(txn.openingDate) ?? '');

  switch (txn.type) {
    case EMI:
      if (!principal && !txn.interest) return LOAN_MESSAGES.emiZero;
      if (roundLoanAmount(balance + previous) < roundLoanAmount(principal)) return LOAN_MESSAGES.emiOverOutstanding;
      return isBeforeOpening ? LOAN_MESSAGES.emiBeforeStart : null;
    case ADJUSTMENT:
      if (isBeforeOpening) return LOAN_MESSAGES.adjBeforeStart;
      if (!principal) return LOAN_MESSAGES.adjZero;
      return roundLoanAmount(balance - previous + principal) < 0 ? LOAN_MESSAGES.adjNegative : null;
    case CHARGE:
      if (isBeforeOpening) return LOAN_MESSAGES.chargeBeforeStart;
      if (!txn.name?.trim()) return LOAN_MESSAGES.chargeNameEmpty;
      return principal ? null : LOAN_MESSAGES.chargeZero;
    default:
      return LOAN_MESSAGES.cannotOpen;
  }
}
