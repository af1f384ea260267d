import { txnPrintKind } from '@shared/printing/document-kinds';
import type { PrintLabels } from '@shared/printing/print-data';
import { TxnTypeConstant as T } from '@shared/vocabulary/transaction-types';

export const documentTitle = (txnType: number, heading: string | undefined): string | undefined =>
  txnType === T.TXN_TYPE_DELIVERY_CHALLAN ? 'DELIVERY CHALLAN' : heading?.toUpperCase();

/** A sale's captions are the theme's own. */
export function documentLabels(txnType: number, heading: string | undefined): PrintLabels | undefined {
  const kind = txnPrintKind(txnType);
  if (!kind || txnType === T.TXN_TYPE_SALE) return undefined;
  return { party: kind.partyLabel, ref: kind.refLabel, details: `${heading} Details`, settled: kind.settledLabel };
}
