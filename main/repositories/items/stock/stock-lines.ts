import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { type Day, fromDay, shiftDay, upToDay, ymd } from '@shared/format/days';
import { AdjustmentType, ItemType } from '@shared/items/item-types';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { IS_REVERSE_CHARGE, LINE_AMOUNT, WITHHELD_LINE_TAX } from '../line-amounts';
import { purchaseCost, type StockLine, totalQty, unitCost } from './fifo';

/** An adjustment has its price as the total, and 0 for what only a purchase has. */
// biome-ignore format: in the order of the columns
type Arrival = [
  itemId: number, txnType: number, date: string, rowId: number, lineId: number, quantity: number, freeQuantity: number,
  total: number, lineTax: number, lineCess: number, lineItc: number, withheldTax: number,
  billDiscountPercent: number, billTaxPercent: number, billItc: number,
];

const WITHHELD = `iif(${IS_REVERSE_CHARGE}, ${WITHHELD_LINE_TAX}, 0)`;

/** Under reverse charge older bills have their percent taken off the tax as well, so there the amount decides. */
const DISCOUNT_PERCENT = `iif(${IS_REVERSE_CHARGE} AND txn_discount_amount + 0 > 0, 100.0 * txn_discount_amount
  / (SELECT total(${LINE_AMOUNT}) FROM kb_lineitems WHERE lineitem_txn_id = txn_id), txn_discount_percent)`;

// biome-ignore format: in the order of the type above
const FIGURES = [
  'quantity', 'lineitem_free_quantity',
  'total_amount', 'lineitem_tax_amount', 'lineitem_additional_cess', 'lineitem_itc_applicable', WITHHELD,
  DISCOUNT_PERCENT, 'txn_tax_percent', 'txn_itc_applicable',
].map(orZero);

const PURCHASE_COLUMNS = `item_id, txn_type, txn_date AS date, txn_id AS rowId, lineitem_id AS lineId, ${FIGURES}`;

const PURCHASE = TxnTypeConstant.TXN_TYPE_PURCHASE;

const arrivalsSql = (ofOneItem: boolean): string =>
  `SELECT ${PURCHASE_COLUMNS} FROM kb_lineitems JOIN kb_transactions ON txn_id = lineitem_txn_id
   WHERE ${ofOneItem ? 'item_id = @itemId AND +txn_type' : 'txn_type'} = ${PURCHASE} AND +txn_date <= @end
   UNION ALL
   SELECT item_adj_item_id, item_adj_type, item_adj_date, item_adj_id, 0, ${orZero('item_adj_quantity')}, 0,
     ${orZero('item_adj_atprice')}, 0, 0, 0, 0, 0, 0, 0
   FROM kb_item_adjustments
   WHERE ${ofOneItem ? 'item_adj_item_id = @itemId AND' : ''}
     (item_adj_type = ${AdjustmentType.OPENING} OR (item_adj_type = ${AdjustmentType.ADD} AND item_adj_date <= @end))
   ORDER BY date DESC, rowId DESC, lineId DESC`;

const ARRIVALS_OF_ITEM = arrivalsSql(true);
const ARRIVALS = arrivalsSql(false);

/** Only days are compared. */
const toDateMs = (date: unknown): number => Date.parse(ymd(String(date))) || 0;

function toStockLine(arrival: Arrival, useTax: boolean): StockLine {
  // biome-ignore format: one row
  const [, txnType, date, , , quantity, freeQuantity, total, lineTax, lineCess, lineItc, withheldTax, billDiscountPercent, billTaxPercent, billItc] = arrival;
  const row = { total, lineTax, lineCess, lineItc, withheldTax, billDiscountPercent, billTaxPercent, billItc };
  return {
    txnType,
    dateMs: toDateMs(date),
    quantity,
    freeQuantity,
    amount: txnType === PURCHASE ? purchaseCost(row, useTax) : total,
  };
}

/** Every arrival of every item up to the end of the day, newest first and costed with tax. */
export function scanArrivals(db: DataSource, day: Day, visit: (itemId: number, line: StockLine) => void): void {
  const end = upToDay(day);
  db.scan<Arrival>(ARRIVALS, { end }, (arrival) => {
    const [itemId, , date] = arrival;
    if (date <= end) visit(itemId, toStockLine(arrival, true));
  });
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
  const [firstItem] = unfinished.keys();
  db.scan<Arrival>(unfinished.size === 1 ? ARRIVALS_OF_ITEM : ARRIVALS, { itemId: firstItem, end }, (arrival) => {
    const [itemId, txnType, date] = arrival;
    const item = unfinished.get(itemId);
    if (!item || (date > end && !openingAlways?.has(itemId))) return;
    if (item.remaining <= 0 && txnType !== PURCHASE) return;
    const line = toStockLine(arrival, useTax);
    item.lines.push(line);
    if (item.remaining > 0) item.remaining -= totalQty(line);
    if (item.remaining <= 0 && txnType === PURCHASE) unfinished.delete(itemId);
  });
  return linesByItem;
}

/** What a unit costs at the purchase price of its item: a price that holds its tax is more than that. */
const UNIT_COST_AT_PRICE = `(${orZero('item_purchase_unit_price')} / iif(
  item_tax_type_purchase = ${ItemType.ITEM_TXN_TAX_INCLUSIVE},
  1 + ifnull((SELECT tax_rate FROM kb_tax_code WHERE tax_code_id = item_tax_id), 0) / 100.0, 1))`;

export const unitCostAtPrice = (db: DataSource, itemId: number): number =>
  db.get<{ cost: number }>(`SELECT ${UNIT_COST_AT_PRICE} AS cost FROM kb_items WHERE item_id = ?`, itemId)?.cost ?? 0;

/** For every item the cost of one unit in its first purchase after the day, or else at its purchase price. */
function getFirstPurchasePricesAfter(
  db: DataSource,
  day: Day | null | undefined,
  useTax: boolean,
): Map<number, number> {
  const items = db.all<{ itemId: number; price: number }>(
    `SELECT item_id AS itemId, ${useTax ? UNIT_COST_AT_PRICE : orZero('item_purchase_unit_price')} AS price FROM kb_items`,
  );
  const prices = new Map(items.map(({ itemId, price }) => [itemId, price]));
  if (!day) return prices;
  const firstPurchases = db.values<Arrival>(
    `SELECT ${PURCHASE_COLUMNS} FROM kb_lineitems JOIN kb_transactions ON txn_id = lineitem_txn_id
     WHERE lineitem_id IN (
       SELECT lineitem_id FROM (
         SELECT lineitem_id, row_number() OVER (PARTITION BY item_id ORDER BY txn_date, txn_id, lineitem_id) AS place
         FROM kb_transactions JOIN kb_lineitems ON lineitem_txn_id = txn_id
         WHERE txn_type = ${PURCHASE} AND txn_date >= ?)
       WHERE place = 1)`,
    fromDay(shiftDay(day, 1)),
  );
  for (const row of firstPurchases) prices.set(row[0], unitCost(toStockLine(row, useTax)));
  return prices;
}

/** The same item by item. Most stock has a price of its own, so nothing is read before the first item is asked for. */
export function firstPurchasePricesAfter(
  db: DataSource,
  day: Day | null | undefined,
  useTax: boolean,
): (itemId: number) => number {
  let prices: Map<number, number> | undefined;
  return (itemId) => {
    prices ??= getFirstPurchasePricesAfter(db, day, useTax);
    return prices.get(itemId) ?? 0;
  };
}
