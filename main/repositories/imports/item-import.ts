import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { nowDateTime } from '@shared/format/stored-days';
import type { CreatedWithItems } from '@shared/ipc/operations/imports';
import { ITEM_DISCOUNT_AMOUNT, ITEM_DISCOUNT_PERCENT, salePriceWithoutTax } from '@shared/items/discount';
import { AdjustmentType, BLANK_AT_PRICE, ItemType } from '@shared/items/item-types';
import { Queries } from '@shared/settings/keys';
import { OPENING_STOCK_TEXT } from '../items/opening-stock';
import { resolveUnitMapping } from '../items/unit-conversions';
import { getSettingByKey } from '../settings/settings-store';
import { ActivityLogHelper } from '../users/activity-log';
import { importNumber } from './cell-values';
import { enabledItemImportFields, type ItemField } from './fields';
import { DISCOUNT_TYPE_PERCENT, INCLUSIVE, ITEM_IMPORT_ERROR_TEXT, validateItemImportRows } from './item-rows';
import { categoryResolver, type Resolver, unitResolver } from './resolvers';
import { importSteps, type RowValues } from './sheet-import';

type Values = RowValues<ItemField>;

interface TaxRate {
  id: number;
  name: string;
  rate: number;
}

const ADDED_TO_CATALOGUE = 1;

/** What the sheet says of a row of `kb_items`. A tax rate that the company does not have is no rate. */
function toItemImportRecord(values: Values, taxRates: TaxRate[]) {
  const { name, code, hsn, description = '', location = '' } = values;
  const tax = values.taxRate ? taxRates.find((rate) => rate.name === values.taxRate) : undefined;
  const inclusive = tax && values.inclusiveOfTax === INCLUSIVE;
  const taxType = inclusive ? ItemType.ITEM_TXN_TAX_INCLUSIVE : ItemType.ITEM_TXN_TAX_EXCLUSIVE;
  const salePrice = importNumber(values.salePrice);
  const purchasePrice = importNumber(values.purchasePrice);
  const openingStock = importNumber(values.openingStock);
  return {
    item_name: name ?? null,
    item_type: ItemType.ITEM_TYPE_INVENTORY,
    item_code: code || null,
    item_hsn_sac_code: hsn ?? null,
    item_description: description,
    item_location: location,
    item_sale_unit_price: salePrice,
    item_purchase_unit_price: purchasePrice,
    item_stock_quantity: openingStock,
    item_stock_value: Math.max(openingStock * purchasePrice, 0),
    item_min_stock_quantity: importNumber(values.minStock),
    item_discount_type: values.discountType === DISCOUNT_TYPE_PERCENT ? ITEM_DISCOUNT_PERCENT : ITEM_DISCOUNT_AMOUNT,
    item_discount: Math.round(importNumber(values.discount) * 1000) / 1000,
    item_tax_id: tax?.id ?? null,
    item_tax_type: taxType,
    item_tax_type_purchase: taxType,
    item_catalogue_sale_unit_price: salePriceWithoutTax(salePrice, taxType, tax?.rate),
    item_catalogue_description: description,
  };
}

function resolveUnits(db: DataSource, units: Resolver, values: Values) {
  const conversionRate = importNumber(values.conversionRate);
  const baseUnitId = values.baseUnit ? units.resolve(values.baseUnit) : null;
  if (!(baseUnitId && values.secondaryUnit && conversionRate > 0)) {
    return { base_unit_id: baseUnitId, secondary_unit_id: null, unit_mapping_id: null };
  }
  const secondaryUnitId = units.resolve(values.secondaryUnit);
  const mappingId = resolveUnitMapping(db, { baseUnitId, secondaryUnitId, conversionRate }, null);
  return { base_unit_id: baseUnitId, secondary_unit_id: secondaryUnitId, unit_mapping_id: mappingId };
}

/** A new item has no other movement than its opening stock, so its stock needs no recomputing. */
function writeItems(db: DataSource, rows: Values[]): CreatedWithItems {
  const categories = categoryResolver(db);
  const units = unitResolver(db);
  const taxRates = db.all<TaxRate>(
    'SELECT tax_code_id AS id, tax_code_name AS name, tax_rate AS rate FROM kb_tax_code ORDER BY tax_code_id',
  );
  const catalogueId = getSettingByKey(db, Queries.SETTING_CATALOGUE_ID)?.trim();
  const catalogueStatus = catalogueId ? ADDED_TO_CATALOGUE : 0;
  const userId = currentUserId() ?? null;
  const now = nowDateTime();
  for (const values of rows) {
    const item = toItemImportRecord(values, taxRates);
    const itemId = insertRow(db, 'kb_items', {
      ...item,
      category_id: categories.resolve(values.category ?? ''),
      ...resolveUnits(db, units, values),
      item_catalogue_status: catalogueStatus,
      created_by: userId,
      updated_by: userId,
    });
    if (item.item_stock_quantity === 0) continue;
    insertRow(db, 'kb_item_adjustments', {
      item_adj_item_id: itemId,
      item_adj_type: AdjustmentType.OPENING,
      item_adj_quantity: item.item_stock_quantity,
      item_adj_date: now,
      item_adj_description: OPENING_STOCK_TEXT,
      item_adj_atprice: item.item_purchase_unit_price || BLANK_AT_PRICE,
    });
  }
  return { createdCategories: categories.created, createdUnits: units.created };
}

export const {
  describe: describeItemSheet,
  preview: previewItemImport,
  write: importItemsFromSheet,
} = importSteps<CreatedWithItems, ItemField>({
  name: 'item-import',
  fields: enabledItemImportFields,
  checksUnmapped: true,
  validateRows: validateItemImportRows,
  errorText: ITEM_IMPORT_ERROR_TEXT,
  write: writeItems,
  nothingCreated: { createdCategories: [], createdUnits: [] },
  activityCode: ActivityLogHelper.ImportItems,
});
