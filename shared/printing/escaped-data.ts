import { escapeHtml } from '../format/html';
import type {
  InvoicePrintData,
  InvoicePrintFirm,
  InvoicePrintLine,
  InvoicePrintParty,
  InvoicePrintTransaction,
} from './print-data';
import { escapeIfPresent, printNumber } from './print-text';

/** The named fields of a record, each converted. */
function converted<Source, Field extends keyof Source, Value>(
  source: Source,
  fields: readonly Field[],
  convert: (value: unknown) => Value | undefined,
) {
  const result: { [Name in Field]?: Value } = {};
  for (const field of fields) result[field] = convert(source[field]);
  return result;
}

const numberIfPresent = (value: unknown) => (value == null ? undefined : printNumber(value));

const escapeFirm = (firm: InvoicePrintFirm) => ({
  firmName: escapeHtml(firm.firmName),
  ...converted(
    firm,
    ['firmAddress', 'firmPhone', 'firmEmail', 'firmGstinNumber', 'firmTin', 'firmState'],
    escapeIfPresent,
  ),
});

const escapeParty = (party: InvoicePrintParty) => ({
  fullName: escapeHtml(party.fullName),
  ...converted(party, ['phoneNumber', 'address', 'gstin', 'state'], escapeIfPresent),
  tax: party.tax && { label: escapeHtml(party.tax.label), value: escapeHtml(party.tax.value) },
  hasParty: party.hasParty,
});

const escapeTransaction = (transaction: InvoicePrintTransaction) => ({
  ...converted(
    transaction,
    ['txnRefNumberChar', 'txnDate', 'description', 'poNumber', 'ewayBillNumber', 'returnRefNumber', 'placeOfSupply'],
    escapeIfPresent,
  ),
  ...converted(
    transaction,
    ['txnRefNumber', 'totalAmount', 'cashAmount', 'balanceAmount', 'taxAmount', 'discountAmount', 'roundOffAmount'],
    numberIfPresent,
  ),
  additionalCharges: (transaction.additionalCharges ?? []).map(({ name, amount }) => ({
    name: escapeHtml(name),
    amount: printNumber(amount),
  })),
  ownFields: (transaction.ownFields ?? []).map(({ name, value }) => ({
    name: escapeHtml(name),
    value: escapeHtml(value),
  })),
  reverseCharge: Boolean(transaction.reverseCharge),
});

const escapeLine = (line: InvoicePrintLine): InvoicePrintLine => ({
  itemName: escapeHtml(line.itemName),
  ...converted(line, ['itemCode', 'unit', 'unitName', 'description', 'hsnCode', 'batchNumber'], escapeIfPresent),
  ...converted(line, ['expiryDate', 'serialNumber', 'size', 'expiryDateIso', 'manufacturingDateIso'], escapeIfPresent),
  quantity: printNumber(line.quantity),
  pricePerUnit: printNumber(line.pricePerUnit),
  pricePlaces: line.pricePlaces,
  totalAmount: printNumber(line.totalAmount),
  ...converted(
    line,
    ['freeQuantity', 'discountAmount', 'taxAmount', 'mrp', 'taxPercent', 'discountPercent', 'additionalCess', 'count'],
    numberIfPresent,
  ),
  serials: Array.isArray(line.serials) ? line.serials.map(escapeHtml) : undefined,
  isService: line.isService,
  summary: line.summary,
  taxId: line.taxId,
});

/**
 * The printed fields of a document, ready to stand in a page. What is not among them is read from the document itself.
 * The title, the labels, the shipping block and the tax codes are passed on as they are: escape them where they print.
 */
export const escapeInvoiceData = (document: InvoicePrintData) => ({
  firm: escapeFirm(document.firm),
  party: escapeParty(document.party),
  transaction: escapeTransaction(document.transaction),
  lineItems: document.lineItems.map(escapeLine),
  taxCodes: document.taxCodes,
  currencySymbol: document.currencySymbol,
  documentTitle: document.documentTitle,
  labels: document.labels,
  options: document.options,
  shipping: document.shipping,
});

export type EscapedPrintData = ReturnType<typeof escapeInvoiceData>;
