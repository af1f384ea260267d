interface EntryRow {
  id: string;
  txnId: number;
  txnType: number;
  date: string;
  /** Seconds since midnight. */
  time: number;
  categoryName: string;
  description: string;
  itemDetails: string;
  amount: number;
}

/** An expense, or a cost of a loan: that has a `loanAccountId`, and the id of the loan's row as `txnId`. */
export interface ExpenseReportRow extends EntryRow {
  loanAccountId: number | null;
  txnRefNumber: string;
  /** The party. */
  name: string;
  categoryId: number;
  paymentTypeId: number;
  paymentTypeName: string;
  cashAmount: number;
  currentBalance: number;
  dueDate: string;
  paymentStatus: number | '';
  txnStatus: number | '';
  status: string;
  createdBy: number | null;
}

export interface ExpenseSummary {
  totalAmount: number;
  totalBalance: number;
}

export interface OtherIncomeReportRow extends EntryRow {
  /** The category. */
  nameId: number;
  firmId: number;
}

export interface IncomeCategoryReportRow {
  id: string;
  categoryId: number | null;
  categoryName: string;
  amount: number;
}

export interface ExpenseCategoryReportRow extends IncomeCategoryReportRow {
  kind: 'category' | 'uncategorized' | 'interest' | 'processingFee' | 'charges';
  loanAccountId: number | null;
  /** One of `ExpenseCatergoryType`, or empty. */
  categoryType: string;
}

export interface ExpenseIncomeItemRow {
  id: number;
  itemId: number;
  itemName: string;
  unitPrice: number;
  qty: number;
  amount: number;
}
