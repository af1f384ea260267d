/*
 * Lists serial numbers with their item, stock status and the latest transaction that names them.
 * The latest transaction is found for all serials in one ranked subquery and joined on, so that
 * party, date and reference come from that document. The item and stock filters run in SQL, the
 * name filter on the rows that come back.
 */
import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import type { SerialNumberRow } from '@shared/reports/rows/stock';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { idClause } from './rules/clauses';
import { JOIN_PARTY, JOIN_PREFIX, orEmpty, PREFIX } from './rules/columns';

export interface SerialQuery {
  itemId: number;
  /** A part of the name, in any case. */
  itemName: string;
  showOnlyStockItem: boolean;
}

/** Of each serial number that a line names. Found for all at once: one by one it takes minutes for a large stock. */
const LAST_TRANSACTIONS = `(
  SELECT serialId, lastTxnId FROM (
    SELECT serial_mapping_serial_id AS serialId, txn_id AS lastTxnId,
      row_number() OVER (PARTITION BY serial_mapping_serial_id ORDER BY txn_date DESC, txn_id DESC) AS place
    FROM kb_serial_mapping CROSS JOIN kb_lineitems ON lineitem_id = serial_mapping_lineitem_id
      CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id)
  WHERE place = 1)`;

export function getSerialNumberDataForReport(db: DataSource, query: SerialQuery): SerialNumberRow[] {
  // An empty search text is contained in every name and so filters nothing.
  const sought = query.itemName.trim().toLowerCase();
  const quantity = orZero('serial_current_quantity');
  // The status cases are tried in order, so a quantity above 0 means `In Stock` whatever the last
  // transaction was. With quantity 0, a last sale gives `Sold`. A serial that no line names is
  // kept by the left joins, has no type to compare and ends as `Out of Stock`. The flag is bound
  // as 0 or 1 because SQLite has no boolean type.
  return db
    .all<SerialNumberRow>(
      `SELECT serial_id AS id, serial_number AS serialNumber, serial_item_id AS itemId,
         ${orEmpty('item_name')} AS itemName, ${quantity} AS currentQuantity,
         CASE WHEN ${quantity} > 0 THEN 'In Stock' WHEN txn_type = ${Type.TXN_TYPE_SALE} THEN 'Sold'
           WHEN txn_type = ${Type.TXN_TYPE_PURCHASE_RETURN} THEN 'Returned' ELSE 'Out of Stock' END AS status,
         ${orEmpty('full_name')} AS partyName, txn_id AS txnId, txn_type AS txnType, ${dayColumn('txn_date')} AS txnDate,
         ${PREFIX} || ${orEmpty('txn_ref_number_char')} AS txnRefNo
       FROM kb_serial_details LEFT JOIN kb_items ON item_id = serial_item_id
         LEFT JOIN ${LAST_TRANSACTIONS} ON serialId = serial_id
         LEFT JOIN kb_transactions ON txn_id = lastTxnId ${JOIN_PARTY} ${JOIN_PREFIX}
       WHERE (${quantity} > 0 OR NOT @inStockOnly) ${idClause(query, 'itemId', 'serial_item_id')}
       ORDER BY name_key(itemName), currentQuantity DESC, serial_number, serial_id`,
      { itemId: query.itemId, inStockOnly: Number(query.showOnlyStockItem) },
    )
    .filter((row) => row.itemName.toLowerCase().includes(sought));
}
