import type { DataSource } from '@main/db/data-source';
import { isPurchase, type StockLine, totalQty, unitCost } from '@main/repositories/items/stock/fifo';
import { getItemQuantitiesAsOf } from '@main/repositories/items/stock/movements';
import { arrivalsNewestFirst, getFirstPurchasePricesAfter } from '@main/repositories/items/stock/stock-lines';
import { ItemType } from '@shared/items/item-types';
import type { CostLine } from '@shared/reports/rows/profit';
import { orEmpty } from './rules/columns';
import { entryOf, sumOf } from './rules/figures';

/** The smallest quantities that count: while sales are matched, and while the closing stock is passed over. */
const EPS = 1e-7;
const LOADING_EPS = 1e-9;

/** A line of a sale. What it cost is added to `costs`, the list of its invoice. */
export interface SoldLine {
  itemId: number;
  /** With what was given free. */
  quantity: number;
  costs: CostLine[];
}

/** What is left of one arrival. */
interface Layer {
  arrival: StockLine;
  quantity: number;
}

interface SoldItem {
  sales: SoldLine[];
  /** Newest first, like the sales. */
  layers: Layer[];
  /** The cost of a unit where no purchase gives one. */
  firstPrice: number;
}

/**
 * Prices the lines, which come newest first, by first in, first out: the newest arrivals are the stock at the end of the
 * last day, and those before them were sold. Services and deleted items cost nothing.
 */
export function addCostsOfSales(db: DataSource, lines: readonly SoldLine[], lastDay: string): void {
  if (lines.length === 0) return;
  const names = new Map(
    db.values<[number, string]>(
      `SELECT item_id, ${orEmpty('item_name')} FROM kb_items WHERE item_type IS NOT ${ItemType.ITEM_TYPE_SERVICE}`,
    ),
  );
  const firstPrices = getFirstPurchasePricesAfter(db, lastDay, true);
  const items = new Map<number, SoldItem>();
  for (const line of lines) {
    if (!names.has(line.itemId)) continue;
    const firstPrice = firstPrices.get(line.itemId) ?? 0;
    entryOf(items, line.itemId, () => ({ sales: [], layers: [], firstPrice })).sales.push(line);
  }
  loadLayers(db, items, lastDay);
  for (const [itemId, item] of items) matchSales(item, names.get(itemId)!);
}

/** Reads back until what was sold is covered, and on to a purchase: a stock entry may need its price. */
function loadLayers(db: DataSource, items: ReadonlyMap<number, SoldItem>, lastDay: string): void {
  const closing = getItemQuantitiesAsOf(db, lastDay);
  const unfinished = new Map(
    [...items].map(([itemId, item]) => [
      itemId,
      { item, toPass: Math.max(closing.get(itemId) ?? 0, 0), toLoad: sumOf(item.sales, ({ quantity }) => quantity) },
    ]),
  );
  for (const [itemId, arrival] of arrivalsNewestFirst(db, lastDay)) {
    if (unfinished.size === 0) return;
    const loading = unfinished.get(itemId);
    let quantity = totalQty(arrival);
    if (!loading || !(quantity > 0)) continue;
    if (loading.toPass > LOADING_EPS) {
      if (isPurchase(arrival)) loading.item.firstPrice = unitCost(arrival);
      const passed = Math.min(quantity, loading.toPass);
      loading.toPass -= passed;
      quantity -= passed;
      if (quantity < LOADING_EPS) continue;
    }
    loading.item.layers.push({ arrival, quantity });
    loading.toLoad -= quantity;
    if (loading.toLoad < LOADING_EPS && isPurchase(arrival)) unfinished.delete(itemId);
  }
}

/** An entry without a price takes that of the last purchase up to its day, and without one it has none. */
function priceOf(arrival: StockLine, purchases: readonly StockLine[]): number | undefined {
  if (isPurchase(arrival)) return unitCost(arrival);
  if (arrival.amount >= 0) return arrival.amount;
  const purchase = purchases.find(({ dateMs }) => dateMs <= arrival.dateMs);
  return purchase && unitCost(purchase);
}

function matchSales({ sales, layers, firstPrice }: SoldItem, itemName: string): void {
  const purchases = layers.map(({ arrival }) => arrival).filter(isPurchase);
  const oldestPurchase = purchases.at(-1);
  const shortfallPrice = oldestPurchase ? unitCost(oldestPurchase) : firstPrice;
  let next = 0;
  for (const { itemId, quantity, costs } of sales) {
    let unmatched = quantity;
    while (unmatched > EPS && next < layers.length) {
      const layer = layers[next]!;
      const purchasePrice = priceOf(layer.arrival, purchases);
      if (layer.quantity < EPS || purchasePrice === undefined) {
        next++;
        continue;
      }
      const taken = Math.min(unmatched, layer.quantity);
      costs.push({ itemId, itemName, quantity: taken, purchasePrice });
      layer.quantity -= taken;
      unmatched -= taken;
    }
    if (unmatched > EPS || layers.length === 0) {
      costs.push({ itemId, itemName, quantity: unmatched, purchasePrice: shortfallPrice });
    }
  }
}
