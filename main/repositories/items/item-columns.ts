import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { nowDateTime } from '@shared/format/stored-days';
import { ITEM_DISCOUNT_PERCENT } from '@shared/items/discount';
import { AdjustmentType, ItemType } from '@shared/items/item-types';
import { IstType } from '@shared/items/tracking';

/** What the item form decides of a row of `kb_items`, by the names of its columns; a new item starts from these. */
export const NEW_ITEM = {
  item_name: '',
  item_type: ItemType.ITEM_TYPE_INVENTORY as number,
  item_code: null as string | null,
  category_id: ItemType.DEFAULT_CATEGORYID as number,
  item_sale_unit_price: 0 as number | null,
  item_purchase_unit_price: 0 as number | null,
  item_min_stock_quantity: 0 as number | null,
  item_location: '' as string | null,
  item_hsn_sac_code: '' as string | null,
  item_description: '' as string | null,
  base_unit_id: null as number | null,
  secondary_unit_id: null as number | null,
  unit_mapping_id: null as number | null,
  item_tax_id: null as number | null,
  item_tax_type: ItemType.ITEM_TXN_TAX_EXCLUSIVE as number,
  item_tax_type_purchase: ItemType.ITEM_TXN_TAX_EXCLUSIVE as number,
  item_additional_cess_per_unit: 0 as number | null,
  item_discount: 0,
  item_discount_type: ITEM_DISCOUNT_PERCENT,
  item_ist_type: IstType.NORMAL as number,
};
export type ItemColumns = typeof NEW_ITEM;

export const readItemColumns = (db: DataSource, itemId: number): ItemColumns | undefined =>
  db.get<ItemColumns>(`SELECT ${Object.keys(NEW_ITEM)} FROM kb_items WHERE item_id = ?`, itemId);

export function insertItemRow(db: DataSource, item: ItemColumns): number {
  const user = currentUserId() ?? null;
  return insertRow(db, 'kb_items', { ...item, created_by: user, updated_by: user });
}

export function updateItemRow(db: DataSource, itemId: number, item: ItemColumns): void {
  const stamp = { item_date_modified: nowDateTime(), updated_by: currentUserId() ?? null };
  updateRow(db, 'kb_items', { ...item, ...stamp }, { item_id: itemId });
}

export const isServiceRow = (item: Pick<ItemColumns, 'item_type'>): boolean =>
  item.item_type === ItemType.ITEM_TYPE_SERVICE;

/** Until a line or an adjustment counts the item, which also keeps it from being deleted. Its opening stock does not. */
export const canChangeBaseUnit = (db: DataSource, itemId: number): boolean =>
  db.get(
    `SELECT 1 FROM kb_lineitems WHERE item_id = @itemId
     UNION ALL
     SELECT 1 FROM kb_item_adjustments WHERE item_adj_item_id = @itemId AND item_adj_type <> ${AdjustmentType.OPENING}`,
    { itemId },
  ) === undefined;

/**
 * A row of `kb_item_adjustments` that only waits for its service to become a product. The close of a book leaves one to
 * every service that was bought, and a user who never kept stock of it must not be shown any.
 */
export const IS_OPENING_OF_SERVICE = `(item_adj_type = ${AdjustmentType.OPENING}
  AND (SELECT item_type FROM kb_items WHERE item_id = item_adj_item_id) IS ${ItemType.ITEM_TYPE_SERVICE})`;

/** `kb_items` holds the items of expenses and incomes too. */
export const IS_PRODUCT_OR_SERVICE = `item_type IN (${ItemType.ITEM_TYPE_INVENTORY}, ${ItemType.ITEM_TYPE_SERVICE})`;
