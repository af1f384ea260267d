import { PURCHASE_SIDE, SALE_SIDE } from '../items/stock-directions';
import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';

/** The documents whose lines start from an item's sale price. */
const SALE_PRICE_TXN_TYPES: readonly number[] = [...SALE_SIDE, Type.TXN_TYPE_SALE_RETURN];

/** The documents whose lines start from an item's purchase price. */
const PURCHASE_PRICE_TXN_TYPES: readonly number[] = [
  ...PURCHASE_SIDE,
  Type.TXN_TYPE_PURCHASE_RETURN,
  Type.TXN_TYPE_EXPENSE,
];

export const isSalePriceTxn = (txnType: number): boolean => SALE_PRICE_TXN_TYPES.includes(txnType);
export const isPurchasePriceTxn = (txnType: number): boolean => PURCHASE_PRICE_TXN_TYPES.includes(txnType);
