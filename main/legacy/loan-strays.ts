/** Members of `LoanRepository` that have nothing to do with loans. */
import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { NOT_COMPLETED } from '@main/repositories/cash-bank/money-sql';
import { saveItemImage } from '@main/repositories/items/item-images';
import {
  dailySummary,
  getPaymentReminderStatus,
  listPaymentReminderParties,
  updatePaymentReminderAlertDates,
} from '@main/repositories/payment-reminders/payment-reminders';
import { dailyReminderBounds } from '@shared/payment-reminders/reminder-days';
import { atomic, firstValue, orElse, zeroOrOne } from './operations';

const imagesWhere = (condition: string) => (db: DataSource, value: number) =>
  db.all(`SELECT * FROM kb_item_images WHERE ${condition} ORDER BY item_image_id`, value);

const deleteImagesWhere = (condition: string) =>
  zeroOrOne((db, value: number) => db.run(`DELETE FROM kb_item_images WHERE ${condition}`, value));

export const itemImages = {
  // The first picture's id is 1, so a failure must not be.
  addItemImage: orElse(0, atomic(addItemImage)),
  deleteAllItemImagesByItemId: deleteImagesWhere('item_id = ?'),
  deleteItemImageByImageId: deleteImagesWhere('item_image_id = ?'),
  deleteItemImagesBasedOnItemImageId: zeroOrOne((db, imageIds: readonly number[]) =>
    db.run(
      'DELETE FROM kb_item_images WHERE item_image_id IN (SELECT value FROM json_each(?))',
      JSON.stringify(imageIds),
    ),
  ),
  deleteItemImagesByIsDirtyStatus: deleteImagesWhere('item_image_is_dirty = ?'),
  updateItemImageIsDirtyStatus: zeroOrOne(setDirty),
  getItemImagesByItemId: imagesWhere('item_id = ?'),
  getItemImageDataBasedOnIsDirtyStatus: imagesWhere('item_image_is_dirty = ?'),
};

export const itemLookups = {
  getItemIdListOfCatalogue: (db: DataSource) =>
    db.values<[number]>('SELECT item_id FROM kb_items WHERE item_catalogue_status = 1 ORDER BY 1').flat(),
  getItemStockQuantityFromDbByItemId: (db: DataSource, itemId: number) =>
    firstValue(db, 'SELECT item_stock_quantity FROM kb_items WHERE item_id = ?', itemId) ?? 0,
  getListOfAdjustmentForItemId: (db: DataSource, itemId: number) =>
    db.all('SELECT * FROM kb_item_adjustments WHERE item_adj_item_id = ? ORDER BY item_adj_id', itemId),
  /** These two know only the serial numbers that are kept on batches. */
  getItemIdBySerialNumber: (db: DataSource, serial: string) =>
    firstValue(
      db,
      'SELECT ist_item_id FROM kb_item_stock_tracking WHERE ist_serial_number = ? ORDER BY ist_id',
      serial,
    ) ?? null,
  getSerialNumberListByLineItemId: (db: DataSource, lineItemId: number) =>
    db.all(
      'SELECT batch.* FROM kb_lineitems JOIN kb_item_stock_tracking AS batch ON ist_id = lineitem_ist_id WHERE lineitem_id = ?',
      lineItemId,
    ),
  /** Despite its name, it has always read these two types, and neither is other income. */
  fetchAllItemIncomeRecords: (db: DataSource) =>
    db.all(`SELECT * FROM kb_transactions WHERE txn_type IN (4, 9) AND txn_status ${NOT_COMPLETED} ORDER BY txn_id`),
};

export const paymentReminders = {
  getPaymentReminderList: (db: DataSource) =>
    listPaymentReminderParties(db).map(({ nameId, fullName, amount }) => ({
      nameId,
      name: fullName,
      balanceAmount: amount,
    })),
  getPaymentReminderNotificationString: orElse(null, (db, days: number) => dailySummary(db, days, new Date())),
  getPaymentReminderStatus,
  getRemindTodayList(db: DataSource) {
    const { endOfToday } = dailyReminderBounds(0, new Date());
    const due = listPaymentReminderParties(db).filter(({ remindOn }) => remindOn && remindOn < endOfToday);
    return new Map(due.map(({ nameId, fullName }) => [nameId, fullName]));
  },
  updatePaymentReminderAlertDates: zeroOrOne(updatePaymentReminderAlertDates),
};

function setDirty(db: DataSource, imageId: number, isDirty: number): void {
  updateRow(db, 'kb_item_images', { item_image_is_dirty: isDirty }, { item_image_id: imageId });
}

/** Despite its name, `imagePath` holds the picture itself, in Base64. */
function addItemImage(db: DataSource, image: { itemId: number; imagePath: string; isDirty?: number }): number {
  const imageId = saveItemImage(db, image.itemId, image.imagePath);
  setDirty(db, imageId, image.isDirty || 1);
  return imageId;
}
