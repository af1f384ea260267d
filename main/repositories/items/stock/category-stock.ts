import type { DataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';
import { sumOf } from '@shared/format/lenient-numbers';
import { ItemType } from '@shared/items/item-types';
import { reportRounding, roundingTo } from '../../settings/report-rounding';

/** The stock of the products, active or not, in each category that has any. */
export const getItemCategoryStockList = (db: DataSource) =>
  db.all<{ categoryId: number; categoryName: string; qty: number; amount: number }>(
    `SELECT item_category_id AS categoryId, item_category_name AS categoryName, total(item_stock_quantity) AS qty,
       total(item_stock_value) AS amount
     FROM kb_items JOIN kb_item_categories ON item_category_id = category_id
     WHERE item_type = ${ItemType.ITEM_TYPE_INVENTORY} GROUP BY item_category_id ORDER BY name_key(item_category_name)`,
  );

/** The report is of use even where the settings cannot be read. */
function rounding(db: DataSource): ReturnType<typeof reportRounding> {
  try {
    return reportRounding(db);
  } catch (error) {
    logger.error(`items.getItemCategoryStockReport quantity decimal: ${errorText(error)}`);
    return { roundAmount: roundingTo(2), roundQuantity: roundingTo(2) };
  }
}

/** The totals are summed before they are rounded. */
export function getItemCategoryStockReport(db: DataSource) {
  const { roundAmount, roundQuantity } = rounding(db);
  const categories = getItemCategoryStockList(db);
  return {
    rows: categories.map(({ categoryId, categoryName, qty, amount }) => ({
      id: categoryId,
      categoryId,
      categoryName,
      stockQuantity: roundQuantity(qty),
      stockValue: roundAmount(amount),
    })),
    totalStockQuantity: roundQuantity(sumOf(categories, ({ qty }) => qty)),
    totalStockValue: roundAmount(sumOf(categories, ({ amount }) => amount)),
  };
}
