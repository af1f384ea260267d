import { sumOf } from '../../format/lenient-numbers';
import { roundToCents } from '../../format/rounded-amounts';
import { SETTINGS_DEFAULTS } from '../../settings/defaults';
import { UI_SETTING_V8_KEYS } from '../../settings/feature-switches';
import { TaxCodeConstants as RateType } from '../../vocabulary/tax-codes';
import type { InvoicePrintData, InvoicePrintLine, PrintTaxCode } from '../print-data';
import { type PrintSettings, printSettingsFrom } from '../print-settings';
import { sampleDocument } from './sample-documents';

/** An invoice of a shop that uses all that it has been given: what paper has to hold without a word cut in two. */

/** Half to the union and half to the state, and the group of the two that a line names. */
const TAX_CODES: PrintTaxCode[] = [5, 12, 18, 28].flatMap((rate) => [
  { id: rate * 10 + 1, name: `CGST@${rate / 2}%`, rate: rate / 2, rateType: RateType.CGST },
  { id: rate * 10 + 2, name: `SGST@${rate / 2}%`, rate: rate / 2, rateType: RateType.SGST },
  { id: rate, name: `GST@${rate}%`, rate, rateType: 0, members: [rate * 10 + 1, rate * 10 + 2] },
]);

type Goods = [
  name: string,
  hsnCode: string,
  quantity: number,
  price: number,
  discountPercent: number,
  taxPercent: number,
];

// biome-ignore format: a table reads best with a row for each item
const GOODS: Goods[] = [
  ['Refrigerator 340 litre double door, frost free', '8418', 1, 142500, 5, 28],
  ['Washing Machine 7 kg, fully automatic', '8450', 2, 38990, 0, 28],
  ['Microwave Oven 25 litre with grill', '8516', 1, 18750.5, 0, 18],
  ['Stainless steel pressure cooker with glass lid, family size', '7323', 12, 2450, 10, 12],
  ['Ceiling Fan 56 inch', '8414', 6, 3199, 0, 18],
  ['Cotton bed sheet set, king size', '6304', 10, 1899, 10, 5],
  ['Electric Kettle', '8516', 3, 2250, 0, 18],
  ['Handloom Towels', '6302', 24, 349, 0, 5],
];

function line([itemName, hsnCode, quantity, pricePerUnit, discountPercent, taxPercent]: Goods): InvoicePrintLine {
  const discountAmount = roundToCents((quantity * pricePerUnit * discountPercent) / 100);
  const taxable = quantity * pricePerUnit - discountAmount;
  const taxAmount = roundToCents((taxable * taxPercent) / 100);
  return {
    ...{ itemName, hsnCode, quantity, pricePerUnit, unit: 'Pcs', unitName: 'PIECES' },
    ...{ discountPercent, discountAmount, taxPercent, taxAmount, taxId: taxPercent },
    totalAmount: roundToCents(taxable + taxAmount),
  };
}

export function fullInvoice(): InvoicePrintData {
  const lines = GOODS.map(line);
  const document = sampleDocument({
    ...{ lines, txnSubType: 2, cashAmount: 100_000, previousBalance: 0, txnRefNumberChar: 'INV/25-1207' },
    ...{ poNumber: 'PO-4471', poDateIso: new Date(2025, 2, 28).toISOString() },
    dueDateIso: new Date(2025, 4, 1).toISOString(),
    roundOffAmount: roundToCents(
      Math.round(sumOf(lines, (each) => each.totalAmount)) - sumOf(lines, (each) => each.totalAmount),
    ),
    description: 'Deliver before noon and call at the gate.\nOld refrigerator goes back with the van.',
  });
  return {
    ...document,
    currencySymbol: '₨',
    firm: {
      ...document.firm,
      firmName: 'Noor Home Appliances',
      firmEmail: 'accounts@noorappliances.example',
    },
    taxCodes: TAX_CODES,
  };
}

const SWITCHED_ON = [
  ...['gst_enabled', 'hsn_sac_enabled', 'payment_terms_enabled', 'print_signature', 'print_upi_qr'],
  ...['print_company_phone', 'print_company_tin'],
];

const TERMS = `Goods once sold are taken back within seven days, unused and with this invoice.
Warranty is given by the makers. Interest of 2% a month is charged on late payment.`;

/** A new company's settings with what such a shop has switched on. */
export const FULL_SETTINGS: PrintSettings = {
  ...printSettingsFrom(Object.fromEntries(SETTINGS_DEFAULTS.map(({ key, value }) => [key, value]))),
  ...Object.fromEntries(SWITCHED_ON.map((name) => [UI_SETTING_V8_KEYS[name] ?? name, '1'])),
  'BORVIK.SALEINVOICETERMSANDCONDITIONS': TERMS,
};
