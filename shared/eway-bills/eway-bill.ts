import { MyDate } from '../format/my-date';
import { MyDouble } from '../format/my-double';
import { lineTaxable } from '../printing/document-amounts';
import { printNumber } from '../printing/print-text';
import { GSTRUnits } from '../vocabulary/gst-units';
import { TaxCodeConstants } from '../vocabulary/tax-codes';

export interface TransportInfo {
  transporterId: string;
  transporterName: string;
  /** "1" road, "2" rail, "3" air, "4" ship. */
  transMode: string;
  /** In kilometres, as typed. */
  transDistance: string;
  vehicleNo: string;
}

export const DEFAULT_TRANSPORT_INFO: Readonly<TransportInfo> = {
  transporterId: '',
  transporterName: '',
  transMode: '1',
  transDistance: '100',
  vehicleNo: '',
};

export interface EwayBillLine {
  itemName?: string;
  description?: string;
  hsnCode?: string;
  quantity?: number;
  freeQuantity?: number;
  unitName?: string;
  /** With its tax and additional cess. */
  totalAmount?: number;
  taxAmount?: number;
  additionalCess?: number;
  /** In percent. */
  taxRate?: number;
  /** One of `TaxCodeConstants`. */
  taxRateType?: number;
}

/** What an e-way bill says of its invoice. */
export interface EwayBillInvoice {
  txnRefNumberChar?: string;
  txnRefNumber?: number;
  txnId?: number;
  /** Day/month/year. */
  txnDate?: string;
  firmGstin?: string;
  firmName?: string;
  firmAddress?: string;
  firmPlace?: string;
  firmPincode?: string | number;
  partyGstin?: string;
  partyName?: string;
  partyAddress?: string;
  partyPlace?: string;
  partyPincode?: string | number;
  totalAmount?: number;
  /** What is unpaid. It stands for the value of an invoice that comes without its total. */
  txnBalanceAmount?: number;
  cgst?: number;
  sgst?: number;
  igst?: number;
  lineItems?: EwayBillLine[];
}

/** What is given free travels too. */
function ewbLineQuantity(line: EwayBillLine): { quantity: number; qtyUnit: string } {
  const quantity = printNumber(line.quantity) + printNumber(line.freeQuantity);
  return {
    quantity: quantity ? MyDouble.getQuantityWithDecimalWithoutColor(quantity) : 1,
    qtyUnit: GSTRUnits.getGSTRUnitByUnitName(line.unitName).shortName,
  };
}

function itemEntry(line: EwayBillLine) {
  const rate = printNumber(line.taxRate);
  const acrossStates = line.taxRateType === TaxCodeConstants.IGST;
  return {
    productName: line.itemName || 'Item',
    productDesc: line.description || '',
    hsnCode: line.hsnCode || '999999',
    ...ewbLineQuantity(line),
    taxableAmount: MyDouble.getAmountDecimalForGSTRReport(lineTaxable(line)),
    cgstRate: acrossStates ? 0 : rate / 2,
    sgstRate: acrossStates ? 0 : rate / 2,
    igstRate: acrossStates ? rate : 0,
  };
}

const REQUIRED_SELLER_FIELDS = ['firmGstin'] as const;

const missingSellerFields = (invoice: EwayBillInvoice): string[] =>
  REQUIRED_SELLER_FIELDS.filter((field) => !String(invoice[field] ?? '').trim());

/** The document that the government's portal takes, with its fields in the portal's order. */
export function generateEWBJsonPayload(invoice: EwayBillInvoice, transport?: Partial<TransportInfo> | null) {
  const missing = missingSellerFields(invoice);
  if (missing.length > 0)
    throw new Error(`Cannot build an e-way bill: missing seller details (${missing.join(', ')}).`);
  const typed = (field: keyof TransportInfo) => transport?.[field] || DEFAULT_TRANSPORT_INFO[field];
  return {
    // An outward supply with an invoice.
    supplyType: 'O',
    subSupplyType: '1',
    docType: 'INV',
    docNo: String(invoice.txnRefNumberChar || invoice.txnRefNumber || invoice.txnId || ''),
    docDate: invoice.txnDate || MyDate.getDate('d/m/y'),
    fromGstin: String(invoice.firmGstin).trim(),
    fromTrdName: invoice.firmName || '',
    fromAddr1: invoice.firmAddress || '',
    fromPlace: invoice.firmPlace || '',
    fromPincode: printNumber(invoice.firmPincode),
    // An unregistered person.
    toGstin: invoice.partyGstin || 'URP',
    toTrdName: invoice.partyName || '',
    toAddr1: invoice.partyAddress || '',
    toPlace: invoice.partyPlace || '',
    toPincode: printNumber(invoice.partyPincode),
    totalValue: invoice.totalAmount || invoice.txnBalanceAmount || 0,
    cgstValue: invoice.cgst || 0,
    sgstValue: invoice.sgst || 0,
    igstValue: invoice.igst || 0,
    cessValue: 0,
    transporterId: typed('transporterId'),
    transporterName: typed('transporterName'),
    transMode: typed('transMode'),
    transDistance: typed('transDistance'),
    vehicleNo: typed('vehicleNo'),
    itemList: (invoice.lineItems ?? []).map(itemEntry),
  };
}

export type EwayBillPayload = ReturnType<typeof generateEWBJsonPayload>;
