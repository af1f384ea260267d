import type { DataSource } from '@main/db/data-source';
import { isSwitchedOn } from '@main/repositories/settings/settings-store';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/**
 * What open sale orders and delivery challans hold of each item. They move no stock; they only lay claim to it. While
 * their module is off nobody can see or complete them, so they claim nothing.
 */
export function getReservedQtyForItems(db: DataSource): Map<number, number> {
  const rows = db.all<{ itemId: number; quantity: number }>(
    `SELECT item_id AS itemId, total(quantity) + total(lineitem_free_quantity) AS quantity
     FROM kb_transactions CROSS JOIN kb_lineitems ON lineitem_txn_id = txn_id
     WHERE txn_type IN (?, ?) AND txn_status IS NOT ${TransactionStatus.TXN_ORDER_COMPLETE}
     GROUP BY item_id`,
    isSwitchedOn(db, 'order_form_enabled') ? Type.TXN_TYPE_SALE_ORDER : null,
    isSwitchedOn(db, 'delivery_challan_enabled') ? Type.TXN_TYPE_DELIVERY_CHALLAN : null,
  );
  return new Map(rows.map(({ itemId, quantity }) => [itemId, quantity]));
}
