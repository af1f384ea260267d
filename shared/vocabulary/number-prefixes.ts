import { TxnTypeConstant } from './transaction-types';

/** The documents whose numbers take a prefix, in the order of the settings. */
export const PREFIX_TXN_TYPES: readonly { txnType: number; label: string }[] = [
  { txnType: TxnTypeConstant.TXN_TYPE_SALE, label: 'Sale' },
  { txnType: TxnTypeConstant.TXN_TYPE_SALE_RETURN, label: 'Credit Note' },
  { txnType: TxnTypeConstant.TXN_TYPE_SALE_ORDER, label: 'Sale Order' },
  { txnType: TxnTypeConstant.TXN_TYPE_PURCHASE_ORDER, label: 'Purchase Order' },
  { txnType: TxnTypeConstant.TXN_TYPE_ESTIMATE, label: 'Estimate' },
  { txnType: TxnTypeConstant.TXN_TYPE_DELIVERY_CHALLAN, label: 'Delivery Challan' },
  { txnType: TxnTypeConstant.TXN_TYPE_CASHIN, label: 'Payment In' },
];

/** The firm of a request that names none. */
export const DEFAULT_PREFIX_FIRM_ID = 1;

export const isPrefixTxnType = (type: unknown): boolean =>
  PREFIX_TXN_TYPES.some(({ txnType }) => txnType === Number(type));

/** A document's number as it is shown. */
export function fullRefNumber(
  prefix: string | null | undefined,
  refNumber: string | number | null | undefined,
): string {
  const number = String(refNumber ?? '');
  return number.trim() === '' ? '' : `${prefix ?? ''}${number}`.trim();
}
