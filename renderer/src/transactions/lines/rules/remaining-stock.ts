/*
 * Works out what a document's lines leave of an item's stock, as a text and a low mark for each
 * line. A first pass sums the lines by item; the function handed back looks the sums up, so it
 * must be made anew when the rows change.
 */
import { type ItemOption, isServiceOption } from '@renderer/foundation/transactions/item-option';
import {
  lineBaseQty,
  lineUnitRate,
  type UnitCatalog,
  unitShortName,
} from '@renderer/foundation/transactions/line-units';
import { num } from '@renderer/foundation/transactions/pricing-basics';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { TxnLineRow } from '../../amounts/line-row';
import type { SavedStock } from '../../record/saved-lines';
import { availableStock, roundStock, type StockView } from '../item-picker/stock-view';
import type { Rows } from './grid-rows';

const LINE_STOCK_TXN_TYPES: readonly number[] = [
  Type.TXN_TYPE_SALE,
  Type.TXN_TYPE_SALE_ORDER,
  Type.TXN_TYPE_DELIVERY_CHALLAN,
  Type.TXN_TYPE_PURCHASE_RETURN,
];

interface RemainingStockInput {
  txnType: number;
  stockOn: boolean;
  rows: Rows;
  items: ReadonlyMap<number, ItemOption>;
  savedByItem?: SavedStock;
  /** What the saved document took counts as available again. */
  addBackOld?: boolean;
  quantityDecimals: number;
  catalog: UnitCatalog;
}

/** Tells for a line what is left of its item after all lines of that item, in the line's unit. */
export function lineRemainingStock(input: RemainingStockInput): (row: TxnLineRow) => StockView | null {
  const { rows, items, savedByItem, addBackOld, quantityDecimals, catalog } = input;
  if (!input.stockOn || !LINE_STOCK_TXN_TYPES.includes(input.txnType)) return () => null;
  const taken = new Map<number, number>();
  for (const row of rows) {
    // Summed in base units, since lines of one item may differ in unit. Free pieces leave the
    // stock as well.
    taken.set(row.itemId, num(taken.get(row.itemId)) + lineBaseQty(row, row.quantity + num(row.freeQuantity)));
  }
  return (row) => {
    const item = items.get(row.itemId);
    if (!item || isServiceOption(item)) return null;
    const inLineUnit = (quantity: number) => roundStock(quantity * lineUnitRate(row), quantityDecimals);
    // With 3 in stock and 5 taken by the saved document, a line of 4 leaves 3 + 5 - 4 = 4.
    const givenBack = addBackOld ? num(savedByItem?.get(item.id)) : 0;
    // If 100 pieces are in stock and two lines take 24 and 10, 66 are left, which a line in boxes
    // of 12 shows as 5.5.
    const left = inLineUnit(availableStock(item) + givenBack - num(taken.get(item.id)));
    return {
      text: `${left} ${unitShortName(catalog, row.unitId)}`.trim(),
      low: left <= inLineUnit(num(item.minStock)),
    };
  };
}
