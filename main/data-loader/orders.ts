/*
 * Lists sale and purchase orders, either summed per item or with one row per order. Both lists
 * filter through isAskedOrder, so the same query covers the same orders in each. The list of
 * orders takes a second step, in which the text about the items is fetched and attached by order
 * id.
 */
import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import type { OrderItemRow, OrderTxnRow } from '@shared/reports/rows/transactions';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { ORDER_TYPES } from '@shared/transactions/document-types';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import { idClause, txnClause } from './rules/clauses';
import { JOIN_PARTY, JOIN_PREFIX, orEmpty, TXN_TOTAL } from './rules/columns';
import { itemDetailsByTxn } from './rules/item-details';
import type { Query } from './rules/query';

export interface OrderQuery extends Query<'nameId' | 'firmId' | 'createdBy'> {
  /** The type of sale orders or that of purchase orders; without one, both are listed. */
  orderType: number;
  /** One that is not above 0 narrows nothing. */
  txnStatus: number;
}

/**
 * A chosen type stays a bound parameter. Otherwise the list of types is written into the text,
 * where JavaScript joins an array with commas, as IN expects.
 */
const isAskedOrder = (query: OrderQuery): string =>
  `txn_type IN (${query.orderType > 0 ? '@orderType' : ORDER_TYPES})
   ${txnClause(query, 'nameId', 'firmId', 'createdBy')} ${idClause(query, 'txnStatus', 'txn_status')}`;

/**
 * Lines whose item is not in kb_items are left out by the inner join. The mapping repeats id, name
 * and free quantity under a second spelling, so a change to one of these values must reach both.
 */
export const getOrderItemReportList = (db: DataSource, query: OrderQuery): OrderItemRow[] =>
  db
    .all<Pick<OrderItemRow, 'itemId' | 'itemName' | 'qty' | 'freeQty' | 'amount'>>(
      `SELECT item_id AS itemId, ${orEmpty('item_name')} AS itemName, total(quantity) AS qty,
         total(lineitem_free_quantity) AS freeQty, total(total_amount) AS amount
       FROM kb_transactions AS t JOIN kb_lineitems ON lineitem_txn_id = txn_id JOIN kb_items USING (item_id)
       WHERE ${isAskedOrder(query)} GROUP BY 1 ORDER BY name_key(item_name), 1`,
      query,
    )
    .map((row) => ({ ...row, id: row.itemId, item_id: row.itemId, item_name: row.itemName, free_qty: row.freeQty }));

/** By day, and within a day as they were entered. */
export function getOrderTxnReportList(db: DataSource, query: OrderQuery): OrderTxnRow[] {
  // The prefix is shown just with a number: "A-" and 7 give "A-7", while an order without a number
  // gets an empty text and not a bare "A-". A null number fails the comparison and ends the same
  // way. Sorting goes by the txnDate alias, so that txn_id decides within a day.
  const orders = db.all<Omit<OrderTxnRow, 'status' | 'orderType' | 'itemDetails'>>(
    `SELECT txn_id AS id, txn_id AS txnId, txn_type AS txnType, ${dayColumn('txn_date')} AS txnDate,
       ${orZero('txn_time')} AS time,
       iif(txn_ref_number_char <> '', ${orEmpty('prefix_value')} || txn_ref_number_char, '') AS refNo,
       ${orZero('txn_name_id')} AS nameId, trim(${orEmpty('full_name')}) AS partyName,
       ${dayColumn('txn_due_date')} AS dueDate, ${orZero('txn_status')} AS txnStatus, ${TXN_TOTAL} AS totalAmount,
       ${orZero('txn_cash_amount')} AS advance, ${orZero('txn_balance_amount')} AS balance,
       ${orEmpty('txn_description')} AS description
     FROM kb_transactions AS t ${JOIN_PARTY} ${JOIN_PREFIX} WHERE ${isAskedOrder(query)} ORDER BY txnDate, txn_id`,
    query,
  );
  // Fetched in one call for the whole list, not order by order in the mapping below.
  const details = itemDetailsByTxn(db, orders);
  // Any status other than complete is shown as open, and an order without an entry in details gets
  // an empty text.
  return orders.map((order) => ({
    ...order,
    status: order.txnStatus === TransactionStatus.TXN_ORDER_COMPLETE ? 'Order Completed' : 'Order Open',
    orderType: txnTypeLabel(order.txnType),
    itemDetails: details.get(order.id) ?? '',
  }));
}
