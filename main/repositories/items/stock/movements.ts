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

/**
 * The lines are read in the order of their items, from the index alone, and looked up in the set of the period's
 * documents. Joining the documents and sorting the lines takes longer.
 */
const linesOf = (types: readonly number[]): string =>
  `sum(ifnull(quantity + ifnull(lineitem_free_quantity, 0), 0)) FILTER (WHERE lineitem_txn_id IN (
     SELECT txn_id FROM kb_transactions WHERE txn_type IN (${types}) AND txn_date BETWEEN @start AND @end))`;

const adjustmentsOf = (type: number): string => `sum(item_adj_quantity) FILTER (WHERE item_adj_type = ${type})`;

const movements = (db: DataSource, firstDay?: Day | null, lastDay?: Day | null): Movement[] =>
  db.all<Movement>(
    `SELECT item_id AS itemId, ${linesOf(STOCK_IN_TYPES)} AS inward, ${linesOf(STOCK_OUT_TYPES)} AS outward,
       NULL AS opening
     FROM kb_lineitems WHERE item_id IS NOT NULL GROUP BY 1 HAVING coalesce(inward, outward) IS NOT NULL
     UNION ALL
     SELECT item_adj_item_id, ${adjustmentsOf(AdjustmentType.ADD)}, ${adjustmentsOf(AdjustmentType.REDUCE)},
       ${adjustmentsOf(AdjustmentType.OPENING)}
     FROM kb_item_adjustments WHERE ifnull(item_adj_date, '') BETWEEN @start AND @end GROUP BY 1`,
    { start: fromDay(firstDay), end: upToDay(lastDay) },
  );

/** What each item holds at the end of the day. An item with any line or adjustment until then has an entry. */
export function getItemQuantityMovement(
  db: DataSource,
  day: Day | null | undefined,
  withOpening: boolean,
): Map<number, number> {
  const quantities = new Map<number, number>();
  for (const { itemId, inward, outward, opening } of movements(db, null, day)) {
    const moved = (inward ?? 0) - (outward ?? 0) + (withOpening ? (opening ?? 0) : 0);
    quantities.set(itemId, (quantities.get(itemId) ?? 0) + moved);
  }
  return quantities;
}

export const getItemQuantitiesAsOf = (db: DataSource, day?: Day | null): Map<number, number> =>
  getItemQuantityMovement(db, day, true);

/** What came in and what went out within the period; a missing bound is open. */
export function getItemQuantityFlows(
  db: DataSource,
  firstDay?: Day | null,
  lastDay?: Day | null,
): Map<number, QuantityFlow> {
  const flows = new Map<number, QuantityFlow>();
  for (const { itemId, inward, outward, opening } of movements(db, firstDay, lastDay)) {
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
