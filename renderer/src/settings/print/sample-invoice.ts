import { formatDate } from '@renderer/foundation/dates/day-keys';
import { documentTitle } from '@renderer/printing/print-data/printed-titles';
import { ymd } from '@shared/format/days';
import { getCurrencySymbol } from '@shared/format/my-double';
import type { Firm, FirmImages } from '@shared/ipc/operations/settings';
import { documentHeading } from '@shared/printing/document-title';
import { partyTaxPrint } from '@shared/printing/party-tax';
import type { InvoicePrintData, InvoicePrintLine } from '@shared/printing/print-data';
import { printOptionsFromSettings } from '@shared/printing/print-options';
import { isFeatureOn } from '@shared/settings/feature-switches';
import { getter } from '@shared/settings/stored-settings';
import { TaxCodeConstants } from '@shared/vocabulary/tax-codes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { countryCodeOf, type PageValues } from '../model/page-values';

const SAMPLE_TAX_CODE = { id: 1, name: 'Tax@5%', rate: 5, rateType: TaxCodeConstants.OTHER };
const SAMPLE_EXEMPT_TAX_CODE = { id: 2, name: 'Exempted', rate: 0, rateType: TaxCodeConstants.Exempted };

/** The lines add up to 2900. */
const SAMPLE_TOTALS = {
  discountPercent: 10,
  discountAmount: 290,
  taxPercent: 5,
  taxAmount: 130.5,
  totalAmount: 2740.5,
  cashAmount: 1000,
  balanceAmount: 1740.5,
};

function sampleLines(year: number): InvoicePrintLine[] {
  const line = (number: number, quantity: number, pricePerUnit: number, totalAmount: number) => ({
    itemName: `sample item ${number}`,
    itemCode: `ITEM-00${number}`,
    hsnCode: `100${number}`,
    unit: 'Pcs',
    quantity,
    pricePerUnit,
    totalAmount,
  });
  const expiry = `${year + 1}-06-30`;
  return [
    {
      ...line(1, 3, 125, 300),
      discountAmount: 75,
      discountPercent: 20,
      description: 'sample description',
      batchNumber: 'BATCH-01',
      expiryDate: formatDate(expiry),
      expiryDateIso: expiry,
      manufacturingDateIso: `${year}-01-15`,
      mrp: 150,
      size: 'L',
      count: 2,
      serialNumber: 'MDL-7',
    },
    { ...line(2, 7, 300, 2100), freeQuantity: 1, serials: ['SN-1001', 'SN-1002'] },
    { ...line(3, 5, 100, 500), taxId: SAMPLE_EXEMPT_TAX_CODE.id, taxPercent: 0, taxAmount: 0 },
  ];
}

/** A sale that has a value for every column, as the firm would print it today. */
export function sampleInvoice(
  values: PageValues,
  firm: Firm | undefined,
  { logo, signature }: FirmImages,
): InvoicePrintData {
  const now = new Date();
  const heading = documentHeading(Type.TXN_TYPE_SALE, null, getter(values));
  return {
    documentTitle: documentTitle(Type.TXN_TYPE_SALE, heading),
    options: printOptionsFromSettings(values),
    currencySymbol: getCurrencySymbol(),
    firm: {
      firmName: firm?.firmName || 'My Company',
      firmAddress: firm?.firmAddress ?? '',
      firmPhone: firm?.firmPhone ?? '',
      firmEmail: firm?.firmEmail ?? '',
      firmGstinNumber: firm?.firmGstinNumber ?? '',
      firmTin: firm?.firmTinNumber ?? '',
      firmState: firm?.firmState ?? '',
      logoDataUrl: logo ?? undefined,
      signatureDataUrl: signature ?? undefined,
    },
    party: {
      fullName: 'Sample Traders',
      phoneNumber: '0300 0000000',
      address: 'Mall Road, Lahore',
      tax: partyTaxPrint({
        tinOn: isFeatureOn(values, 'tin_number_enabled'),
        gstOn: isFeatureOn(values, 'gst_enabled'),
        country: countryCodeOf(values),
        tin: '1234567890',
      }),
      balance: SAMPLE_TOTALS.balanceAmount,
      hasParty: true,
    },
    transaction: {
      ...SAMPLE_TOTALS,
      txnType: Type.TXN_TYPE_SALE,
      txnRefNumberChar: 'INV234',
      txnDate: formatDate(now),
      txnDateIso: ymd(now),
      txnTime: now.getHours() * 3600 + now.getMinutes() * 60,
      currentBalance: SAMPLE_TOTALS.balanceAmount,
      previousBalance: 0,
      hasTxnTax: true,
      taxId: SAMPLE_TAX_CODE.id,
      description: 'Balance to be paid in 3 days',
      additionalCharges: [],
      paymentMode: 'Cash',
    },
    lineItems: sampleLines(now.getFullYear()),
    taxCodes: [SAMPLE_TAX_CODE, SAMPLE_EXEMPT_TAX_CODE],
  };
}
