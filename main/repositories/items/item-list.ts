import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { ITEM_DISCOUNT_PERCENT } from '@shared/items/discount';
import { IstType } from '@shared/items/tracking';
import { IS_PRODUCT_OR_SERVICE } from './item-columns';
import { canSeeItemPurchasePrice, maskItemListRow } from './item-rights';
import { getReservedQtyForItems } from './stock/reserved';
import { getAllItemWholesale } from './wholesale';

/** The list is of use even without the figures that are read beside it. */
function orNone<Figure>(logPrefix: string, read: () => Map<number, Figure>): Map<number, Figure> {
  try {
    return read();
  } catch (error) {
    logger.warn(logPrefix + errorText(error));
    return new Map();
  }
}

/** Products and then services, by name. Every screen reads it again after a change: never add a statement per item. */
export function listItems(db: DataSource, showInactiveItems = true): ItemListRow[] {
  const items = db.all<ItemListRow>(
    `SELECT item_id AS id, item_id AS itemId, item_name AS itemName, item_code AS itemCode, item_type AS itemType,
       ${orZero('item_stock_quantity')} AS qty, 0 AS reservedQty, 0 AS availableQty, item_sale_unit_price AS salePrice,
       ${orZero('item_purchase_unit_price')} AS purchasePrice, ${orZero('item_stock_value')} AS stockValue,
       category_id AS categoryId, ifnull(item_hsn_sac_code, '') AS hsnSacCode,
       ${orZero('item_min_stock_quantity')} AS minStock, ifnull(item_location, '') AS location,
       nullif(base_unit_id, 0) AS baseUnitId,
       ifnull((SELECT ifnull(nullif(unit_short_name, ''), unit_name) FROM kb_item_units WHERE unit_id = base_unit_id), '')
         AS unitName, nullif(secondary_unit_id, 0) AS secondaryUnitId,
       nullif(unit_mapping_id, 0) AS unitMappingId, item_is_active IS NOT 0 AS isActive,
       iif(item_ist_type IN (${IstType.BATCH}, ${IstType.SERIAL}), item_ist_type, ${IstType.NORMAL}) AS istType,
       item_tax_id AS taxId, item_tax_type AS taxTypeSale, item_tax_type_purchase AS taxTypePurchase,
       ${orZero('item_discount')} AS discount, ifnull(item_discount_type, ${ITEM_DISCOUNT_PERCENT}) AS discountType,
       ${orZero('item_additional_cess_per_unit')} AS itemAdditionalCess, 0 AS wholesalePrice, 0 AS wholesaleMinQty
     FROM kb_items WHERE ${IS_PRODUCT_OR_SERVICE} AND (@inactiveToo OR item_is_active IS NOT 0)
     ORDER BY item_type, name_key(item_name)`,
    { inactiveToo: Number(showInactiveItems) },
  );
  const reserved = orNone('items.getReservedQtyForItems: ', () => getReservedQtyForItems(db));
  const wholesale = orNone('Item wholesale prices could not be read: ', () => getAllItemWholesale(db));
  for (const item of items) {
    item.reservedQty = reserved.get(item.id) ?? 0;
    item.availableQty = item.qty - item.reservedQty;
    item.wholesalePrice = wholesale.get(item.id)?.price ?? 0;
    item.wholesaleMinQty = wholesale.get(item.id)?.minQty ?? 0;
  }
  const showsCosts = canSeeItemPurchasePrice(db);
  return items.map((item) => maskItemListRow(item, showsCosts));
}
