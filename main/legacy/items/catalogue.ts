import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { deleteItemWholesale } from '@main/repositories/items/wholesale';
import { ItemType } from '@shared/items/item-types';
import { atomic, firstValue, hasRow, listOrEmpty, type Model, orElse, trueOrFalse } from '../operations';
import { newId, statusCode } from './answers';
import { writeAndRestock } from './restock';

interface ItemFields {
  itemName: string;
  itemSaleUnitPrice?: number;
  itemPurchaseUnitPrice?: number;
  itemMinStockQuantity?: number;
  itemCode?: string;
}

type CategoryModel = Model<{ getCategoryName: string }>;
type RateModel = Model<Record<'getItemId' | 'getNameId' | 'getSalePrice' | 'getPurchasePrice', number>>;

const IS_ACTIVE_PRODUCT = `item_is_active = 1 AND item_type = ${ItemType.ITEM_TYPE_INVENTORY}`;
const IS_IN_CATALOGUE = 'item_catalogue_status = 1';

const itemsWhere = (db: DataSource, condition: string, ...values: unknown[]) =>
  db.all(`SELECT * FROM kb_items WHERE ${condition} ORDER BY item_name`, ...values);

export const items = {
  fetchAllItemRecords: listOrEmpty((db, type: number = ItemType.ITEM_TYPE_INVENTORY) =>
    itemsWhere(db, 'item_is_active = 1 AND item_type = ?', type),
  ),
  getItemDetailModelList: listOrEmpty((db) => itemsWhere(db, 'TRUE')),
  /** Stock that no purchase covers is valued at the purchase price. */
  updateItemRecord: trueOrFalse((db, itemId: number, item: ItemFields) =>
    writeAndRestock(
      db,
      `UPDATE kb_items SET item_name = ?, item_sale_unit_price = ?, item_purchase_unit_price = ?,
         item_min_stock_quantity = ?, item_code = ? WHERE item_id = ? RETURNING item_id`,
      item.itemName,
      item.itemSaleUnitPrice ?? 0,
      item.itemPurchaseUnitPrice ?? 0,
      item.itemMinStockQuantity ?? 0,
      item.itemCode || null,
      itemId,
    ),
  ),
  updateActiveInactiveItems: statusCode((db, itemId: number, isActive: boolean | number) =>
    updateRow(db, 'kb_items', { item_is_active: Number(isActive) }, { item_id: itemId }),
  ),
  UpdateItemType: statusCode((db, newType: number, oldType: number) =>
    writeAndRestock(db, 'UPDATE kb_items SET item_type = ? WHERE item_type = ? RETURNING item_id', newType, oldType),
  ),
  updateItemCategoryId: trueOrFalse((db, itemId: number, categoryId: number) =>
    updateRow(db, 'kb_items', { category_id: categoryId }, { item_id: itemId }),
  ),
  deleteItemRecord: atomic((db, itemId: number) => {
    db.run('DELETE FROM kb_items WHERE item_id = ?', itemId);
    deleteItemWholesale(db, itemId);
  }),
  getCanDisplayLowStocks: listOrEmpty((db) =>
    itemsWhere(
      db,
      `${IS_ACTIVE_PRODUCT} AND item_min_stock_quantity > 0 AND item_stock_quantity <= item_min_stock_quantity`,
    ),
  ),
  getItemStockValue: orElse(
    0,
    (db) => firstValue(db, `SELECT total(item_stock_value) FROM kb_items WHERE ${IS_ACTIVE_PRODUCT}`)!,
  ),
  fetchAllItemExpenseRecords: listOrEmpty((db) => itemsWhere(db, `item_type = ${ItemType.ITEM_TYPE_EXPENSE}`)),
  fetchAllItemExpenseRecordsWithTxnAmount: listOrEmpty((db, createdBy?: number | null) =>
    db.all(
      `SELECT *, (SELECT total(total_amount) FROM kb_lineitems WHERE item_id = item.item_id) AS txn_amount
       FROM kb_items AS item WHERE item_type = ${ItemType.ITEM_TYPE_EXPENSE} AND created_by IS ifnull(?, created_by)`,
      createdBy || null,
    ),
  ),
};

export const catalogue = {
  getCatalogueItemsModelList: listOrEmpty((db) => itemsWhere(db, `item_is_active = 1 AND ${IS_IN_CATALOGUE}`)),
  getCatagoryListOfCatalogue: listOrEmpty((db) =>
    db.all(
      `SELECT * FROM kb_item_categories WHERE item_category_id IN (SELECT category_id FROM kb_items WHERE ${IS_IN_CATALOGUE})`,
    ),
  ),
  isCatalogueItemExists: orElse(false, (db, itemId: number) =>
    hasRow(db, `SELECT 1 FROM kb_items WHERE item_id = ? AND ${IS_IN_CATALOGUE}`, itemId),
  ),
  updateCatalogueItemRecord: trueOrFalse((db, itemId: number, status: number, price: number, description: string) => {
    const row = {
      item_catalogue_status: status,
      item_catalogue_sale_unit_price: price,
      item_catalogue_description: description,
    };
    updateRow(db, 'kb_items', row, { item_id: itemId });
  }),
  updateCatalogueItemDescription: trueOrFalse((db, itemId: number, description: string) =>
    updateRow(db, 'kb_items', { item_catalogue_description: description }, { item_id: itemId }),
  ),
  updateItemCatalogueStatus: trueOrFalse((db, itemId: number, status: number) =>
    updateRow(db, 'kb_items', { item_catalogue_status: status }, { item_id: itemId }),
  ),
};

export const categories = {
  getItemCategoryList: listOrEmpty((db) => db.all('SELECT * FROM kb_item_categories ORDER BY item_category_name')),
  createItemCategoryRecord: newId((db, category: CategoryModel) =>
    insertRow(db, 'kb_item_categories', { item_category_name: category.getCategoryName?.() ?? '' }),
  ),
  editItemCategoryRecord: trueOrFalse((db, categoryId: number, category: CategoryModel) => {
    const row = { item_category_name: category.getCategoryName?.() ?? '' };
    updateRow(db, 'kb_item_categories', row, { item_category_id: categoryId });
  }),
  deleteItemCategory: statusCode((db, categoryId: number) =>
    db.run('DELETE FROM kb_item_categories WHERE item_category_id = ?', categoryId),
  ),
};

const withoutUnits = (type: number) =>
  listOrEmpty((db) => itemsWhere(db, 'item_type = ? AND base_unit_id IS NULL', type));

export const units = {
  loadAllItemUnit: listOrEmpty((db) => db.all('SELECT * FROM kb_item_units ORDER BY unit_name')),
  loadAllItemUnitMapping: listOrEmpty((db) => db.all('SELECT * FROM kb_item_units_mapping')),
  loadAllItemsWithoutUnits: withoutUnits(ItemType.ITEM_TYPE_INVENTORY),
  loadAllServicesWithoutUnits: withoutUnits(ItemType.ITEM_TYPE_SERVICE),
  isItemUnitUsedInItems: orElse(false, (db, unitId: number) =>
    hasRow(db, 'SELECT 1 FROM kb_items WHERE ? IN (base_unit_id, secondary_unit_id)', unitId),
  ),
  isItemUnitUsedInLineItems: orElse(
    false,
    (db, itemId?: number | null) =>
      hasRow(
        db,
        `SELECT 1 FROM kb_lineitems WHERE lineitem_unit_id > 0 AND (@itemId IS NULL OR item_id = @itemId)
       UNION ALL
       SELECT 1 FROM kb_item_adjustments WHERE item_adj_unit_id > 0 AND (@itemId IS NULL OR item_adj_item_id = @itemId)`,
        { itemId: itemId || null },
      ),
    null,
  ),
};

export const partyRates = {
  /** The table itself replaces an older rate of the same item and party. */
  createPartyWiseItemRateRecord: statusCode((db, rate: RateModel) =>
    insertRow(db, 'kb_party_item_rate', {
      party_item_rate_item_id: rate.getItemId?.() ?? null,
      party_item_rate_party_id: rate.getNameId?.() ?? null,
      party_item_rate_sale_price: rate.getSalePrice?.() ?? 0,
      party_item_rate_purchase_price: rate.getPurchasePrice?.() ?? 0,
    }),
  ),
  updatePartyWiseItemRateRecord: trueOrFalse((db, rateId: number, salePrice: number, purchasePrice: number) => {
    const row = { party_item_rate_sale_price: salePrice, party_item_rate_purchase_price: purchasePrice };
    updateRow(db, 'kb_party_item_rate', row, { party_item_rate_id: rateId });
  }),
  getPartyWiseItemRateModel: orElse(
    null,
    (db, partyId: number, itemId: number) =>
      db.get(
        'SELECT * FROM kb_party_item_rate WHERE party_item_rate_party_id = ? AND party_item_rate_item_id = ?',
        partyId,
        itemId,
      ) ?? null,
  ),
};
