import type { DataSource } from '@main/db/data-source';
import type { ItemImageChanges, ItemSavePayload, NewItemImage } from '@shared/ipc/operations/items';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { deleteItemTracking } from '../item-tracking/adjustment-tracking';
import { correctingTracking } from '../item-tracking/corrected-tracking';
import { movingSerials } from '../item-tracking/serial-checks';
import { deleteUnusedTracking } from '../item-tracking/unused-tracking';
import { ActivityLogHelper, type ActivityOperation } from '../users/activity-log';
import { canChangeBaseUnit, insertItemRow, isServiceRow, readItemColumns, updateItemRow } from './item-columns';
import { newItemColumns, type SettledItem, settleItem } from './item-form';
import { addItemImages, removeItemImages } from './item-images';
import { ITEM_NOT_FOUND, itemNotFound, itemRefusal } from './item-refusals';
import { readOpeningStock, writeOpeningStock } from './opening-stock';
import { recomputeItemStock } from './stock/recompute';
import { settleSoldServices } from './stock/sold-services';
import { deleteItemWholesale, setItemWholesale } from './wholesale';

const ITEM_IN_USE = 'This item is used in transactions and cannot be deleted. Mark it inactive instead.';

const logItemActivity = (db: DataSource, itemId: number, operation: ActivityOperation): void =>
  ActivityLogHelper.insert(db, [itemId], operation, ActivityLogHelper.Item);

/** Stores a product or service with its opening stock, pictures and wholesale price. Answers its id. */
export function saveNewItem(db: DataSource, form: ItemSavePayload, images: readonly NewItemImage[] = []): number {
  return db.transaction(() => {
    const item = settleItem(db, 0, form, newItemColumns(form));
    const itemId = insertItemRow(db, item.columns);
    addItemImages(db, itemId, images);
    writeStockAndWholesale(db, itemId, form, item);
    logItemActivity(db, itemId, ActivityLogHelper.saveOperation);
    return itemId;
  });
}

/** What the record leaves out stays as it is. */
export function updateItem(db: DataSource, form: ItemSavePayload, images?: ItemImageChanges): void {
  const { itemId } = form;
  if (!itemId) throw itemRefusal('Item id is required.');
  db.transaction(() => {
    const stored = readItemColumns(db, itemId);
    if (!stored) throw itemNotFound();
    const item = settleItem(db, itemId, form, stored);
    if (isServiceRow(stored) && !isServiceRow(item.columns)) settleSoldServices(db, itemId);
    updateItemRow(db, itemId, item.columns);
    if (images) {
      removeItemImages(db, itemId, images.deleteIds);
      addItemImages(db, itemId, images.add);
    }
    writeStockAndWholesale(db, itemId, form, item);
    logItemActivity(db, itemId, ActivityLogHelper.updateOperation);
  });
}

function writeStockAndWholesale(db: DataSource, itemId: number, form: ItemSavePayload, item: SettledItem): void {
  const writeOpening = () => {
    writeOpeningStock(db, itemId, form, item);
    deleteUnusedTracking(db, [itemId]);
  };
  movingSerials(db, [{ itemId, serials: item.tracking?.serials }], () =>
    correctingTracking(db, 'adjustment', readOpeningStock(db, itemId)?.adjId, writeOpening),
  );
  recomputeItemStock(db, itemId);
  if (item.wholesale !== undefined) setItemWholesale(db, itemId, item.wholesale);
}

/** Why the item cannot be deleted, or null when it can. */
export function itemDeleteBlocked(db: DataSource, itemId: number): string | null {
  if (!readItemColumns(db, itemId)) return ITEM_NOT_FOUND;
  return canChangeBaseUnit(db, itemId) ? null : ErrorCode.ERROR_ITEM_DELETE_FAILED;
}

/** Deletes an unused item with everything that hangs on it. */
export function deleteItem(db: DataSource, itemId: number): void {
  db.transaction(() => {
    const blocked = itemDeleteBlocked(db, itemId);
    if (blocked)
      throw itemRefusal(
        blocked === ITEM_NOT_FOUND ? blocked : ITEM_IN_USE,
        ErrorCode.ERROR_ITEM_DELETE_FAILED,
        'CONFLICT',
      );
    logItemActivity(db, itemId, ActivityLogHelper.delOperation);
    deleteItemTracking(db, itemId);
    db.run('DELETE FROM kb_party_item_rate WHERE party_item_rate_item_id = ?', itemId);
    db.run('DELETE FROM kb_item_adjustments WHERE item_adj_item_id = ?', itemId);
    db.run('DELETE FROM kb_item_images WHERE item_id = ?', itemId);
    deleteItemWholesale(db, itemId);
    db.run('DELETE FROM kb_items WHERE item_id = ?', itemId);
  });
}
