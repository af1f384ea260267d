import { TransactionStatus } from '../vocabulary/statuses';
import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';

/** What each kind of document may be turned into; every other kind stays what it is. */
const CONVERSION_TARGETS: Readonly<Record<number, readonly number[]>> = {
  [Type.TXN_TYPE_SALE_ORDER]: [Type.TXN_TYPE_SALE],
  [Type.TXN_TYPE_ESTIMATE]: [Type.TXN_TYPE_SALE],
  [Type.TXN_TYPE_DELIVERY_CHALLAN]: [Type.TXN_TYPE_SALE, Type.TXN_TYPE_SALE_RETURN],
  [Type.TXN_TYPE_PURCHASE_ORDER]: [Type.TXN_TYPE_PURCHASE],
};

const DOC_NAMES: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_SALE]: 'sale invoice',
  [Type.TXN_TYPE_PURCHASE]: 'purchase bill',
  [Type.TXN_TYPE_SALE_RETURN]: 'sale return',
  [Type.TXN_TYPE_SALE_ORDER]: 'sale order',
  [Type.TXN_TYPE_PURCHASE_ORDER]: 'purchase order',
  [Type.TXN_TYPE_ESTIMATE]: 'estimate',
  [Type.TXN_TYPE_DELIVERY_CHALLAN]: 'delivery challan',
};

export const conversionDocName = (txnType: number): string => DOC_NAMES[txnType] ?? 'transaction';

export interface ConversionSource {
  txnType: number;
  status: number | null;
}

/** Once it has been converted, an order, an estimate or a challan is never changed again. */
export const isClosedSource = ({ txnType, status }: ConversionSource): boolean =>
  txnType in CONVERSION_TARGETS && status === TransactionStatus.TXN_ORDER_COMPLETE;

/** Why the document cannot become one of the target type, or null when it can. */
export function conversionRefusal(source: ConversionSource | null | undefined, targetType: number): string | null {
  if (!source) return 'Transaction not found';
  if (source.status === TransactionStatus.TXN_ORDER_COMPLETE) return 'This has already been converted to an invoice.';
  if (CONVERSION_TARGETS[source.txnType]?.includes(targetType)) return null;
  return `A ${conversionDocName(source.txnType)} cannot be converted into a ${conversionDocName(targetType)}.`;
}
