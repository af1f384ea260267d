import type { DataSource } from '@main/db/data-source';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/** What open sale orders and delivery challans hold of each item. They move no stock; they only lay claim to it. */
export function getReservedQtyForItems(db: DataSource): Map<number, number> {
  const rows = db.all<{ itemId: number; quantity: number }>(
    `SELECT item_id AS itemId, total(quantity) + total(lineitem_free_quantity) AS quantity
     FROM kb_transactions CROSS JOIN kb_lineitems ON lineitem_txn_id = txn_id
     WHERE txn_type IN (${Type.TXN_TYPE_SALE_ORDER}, ${Type.TXN_TYPE_DELIVERY_CHALLAN})
       AND txn_status IS NOT ${TransactionStatus.TXN_ORDER_COMPLETE}
     GROUP BY item_id`,
  );
  return new Map(rows.map(({ itemId, quantity }) => [itemId, quantity]));
}
