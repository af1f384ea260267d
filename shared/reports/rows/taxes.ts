import type { TxnReportRow } from './transactions';

export interface TaxReportRow {
  id: number;
  nameId: number;
  partyName: string;
  /** One of `NameType`: an expense without a party stands under its category. */
  nameType: number;
  /** A kind of transaction that the figures come from. */
  txnType: number;
  taxIn: number;
  taxOut: number;
}

export interface TaxRateReportRow {
  id: string;
  taxName: string;
  /** Null where there is no rate to show. */
  taxPercent: number | null;
  saleTaxableValue: number;
  taxIn: number;
  purchaseTaxableValue: number;
  taxOut: number;
  /** On the row of the additional cess the taxable values are quantities. */
  isQuantity: boolean;
}

export interface TaxSummary {
  totalTaxIn: number;
  totalTaxOut: number;
}

/** The fields added here are below 0 for a return; the inherited ones carry no sign. */
export interface GstTransactionRow extends TxnReportRow {
  sign: 1 | -1;
  taxable: number;
  cgst: number;
  sgst: number;
  igst: number;
  invoiceValue: number;
}

export interface Gstr2Row extends GstTransactionRow {
  supplierName: string;
  invoiceNo: string;
  invoiceDate: string;
  taxableValue: number;
}

export interface Gstr3Row {
  id: string;
  category: string;
  total: number;
}

export interface Gstr4Row {
  id: string;
  quarter: string;
  category: string;
  totalTurnover: number;
  taxPayable: number;
}

interface AnnualRow {
  id: string;
  financialYear: string;
  headDescription: 'Outward supplies' | 'Inward supplies';
}

export interface Gstr9Row extends AnnualRow {
  taxableValue: number;
  totalTax: number;
}

export interface Gstr9ARow extends AnnualRow {
  turnover: number;
  taxAmount: number;
}
