import type { DataSource } from '@main/db/data-source';
import { roundOffToDecimal } from '@shared/format/my-double';
import { ItemType } from '@shared/items/item-types';
import { Queries } from '@shared/settings/keys';
import { createUtilitySettings } from '@shared/settings/utility-settings';
import { readSettings } from '../../settings/settings-store';

/** The stock of the products, active or not, in each category that has any. */
export const getItemCategoryStockList = (db: DataSource) =>
  db.all<{ categoryId: number; categoryName: string; qty: number; amount: number }>(
    `SELECT item_category_id AS categoryId, item_category_name AS categoryName, total(item_stock_quantity) AS qty,
       total(item_stock_value) AS amount
     FROM kb_items JOIN kb_item_categories ON item_category_id = category_id
     WHERE item_type = ${ItemType.ITEM_TYPE_INVENTORY} GROUP BY item_category_id ORDER BY item_category_name`,
  );

/** Values too are rounded to the places of a quantity; the totals are summed before they are rounded. */
export function getItemCategoryStockReport(db: DataSource) {
  const places = createUtilitySettings(readSettings(db, Queries.SETTING_QUANTITY_DECIMAL)).getQuantityDecimal();
  const round = (value: number) => roundOffToDecimal(value, places);
  const categories = getItemCategoryStockList(db);
  return {
    rows: categories.map(({ categoryId, categoryName, qty, amount }) => ({
      id: categoryId,
      categoryId,
      categoryName,
      stockQuantity: round(qty),
      stockValue: round(amount),
    })),
    totalStockQuantity: round(categories.reduce((total, { qty }) => total + qty, 0)),
    totalStockValue: round(categories.reduce((total, { amount }) => total + amount, 0)),
  };
}
