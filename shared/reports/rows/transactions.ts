/** A transaction with its party, amounts as stored. Many fields stand under two names. Days are "yyyy-mm-dd". */
export interface TxnReportRow {
  id: number;
  txnId: number;
  date: string;
  txnDate: string;
  /** The prefix with the reference number, or with the id where there is none. */
  number: string;
  txnNumber: string;
  party: string;
  partyName: string;
  nameId: number;
  paymentType: string;
  total: number;
  totalAmount: number;
  /** Paid with the document. */
  cash: number;
  cashAmount: number;
  /** Left unpaid when it was saved. */
  balance: number;
  balanceAmount: number;
  /** Still open now. */
  currentBalance: number;
  /** Paid so far. */
  received: number;
  tax: number;
  taxAmount: number;
  discount: number;
  discountAmount: number;
  roundOff: number;
  txnType: number;
  txnSubtype: number;
  firmId: number;
  gstin: string;
  /** The state of the party, not the place of supply of the transaction. */
  placeOfSupply: string;
  phone: string;
  email: string;
  description: string;
  paymentStatus: number;
  paymentTypeId: number;
  dueDate: string;
  /** Below 0 before the due day, and 0 without one. */
  overdueDays: number;
}

export interface SalePurchaseRow extends TxnReportRow {
  refNo: string;
}

/** A row of "All Transactions": a transaction, or a cost of a loan. */
export interface CustomReportRow {
  id: string;
  txnId: number | null;
  loanAccountId: number | null;
  txnType: number;
  date: string;
  refNo: string;
  party: string;
  categoryName: string;
  total: number;
  received: number | null;
  balance: number | null;
  paymentStatus: number | null;
  dueDate: string;
  overdueDays: number;
  description: string;
  sortId: number;
}

/** An additional field by which "All Transactions" can be narrowed. */
export interface CustomReportUdfField {
  /** "firm:slot:name", sent back as `udfField`. */
  value: string;
  name: string;
  firmId: number;
  firmName: string;
  fieldNo: number;
  isDate: boolean;
  monthOnly: boolean;
}

export interface OrderItemRow {
  itemId: number;
  item_id: number;
  itemName: string;
  item_name: string;
  qty: number;
  freeQty: number;
  free_qty: number;
  amount: number;
  id: number;
}

export interface OrderTxnRow {
  id: number;
  txnId: number;
  txnType: number;
  txnDate: string;
  /** Seconds since midnight. */
  time: number;
  refNo: string;
  nameId: number;
  partyName: string;
  dueDate: string;
  txnStatus: number;
  status: 'Order Completed' | 'Order Open';
  orderType: string;
  totalAmount: number;
  advance: number;
  balance: number;
  description: string;
  itemDetails: string;
}
