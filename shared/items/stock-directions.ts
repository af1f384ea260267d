import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';
import { AdjustmentType } from './item-types';

/** Which way stock moves, told as the adjustment that would do the same; null where it does not move. */
export type StockDirection = typeof AdjustmentType.ADD | typeof AdjustmentType.REDUCE | null;

export const STOCK_IN_TYPES: readonly number[] = [Type.TXN_TYPE_PURCHASE, Type.TXN_TYPE_SALE_RETURN];
export const STOCK_OUT_TYPES: readonly number[] = [Type.TXN_TYPE_SALE, Type.TXN_TYPE_PURCHASE_RETURN];

/** The documents that offer goods to a customer. */
export const SALE_SIDE: readonly number[] = [
  Type.TXN_TYPE_SALE,
  Type.TXN_TYPE_SALE_ORDER,
  Type.TXN_TYPE_ESTIMATE,
  Type.TXN_TYPE_DELIVERY_CHALLAN,
];

/** The documents that bring new goods, each in a batch and with numbers of its own. */
export const PURCHASE_SIDE: readonly number[] = [Type.TXN_TYPE_PURCHASE, Type.TXN_TYPE_PURCHASE_ORDER];

/** Their lines name batches and serial numbers, but move no stock. */
export const ORDER_LIKE_TYPES: readonly number[] = [
  Type.TXN_TYPE_PURCHASE_ORDER,
  Type.TXN_TYPE_SALE_ORDER,
  Type.TXN_TYPE_DELIVERY_CHALLAN,
  Type.TXN_TYPE_ESTIMATE,
];

/** With these, goods come or go: a challan's too, though the stock moves with its invoice. */
export const GOODS_TYPES: readonly number[] = [...STOCK_OUT_TYPES, ...STOCK_IN_TYPES, Type.TXN_TYPE_DELIVERY_CHALLAN];

export const TRACKED_TXN_TYPES: readonly number[] = [...STOCK_OUT_TYPES, ...STOCK_IN_TYPES, ...ORDER_LIKE_TYPES];

export function saveAdjustmentType(txnType: number): StockDirection {
  if (STOCK_OUT_TYPES.includes(txnType)) return AdjustmentType.REDUCE;
  return STOCK_IN_TYPES.includes(txnType) ? AdjustmentType.ADD : null;
}

export const revertTypeOf = (direction: StockDirection): StockDirection =>
  direction && (direction === AdjustmentType.ADD ? AdjustmentType.REDUCE : AdjustmentType.ADD);

export const deleteAdjustmentType = (txnType: number): StockDirection => revertTypeOf(saveAdjustmentType(txnType));

/** Less than this is what binary sums of fractions leave behind, and no stock. */
export const QUANTITY_DUST = 1e-9;

/** What moving this quantity adds to the stock. */
export function signedQuantity(direction: StockDirection, quantity: number): number {
  if (direction === null || quantity === 0) return 0;
  return direction === AdjustmentType.REDUCE ? -quantity : quantity;
}
