import { AdjustmentType } from '@shared/items/item-types';
import { idClause } from './clauses';
import { orEmpty } from './columns';

/** The columns by which the stock reports name an item, selected from `DESCRIBED_ITEMS`. */
export const ITEM_DESCRIPTION = `item_id AS itemId, ${orEmpty('item_name')} AS itemName,
  ${orEmpty('item_code')} AS itemCode, ${orEmpty('item_category_name')} AS categoryName,
  ${orEmpty('unit_name')} AS unitName`;

export const DESCRIBED_ITEMS = `kb_items LEFT JOIN kb_item_categories ON item_category_id = category_id
  LEFT JOIN kb_item_units ON unit_id = base_unit_id`;

export interface ItemChoice {
  categoryId: number;
  showOnlyActiveItems: boolean;
}

export const itemClause = (choice: ItemChoice): string =>
  idClause(choice, 'categoryId', 'category_id') + (choice.showOnlyActiveItems ? ' AND item_is_active = 1' : '');

/** Within a grouped statement over `kb_item_adjustments`. */
export const STOCK_ADDED = `total(item_adj_quantity)
  FILTER (WHERE item_adj_type IN (${AdjustmentType.OPENING}, ${AdjustmentType.ADD}))`;
export const STOCK_REDUCED = `total(item_adj_quantity) FILTER (WHERE item_adj_type = ${AdjustmentType.REDUCE})`;
