import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { AdjustmentType, ItemType } from '@shared/items/item-types';
import { QUANTITY_DUST } from '@shared/items/stock-directions';
import { expectedQuantityOf, recomputeItemStock } from './recompute';

interface SoldService {
  itemId: number;
  stored: number;
  missing: number;
  firstDate: string;
}

/**
 * What was sold of a service never was in stock. As a product it starts with none, and not with less: before it becomes
 * one, as much is added as is missing, which cost nothing. Where a closed book took its sales along, nothing is missing,
 * but the item still holds what they came to. Without an id this settles every service.
 */
export function settleSoldServices(db: DataSource, onlyItemId?: number): void {
  const services = db.all<SoldService>(
    `SELECT item_id AS itemId, ifnull(item_stock_quantity, 0) AS stored, -${expectedQuantityOf('kb_items.item_id')} AS missing,
       (SELECT min(txn_date) FROM kb_lineitems JOIN kb_transactions ON txn_id = lineitem_txn_id
        WHERE kb_lineitems.item_id = kb_items.item_id) AS firstDate
     FROM kb_items WHERE item_type = ${ItemType.ITEM_TYPE_SERVICE} AND item_id = ifnull(?, item_id)`,
    onlyItemId ?? null,
  );
  for (const { itemId, stored, missing, firstDate } of services) {
    const isMissing = missing > QUANTITY_DUST;
    if (isMissing)
      insertRow(db, 'kb_item_adjustments', {
        item_adj_item_id: itemId,
        item_adj_type: AdjustmentType.ADD,
        item_adj_quantity: missing,
        item_adj_date: firstDate,
        item_adj_description: 'Sold as a service',
        item_adj_atprice: 0,
      });
    if (isMissing || stored !== 0) recomputeItemStock(db, itemId);
  }
}
