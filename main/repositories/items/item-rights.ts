import type { DataSource } from '@main/db/data-source';
import { toNum } from '@shared/format/lenient-numbers';
import type { ItemDetailRecord, ItemImageChanges, ItemListRow, ItemSavePayload } from '@shared/ipc/operations/items';
import { ItemType } from '@shared/items/item-types';
import type { ResourceName } from '@shared/permissions/resources';
import type { PermissionAction } from '@shared/permissions/rights';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { trackingInput } from '../item-tracking/tracking-input';
import { isActionAllowed } from '../users/permission-check';
import { readItemColumns } from './item-columns';
import { itemRefusal } from './item-refusals';

/** What the item form holds back from a user who may not see purchase prices. */
const STOCK_TAB_FIELDS = [
  'purchasePricePerUnit',
  'stockQuantity',
  'openingStockRate',
  'atPrice',
  'date',
  'openingBatches',
  'openingSerials',
] as const;

export const canSeeItemPurchasePrice = (db: DataSource): boolean => isActionAllowed(db, 'ITEM_PURCHASE_PRICE', 'view');

export const maskItemListRow = (row: ItemListRow, showsCosts: boolean): ItemListRow =>
  showsCosts ? row : { ...row, purchasePrice: null, stockValue: null };

export const maskItemDetail = (detail: ItemDetailRecord, showsCosts: boolean): ItemDetailRecord =>
  showsCosts ? detail : { ...detail, purchasePricePerUnit: null, openingStockRate: null };

/** The record without what the signed-in user was never shown, so that he cannot overwrite it. */
export function guardItemWrite(db: DataSource, form: ItemSavePayload): ItemSavePayload {
  if (canSeeItemPurchasePrice(db)) return form;
  const allowed = { ...form };
  for (const field of STOCK_TAB_FIELDS) delete allowed[field];
  return allowed;
}

function requireRight(db: DataSource, resource: ResourceName, action: PermissionAction): void {
  if (!isActionAllowed(db, resource, action))
    throw itemRefusal(ErrorCode.ERROR_URP_ACCESS_EDIT_ERROR, ErrorCode.ERROR_URP_ACCESS_EDIT_ERROR);
}

/** The category, the tracking and the pictures of a stored item have rights of their own. */
export function guardItemChanges(db: DataSource, form: ItemSavePayload, images?: ItemImageChanges): void {
  const stored = readItemColumns(db, form.itemId ?? 0);
  if (!stored) return;
  const differs = (sent: unknown, value: number) => sent != null && toNum(sent) !== value;
  if (differs(form.itemCategoryId, stored.category_id || ItemType.DEFAULT_CATEGORYID))
    requireRight(db, 'ITEM_CATEGORY', 'modify');
  if (differs(trackingInput(form)?.istType, toNum(stored.item_ist_type))) requireRight(db, 'ITEM_STOCK', 'modify');
  if (images) guardItemImageChanges(db, images);
}

function guardItemImageChanges(db: DataSource, { add, deleteIds }: ItemImageChanges): void {
  if (add.length > 0) requireRight(db, 'ITEM_IMAGE', 'modify');
  if (deleteIds.length > 0) requireRight(db, 'ITEM_IMAGE', 'delete');
}
