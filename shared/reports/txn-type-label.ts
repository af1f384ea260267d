import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';

/** Where reports word a type of transaction otherwise than the screens do. */
const REPORT_LABELS = new Map<number, string>([
  [Type.TXN_TYPE_CASHIN, 'Payment In'],
  [Type.TXN_TYPE_CASHOUT, 'Payment Out'],
  [Type.TXN_TYPE_SALE_RETURN, 'Sale Return'],
  [Type.TXN_TYPE_PURCHASE_RETURN, 'Purchase Return'],
  [Type.TXN_TYPE_ADJ_ADD, 'Stock Added'],
  [Type.TXN_TYPE_ADJ_REDUCE, 'Stock Reduced'],
]);

export function txnTypeLabel(type: number): string {
  return REPORT_LABELS.get(type) ?? (Type.getTxnTypeForUI(type).trim() || 'Other');
}
