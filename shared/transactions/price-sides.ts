import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';

/** The documents whose lines start from an item's sale price. */
const SALE_PRICE_TXN_TYPES: readonly number[] = [
  Type.TXN_TYPE_SALE,
  Type.TXN_TYPE_SALE_RETURN,
  Type.TXN_TYPE_SALE_ORDER,
  Type.TXN_TYPE_ESTIMATE,
  Type.TXN_TYPE_DELIVERY_CHALLAN,
];

/** The documents whose lines start from an item's purchase price. */
const PURCHASE_PRICE_TXN_TYPES: readonly number[] = [
  Type.TXN_TYPE_PURCHASE,
  Type.TXN_TYPE_EXPENSE,
  Type.TXN_TYPE_PURCHASE_RETURN,
  Type.TXN_TYPE_PURCHASE_ORDER,
];

export const isSalePriceTxn = (txnType: number): boolean => SALE_PRICE_TXN_TYPES.includes(txnType);
export const isPurchasePriceTxn = (txnType: number): boolean => PURCHASE_PRICE_TXN_TYPES.includes(txnType);
