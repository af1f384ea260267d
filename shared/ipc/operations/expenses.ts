import type { HandlerResult } from '../answers';
import type { Payload } from '../schemas';
import type { ExpenseSavePayload } from '../schemas/expense-save';

/** An expense or an other income in its list. */
export interface ExpenseListRow {
  txnId: number;
  /** As stored. */
  date: string;
  /** The part that was paid at once. */
  amount: number;
  /** The part that was left on the party. */
  balanceAmount: number;
  /** What of that part is still open. */
  currentBalance: number;
  txnStatus: number;
  paymentStatus: number;
  description: string | null;
  paymentTypeId: number | null;
  paymentTypeName: string | null;
  categoryId: number | null;
  categoryName: string | null;
  /** Other income has no party. */
  partyId: number | null;
  partyName: string | null;
  refNumber: string;
  /** Seconds since midnight. */
  txnTime: number;
  dueDate: string | null;
}

export interface ExpenseIncomeRecordLine {
  lineItemId: number;
  itemId: number;
  itemName: string | null;
  quantity: number;
  pricePerUnit: number;
  totalAmount: number;
  taxId: number | null;
  taxAmount: number;
  discountAmount: number;
  discountPercent: number;
  description: string;
  count: number | null;
}

/** An expense or an other income as its form reads it and sends it back. */
export interface ExpenseIncomeRecord {
  txnId: number;
  /** As stored. */
  date: string;
  categoryId: number | null;
  amount: number;
  balanceAmount: number;
  currentBalance: number;
  paymentTypeId: number;
  paymentReference: string;
  partyId: number | null;
  description: string;
  firmId: number | null;
  refNumber: string;
  txnTime: number;
  roundOffAmount: number;
  discountAmount: number;
  discountPercent: number;
  taxAmount: number;
  taxId: number | null;
  taxPercent: number;
  /** A data address. */
  image: string | null;
  lines: ExpenseIncomeRecordLine[];
}

export interface ExpenseItemRow {
  itemId: number;
  itemName: string;
  purchasePrice: number;
  taxId: number | null;
  /** 1 when the price includes the tax. */
  taxTypePurchase: 1 | 2;
  hsnSacCode: string;
  /** What was spent on it, and with which expenses. */
  amount: number;
  txnIds: number[];
}

export interface IncomeItemRow {
  itemId: number;
  itemName: string;
  salePrice: number;
  purchasePrice: number;
  isActive: number;
}

/** What loans cost, listed beside the expense categories. */
export interface ExpenseLoanRow {
  id: string;
  kind: 'interest' | 'processingFee' | 'charges';
  loanAccountId: number | null;
  name: string;
  amount: number;
}

export const EXPENSE_TYPE_DIRECT = '1';
export const EXPENSE_TYPE_INDIRECT = '2';
export type ExpenseType = typeof EXPENSE_TYPE_DIRECT | typeof EXPENSE_TYPE_INDIRECT;

/** A category with what is booked on it. */
export interface ExpenseCategoryRow {
  nameId: number;
  fullName: string;
  /** Income categories have none. */
  expenseType: ExpenseType | null;
  amount: number;
  /** What is still open. */
  balance: number;
}

/** A category as a form picks it; the other fields of its name record come along. */
export interface CategoryOption {
  nameId: number;
  fullName: string | null;
}

export type CategorySavePayload = Payload<'EXPENSE_CATEGORY_SAVE'>;

/** A new entry answers its id. */
type SaveEntry = (entry: ExpenseSavePayload) => HandlerResult<number | undefined>;
type DeleteEntry = (txnId: number, request?: { passcode?: string | null } | null) => HandlerResult<undefined>;

export interface ExpenseOperations {
  EXPENSE_GET_LIST(): ExpenseListRow[];
  EXPENSE_GET_BY_ID(txnId: number): ExpenseIncomeRecord | null;
  EXPENSE_SAVE: SaveEntry;
  EXPENSE_DELETE: DeleteEntry;
  EXPENSE_GET_CATEGORIES(): CategoryOption[];
  EXPENSE_ITEM_GET_LIST(): ExpenseItemRow[];
  EXPENSE_LOAN_ROWS_GET(): ExpenseLoanRow[];

  INCOME_GET_LIST(): ExpenseListRow[];
  INCOME_GET_BY_ID(txnId: number): ExpenseIncomeRecord | null;
  INCOME_SAVE: SaveEntry;
  INCOME_DELETE: DeleteEntry;
  INCOME_GET_CATEGORIES(): CategoryOption[];
  INCOME_ITEM_GET_LIST(): IncomeItemRow[];

  EXPENSE_CATEGORY_GET_LIST(): ExpenseCategoryRow[];
  EXPENSE_CATEGORY_SAVE(category: CategorySavePayload): HandlerResult<number>;
  EXPENSE_CATEGORY_DELETE(nameId: number): HandlerResult<undefined>;
  INCOME_CATEGORY_GET_LIST(): ExpenseCategoryRow[];
  INCOME_CATEGORY_SAVE(category: CategorySavePayload): HandlerResult<number>;
  INCOME_CATEGORY_DELETE(nameId: number): HandlerResult<undefined>;
}
