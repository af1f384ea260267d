import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import type { ItemCategoryRow } from '@shared/ipc/operations/items';
import { ItemType } from '@shared/items/item-types';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { Refusal } from '../refusal';
import { IS_PRODUCT_OR_SERVICE } from './item-columns';

const CATEGORY_DEFAULT_MESSAGE = 'The default "General" category cannot be deleted.';
const CATEGORY_IN_USE_MESSAGE =
  'This category cannot be deleted since there are items under it. Please move them to another category and try again.';

export const listItemCategories = (db: DataSource): ItemCategoryRow[] =>
  db.all<ItemCategoryRow>(
    `SELECT item_category_id AS id, ifnull(item_category_name, '') AS name, ifnull(items, 0) AS itemsCount
     FROM kb_item_categories LEFT JOIN (
       SELECT category_id, count(*) AS items FROM kb_items WHERE item_is_active = 1 AND ${IS_PRODUCT_OR_SERVICE} GROUP BY 1
     ) ON category_id = item_category_id
     ORDER BY name_key(item_category_name)`,
  );

export const categoryExists = (db: DataSource, categoryId: number): boolean =>
  db.get('SELECT 1 FROM kb_item_categories WHERE item_category_id = ?', categoryId) !== undefined;

function requiredName(name: string): string {
  if (name.trim() === '') throw new Refusal('VALIDATION', ErrorCode.ERROR_ITEMCATEGORY_NAME_EMPTY_FAILED);
  return name.trim();
}

/** Only the 26 basic letters match in either case. */
function refuseTakenName(db: DataSource, name: string, categoryId = 0): void {
  const holder = `SELECT 1 FROM kb_item_categories
    WHERE plain_name(item_category_name) = plain_name(?) COLLATE NOCASE AND item_category_id <> ?`;
  if (db.get(holder, name, categoryId)) throw new Refusal('CONFLICT', ErrorCode.ERROR_ITEMCATEGORY_ALREADYEXISTS);
}

/** Answers the new category's id. */
export function saveItemCategory(db: DataSource, name: string): number {
  const wanted = requiredName(name);
  refuseTakenName(db, wanted);
  return insertRow(db, 'kb_item_categories', { item_category_name: wanted });
}

export function updateItemCategory(db: DataSource, categoryId: number, name: string): void {
  if (categoryId === ItemType.DEFAULT_CATEGORYID)
    throw new Refusal('CONFLICT', ErrorCode.ERROR_GENERALCATEGORY_NOT_EDITABLE);
  const wanted = requiredName(name);
  if (!categoryExists(db, categoryId)) throw new Refusal('NOT_FOUND', ErrorCode.ERROR_ITEMCATEGORY_DOESNOTEXIST);
  refuseTakenName(db, wanted, categoryId);
  updateRow(db, 'kb_item_categories', { item_category_name: wanted }, { item_category_id: categoryId });
}

/** Why the category cannot be deleted, or null when it can. Items that its count leaves out keep it too. */
export function categoryDeleteBlocked(db: DataSource, categoryId: number): string | null {
  if (categoryId === ItemType.DEFAULT_CATEGORYID) return CATEGORY_DEFAULT_MESSAGE;
  if (!categoryExists(db, categoryId)) return ErrorCode.ERROR_ITEMCATEGORY_DOESNOTEXIST;
  return db.get('SELECT 1 FROM kb_items WHERE category_id = ?', categoryId) ? CATEGORY_IN_USE_MESSAGE : null;
}

export function removeItemCategory(db: DataSource, categoryId: number): void {
  const blocked = categoryDeleteBlocked(db, categoryId);
  if (blocked) throw new Refusal('CONFLICT', blocked);
  db.run('DELETE FROM kb_item_categories WHERE item_category_id = ?', categoryId);
}
