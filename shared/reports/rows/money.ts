export type MoneyRowKind = 'txn' | 'bankAdj' | 'cashAdj' | 'cheque' | 'loan';

/** What the rows of day book, cash flow and bank statement share: enough to open the record behind each. */
export interface MoneyRow<Kind = MoneyRowKind> {
  /** Kind and source id, "txn-12". */
  id: string;
  kind: Kind;
  sourceId: number;
  txnId: number | null;
  bankId: number | null;
  loanAccountId: number | null;
  txnType: number;
  date: string;
  refNo: string;
  description: string;
}

interface CashRow extends MoneyRow {
  name: string;
  typeName: string;
  cashIn: number | null;
  cashOut: number | null;
  sortId: number;
}

export interface DayBookRow extends CashRow {
  total: number;
}

export interface CashFlowRow extends CashRow {
  /** Of a cheque, the type of its transaction; else 0. */
  subType: number;
  categoryName: string;
  running: number;
}

export interface CashFlowData {
  openingBalance: number;
  closingBalance: number;
  totalCashIn: number;
  totalCashOut: number;
  transactions: CashFlowRow[];
}

export interface BankStatementRow extends MoneyRow<'balanceForward' | 'opening' | Exclude<MoneyRowKind, 'cashAdj'>> {
  /** Of a cheque, the type of its transaction; else 0. */
  subType: number;
  details: string;
  withdrawal: number | null;
  deposit: number | null;
  balance: number | null;
}

export interface BankStatementSummary {
  openingBalance: number;
  totalDeposit: number;
  totalWithdrawal: number;
  closingBalance: number;
}

export interface BankStatementData extends BankStatementSummary {
  bankId: number;
  bankName: string;
  accountNumber: string;
  transactions: BankStatementRow[];
}
