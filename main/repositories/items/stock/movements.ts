import type { DataSource } from '@main/db/data-source';
import { type Day, fromDay, upToDay } from '@shared/format/day-bounds';
import { AdjustmentType } from '@shared/items/item-types';
import { STOCK_IN_TYPES, STOCK_OUT_TYPES } from '@shared/items/stock-directions';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';

export interface QuantityFlow {
  qtyIn: number;
  qtyOut: number;
}

/** One row of an item for its lines, and one for its adjustments; null where there is none of the kind. */
interface Movement {
  itemId: number;
  inward: number | null;
  outward: number | null;
  opening: number | null;
}

/** Stored dates from the one text to the other. */
type Span = { start: string; end: string };

/** Up to this share of all documents, it is faster to start from those of the span than to go through all lines. */
const FEW = 0.15;

const QUANTITY = 'sum(ifnull(quantity + ifnull(lineitem_free_quantity, 0), 0))';

const documentsOf = (types: readonly number[]): string => `txn_type IN (${types}) AND txn_date BETWEEN @start AND @end`;

const STOCK_DOCUMENTS = documentsOf([...STOCK_IN_TYPES, ...STOCK_OUT_TYPES]);

const LINES_BY_DOCUMENT = `
  SELECT item_id AS itemId, ${QUANTITY} FILTER (WHERE txn_type IN (${STOCK_IN_TYPES})) AS inward,
    ${QUANTITY} FILTER (WHERE txn_type IN (${STOCK_OUT_TYPES})) AS outward
  FROM kb_transactions CROSS JOIN kb_lineitems ON lineitem_txn_id = txn_id
  WHERE ${STOCK_DOCUMENTS} AND item_id IS NOT NULL GROUP BY 1`;

const linesOf = (types: readonly number[]): string =>
  `${QUANTITY} FILTER (WHERE lineitem_txn_id IN (SELECT txn_id FROM kb_transactions WHERE ${documentsOf(types)}))`;

/** Read from the index alone, in the order of the items, and looked up in the set of the span's documents. */
const LINES_BY_ITEM = `
  SELECT item_id AS itemId, ${linesOf(STOCK_IN_TYPES)} AS inward, ${linesOf(STOCK_OUT_TYPES)} AS outward
  FROM kb_lineitems WHERE item_id IS NOT NULL GROUP BY 1`;

const holdsManyDocuments = (db: DataSource, span: Span): boolean =>
  db.get(
    `SELECT 1 FROM kb_transactions WHERE ${STOCK_DOCUMENTS}
     LIMIT 1 OFFSET (SELECT CAST(count(*) * ${FEW} AS INTEGER) FROM kb_transactions)`,
    span,
  ) !== undefined;

const adjustmentsOf = (type: number): string => `sum(item_adj_quantity) FILTER (WHERE item_adj_type = ${type})`;

/** The sums are set aside before they are filtered: in a HAVING clause each would be worked out twice. */
const movements = (db: DataSource, span: Span): Movement[] =>
  db.all<Movement>(
    `WITH traded AS MATERIALIZED (${holdsManyDocuments(db, span) ? LINES_BY_ITEM : LINES_BY_DOCUMENT})
     SELECT itemId, inward, outward, NULL AS opening FROM traded WHERE coalesce(inward, outward) IS NOT NULL
     UNION ALL
     SELECT item_adj_item_id, ${adjustmentsOf(AdjustmentType.ADD)}, ${adjustmentsOf(AdjustmentType.REDUCE)},
       ${adjustmentsOf(AdjustmentType.OPENING)}
     FROM kb_item_adjustments WHERE ifnull(item_adj_date, '') BETWEEN @start AND @end GROUP BY 1`,
    span,
  );

function quantitiesOf(moved: readonly Movement[], withOpening: boolean): Map<number, number> {
  const quantities = new Map<number, number>();
  for (const { itemId, inward, outward, opening } of moved) {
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
  return quantitiesOf(movements(db, { start: '', end: upToDay(day) }), withOpening);
}

export const getItemQuantitiesAsOf = (db: DataSource, day?: Day | null): Map<number, number> =>
  getItemQuantityMovement(db, day, true);

export type StockCounter = (day: Day) => Map<number, number>;

/**
 * Counts the stock, without opening stock, at the end of several days: each count goes on from the latest one before
 * it, so ask for the early days first. It is good only until something is written.
 */
export function stockCounter(db: DataSource): StockCounter {
  const counted = new Map<string, Movement[]>();
  return (day) => {
    const end = upToDay(day);
    const reached = [...counted.keys()].sort().findLast((earlier) => earlier <= end);
    // With the blank, the span starts right after the last moment that was counted.
    const moved = reached
      ? [...counted.get(reached)!, ...movements(db, { start: `${reached} `, end })]
      : movements(db, { start: '', end });
    counted.set(end, moved);
    return quantitiesOf(moved, false);
  };
}

/** What came in and what went out within the period; a missing bound is open. */
export function getItemQuantityFlows(
  db: DataSource,
  firstDay?: Day | null,
  lastDay?: Day | null,
): Map<number, QuantityFlow> {
  const flows = new Map<number, QuantityFlow>();
  const span = { start: fromDay(firstDay), end: upToDay(lastDay) };
  for (const { itemId, inward, outward, opening } of movements(db, span)) {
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
