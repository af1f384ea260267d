export interface ProfitAndLossData {
  saleAmount: number;
  saleReturnAmount: number;
  /** For information: the totals are net of it already. So is `purchaseDiscount`. */
  saleDiscount: number;
  totalSale: number;
  purchaseAmount: number;
  purchaseReturnAmount: number;
  purchaseDiscount: number;
  totalPurchase: number;
  directExpenseAmount: number;
  indirectExpenseAmount: number;
  totalExpenseAmount: number;
  otherIncomeAmount: number;
  paymentInDiscountAmount: number;
  paymentOutDiscountAmount: number;
  loanProcessingFeeExpense: number;
  loanInterestExpense: number;
  loanChargesExpense: number;
  grossProfit: number;
  netProfit: number;
  openingStockValue: number;
  closingStockValue: number;
  receivableTax: number;
  payableTax: number;
}

export interface AccountAmount {
  id: number;
  name: string;
  amount: number;
}

export interface BalanceSheetData {
  asOfDate: string;
  /** Empty when all profit to date is `profitAmount`. */
  profitFromDate: string;
  cashInHand: number;
  banks: AccountAmount[];
  bankTotal: number;
  undepositedChequeAmount: number;
  receivableAmount: number;
  advanceForPurchaseOrder: number;
  inventoryClosingStock: number;
  taxReceivable: number;
  payableAmount: number;
  loans: AccountAmount[];
  loanTotal: number;
  taxPayable: number;
  unwithdrawnChequeAmount: number;
  advanceForSaleOrder: number;
  openingBalanceEquity: number;
  inventoryOpeningStock: number;
  openingPartyBalance: number;
  openingBankBalance: number;
  openingCashInHandAmount: number;
  /** Cheques carried over from closed books: those received less those paid. */
  closedChequeAmount: number;
  openingLoanBalanceEquity: number;
  ownersEquity: number;
  addCashAmount: number;
  /** 0 or less, like `reduceBankAmount`. */
  reduceCashAmount: number;
  addBankAmount: number;
  reduceBankAmount: number;
  retainedEarningAmount: number;
  profitAmount: number;
  assetsTotal: number;
  /** Equity included. */
  liabilitiesTotal: number;
  /** Not rounded. */
  difference: number;
}

export interface CostLine {
  itemId: number;
  itemName: string;
  quantity: number;
  purchasePrice: number;
}

export interface BillWiseProfitRow {
  id: number;
  txnId: number;
  nameId: number;
  partyName: string;
  date: string;
  fullRefNumber: string;
  firmId: number;
  totalSaleAmount: number;
  totalTax: number;
  costPrice: number;
  profitAmount: number;
  ac1Amount: number;
  ac2Amount: number;
  ac3Amount: number;
  roundOffAmount: number;
  lineItemCosts: CostLine[];
}

export interface PartyWiseProfitRow {
  id: number;
  nameId: number;
  partyName: string;
  partyPhone: string;
  totalSaleAmount: number;
  profitAmount: number;
}

export interface ItemWiseProfitRow {
  id: number;
  itemId: number;
  itemName: string;
  itemType: number;
  saleValue: number;
  saleReturnValue: number;
  purchaseValue: number;
  purchaseReturnValue: number;
  openingStockValue: number;
  closingStockValue: number;
  receivableTax: number;
  payableTax: number;
  profit: number;
  /** Of the net sales. */
  profitPercent: number;
  /** Whether it was sold in the period. */
  activeRow: boolean;
}
