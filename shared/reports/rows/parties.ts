import type { TradedFigures } from './stock';

export type PartyStatementView = 'borvik' | 'accounting';

/** The fields of the other view are null. A balance above 0 is owed by the party. */
export interface PartyStatementRow {
  /** -1 on the row of the beginning balance, whose `txnId` is null. */
  id: number;
  txnId: number | null;
  txnType: number;
  txnDate: string;
  refNo: string;
  paymentType: string;
  paymentStatus: number | null;
  description: string;
  itemDetails: string;
  total: number | null;
  received: number | null;
  txnBalance: number | null;
  receivableBalance: number | null;
  payableBalance: number | null;
  debit: number | null;
  credit: number | null;
  runningBalance: number | null;
}

export interface PartyStatementSummary {
  openingBalance: number;
  totalSale: number;
  totalPurchase: number;
  totalExpense: number;
  totalMoneyIn: number;
  totalMoneyOut: number;
  totalDebit: number;
  totalCredit: number;
  closingBalance: number;
}

export interface PartyContact {
  phone: string;
  email: string;
  address: string;
  gstin: string;
  tin: string;
}

export interface PartyStatementData {
  view: PartyStatementView;
  partyName: string;
  party: PartyContact;
  transactions: PartyStatementRow[];
  summary: PartyStatementSummary;
}

interface NamedParty {
  id: number;
  nameId: number;
  partyName: string;
}

interface InGroup {
  groupId: number;
  groupName: string;
}

export interface PartyReportRow extends NamedParty, PartyContact, InGroup {
  amount: number;
  receivableBalance: number | null;
  payableBalance: number | null;
}

export interface PartyByItemRow extends NamedParty, TradedFigures {}

/** The totals of documents, each side less its returns. */
interface SalePurchaseAmounts {
  saleAmount: number;
  purchaseAmount: number;
  saleMinusPurchase: number;
}

export interface PartySalePurchaseRow extends NamedParty, InGroup, SalePurchaseAmounts {}

export interface PartyGroupSalePurchaseRow extends InGroup, SalePurchaseAmounts {
  id: number;
}

export interface SaleAgeingInvoice {
  txnId: number;
  invoiceNo: string;
  date: string;
  dueDate: string;
  dueDays: number;
  amount: number;
  balance: number;
  bucket: 'current' | '1_30' | '31_45' | '46_60' | 'over_60';
}

export interface SaleAgeingParty {
  id: number;
  partyId: number;
  partyName: string;
  partyPhone: string;
  groupName: string;
  currentAmount: number;
  bucket1_30: number;
  bucket31_45: number;
  bucket46_60: number;
  bucketOver60: number;
  totalPending: number;
  partyBalance: number;
  /** Paid, but linked to no invoice. May be below 0. */
  unusedPayment: number;
  /** Newest first. */
  invoices: SaleAgeingInvoice[];
}

export interface PartyLastActivityRow {
  partyId: number;
  partyName: string;
  partyPhone: string;
  partyGroupId: number;
  partyGroupName: string;
  /** Empty without any activity. */
  lastTxnDate: string;
  lastTxnType: number | null;
  lastTxnAmount: number | null;
  lastSaleDate: string | null;
  lastSaleAmount: number | null;
}
