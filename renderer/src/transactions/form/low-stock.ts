import { type ItemOption, isServiceOption } from '@renderer/foundation/transactions/item-option';
import { lineBaseQty } from '@renderer/foundation/transactions/line-units';
import { EPS, num } from '@renderer/foundation/transactions/pricing-basics';
import { batchSummary } from '@renderer/items/tracking/batch-values';
import { type BatchRow, batchId, hasBatchData, type TrackingConfig } from '@shared/items/tracking';
import type { BatchValues } from '@shared/items/tracking-schemas';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { TxnLineRow } from '../amounts/line-row';
import type { SavedStock } from '../record/saved-lines';

export const LOW_STOCK_TXN_TYPES: readonly number[] = [
  Type.TXN_TYPE_SALE,
  Type.TXN_TYPE_SALE_ORDER,
  Type.TXN_TYPE_DELIVERY_CHALLAN,
];

export interface StockWarning {
  message: 'notEnough' | 'belowMin' | 'mixed';
  /** Their names, in the order of the lines. */
  items: string[];
}

interface LowStockInput {
  rows: readonly TxnLineRow[];
  items: readonly ItemOption[];
  /** What the stored document has taken already, and so is there for it again. */
  addedBack?: SavedStock;
  /** Of the items that keep any, as they would be without the document. */
  batches?: ReadonlyMap<number, readonly BatchRow[]>;
  tracking: TrackingConfig;
}

/** What the lines take by item or by batch, in base units. */
function takenBy<Key>(rows: readonly TxnLineRow[], keyOf: (row: TxnLineRow) => Key): Map<Key, number> {
  const taken = new Map<Key, number>();
  for (const row of rows) {
    const key = keyOf(row);
    taken.set(key, (taken.get(key) ?? 0) + lineBaseQty(row, row.quantity + num(row.freeQuantity)));
  }
  return taken;
}

/** The batches of one item of which the lines take more than they hold. */
function shortBatches(rows: readonly TxnLineRow[], held: readonly BatchRow[]): BatchValues[] {
  const inBatch = rows.filter(({ batch }) => batch && hasBatchData(batch));
  return [...takenBy(inBatch, ({ batch }) => batchId(batch!))].flatMap(([id, quantity]) => {
    const inStock = held.find((batch) => batchId(batch) === id)?.currentQuantity ?? 0;
    return inStock - quantity + EPS < 0 ? inBatch.find(({ batch }) => batchId(batch!) === id)!.batch! : [];
  });
}

/** The items that the document would leave below their minimum, if any, and the batches that do not hold enough. */
export function lowStockCheck({ rows, items, addedBack, batches, tracking }: LowStockInput): StockWarning | undefined {
  const byId = new Map(items.map((item) => [item.id, item]));
  const flagged = [...takenBy(rows, ({ itemId }) => itemId)].flatMap(([itemId, quantity]) => {
    const item = byId.get(itemId);
    if (!item || isServiceOption(item)) return [];
    const { itemName: name } = item;
    const left = num(item.availableQty ?? item.qty) - quantity + num(addedBack?.get(itemId)) + EPS;
    const held = batches?.get(itemId);
    // Named also when orders have reserved more than there is: then the item alone is asked about for every bill.
    const short = held
      ? shortBatches(
          rows.filter((row) => row.itemId === itemId),
          held,
        )
      : [];
    if (short.length > 0)
      return short.map((batch) => ({ name: `${name} · ${batchSummary(batch, tracking)}`, isShort: true }));
    return left < num(item.minStock) ? { name, isShort: left < 0 } : [];
  });
  if (flagged.length === 0) return undefined;
  const short = flagged.filter(({ isShort }) => isShort).length;
  return {
    message: short === flagged.length ? 'notEnough' : short === 0 ? 'belowMin' : 'mixed',
    items: flagged.map(({ name }) => name),
  };
}
