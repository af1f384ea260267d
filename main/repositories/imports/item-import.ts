/*
 * Stores the rows of an item sheet as items, with their taxes, units, wholesale terms and opening
 * stock. Each row becomes a record with its costs worked out, then a row of `kb_items`; the
 * wholesale price and the opening adjustment follow, as both need the id of the item. The
 * resolvers serve all rows of one call, and what they have created is part of the answer. The rows
 * should have been validated before, because a figure that cannot be read counts as 0 here instead
 * of failing.
 */
import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { nowDateTime } from '@shared/format/stored-days';
import { DISCOUNT_TYPE_PERCENT, INACTIVE, INCLUSIVE } from '@shared/imports/cell-words';
import { ITEM_IMPORT_FIELDS, type ItemField } from '@shared/imports/fields';
import type { CreatedWithItems, ImportMapping } from '@shared/ipc/operations/imports';
import { ITEM_DISCOUNT_AMOUNT, ITEM_DISCOUNT_PERCENT, salePriceWithoutTax } from '@shared/items/discount';
import { AdjustmentType, BLANK_AT_PRICE, ItemType } from '@shared/items/item-types';
import { Queries } from '@shared/settings/keys';
import { OPENING_STOCK_TEXT } from '../items/opening-stock';
import { resolveUnitMapping } from '../items/unit-conversions';
import { setItemWholesale } from '../items/wholesale';
import { getSettingByKey } from '../settings/settings-store';
import { ActivityLogHelper } from '../users/activity-log';
import type { RowTexts } from './cell-checks';
import { importNumber } from './cell-values';
import { ITEM_IMPORT_ERROR_TEXT, importedItemType, validateItemImportRows } from './item-rows';
import { categoryResolver, type Resolver, unitResolver } from './resolvers';
import { importSteps } from './sheet-import';
import { type TaxRate, taxFinder } from './taxes';

type Values = RowTexts<ItemField>;

const ADDED_TO_CATALOGUE = 1;

const taxTypeOf = (inclusion: string | undefined): number =>
  inclusion === INCLUSIVE ? ItemType.ITEM_TXN_TAX_INCLUSIVE : ItemType.ITEM_TXN_TAX_EXCLUSIVE;

/** What the sheet says of a row of `kb_items`, and what one unit of its opening stock has cost. */
function toItemImportRecord(type: number, values: Values, tax: TaxRate | null | undefined) {
  const { name, code, hsn, description = '', location = '' } = values;
  const taxType = taxTypeOf(values.inclusiveOfTax);
  // A purchase price without a word of its own on tax follows the sale price.
  const purchaseTaxType = values.purchaseInclusiveOfTax ? taxTypeOf(values.purchaseInclusiveOfTax) : taxType;
  const salePrice = importNumber(values.salePrice);
  const purchasePrice = importNumber(values.purchasePrice);
  const openingStock = type === ItemType.ITEM_TYPE_SERVICE ? 0 : importNumber(values.openingStock);
  const cost = salePriceWithoutTax(purchasePrice, purchaseTaxType, tax?.rate);
  // A value given in the sheet wins, even "0". Otherwise 10 pieces at a cost of 50 make 500, while
  // a stock of -4 makes 0 and not -200.
  const stockValue = values.stockValue ? importNumber(values.stockValue) : Math.max(openingStock * cost, 0);
  // 10 pieces worth 450 cost 45 each, whatever the purchase price says. Without stock above 0
  // there is nothing to divide by, so the cost stands.
  const unitCost = openingStock > 0 ? stockValue / openingStock : cost;
  const discount = Math.round(importNumber(values.discount) * 1000) / 1000;
  // Without a type, a discount of 0 counts as a percentage and any other as an amount.
  const isPercent = values.discountType ? values.discountType === DISCOUNT_TYPE_PERCENT : discount === 0;
  const item = {
    item_name: name ?? null,
    item_type: type,
    item_code: code || null,
    item_hsn_sac_code: hsn ?? null,
    item_description: description,
    item_location: location,
    item_sale_unit_price: salePrice,
    item_purchase_unit_price: purchasePrice,
    item_stock_quantity: openingStock,
    item_stock_value: openingStock > 0 ? stockValue : 0,
    item_min_stock_quantity: importNumber(values.minStock),
    item_discount_type: isPercent ? ITEM_DISCOUNT_PERCENT : ITEM_DISCOUNT_AMOUNT,
    item_discount: discount,
    item_tax_id: tax?.id ?? null,
    item_tax_type: taxType,
    item_tax_type_purchase: purchaseTaxType,
    item_additional_cess_per_unit: importNumber(values.cess),
    item_is_active: values.status?.toLowerCase() === INACTIVE.toLowerCase() ? 0 : 1,
    item_catalogue_sale_unit_price: salePriceWithoutTax(salePrice, taxType, tax?.rate),
    item_catalogue_description: description,
  };
  // A unit cost of 0 is kept as a real one if there is a purchase price, as when the sheet values
  // 10 pieces at 0; with neither, the price is marked blank.
  return { item, atPrice: unitCost > 0 || purchasePrice > 0 ? unitCost : BLANK_AT_PRICE };
}

function resolveUnits(db: DataSource, units: Resolver, values: Values) {
  const conversionRate = importNumber(values.conversionRate);
  const baseUnitId = values.baseUnit ? units.resolve(values.baseUnit) : null;
  // A secondary unit counts only with a base unit and a rate above 0. Otherwise the base unit is
  // kept alone, and the secondary one is not even resolved.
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
  const findTax = taxFinder(db);
  const type = importedItemType(db);
  const catalogueId = getSettingByKey(db, Queries.SETTING_CATALOGUE_ID)?.trim();
  const catalogueStatus = catalogueId ? ADDED_TO_CATALOGUE : 0;
  const userId = currentUserId() ?? null;
  // One moment for the whole import, so that all its opening adjustments bear the same date.
  const now = nowDateTime();
  for (const values of rows) {
    const { item, atPrice } = toItemImportRecord(type, values, findTax(values.taxRate ?? ''));
    const itemId = insertRow(db, 'kb_items', {
      ...item,
      category_id: categories.resolve(values.category ?? ''),
      ...resolveUnits(db, units, values),
      item_catalogue_status: catalogueStatus,
      created_by: userId,
      updated_by: userId,
    });
    // A minimum quantity without a price above 0 is passed over.
    const [price, minQty] = [importNumber(values.wholesalePrice), importNumber(values.wholesaleMinQty)];
    if (price > 0) setItemWholesale(db, itemId, { price, minQty });
    // Only a stock of exactly 0 has no adjustment: one below 0 is recorded with its minus, though
    // its stock value is stored as 0.
    if (item.item_stock_quantity === 0) continue;
    insertRow(db, 'kb_item_adjustments', {
      item_adj_item_id: itemId,
      item_adj_type: AdjustmentType.OPENING,
      item_adj_quantity: item.item_stock_quantity,
      item_adj_date: now,
      item_adj_description: OPENING_STOCK_TEXT,
      item_adj_atprice: atPrice,
    });
  }
  return { createdCategories: categories.created, createdUnits: units.created };
}

/** Without the others every row would be wrong. */
const TOGETHER: readonly ItemField[][] = [
  ['wholesalePrice', 'wholesaleMinQty'],
  ['secondaryUnit', 'baseUnit', 'conversionRate'],
];

function mapItemColumns(told: ImportMapping): ImportMapping {
  const mapping = { ...told };
  // Only the first field of a group is dropped: with "secondaryUnit" and "baseUnit" mapped but no
  // "conversionRate", the base unit is still imported.
  for (const [field, ...others] of TOGETHER) if (!others.every((other) => mapping[other])) delete mapping[field!];
  return mapping;
}

export const {
  describe: describeItemSheet,
  preview: previewItemImport,
  write: importItemsFromSheet,
} = importSteps<CreatedWithItems, ItemField>({
  name: 'item-import',
  fields: ITEM_IMPORT_FIELDS,
  completeMapping: mapItemColumns,
  checksUnmapped: true,
  validateRows: validateItemImportRows,
  errorText: ITEM_IMPORT_ERROR_TEXT,
  write: writeItems,
  nothingCreated: { createdCategories: [], createdUnits: [] },
  activityCode: ActivityLogHelper.ImportItems,
});
