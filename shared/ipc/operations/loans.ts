import type { HandlerResult } from '../answers';
import type { Payload, SentArguments } from '../schemas';

export type LoanAccountInput = Payload<'LOAN_ACCOUNT_SAVE'>;
export type LoanTxnInput = Payload<'LOAN_TRANSACTION_SAVE'>;

export interface LoanAccountRecord {
  loan_account_id: number;
  loan_account_name: string;
  lender: string | null;
  account_number: string | null;
  firm_id: number;
  loan_desc: string | null;
  opening_bal: number;
  opening_date: string;
  loan_created_date: string;
  loan_modified_date: string;
  interest_rate: number | '' | null;
  term_duration: number | '' | null;
  created_by: number | null;
  updated_by: number | null;
  accountId: number;
  accountName: string;
  firmId: number;
  /** A close of the books carried it forward: the opening is that of the carry-forward and cannot be changed. */
  isCloseBook: boolean;
  openingBalance: number;
  openingDate: string;
  /** The principal that is still owed. */
  currentBalance: number;
  loanReceivedIn: number | null;
  processingFee: number | null;
  processingFeePaidFrom: number;
}

export interface LoanTxnRow {
  loan_txn_id: number;
  loan_account_id: number;
  loan_txn_type: number;
  principal_amount: number;
  interest_amount: number;
  payment_acc_id: number;
  /** A bare day; only a carry-forward has a time behind it. */
  txn_date: string;
  loan_txn_created_date: string;
  loan_txn_modified_date: string;
  /** For a charge, its name. */
  txn_desc: string | null;
  txn_desc_image_id: number | null;
  created_by: number | null;
  updated_by: number | null;
}

export interface LoanStatementRow {
  id: number;
  loanTxnId: number;
  loanAccountId: number;
  date: string;
  txnType: number;
  typeName: string;
  description: string;
  paymentTypeId: number;
  principal: number;
  interest: number;
  amount: number;
  /** What is owed after this row. */
  balance: number;
}

export interface LoanStatement {
  loanAccountId: number | null;
  /** The accounts to choose from. */
  accounts: { id: number; name: string; accountNumber: string; firmId: number }[];
  /** These two do not depend on the period. */
  accountOpeningBalance: number;
  balanceDue: number;
  totalPrincipalPaid: number;
  totalInterestPaid: number;
  periodStartBalance: number;
  periodEndBalance: number;
  rows: LoanStatementRow[];
}

export interface LoanOperations {
  LOAN_ACCOUNT_GET_LIST(): LoanAccountRecord[];
  LOAN_ACCOUNT_GET_BY_ID(accountId: number): LoanAccountRecord | null;
  /** Changes the account that `accountId` names, else adds one. Answers its id. */
  LOAN_ACCOUNT_SAVE(account: LoanAccountInput): HandlerResult<number>;
  /** Newest first. */
  LOAN_TRANSACTIONS_GET(accountId: number): LoanTxnRow[];
  /** Changes the row that `txnId` names, else adds one. Answers its id. */
  LOAN_TRANSACTION_SAVE(txn: LoanTxnInput): HandlerResult<number>;
  LOAN_TRANSACTION_DELETE(txnId: number, passcode?: SentArguments<'LOAN_TRANSACTION_DELETE'>[1]): HandlerResult<void>;
  LOAN_ACCOUNT_DELETE(accountId: number, passcode?: SentArguments<'LOAN_ACCOUNT_DELETE'>[1]): HandlerResult<void>;
}
