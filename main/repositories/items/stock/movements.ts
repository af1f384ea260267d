import type { DataSource } from '@main/db/data-source';
import { type Day, fromDay, upToDay } from '@shared/format/days';
import { AdjustmentType } from '@shared/items/item-types';
import { STOCK_IN_TYPES, STOCK_OUT_TYPES } from '@shared/items/stock-directions';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';

interface QuantityFlow {
  qtyIn: number;
  qtyOut: number;
}

/** What an item's lines, or its adjustments, have moved; null where there is none of the kind. */
type Movement = [itemId: number, inward: number | null, outward: number | null, opening?: number | null];

/** Stored dates from the one text to the other. */
type Span = { start: string; end: string };

const spanOf = (firstDay?: Day | null, lastDay?: Day | null): Span => ({
  start: fromDay(firstDay),
  end: upToDay(lastDay),
});

/** Up to this share of all documents, it is faster to start from those of the span than to go through all lines. */
const FEW = 0.15;

const QUANTITY = 'ifnull(quantity + ifnull(lineitem_free_quantity, 0), 0)';
const IN_SPAN = 'BETWEEN @start AND @end';
const STOCK_DOCUMENTS = `txn_type IN (${STOCK_IN_TYPES}, ${STOCK_OUT_TYPES}) AND txn_date ${IN_SPAN}`;

const holdsManyDocuments = (db: DataSource, span: Span): boolean =>
  db.get(
    `SELECT 1 FROM kb_transactions WHERE ${STOCK_DOCUMENTS}
     LIMIT 1 OFFSET (SELECT CAST(count(*) * ${FEW} AS INTEGER) FROM kb_transactions)`,
    span,
  ) !== undefined;

/**
 * For lines that are read in the order of their items, from the index alone: they are looked up in a set of documents.
 * Joining many documents and sorting their lines takes longer.
 */
export const isOnOneOf = (documents: string): string =>
  `lineitem_txn_id IN (SELECT txn_id FROM kb_transactions WHERE ${documents})`;

const isOn = (types: readonly number[], dates: string): string =>
  isOnOneOf(`txn_type IN (${types}) AND txn_date ${dates}`);

const sumWhere = (condition: string): string => `sum(${QUANTITY}) FILTER (WHERE ${condition})`;

const tradedIn = (db: DataSource, span: Span): Movement[] =>
  db.values<Movement>(
    holdsManyDocuments(db, span)
      ? `SELECT item_id, ${sumWhere(isOn(STOCK_IN_TYPES, IN_SPAN))}, ${sumWhere(isOn(STOCK_OUT_TYPES, IN_SPAN))}
         FROM kb_lineitems WHERE item_id IS NOT NULL GROUP BY 1`
      : `SELECT item_id, ${sumWhere(`txn_type IN (${STOCK_IN_TYPES})`)}, ${sumWhere(`txn_type IN (${STOCK_OUT_TYPES})`)}
         FROM kb_transactions CROSS JOIN kb_lineitems ON lineitem_txn_id = txn_id
         WHERE ${STOCK_DOCUMENTS} AND item_id IS NOT NULL GROUP BY 1`,
    span,
  );

/**
 * The same for a span and for its extension to a later end, in one pass. A line's `way` is 1 in and -1 out, and twice
 * that after the span. The LIMIT keeps SQLite from working it out anew for each sum.
 */
function tradedUpToBoth(db: DataSource, span: Span, laterEnd: string): [Movement[], Movement[]] {
  const after = '> @end AND txn_date <= @laterEnd';
  const sums = ['= 1', '= -1', '> 0', '< 0'].map((way) => `sum(moved) FILTER (WHERE way ${way})`);
  const rows = db.values<[itemId: number, ...sums: (number | null)[]]>(
    `SELECT item_id, ${sums} FROM (
       SELECT item_id, ${QUANTITY} AS moved,
         CASE WHEN ${isOn(STOCK_OUT_TYPES, IN_SPAN)} THEN -1 WHEN ${isOn(STOCK_IN_TYPES, IN_SPAN)} THEN 1
           WHEN ${isOn(STOCK_OUT_TYPES, after)} THEN -2 WHEN ${isOn(STOCK_IN_TYPES, after)} THEN 2 END AS way
       FROM kb_lineitems WHERE item_id IS NOT NULL ORDER BY item_id LIMIT -1)
     GROUP BY 1`,
    { ...span, laterEnd },
  );
  return [
    rows.map(([itemId, inward = null, outward = null]) => [itemId, inward, outward]),
    rows.map(([itemId, , , inward = null, outward = null]) => [itemId, inward, outward]),
  ];
}

const adjustmentsOf = (type: number): string => `sum(item_adj_quantity) FILTER (WHERE item_adj_type = ${type})`;

const movements = (db: DataSource, span: Span, traded = tradedIn(db, span)): Movement[] => [
  ...traded.filter(([, inward, outward]) => (inward ?? outward) !== null),
  ...db.values<Movement>(
    `SELECT item_adj_item_id, ${adjustmentsOf(AdjustmentType.ADD)}, ${adjustmentsOf(AdjustmentType.REDUCE)},
       ${adjustmentsOf(AdjustmentType.OPENING)}
     FROM kb_item_adjustments WHERE ifnull(item_adj_date, '') ${IN_SPAN} GROUP BY 1`,
    span,
  ),
];

function quantitiesOf(moved: readonly Movement[], withOpening: boolean): Map<number, number> {
  const quantities = new Map<number, number>();
  for (const [itemId, inward, outward, opening] of moved) {
    const change = (inward ?? 0) - (outward ?? 0) + (withOpening ? (opening ?? 0) : 0);
    quantities.set(itemId, (quantities.get(itemId) ?? 0) + change);
  }
  return quantities;
}

/** What each item holds at the end of the day. An item with any line or adjustment until then has an entry. */
export function getItemQuantityMovement(
  db: DataSource,
  day: Day | null | undefined,
  withOpening: boolean,
): Map<number, number> {
  return quantitiesOf(movements(db, spanOf(null, day)), withOpening);
}

export const getItemQuantitiesAsOf = (db: DataSource, day?: Day | null): Map<number, number> =>
  getItemQuantityMovement(db, day, true);

/** Answers what each item holds at the end of a day, without its opening stock. Good until something is written. */
export type StockCounter = (day: Day) => Map<number, number>;

/** Any day can be asked for; the lines of these two are read together. */
export function stockCounter(db: DataSource, earlier: Day, later: Day): StockCounter {
  const [early, laterEnd] = [spanOf(null, earlier), upToDay(later)];
  const traded = new Map<string, Movement[]>();
  if (early.end < laterEnd && holdsManyDocuments(db, early)) {
    const [before, after] = tradedUpToBoth(db, early, laterEnd);
    traded.set(early.end, before).set(laterEnd, after);
  }
  return (day) => quantitiesOf(movements(db, spanOf(null, day), traded.get(upToDay(day))), false);
}

/** What came in and what went out within the period; a missing bound is open. */
export function getItemQuantityFlows(
  db: DataSource,
  firstDay?: Day | null,
  lastDay?: Day | null,
): Map<number, QuantityFlow> {
  const flows = new Map<number, QuantityFlow>();
  for (const [itemId, inward, outward, opening = null] of movements(db, spanOf(firstDay, lastDay))) {
    if ((inward ?? outward ?? opening) === null) continue;
    const flow = flows.get(itemId) ?? { qtyIn: 0, qtyOut: 0 };
    flow.qtyIn += (inward ?? 0) + (opening ?? 0);
    flow.qtyOut += outward ?? 0;
    flows.set(itemId, flow);
  }
  return flows;
}

export function getOpeningQuantities(db: DataSource): Map<number, number> {
  const rows = db.all<{ itemId: number; quantity: number }>(
    `SELECT item_adj_item_id AS itemId, total(item_adj_quantity) AS quantity FROM kb_item_adjustments
     WHERE item_adj_type = ${AdjustmentType.OPENING} GROUP BY 1`,
  );
  return new Map(rows.map(({ itemId, quantity }) => [itemId, quantity]));
}

/** A business that has recorded hardly any purchase keeps no stock here, and is not warned of running out. */
export const hasStockComeInThrice = (db: DataSource): boolean =>
  db.get(
    `SELECT 1 FROM kb_transactions WHERE txn_type = ${TxnTypeConstant.TXN_TYPE_PURCHASE}
     UNION ALL
     SELECT 1 FROM kb_item_adjustments WHERE item_adj_type IN (${AdjustmentType.OPENING}, ${AdjustmentType.ADD})
     LIMIT 1 OFFSET 2`,
  ) !== undefined;
