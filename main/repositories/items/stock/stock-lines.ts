import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { type Day, fromDay, shiftDay, upToDay, ymd } from '@shared/format/day-bounds';
import { AdjustmentType } from '@shared/items/item-types';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { isPurchase, type PurchaseLineRow, purchaseCost, type StockLine, totalQty, unitCost } from './fifo';

/** An adjustment has its price as the total, and 0 for what only a purchase has. */
interface ArrivalRow extends PurchaseLineRow {
  itemId: number;
  txnType: number;
  date: string;
  quantity: number;
  freeQuantity: number;
}

const PURCHASE_COLUMNS = `item_id AS itemId, txn_type AS txnType, txn_date AS date, txn_id AS rowId,
  lineitem_id AS lineId, ${orZero('quantity')} AS quantity, ${orZero('lineitem_free_quantity')} AS freeQuantity,
  ${orZero('total_amount')} AS total, ${orZero('lineitem_tax_amount')} AS lineTax,
  ${orZero('lineitem_additional_cess')} AS lineCess, ${orZero('lineitem_itc_applicable')} AS lineItc,
  ${orZero('txn_discount_percent')} AS billDiscountPercent, ${orZero('txn_tax_percent')} AS billTaxPercent,
  ${orZero('txn_itc_applicable')} AS billItc`;

const PURCHASE = TxnTypeConstant.TXN_TYPE_PURCHASE;

const arrivalsSql = (ofOneItem: boolean): string =>
  `SELECT ${PURCHASE_COLUMNS} FROM kb_lineitems JOIN kb_transactions ON txn_id = lineitem_txn_id
   WHERE ${ofOneItem ? 'item_id = @itemId AND +txn_type' : 'txn_type'} = ${PURCHASE} AND +txn_date <= @end
   UNION ALL
   SELECT item_adj_item_id, item_adj_type, item_adj_date, item_adj_id, 0, ${orZero('item_adj_quantity')}, 0,
     ${orZero('item_adj_atprice')}, 0, 0, 0, 0, 0, 0
   FROM kb_item_adjustments
   WHERE ${ofOneItem ? 'item_adj_item_id = @itemId AND' : ''}
     (item_adj_type = ${AdjustmentType.OPENING} OR (item_adj_type = ${AdjustmentType.ADD} AND item_adj_date <= @end))
   ORDER BY date DESC, rowId DESC, lineId DESC`;

const ARRIVALS_OF_ITEM = arrivalsSql(true);
const ARRIVALS = arrivalsSql(false);

const toDateMs = (date: string): number => Date.parse(ymd(String(date))) || 0;

const toStockLine = (row: ArrivalRow, useTax: boolean): StockLine => ({
  txnType: row.txnType,
  dateMs: toDateMs(row.date),
  quantity: row.quantity,
  freeQuantity: row.freeQuantity,
  amount: isPurchase(row) ? purchaseCost(row, useTax) : row.total,
});

/** Every arrival of every item up to the end of the day, costed with tax. */
export function* arrivalsNewestFirst(db: DataSource, day: Day): Generator<[itemId: number, line: StockLine]> {
  const end = upToDay(day);
  for (const row of db.prepare(ARRIVALS).iterate({ end }) as Iterable<ArrivalRow>) {
    if (row.date <= end) yield [row.itemId, toStockLine(row, true)];
  }
}

export interface StockLineOptions {
  /** Arrivals after this day are left out. */
  day?: Day | null;
  /** The items whose opening stock counts whatever its date. */
  openingAlways?: ReadonlySet<number>;
  useTax: boolean;
}

/**
 * For each item the latest arrivals that cover its quantity, newest first. When an adjustment completes the quantity,
 * the purchase before it comes along: it may have to lend its price.
 */
export function loadStockLines(
  db: DataSource,
  quantities: ReadonlyMap<number, number>,
  { day, openingAlways, useTax }: StockLineOptions,
): Map<number, StockLine[]> {
  const linesByItem = new Map<number, StockLine[]>();
  const unfinished = new Map<number, { remaining: number; lines: StockLine[] }>();
  for (const [itemId, remaining] of quantities) {
    const lines: StockLine[] = [];
    linesByItem.set(itemId, lines);
    if (remaining > 0) unfinished.set(itemId, { remaining, lines });
  }
  if (unfinished.size === 0) return linesByItem;

  const end = upToDay(day);
  const [itemId] = unfinished.keys();
  const rows = db.prepare(unfinished.size === 1 ? ARRIVALS_OF_ITEM : ARRIVALS).iterate({ itemId, end });
  for (const row of rows as Iterable<ArrivalRow>) {
    const item = unfinished.get(row.itemId);
    if (!item || (row.date > end && !openingAlways?.has(row.itemId))) continue;
    if (item.remaining <= 0 && !isPurchase(row)) continue;
    const line = toStockLine(row, useTax);
    item.lines.push(line);
    if (item.remaining > 0) item.remaining -= totalQty(line);
    if (item.remaining <= 0 && isPurchase(line)) unfinished.delete(row.itemId);
    if (unfinished.size === 0) break;
  }
  return linesByItem;
}

/** For every item the cost of one unit in its first purchase after the day, or else its purchase price. */
export function getFirstPurchasePricesAfter(
  db: DataSource,
  day: Day | null | undefined,
  useTax: boolean,
): Map<number, number> {
  const items = db.all<{ itemId: number; price: number }>(
    `SELECT item_id AS itemId, ${orZero('item_purchase_unit_price')} AS price FROM kb_items`,
  );
  const prices = new Map(items.map(({ itemId, price }) => [itemId, price]));
  if (!day) return prices;
  const firstPurchases = db.all<ArrivalRow>(
    `SELECT ${PURCHASE_COLUMNS} FROM kb_lineitems JOIN kb_transactions ON txn_id = lineitem_txn_id
     WHERE lineitem_id IN (
       SELECT lineitem_id FROM (
         SELECT lineitem_id, row_number() OVER (PARTITION BY item_id ORDER BY txn_date, txn_id, lineitem_id) AS place
         FROM kb_transactions JOIN kb_lineitems ON lineitem_txn_id = txn_id
         WHERE txn_type = ${PURCHASE} AND txn_date >= ?)
       WHERE place = 1)`,
    fromDay(shiftDay(day, 1)),
  );
  for (const row of firstPurchases) prices.set(row.itemId, unitCost(toStockLine(row, useTax)));
  return prices;
}
