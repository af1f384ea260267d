import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { type Day, fromDay, shiftDay, upToDay } from '@shared/format/days';
import { ItemType } from '@shared/items/item-types';
import { QUANTITY_DUST } from '@shared/items/stock-directions';
import {
  ARRIVALS,
  ARRIVALS_OF_ITEM,
  type Arrival,
  LATEST_ARRIVALS_OF_ITEM,
  PURCHASE,
  PURCHASE_COLUMNS,
  PURCHASE_RETURN,
  toStockLine,
} from './arrivals';
import { latestLines, pricedQty, type StockLine, unitCost } from './fifo';
import { isAtSamePrice, isOnSameTerms, matchReturned, type Terms } from './match-returned';
import { isPopular, LATEST_PURCHASES } from './popular';

export interface StockLineOptions {
  /** Arrivals after this day are left out. */
  day?: Day | null;
  /** The items whose opening stock counts whatever its date. */
  openingAlways?: ReadonlySet<number>;
  useTax: boolean;
}

/** What of the paid or the free goods of a purchase, or of a return to a supplier, tells which belong together. */
interface Bought extends Terms {
  txnId: number;
  returnOf: number | null;
  date: string;
  /** Of the purchase, as a return names it. */
  returnedDate: string | null;
  partyId: number | null;
  quantity: number;
  isFree: boolean;
  line: StockLine;
}

const FREE: Terms = { price: 0, discountPercent: 0, taxId: 0 };

function toBought(arrival: Arrival, line: StockLine): Bought[] {
  const [, , date, , txnId, , returnOf, returnedDate, partyId, price, discountPercent, taxId] = arrival;
  const bill = { txnId, returnOf, date, returnedDate, partyId, line };
  const paid = { ...bill, price, discountPercent, taxId, quantity: line.quantity, isFree: false };
  return line.freeQuantity > 0 ? [paid, { ...bill, ...FREE, quantity: line.freeQuantity, isFree: true }] : [paid];
}

const isOfBill = (bought: Bought, back: Bought) => bought.txnId === back.returnOf;
/** A return that was not made from a bill says at least whose goods it holds, and often of which day. */
const isOfSupplier = (bought: Bought, back: Bought) =>
  !back.returnOf &&
  bought.partyId === back.partyId &&
  (back.returnedDate ? back.returnedDate === bought.date : bought.date <= back.date);
const CLOSENESS = [isOfBill, isOfSupplier].flatMap((isOwn) =>
  [isOnSameTerms, isAtSamePrice, () => true].map(
    (isLike) => (bought: Bought, back: Bought) => isOwn(bought, back) && isLike(bought, back),
  ),
);

/** Goods that went back to a supplier leave the purchase that they came with, and not the oldest one. */
function noteReturned({ purchases, returns }: WantedItem): void {
  const returned = matchReturned(purchases, returns, CLOSENESS);
  for (const [{ line, isFree }, quantity] of returned) {
    line.returned += quantity;
    if (!isFree) line.returnedPaid += quantity;
  }
}

interface WantedItem {
  remaining: number;
  lines: StockLine[];
  /** Oldest first: what went back later came from what was left. */
  returns: Bought[];
  /** Only of an item with returns. */
  purchases: Bought[];
}

/** With `since`, only one item may be asked for, and its purchases before that day are left out. */
function loadItems(
  db: DataSource,
  quantities: ReadonlyMap<number, number>,
  { day, openingAlways, useTax }: StockLineOptions,
  since?: string,
): Map<number, WantedItem> {
  const items = new Map<number, WantedItem>();
  for (const [itemId, remaining] of quantities) items.set(itemId, { remaining, lines: [], returns: [], purchases: [] });
  const unfinished = new Map([...items].filter(([, { remaining }]) => remaining > 0));
  const end = upToDay(day);
  const [firstItem] = unfinished.keys();
  const visit = (arrival: Arrival) => {
    const [itemId, txnType, date] = arrival;
    const item = unfinished.get(itemId);
    if (!item || (date > end && !openingAlways?.has(itemId))) return;
    if (item.remaining <= 0 && txnType !== PURCHASE) return;
    const line = toStockLine(arrival, useTax);
    if (txnType === PURCHASE_RETURN) {
      item.returns.unshift(...toBought(arrival, line));
      return;
    }
    item.lines.push(line);
    if (item.returns.length > 0) {
      if (txnType === PURCHASE) item.purchases.push(...toBought(arrival, line));
      return;
    }
    if (item.remaining > 0) item.remaining -= pricedQty(line);
    if (item.remaining <= 0 && txnType === PURCHASE) unfinished.delete(itemId);
  };
  const ofItem = since === undefined ? ARRIVALS_OF_ITEM : LATEST_ARRIVALS_OF_ITEM;
  if (unfinished.size > 0)
    db.scan<Arrival>(unfinished.size === 1 ? ofItem : ARRIVALS, { itemId: firstItem, end, since }, visit);
  for (const item of items.values()) if (item.returns.length > 0) noteReturned(item);
  return items;
}

/**
 * For each item the latest arrivals that cover its quantity, newest first. When an adjustment completes the quantity,
 * the purchase before it comes along: it may have to lend its price. Where goods went back to a supplier, all come along.
 */
export const loadStockLines = (
  db: DataSource,
  quantities: ReadonlyMap<number, number>,
  options: StockLineOptions,
): Map<number, StockLine[]> =>
  new Map([...loadItems(db, quantities, options)].map(([itemId, { lines }]) => [itemId, lines]));

/** The day of the purchase that so many others have followed. Empty when there are fewer. */
const dayOfPurchase = (db: DataSource, followers: number): string =>
  db.get<{ day: string }>(
    `SELECT ${dayColumn('txn_date')} AS day FROM kb_transactions WHERE txn_type = ${PURCHASE}
     ORDER BY txn_date DESC LIMIT 1 OFFSET ?`,
    followers,
  )?.day ?? '';

const isUsedUp = ({ line, isFree, quantity }: Bought) =>
  quantity - (isFree ? line.returned - line.returnedPaid : line.returnedPaid) < QUANTITY_DUST;

/**
 * Whether a return took nothing from purchases before these. One that names neither its bill nor the day of it looks for
 * goods on its own terms first, and begins with the latest.
 */
const isOfThese = (purchases: readonly Bought[], since: string) => (back: Bought) =>
  back.returnOf ||
  back.returnedDate ||
  back.date < since ||
  purchases.some((bought) => isOfSupplier(bought, back) && isOnSameTerms(bought, back) && !isUsedUp(bought));

/**
 * The latest arrivals of an item, newest first, that cover the quantity. Popular goods have been bought thousands of
 * times, so only as many purchases are read as that takes.
 */
export function loadLatestLines(db: DataSource, itemId: number, quantity: number): readonly StockLine[] {
  const quantities = new Map([[itemId, quantity]]);
  const popular = isPopular(db, itemId);
  for (let count = LATEST_PURCHASES; ; count *= 10) {
    const since = popular ? dayOfPurchase(db, count) : undefined;
    const { lines, returns, purchases } = loadItems(db, quantities, { useTax: true }, since).get(itemId)!;
    const latest = latestLines(lines, quantity);
    if (!since || (latest && returns.every(isOfThese(purchases, since)))) return latest ?? lines;
  }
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
