import { sumOf } from '../../format/lenient-numbers';
import { roundToCents } from '../../format/rounded-amounts';
import { UI_SETTING_V8_KEYS } from '../../settings/feature-switches';
import { TaxCodeConstants as RateType } from '../../vocabulary/tax-codes';
import { bankDetailLines, paymentQrTextFor } from '../bank-details';
import { KINDS } from '../document-kinds';
import type { InvoicePrintData, InvoicePrintLine, InvoicePrintTransaction, PrintTaxCode } from '../print-data';
import type { PrintSettings } from '../print-settings';

/** Documents for tests and benches, whose figures add up as those of saved transactions do. */

export const SAMPLE_TAX_CODES: PrintTaxCode[] = [
  { id: 1, name: 'CGST@9%', rate: 9, rateType: RateType.CGST },
  { id: 2, name: 'SGST@9%', rate: 9, rateType: RateType.SGST },
  { id: 3, name: 'GST@18%', rate: 18, rateType: 0, members: [1, 2] },
  { id: 4, name: 'IGST@5%', rate: 5, rateType: RateType.IGST },
];

const SAMPLE_BANK = {
  bankName: 'Indus Valley Bank',
  accountNumber: 'PK36 IVBL 0000 0011 2345 6702',
  branchCode: '0142',
  accountHolderName: 'Noor Traders',
};

/** A blue square of one point. */
export const SAMPLE_PICTURE =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==';

const ITEM_NAMES = [
  'Basmati Rice 5 kg',
  'Stainless steel pressure cooker with glass lid and two spare gaskets, family size, gift packed',
  'چائے کی پتی خاص',
  'सरसों का तेल',
  'Washing Soap',
];

/** Every third line has a discount, every fourth is taxed at 5 % in place of 18 %, and the second has every detail. */
export function sampleLine(index: number): InvoicePrintLine {
  const quantity = (index % 7) + 2;
  const pricePerUnit = 500 + (index % 11) * 112.5;
  const discountPercent = index % 3 === 1 ? 10 : undefined;
  const discountAmount = discountPercent && roundToCents((quantity * pricePerUnit * discountPercent) / 100);
  const taxable = quantity * pricePerUnit - (discountAmount ?? 0);
  const [taxId, taxPercent] = index % 4 === 3 ? [4, 5] : [3, 18];
  const taxAmount = roundToCents((taxable * taxPercent) / 100);
  return {
    itemName: ITEM_NAMES[index % ITEM_NAMES.length]!,
    itemCode: `IT-${1001 + index}`,
    hsnCode: String(1006 + (index % 3)),
    ...{ quantity, unit: 'Pcs', unitName: 'PIECES', pricePerUnit, discountPercent, discountAmount },
    ...{ taxId, taxPercent, taxAmount, totalAmount: roundToCents(taxable + taxAmount) },
    ...(index === 1 && {
      ...{ description: 'Two years of warranty', freeQuantity: 1, mrp: 799, count: 2, size: '7 L' },
      ...{ batchNumber: 'B-204', serialNumber: 'PC-7', serials: ['SN-001', 'SN-002'] },
      expiryDateIso: new Date(2028, 2, 31).toISOString(),
      manufacturingDateIso: new Date(2025, 2, 1).toISOString(),
    }),
  };
}

export interface SampleShape extends Partial<InvoicePrintTransaction> {
  /** The lines, or how many. A payment has none. */
  lines?: number | InvoicePrintLine[];
}

/** A sale of three lines with 500 received, unless the shape says otherwise. One line alone comes to 1,180. */
export function sampleDocument({ lines = 3, txnType = 1, ...header }: SampleShape = {}): InvoicePrintData {
  const { heading, noBalance, ...kind } = KINDS[txnType]!;
  const items = typeof lines === 'number' ? Array.from({ length: lines }, (_, index) => sampleLine(index)) : lines;
  const { discountAmount = 0, taxAmount = 0, roundOffAmount = 0, additionalCharges = [], reverseCharge } = header;
  const ofLines = sumOf(items, (line) => line.totalAmount - (reverseCharge ? (line.taxAmount ?? 0) : 0));
  const extras = sumOf(additionalCharges, ({ amount }) => amount) + (reverseCharge ? 0 : taxAmount) + roundOffAmount;
  const amountOnly = noBalance || (kind.amountOnly && items.length === 0);
  const totalAmount = header.totalAmount ?? (amountOnly ? 5000 : roundToCents(ofLines - discountAmount + extras));
  const cashAmount = header.cashAmount ?? 500;
  const balanceAmount = roundToCents(totalAmount - cashAmount);
  const summary = { itemName: heading ?? '', quantity: 1, pricePerUnit: totalAmount, totalAmount, summary: true };
  return {
    ...(heading && {
      documentTitle: heading.toUpperCase(),
      labels: { party: kind.partyLabel, ref: kind.refLabel, details: `${heading} Details`, settled: kind.settledLabel },
    }),
    currencySymbol: 'Rs.',
    firm: {
      firmName: 'Noor Traders',
      firmAddress: 'Shop 14, Cloth Market\nStation Road, Pune 411001',
      ...{ firmPhone: '020 2612 3456', firmEmail: 'accounts@noor.example', firmState: 'Maharashtra' },
      ...{ firmGstinNumber: '27ABCDE1234F1Z5', firmTin: '1234567-8' },
      ...{ logoDataUrl: SAMPLE_PICTURE, signatureDataUrl: SAMPLE_PICTURE },
      bankDetails: bankDetailLines(SAMPLE_BANK, txnType),
      paymentQrText: paymentQrTextFor(SAMPLE_BANK, txnType) ?? undefined,
    },
    party: {
      ...{ fullName: 'Mehta General Store', phoneNumber: '98200 12345', address: '7 Mill Lane\nNashik 422001' },
      ...{ gstin: '27PQRSX5678K1Z2', tax: { label: 'STRN', value: '27PQRSX5678K1Z2' }, state: 'Maharashtra' },
      ...{ balance: 12_500, hasParty: true },
    },
    transaction: {
      ...{ txnType, txnRefNumberChar: 'INV/25-7', txnDate: '4/1/2025', txnTime: 14 * 3600 + 5 * 60 },
      txnDateIso: new Date(2025, 3, 1).toISOString(),
      ...{ totalAmount, discountAmount, taxAmount, roundOffAmount, additionalCharges },
      ...(!noBalance && { cashAmount, balanceAmount, currentBalance: balanceAmount }),
      ...{ previousBalance: 8000, paymentMode: 'Cash', description: 'Deliver before noon.\nCall at the gate.' },
      ...header,
    },
    lineItems: amountOnly ? [summary] : items,
    taxCodes: SAMPLE_TAX_CODES,
  };
}

const SWITCHED_ON = [
  ...['company_logo', 'signature', 'show_item_code', 'payment_mode', 'upi_qr', 'show_payment_status'],
  ...['show_total_items_count', 'show_received_amount', 'show_balance_amount', 'show_party_balance', 'company_name'],
  ...['company_address', 'company_email', 'company_phone', 'company_tin', 'txn_description', 'tax_details'],
  'acknowledgement',
].map((name) => `print_${name}`);

/** Settings under which a document shows all that it can, once. */
export const EVERYTHING_ON: PrintSettings = {
  ...Object.fromEntries(
    [...SWITCHED_ON, 'gst_enabled', 'txn_time_enabled', 'print_txn_time_enabled', 'hsn_sac_enabled'].map((name) => [
      UI_SETTING_V8_KEYS[name] ?? name,
      '1',
    ]),
  ),
  'BORVIK.CURRENCYSYMBOL': 'Rs.',
};

export const MARKUP = `<x-bad a="1">'$&`;

/** A copy in which every text, however deep, ends in `MARKUP`. Dates and pictures stay, so that they still print. */
export function withMarkup<Value>(value: Value): Value {
  const marked = (key: string, field: unknown) =>
    typeof field === 'string' && !/(Iso|DataUrl)$/.test(key) ? field + MARKUP : field;
  return JSON.parse(JSON.stringify(value), marked);
}
