import type { SqliteConnection } from '@main/db/data-source';

/**
 * What the documents, their lines and links are searched by. Every opening checks each entry of each index, so a column
 * that most rows leave empty is indexed only where it is filled.
 */
const indexes: readonly (readonly [table: string, columns: string, rows?: 'where filled'])[] = [
  ['kb_lineitems', 'lineitem_txn_id'],
  // The stock of an item is summed without reading its lines.
  ['kb_lineitems', 'item_id, lineitem_txn_id, quantity, lineitem_free_quantity'],
  ['kb_lineitems', 'lineitem_ist_id', 'where filled'],
  // Finds the transactions of a party; its balance is summed from this one alone.
  ['kb_transactions', 'txn_name_id, txn_type, txn_date, txn_cash_amount, txn_balance_amount, txn_discount_amount'],
  ['kb_transactions', 'txn_type, txn_date'],
  ['kb_transactions', 'txn_date'],
  // The next number of a series follows its last entry here.
  ['kb_transactions', 'txn_type, txn_firm_id, txn_prefix_id, CAST(txn_ref_number_char AS NUMERIC)'],
  ['kb_transactions', 'txn_category_id', 'where filled'],
  ['kb_transactions', 'txn_prefix_id', 'where filled'],
  ['kb_transactions', 'txn_payment_type_id, txn_type, txn_status, txn_date, txn_cash_amount'],
  ['kb_txn_links', 'txn_links_txn_1_id'],
  ['kb_txn_links', 'txn_links_txn_2_id'],
  ['kb_item_adjustments', 'item_adj_item_id'],
  ['kb_item_adjustments', 'item_adj_ist_id'],
  ['kb_serial_mapping', 'serial_mapping_lineitem_id'],
  ['kb_serial_mapping', 'serial_mapping_adj_id'],
  ['kb_serial_mapping', 'serial_mapping_serial_id'],
  ['kb_adjustment_ist_mapping', 'adjustment_ist_mapping_ist_id'],
  ['kb_adjustment_ist_mapping', 'adjustment_ist_mapping_adjustment_id'],
  ['kb_item_stock_tracking', 'ist_item_id'],
  ['kb_serial_details', 'serial_item_id, serial_number'],
  ['kb_item_images', 'item_id'],
  ['kb_cheque_status', 'cheque_txn_id'],
  ['kb_cheque_status', 'cheque_closed_txn_ref_id'],
  ['kb_txn_links', 'txn_links_closed_txn_ref_id'],
  ['kb_linked_transactions', 'txn_source_id'],
  ['kb_linked_transactions', 'txn_destination_id'],
  ['party_to_party_transfer', 'p_paid_txn_id'],
  ['party_to_party_transfer', 'p_received_txn_id'],
  ['kb_udf_values', 'udf_ref_id'],
  ['urp_permissions', 'permission_role_id, permission_resource_id'],
  ['urp_activity', 'activity_creation_time'],
];

/**
 * Creates the indexes that the file lacks. They are no part of the schema: other builds open the file all the same, and
 * a file without one of the tables opens without its indexes.
 */
export function ensureIndexes(db: SqliteConnection): void {
  const tables = new Set(db.prepare("select name from sqlite_schema where type = 'table'").pluck().all());
  db.transaction(() => {
    for (const [table, columns, rows] of indexes.filter(([name]) => tables.has(name))) {
      const name = `idx_${table}_${columns.split(', ').slice(0, 2).join('_')}`;
      const condition = rows ? `where ${columns} is not null` : '';
      db.exec(`create index if not exists ${name} on ${table} (${columns}) ${condition}`);
    }
  })();
}
