/*
 * Builds the stock history of one item day by day, and the list of lines and adjustments behind a
 * single day. For the history, movementDays sums the quantities per day, and loadItemDetail splits
 * those days at the start of the period: the earlier ones become the opening stock, the later ones
 * move a running stock forward. Both views read document lines through LINES_OF_ITEM, which needs
 * itemId among the bound parameters.
 */
import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { LINE_AMOUNT } from '@main/repositories/items/line-amounts';
import { daysBetween, isDay, todayYmd } from '@shared/format/days';
import { sumOf } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import { AdjustmentType } from '@shared/items/item-types';
import type { ItemDayFigures, ItemDayMovement, ItemDetailRow, ItemDetailSummary } from '@shared/reports/rows/stock';
import { buildDateRangeClause } from './rules/clauses';
import { JOIN_PARTY, JOIN_PREFIX, orEmpty, PREFIX } from './rules/columns';
import { totalsOf } from './rules/figures';
import { STOCK_ADDED, STOCK_REDUCED } from './rules/items';
import type { Query } from './rules/query';
import { netTotal, PURCHASE_TYPES, SALE_PURCHASE_TYPES, SALE_TYPES } from './rules/trade';

/**
 * These names serve as column aliases in the SQL of movementDays, as keys of the rows and as the
 * list of what the summary adds up, so a change here must be made in the inner SELECT too.
 */
const FIGURES = ['saleQty', 'saleFreeQty', 'purchaseQty', 'purchaseFreeQty', 'adjustmentQty'] as const;
/**
 * Puts one value under each figure: 0 for a day without movement, null for the beginning row,
 * which has a stock but no movement.
 */
const figuresOf = <Value>(value: Value) =>
  Object.fromEntries(FIGURES.map((figure) => [figure, value])) as Record<keyof ItemDayFigures, Value>;
/**
 * Shared by all days without movement, so it may be read or spread but not changed in place.
 */
const QUIET_DAY = figuresOf(0);
const NO_SUMMARY: ItemDetailSummary = { openingQty: 0, closingQty: 0, ...QUIET_DAY };

/** An item has far fewer lines than there are documents, so the search starts from them. */
const LINES_OF_ITEM = `kb_lineitems AS line CROSS JOIN kb_transactions AS t
  ON txn_id = lineitem_txn_id AND line.item_id = @itemId AND txn_type IN (${SALE_PURCHASE_TYPES})`;

/**
 * Free quantities move stock like paid ones. With 10 bought, 2 of them free on top, 3 sold and an
 * adjustment of -1, the day adds 10 + 2 - 3 - 1 = 8.
 */
const netMovement = (day: ItemDayFigures): number =>
  day.purchaseQty + day.purchaseFreeQty - day.saleQty - day.saleFreeQty + day.adjustmentQty;

/** Every day on which the item has a line or an adjustment, oldest first. */
const movementDays = (db: DataSource, itemId: number) =>
  db
    .all<ItemDayFigures & { date: string }>(
      `SELECT date, ${FIGURES.map((figure) => `total(${figure}) AS ${figure}`)} FROM (
         SELECT ${dayColumn('txn_date')} AS date, ${netTotal('quantity', SALE_TYPES)} AS saleQty,
           ${netTotal('lineitem_free_quantity', SALE_TYPES)} AS saleFreeQty,
           ${netTotal('quantity', PURCHASE_TYPES)} AS purchaseQty,
           ${netTotal('lineitem_free_quantity', PURCHASE_TYPES)} AS purchaseFreeQty, 0 AS adjustmentQty
         FROM ${LINES_OF_ITEM} GROUP BY 1
         UNION ALL
         SELECT ${dayColumn('item_adj_date')}, 0, 0, 0, 0, ${STOCK_ADDED} - ${STOCK_REDUCED}
         FROM kb_item_adjustments WHERE item_adj_item_id = @itemId GROUP BY 1)
       GROUP BY 1 ORDER BY 1`,
      { itemId },
    )
    .filter(({ date }) => isDay(date));

interface ItemDetail {
  rows: ItemDetailRow[];
  summary: ItemDetailSummary;
  itemName: string;
}

/** One item day by day. An open period runs from its first movement to its last, or to today if that is later. */
export function loadItemDetail(db: DataSource, query: Query<'itemId'>, hideInactiveDates: boolean): ItemDetail {
  // Without a chosen item the database is not asked at all.
  if (query.itemId < 1) return { rows: [], summary: NO_SUMMARY, itemName: '' };
  // Read without regard to the period, because the movements before it are needed for the opening
  // stock.
  const moved = movementDays(db, query.itemId);
  const today = todayYmd();
  const firstDay = query.fromDate || (moved[0]?.date ?? today);
  // Days are year-first text, so sorting them as text puts the later one last. The empty string
  // sorts before any day, which leaves today for an item that never moved.
  const lastDay = query.toDate || [today, moved.at(-1)?.date ?? ''].sort().at(-1)!;
  const before = moved.filter(({ date }) => date < firstDay);
  const within = moved.filter(({ date }) => date >= firstDay && date <= lastDay);
  // A Map keeps the order of insertion, so its keys run oldest first, as the SQL sorted them. The
  // loop below needs that for its running stock.
  const byDay = new Map(within.map((day) => [day.date, day]));

  // The running stock itself is never replaced by its cleaned value; withoutDust is applied to the
  // figures handed out, so its effect on one day does not carry into the next.
  let stock = sumOf(before, netMovement);
  const openingQty = withoutDust(stock);
  const rows: ItemDetailRow[] = [];
  // Appears when something moved before the period. The "b-" keeps its id apart from the row of
  // the first day itself, whose id is the bare date.
  if (before.length > 0)
    rows.push({ id: `b-${firstDay}`, date: firstDay, isBeginning: true, ...figuresOf(null), closingQty: openingQty });
  // A day without movement repeats the stock before it. From an opening of 5, with 10 bought on
  // the second day and 3 sold on the fourth, the closing stocks are 5, 15, 15 and 12; hiding
  // inactive dates leaves 15 and 12.
  for (const date of hideInactiveDates ? byDay.keys() : daysBetween(firstDay, lastDay, byDay.keys())) {
    const figures = byDay.get(date) ?? QUIET_DAY;
    stock += netMovement(figures);
    rows.push({ id: date, date, isBeginning: false, ...figures, closingQty: withoutDust(stock) });
  }

  const item = db.get<{ name: string | null }>(
    'SELECT item_name AS name FROM kb_items WHERE item_id = ?',
    query.itemId,
  );
  // If the loop had no day to go through, the closing stock equals the opening one.
  return {
    rows,
    summary: { openingQty, closingQty: withoutDust(stock), ...totalsOf(within, FIGURES) },
    itemName: item?.name ?? '',
  };
}

/** The item's lines of that day, and after them its adjustments. */
export function loadItemDayMovements(db: DataSource, itemId: number, day: string): ItemDayMovement[] {
  if (!day) return [];
  const query = { itemId, fromDate: day, toDate: day };
  // The ids of lines and of adjustments come from different tables and can be the same number, so
  // a prefix keeps them distinct in the joined list.
  const lines = db.all<ItemDayMovement>(
    `SELECT 'txn-' || lineitem_id AS id, 'txn' AS kind, txn_id AS txnId, txn_type AS txnType,
       ${dayColumn('txn_date')} AS date, ${PREFIX} || ${orEmpty('txn_ref_number_char')} AS refNo,
       ${orEmpty('full_name')} AS partyName, ${orZero('quantity')} AS qty, ${orZero('lineitem_free_quantity')} AS freeQty,
       ${orZero('priceperunit')} AS pricePerUnit, ${LINE_AMOUNT} AS amount
     FROM ${LINES_OF_ITEM} ${JOIN_PREFIX} ${JOIN_PARTY}
     WHERE TRUE ${buildDateRangeClause(query)} ORDER BY txn_date, txn_id, lineitem_id`,
    query,
  );
  // A negative price counts as 0. The inner orZero matters, because max with two arguments gives
  // null in SQLite as soon as one of them is null.
  const price = `max(${orZero('item_adj_atprice')}, 0)`;
  // Adjustments are fitted into the columns of a line: txnId holds the id of the adjustment,
  // txnType its type and partyName its description. A reader must look at kind before using these.
  const adjustments = db.all<ItemDayMovement>(
    `SELECT 'adj-' || item_adj_id AS id, 'adj' AS kind, item_adj_id AS txnId, item_adj_type AS txnType,
       ${dayColumn('item_adj_date')} AS date, '' AS refNo, ${orEmpty('item_adj_description')} AS partyName,
       ${orZero('item_adj_quantity')} AS qty, 0 AS freeQty, ${price} AS pricePerUnit,
       ${orZero('item_adj_quantity')} * ${price} AS amount
     FROM kb_item_adjustments
     WHERE item_adj_item_id = @itemId AND item_adj_type IN (${Object.values(AdjustmentType)})
       ${buildDateRangeClause(query, 'item_adj_date')}
     ORDER BY item_adj_date, item_adj_id`,
    query,
  );
  return [...lines, ...adjustments];
}
