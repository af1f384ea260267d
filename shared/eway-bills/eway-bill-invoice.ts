import { sumOf } from '../format/lenient-numbers';
import { MyDouble } from '../format/my-double';
import { itemLinesOf } from '../printing/document-amounts';
import type { InvoicePrintData, InvoicePrintLine } from '../printing/print-data';
import { dayText } from '../printing/print-text';
import { taxDistribution, taxesByCode, taxRatesOf } from '../printing/tax-distribution';
import { TaxCodeConstants as RateType } from '../vocabulary/tax-codes';
import type { EwayBillInvoice, EwayBillLine } from './eway-bill';

const GST_RATE_TYPES: readonly number[] = [RateType.CGST, RateType.SGST, RateType.IGST];

const money = MyDouble.getAmountDecimalForGSTRReport;

/** A cess in the line's tax group is no part of its GST rate. */
function gstOf(document: InvoicePrintData, line: InvoicePrintLine): Pick<EwayBillLine, 'taxRate' | 'taxRateType'> {
  const rates = taxRatesOf(document, line.taxId).filter(({ rateType }) => GST_RATE_TYPES.includes(rateType));
  if (rates.length === 0) return { taxRate: line.taxPercent };
  return { taxRate: sumOf(rates, ({ rate }) => rate), taxRateType: rates[0]!.rateType };
}

const PINCODE = /(?<!\d)[1-9]\d{2} ?\d{3}(?!\d)/g;

/** An address is one text, which ends with its pincode. */
const pincodeIn = (address = ''): string | undefined => address.match(PINCODE)?.at(-1)?.replace(' ', '');

/** The e-way record of a printed invoice. */
export function ewayBillInvoiceOf(document: InvoicePrintData): EwayBillInvoice {
  const { firm, party, transaction } = document;
  const taxes = taxesByCode(document, taxDistribution(document));
  const taxOfType = (type: number) => money(sumOf(taxes, ({ code, tax }) => (code.rateType === type ? tax : 0)));
  return {
    txnRefNumberChar: transaction.txnRefNumberChar,
    txnRefNumber: transaction.txnRefNumber,
    txnDate: dayText(transaction.txnDateIso, 'd/m/y'),
    firmGstin: firm.firmGstinNumber,
    firmName: firm.firmName,
    firmAddress: firm.firmAddress,
    firmPincode: pincodeIn(firm.firmAddress),
    partyGstin: party.gstin?.trim(),
    partyName: party.fullName,
    partyAddress: party.address,
    partyPincode: pincodeIn(party.address),
    totalAmount: money(transaction.totalAmount ?? 0),
    cgst: taxOfType(RateType.CGST),
    sgst: taxOfType(RateType.SGST),
    igst: taxOfType(RateType.IGST),
    lineItems: itemLinesOf(document).map((line) => ({ ...line, ...gstOf(document, line) })),
  };
}
