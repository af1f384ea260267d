import type { DataSource } from '@main/db/data-source';
import { type Day, fromDay, upToDay } from '@shared/format/day-bounds';
import { AdjustmentType } from '@shared/items/item-types';
import { STOCK_IN_TYPES, STOCK_OUT_TYPES } from '@shared/items/stock-directions';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';

export interface QuantityFlow {
  qtyIn: number;
  qtyOut: number;
}

/** The types of documents and of adjustments share one range of codes. */
interface Movement {
  itemId: number;
  type: number;
  quantity: number;
}

const INWARD = new Set([...STOCK_IN_TYPES, AdjustmentType.OPENING, AdjustmentType.ADD]);
const OUTWARD = new Set([...STOCK_OUT_TYPES, AdjustmentType.REDUCE]);

const movements = (db: DataSource, firstDay?: Day | null, lastDay?: Day | null): Movement[] =>
  db.all<Movement>(
    `SELECT item_id AS itemId, txn_type AS type, total(quantity + ifnull(lineitem_free_quantity, 0)) AS quantity
     FROM kb_transactions JOIN kb_lineitems ON lineitem_txn_id = txn_id
     WHERE txn_type IN (${STOCK_IN_TYPES}, ${STOCK_OUT_TYPES}) AND txn_date BETWEEN @start AND @end
       AND item_id IS NOT NULL
     GROUP BY 1, 2
     UNION ALL
     SELECT item_adj_item_id, item_adj_type, total(item_adj_quantity) FROM kb_item_adjustments
     WHERE ifnull(item_adj_date, '') BETWEEN @start AND @end GROUP BY 1, 2`,
    { start: fromDay(firstDay), end: upToDay(lastDay) },
  );

/** What each item holds at the end of the day. An item with any line or adjustment until then has an entry. */
export function getItemQuantityMovement(
  db: DataSource,
  day: Day | null | undefined,
  withOpening: boolean,
): Map<number, number> {
  const quantities = new Map<number, number>();
  for (const { itemId, type, quantity } of movements(db, null, day)) {
    const counts = withOpening || type !== AdjustmentType.OPENING;
    const sign = counts ? Number(INWARD.has(type)) - Number(OUTWARD.has(type)) : 0;
    quantities.set(itemId, (quantities.get(itemId) ?? 0) + sign * quantity);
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
  for (const { itemId, type, quantity } of movements(db, firstDay, lastDay)) {
    if (!INWARD.has(type) && !OUTWARD.has(type)) continue;
    const flow = flows.get(itemId) ?? { qtyIn: 0, qtyOut: 0 };
    flow[INWARD.has(type) ? 'qtyIn' : 'qtyOut'] += quantity;
    flows.set(itemId, flow);
  }
  return flows;
}

export function getOpeningQuantities(db: DataSource): Map<number, number> {
  const rows = db.all<Omit<Movement, 'type'>>(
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
