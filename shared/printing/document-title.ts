import { Queries } from '../settings/keys';
import { raw, type SettingReader } from '../settings/stored-settings';
import { TxnTypeConstant as T, TxnSubtypeConstant } from '../vocabulary/transaction-types';
import { printsAsChallan, txnHeading, txnTypeOf } from './document-kinds';
import type { InvoicePrintData } from './print-data';
import { optionsOf } from './print-options';
import { printNumber } from './print-text';

/** A plain sale has none unless the company gave it one. */
export function documentHeading(txnType: number, subType: number | null, get: SettingReader): string | undefined {
  if (txnType !== T.TXN_TYPE_SALE || subType !== TxnSubtypeConstant.TAX_INVOICE) return txnHeading(txnType, get);
  return raw(get, Queries.SETTING_CUSTOM_NAME_FOR_TAX_INVOICE).trim() || 'Tax Invoice';
}

const isNonTaxBill = ({ transaction, lineItems }: InvoicePrintData): boolean =>
  ![
    transaction.taxPercent,
    transaction.taxAmount,
    ...lineItems.flatMap((line) => [line.taxPercent, line.taxAmount]),
  ].some((figure) => printNumber(figure) > 0);

/** The title of a document in the numbered themes and on a receipt, as plain text. */
export function transactionString(document: InvoicePrintData, get: SettingReader): string {
  const type = printsAsChallan(document) ? T.TXN_TYPE_DELIVERY_CHALLAN : txnTypeOf(document);
  const isSale = type === T.TXN_TYPE_SALE;
  if (isSale && optionsOf(document).billOfSupplyNonTax && isNonTaxBill(document)) return 'Bill of Supply';
  return documentHeading(type, Number(document.transaction.txnSubType), get) ?? (isSale ? 'Invoice' : '');
}
