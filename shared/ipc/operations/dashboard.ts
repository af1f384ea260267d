import type { ChequeTotal } from './cheques';

/** "yyyy-mm-dd"; without one the period is open on that side. */
type Bound = string | Date | null;

/** Sales and purchases are net of their returns. Absent is what the user may not see. */
export interface MonthFigures {
  /** "Jan 2025". */
  month: string;
  sales: number;
  purchases?: number;
  expenses?: number;
}

export interface SaleDetails {
  /** Less the returns. */
  totalSaleAmount: number;
  /** Invoices and returns. */
  salesCount: number;
  saleInvoiceCount: number;
  /** The six latest months with any trade, oldest first, whatever the period. */
  graphData: MonthFigures[];
}

export interface PurchaseAmount {
  /** Less the returns. */
  totalAmount: number;
  /** Bills and returns. */
  userCount: number;
  purchaseBillCount: number;
}

export interface PartyBalances {
  totalAmount: number;
  userCount: number;
  /** The largest first; all are above 0. */
  partyList: { name: string; balance: number }[];
}

export interface CategoryAmounts {
  totalAmount: number;
  categories: { name: string; amount: number }[];
}

export interface OpenOrderDetails {
  count: number;
  amount: number;
}

export interface ExpiringBatch {
  name: string;
  quantity: number;
  /** As stored: a day, perhaps with a time. */
  expiryDate: string;
}

export interface LowStockItem {
  id: number;
  itemName: string;
  itemStockQuantity: number;
  minStockAlert: number;
}

export interface DashboardOperations {
  GET_SALE_DETAILS(firstDay?: Bound, lastDay?: Bound): SaleDetails;
  GET_PURCHASE_AMOUNT(firstDay?: Bound, lastDay?: Bound): PurchaseAmount;
  GET_RECEIVABLE_AMOUNT(): PartyBalances;
  GET_PAYABLE_AMOUNT(): PartyBalances;
  GET_CASH_IN_HAND_AMOUNT(): number;
  GET_EXPENSE_DETAILS(firstDay?: Bound, lastDay?: Bound): CategoryAmounts;
  GET_OTHER_INCOME_AMOUNT(firstDay?: Bound, lastDay?: Bound): CategoryAmounts;
  /** Takes "saleOrders", "purchaseOrders" or "deliveryChallans", and needs the right to view the documents that it counts. */
  GET_OPEN_ORDER_DETAILS(card: string): OpenOrderDetails;
  GET_OPEN_CHEQUE_DETAILS(): [received: ChequeTotal, paid: ChequeTotal];
  GET_EXPIRING_STOCK_DETAILS(): ExpiringBatch[];
  GET_CAN_DISPLAY_LOW_STOCKS(): LowStockItem[];
}
