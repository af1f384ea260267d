import type { DataSource } from '@main/db/data-source';
import {
  isPurchase,
  keptQty,
  keptUnitCost,
  type StockLine,
  totalQty,
  unitCost,
} from '@main/repositories/items/stock/fifo';
import { getItemQuantitiesAsOf } from '@main/repositories/items/stock/movements';
import { firstPurchasePricesAfter, loadStockLines } from '@main/repositories/items/stock/stock-lines';
import { sumOf } from '@shared/format/lenient-numbers';
import { ItemType } from '@shared/items/item-types';
import type { CostLine } from '@shared/reports/rows/profit';
import { orEmpty } from './rules/columns';

/** The smallest quantities that count: while sales are matched, and while the closing stock is passed over. */
const EPS = 1e-7;
const LOADING_EPS = 1e-9;

/** What is left of one arrival. */
interface Layer {
  price: number;
  quantity: number;
}

/** The goods of one item that the sales of a period took. */
export interface SoldGoods {
  itemId: number;
  itemName: string;
  /** Its place among the sold items. */
  rank: number;
  /** The newest last, as it is drawn on first. */
  layers: Layer[];
  /** The cost of a unit that no layer covers. */
  shortfallPrice: number;
  /** The cost of a unit that came back, both where it was sold and where it was returned. */
  returnedPrice: number;
}

interface Loading {
  /** Newest first. */
  arrivals: { line: StockLine; quantity: number }[];
  /** The cost of a unit in the oldest purchase that is still in stock. */
  passedPrice?: number;
}

/**
 * First in, first out: the newest arrivals are the stock at the end of the last day, and those before them were sold.
 * Services and deleted items cost nothing, and get no entry.
 */
export function loadSoldGoods(
  db: DataSource,
  sold: ReadonlyMap<number, number>,
  returned: ReadonlyMap<number, number>,
  lastDay: string,
): Map<number, SoldGoods> {
  if (sold.size === 0) return new Map();
  const names = new Map(
    db.values<[number, string]>(
      `SELECT item_id, ${orEmpty('item_name')} FROM kb_items WHERE item_type IS NOT ${ItemType.ITEM_TYPE_SERVICE}`,
    ),
  );
  const closing = getItemQuantitiesAsOf(db, lastDay);
  const inStock = (itemId: number) => Math.max(closing.get(itemId) ?? 0, 0);
  const wanted = [...sold].filter(([itemId]) => names.has(itemId));
  const lines = loadStockLines(db, new Map(wanted.map(([itemId, quantity]) => [itemId, inStock(itemId) + quantity])), {
    day: lastDay,
    useTax: true,
  });
  const laterPriceOf = firstPurchasePricesAfter(db, lastDay, true);
  return new Map(
    [...lines].map(([itemId, arrivals], rank) => {
      const item = { itemId, itemName: names.get(itemId)!, rank, returnedPrice: 0 };
      const pricedFrom = (stock: number) => priced(withoutStock(arrivals, stock), () => laterPriceOf(itemId));
      const back = returned.get(itemId);
      if (!back) return [itemId, { ...item, ...pricedFrom(inStock(itemId)) }];
      const gone = sold.get(itemId)! - back;
      const backInStock = Math.min(gone < 0 ? -gone : back, inStock(itemId));
      return [itemId, withReturned({ ...item, ...pricedFrom(inStock(itemId) - backInStock) }, backInStock, gone)];
    }),
  );
}

export const costOf = (costs: readonly CostLine[]): number =>
  sumOf(costs, (cost) => cost.quantity * cost.purchasePrice);

/**
 * What came back lies at the bottom of the stock, and gives its cost to all that was sold and did not leave for good. So
 * the cost of all sales less that of the returns is the cost of what is gone.
 */
function withReturned(goods: SoldGoods, backInStock: number, gone: number): SoldGoods {
  const [back, left]: [CostLine[], CostLine[]] = [[], []];
  drawGoods(goods, backInStock, back);
  drawGoods(goods, gone, left);
  const returnedPrice = backInStock > 0 ? costOf(back) / backInStock : (left[0]?.purchasePrice ?? goods.shortfallPrice);
  const layers = left.map(({ purchasePrice: price, quantity }) => ({ price, quantity })).reverse();
  return { ...goods, layers, returnedPrice, shortfallPrice: returnedPrice };
}

/** Passes over the arrivals that are still in stock. */
function withoutStock(lines: readonly StockLine[], inStock: number): Loading {
  const sold: Loading = { arrivals: [] };
  let toPass = inStock;
  for (const line of lines) {
    let quantity = keptQty(line);
    if (toPass > LOADING_EPS && totalQty(line) > 0) {
      if (isPurchase(line)) sold.passedPrice = unitCost(line);
      const passed = Math.min(quantity, toPass);
      toPass -= passed;
      quantity -= passed;
    }
    if (quantity >= LOADING_EPS) sold.arrivals.push({ line, quantity });
  }
  return sold;
}

/** An entry without a price takes that of the last purchase up to its day, and without one it is not drawn on. */
function priced(
  { arrivals, passedPrice }: Loading,
  laterPrice: () => number,
): Pick<SoldGoods, 'layers' | 'shortfallPrice'> {
  const purchases = arrivals.map(({ line }) => line).filter(isPurchase);
  const layers = arrivals.flatMap(({ line, quantity }) => {
    if (isPurchase(line)) return { price: keptUnitCost(line), quantity };
    if (line.amount >= 0) return { price: line.amount, quantity };
    const purchase = purchases.find(({ dateMs }) => dateMs <= line.dateMs);
    return purchase ? { price: unitCost(purchase), quantity } : [];
  });
  const oldest = purchases.at(-1);
  return { layers: layers.reverse(), shortfallPrice: oldest ? unitCost(oldest) : (passedPrice ?? laterPrice()) };
}

/** Takes what a line sold from the newest goods that are left, and adds their cost to the list. Newest sale first. */
export function drawGoods(
  { itemId, itemName, layers, shortfallPrice }: SoldGoods,
  sold: number,
  costs: CostLine[],
): void {
  for (let unmatched = sold; unmatched > EPS; ) {
    const layer = layers.at(-1) ?? { price: shortfallPrice, quantity: unmatched };
    const quantity = Math.min(unmatched, layer.quantity);
    costs.push({ itemId, itemName, quantity, purchasePrice: layer.price });
    unmatched -= quantity;
    layer.quantity -= quantity;
    if (layer.quantity < EPS) layers.pop();
  }
}
