/*
 * Prepares the file for transactions of type 30: a prefix column for firms, a set of message
 * settings, and a table that records which transaction was made from which.
 */
import { exec, insertRows } from '../helpers';
import { step } from '../step';

const DELIVERY_CHALLAN = 30;

/** Delivery challans, their message, and documents made from other documents. */
export const V41Migration1752000000041 = step(41, (db) => {
  exec(db, "alter table kb_firms add column firm_delivery_challan_prefix varchar(32) default ''");
  // Removes exactly the seven fields that are inserted next, so that rows already present for this
  // type are replaced and not doubled. Rows of type 30 with other field numbers survive.
  exec(
    db,
    'delete from kb_txn_message_config where txn_type = ? and txn_field_id in (1, 2, 3, 4, 8, 11, 12)',
    DELIVERY_CHALLAN,
  );
  insertRows(
    db,
    'kb_txn_message_config',
    ['txn_type', 'txn_field_id', 'txn_field_name', 'txn_field_value'],
    [
      [DELIVERY_CHALLAN, 1, 'Date', '0'],
      [DELIVERY_CHALLAN, 2, 'Challan No.', '0'],
      [DELIVERY_CHALLAN, 3, 'Description', '0'],
      [DELIVERY_CHALLAN, 4, 'Amount', '1'],
      [DELIVERY_CHALLAN, 8, 'Item Details', '0'],
      [DELIVERY_CHALLAN, 11, 'Header', 'Delivery has been initiated!!\nDelivery Challan Details:'],
      [DELIVERY_CHALLAN, 12, 'Footer', ''],
    ],
  );
  exec(
    db,
    `create table if not exists kb_linked_transactions (
      linked_id integer primary key autoincrement,
      txn_source_id integer not null references kb_transactions(txn_id),
      txn_destination_id integer not null references kb_transactions(txn_id),
      txns_linked_date date not null default current_timestamp
    )`,
  );
});
