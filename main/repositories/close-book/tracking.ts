import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { AdjustmentType } from '@shared/items/item-types';
import { STOCK_IN_TYPES, STOCK_OUT_TYPES } from '@shared/items/stock-directions';
import { deleteUnusedTracking } from '../item-tracking/unused-tracking';
import type { Closing } from './closing';

/**
 * Once the old lines and adjustments are gone: forgets the batches and serial numbers that are used up and named
 * nowhere, and gives each other batch what it held at the close as its opening quantity. What was sold before its bill
 * came still waits for it.
 */
export function condenseTracking(db: DataSource, closing: Closing): void {
  deleteUnusedTracking(db, db.values<[number]>('SELECT item_id FROM kb_items').flat());
  db.run(
    `UPDATE kb_item_stock_tracking SET ist_opening_quantity = ${orZero('ist_current_quantity')}
       - (SELECT total((${orZero('quantity')} + ${orZero('lineitem_free_quantity')})
            * CASE WHEN txn_type IN (${STOCK_IN_TYPES}) THEN 1 WHEN txn_type IN (${STOCK_OUT_TYPES}) THEN -1 END)
          FROM kb_lineitems CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id
          WHERE lineitem_ist_id = ist_id AND txn_date >= @cutOff)
       - (SELECT total(adjustment_ist_mapping_qty
            * CASE item_adj_type WHEN ${AdjustmentType.ADD} THEN 1 WHEN ${AdjustmentType.REDUCE} THEN -1 END)
          FROM kb_adjustment_ist_mapping CROSS JOIN kb_item_adjustments
            ON item_adj_id = adjustment_ist_mapping_adjustment_id
          WHERE adjustment_ist_mapping_ist_id = ist_id AND item_adj_date >= @cutOff)`,
    closing,
  );
}
