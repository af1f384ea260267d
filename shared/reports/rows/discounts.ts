export interface DiscountReportRow {
  id: number;
  nameId: number;
  /** An expense without a party stands under its category. */
  partyName: string;
  /** One of `NameType`. */
  nameType: number;
  saleDiscount: number;
  purchaseDiscount: number;
}

export interface DiscountSummary {
  totalSaleDiscount: number;
  totalPurchaseDiscount: number;
}

/** A discounted transaction of one party. */
export interface DiscountDetail {
  id: number;
  txnId: number;
  txnType: number;
  date: string;
  refNo: string;
  total: number;
  txnDiscount: number;
  itemDiscount: number;
  saleDiscount: number;
  purchaseDiscount: number;
}

export interface ItemDiscountRow {
  id: number;
  itemId: number;
  itemName: string;
  itemCode: string;
  /** The number of lines. */
  txnCount: number;
  totalQty: number;
  totalSaleAmount: number;
  discountAmount: number;
  averageDiscountPercent: number | null;
}

/** A discounted line of a sale, with its share of the bill's discount. */
export interface ItemDiscountDetail {
  id: number;
  txnId: number;
  txnType: number;
  date: string;
  invoiceNo: string;
  partyName: string;
  quantity: number;
  pricePerUnit: number;
  beforeDiscount: number;
  discountAmount: number;
  discountPercent: number | null;
  afterDiscount: number;
}
