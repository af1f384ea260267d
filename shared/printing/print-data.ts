import type { PrintOptions } from './print-options';

/**
 * One saved transaction as every printed form of it needs it. It holds values only: no markup, and nothing that the
 * print settings decide. Fields named `...Iso` are local days written as UTC time stamps.
 */
export interface InvoicePrintData {
  /** In capitals. A plain sale has none and leaves its title to the theme. */
  documentTitle?: string;
  /** A sale has none. */
  labels?: PrintLabels;
  /** A render keeps only `hideAmounts` and `copyNumber`; the settings decide the rest. */
  options?: Partial<PrintOptions>;
  firm: InvoicePrintFirm;
  currencySymbol?: string;
  party: InvoicePrintParty;
  transaction: InvoicePrintTransaction;
  lineItems: InvoicePrintLine[];
  /** The codes that the document uses, and the members of its groups. */
  taxCodes?: PrintTaxCode[];
  shipping?: { header: string; address: string };
}

/** The captions of the party block, the number, the details block and the settled amount. */
export type PrintLabels = Record<'party' | 'ref' | 'details' | 'settled', string>;

export interface InvoicePrintFirm {
  firmName: string;
  firmAddress?: string;
  firmPhone?: string;
  firmEmail?: string;
  firmGstinNumber?: string;
  firmTin?: string;
  firmState?: string;
  logoDataUrl?: string;
  signatureDataUrl?: string;
  bankDetails?: string[];
  paymentQrText?: string;
}

export interface PrintedTaxId {
  label: string;
  value: string;
}

/** The party, or the category of an expense or income. */
export interface InvoicePrintParty {
  fullName: string;
  phoneNumber?: string;
  address?: string;
  gstin?: string;
  /** Null prints no tax number, not even the GSTIN. */
  tax?: PrintedTaxId | null;
  balance?: number;
  state?: string;
  /** False for a walk-in sale or a category; missing counts as true. */
  hasParty?: boolean;
}

export interface InvoicePrintTransaction {
  /** The number with its prefix. */
  txnRefNumberChar?: string;
  txnRefNumber?: number;
  /** As the window's language writes it. */
  txnDate?: string;
  txnDateIso?: string;
  /** Seconds since midnight. */
  txnTime?: number;
  /** Missing or 0 counts as a sale. */
  txnType?: number;
  txnSubType?: number;
  /** A sale printed as a delivery challan. */
  asDeliveryChallan?: boolean;
  /** What was settled plus what was left open at saving. */
  totalAmount?: number;
  /** Settled at saving. Payments have neither this nor `balanceAmount`. */
  cashAmount?: number;
  /** Left open at saving. */
  balanceAmount?: number;
  /** Open today, after later payments. */
  currentBalance?: number;
  /** Settled by returns and other documents, without any money. */
  adjustedAmount?: number;
  /** The party's balance before this document. */
  previousBalance?: number;
  hasTxnTax?: boolean;
  taxId?: number;
  taxPercent?: number;
  taxAmount?: number;
  discountPercent?: number;
  discountAmount?: number;
  roundOffAmount?: number;
  additionalCharges?: { name: string; amount: number }[];
  reverseCharge?: boolean;
  description?: string;
  dueDateIso?: string;
  poDateIso?: string;
  returnDateIso?: string;
  poNumber?: string;
  ewayBillNumber?: string;
  /** What the shop notes on its documents besides. */
  ownFields?: { name: string; value: string }[];
  returnRefNumber?: string;
  placeOfSupply?: string;
  paymentMode?: string;
}

/** Quantities and the price are in the unit that the line was entered in. */
export interface InvoicePrintLine {
  itemName: string;
  itemCode?: string;
  description?: string;
  hsnCode?: string;
  quantity: number;
  freeQuantity?: number;
  pricePerUnit: number;
  /** More than an amount has: half a kilogram of what costs 0.044 a gram is no free gift. */
  pricePlaces?: number;
  /** The unit's short name. */
  unit?: string;
  unitName?: string;
  /** After the discount, with tax and additional cess. */
  totalAmount: number;
  discountAmount?: number;
  discountPercent?: number;
  taxId?: number;
  taxPercent?: number;
  taxAmount?: number;
  additionalCess?: number;
  mrp?: number;
  count?: number;
  batchNumber?: string;
  /** The model number of the batch. */
  serialNumber?: string;
  /** The tracked serial numbers. */
  serials?: string[];
  size?: string;
  expiryDate?: string;
  expiryDateIso?: string;
  manufacturingDateIso?: string;
  isService?: boolean;
  /** The one row of a document that has an amount but no items; it counts in no sum of lines. */
  summary?: boolean;
}

export interface PrintTaxCode {
  id: number;
  name: string;
  rate: number;
  /** One of `TaxCodeConstants`, or 0. */
  rateType: number;
  /** The rates that make up a group. */
  members?: number[];
}
