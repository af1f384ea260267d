import { KINDS, txnHeading } from '@shared/printing/document-kinds';
import type { PrintLabels } from '@shared/printing/print-data';
import { type PrintSettingReader, raw } from '@shared/printing/print-settings';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant as T } from '@shared/vocabulary/transaction-types';

const TAX_INVOICE = 2;

/** A plain sale has none unless the company gave it one. */
export function documentHeading(txnType: number, subType: number | null, get: PrintSettingReader): string | undefined {
  if (txnType !== T.TXN_TYPE_SALE || subType !== TAX_INVOICE) return txnHeading(txnType, get);
  return raw(get, Queries.SETTING_CUSTOM_NAME_FOR_TAX_INVOICE).trim() || 'Tax Invoice';
}

export const documentTitle = (txnType: number, heading: string | undefined): string | undefined =>
  txnType === T.TXN_TYPE_DELIVERY_CHALLAN ? 'DELIVERY CHALLAN' : heading?.toUpperCase();

/** A sale's captions are the theme's own. */
export function documentLabels(txnType: number, heading: string | undefined): PrintLabels | undefined {
  const kind = KINDS[txnType];
  if (!kind || txnType === T.TXN_TYPE_SALE) return undefined;
  return { party: kind.partyLabel, ref: kind.refLabel, details: `${heading} Details`, settled: kind.settledLabel };
}
