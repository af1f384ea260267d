import type { DataSource } from '@main/db/data-source';
import { toNum } from '@shared/format/lenient-numbers';
import { nowDateTime, txnDateTime } from '@shared/format/stored-days';
import type { ItemSavePayload } from '@shared/ipc/operations/items';
import { ITEM_DISCOUNT_AMOUNT, ITEM_DISCOUNT_PERCENT, itemDiscountError } from '@shared/items/discount';
import { ItemType } from '@shared/items/item-types';
import { WHOLESALE_ERROR_TEXT, type WholesaleEntry, wholesaleInputError } from '@shared/items/wholesale';
import { ITEM_CODE_MAX_LENGTH } from '@shared/text-limits';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { type TrackingInput, trackingInput } from '../item-tracking/tracking-input';
import type { Refusal } from '../refusal';
import { canChangeBaseUnit, type ItemColumns, isServiceRow, NEW_ITEM } from './item-columns';
import { itemRefusal } from './item-refusals';
import { conversionRateOf, resolveUnitMapping, stockCounter } from './unit-conversions';

/** The item form's record, checked and laid over what is stored. */
export interface SettledItem {
  columns: ItemColumns;
  /** Null when the tracking stays as it is. */
  tracking: TrackingInput | null;
  /** The As Of Date as it is stored, when one was sent. */
  openingDate?: string;
  /** Null removes the wholesale price; absent leaves it. */
  wholesale?: WholesaleEntry | null;
}

const { ITEM_TXN_TAX_INCLUSIVE, ITEM_TXN_TAX_EXCLUSIVE } = ItemType;

const negativeAmount = (message = 'Amounts cannot be negative.') =>
  itemRefusal(message, ErrorCode.ERROR_TXN_INVALID_AMOUNT);

const numberOr = (sent: unknown, stored: number | null) => (sent == null ? stored : toNum(sent));
const textOr = (sent: unknown, stored: string | null) => (sent == null ? stored : String(sent));
const idOr = (sent: unknown, stored: number | null) => (sent === undefined ? stored : toNum(sent) || null);

/** What a new item is where its record is silent. */
export const newItemColumns = (form: ItemSavePayload): ItemColumns => ({
  ...NEW_ITEM,
  item_type: form.itemType ?? NEW_ITEM.item_type,
  item_tax_type: form.isTaxIncluded === true ? ITEM_TXN_TAX_INCLUSIVE : ITEM_TXN_TAX_EXCLUSIVE,
});

/** Raises the first thing that is wrong with the record. A new item has the id 0. */
export function settleItem(db: DataSource, itemId: number, form: ItemSavePayload, stored: ItemColumns): SettledItem {
  const identity = settleIdentity(db, itemId, form, stored);
  const units = settleUnits(db, itemId, form, stored);
  const pricing = settlePricing(db, form, stored);
  const refusal = formRefusal(db, identity.item_code === stored.item_code ? null : identity.item_code, pricing);
  if (refusal) throw refusal;
  const tracking = isServiceRow(identity) ? null : trackingInput(form, stockCounter(db, units.unit_mapping_id));
  return {
    columns: {
      ...identity,
      ...units,
      ...pricing,
      category_id: toNum(form.itemCategoryId) || stored.category_id || ItemType.DEFAULT_CATEGORYID,
      item_min_stock_quantity: numberOr(form.minStockQuantity, stored.item_min_stock_quantity),
      item_location: textOr(form.itemLocation, stored.item_location),
      item_hsn_sac_code: textOr(form.itemHsnSacCode, stored.item_hsn_sac_code),
      item_description: textOr(form.itemDescription, stored.item_description),
      item_ist_type: tracking?.istType ?? stored.item_ist_type,
    },
    tracking,
    openingDate: openingDate(form.date),
    wholesale: wholesaleFromPayload(form),
  };
}

const codeTaken = (db: DataSource, code: string, itemId: number): boolean =>
  db.get('SELECT 1 FROM kb_items WHERE item_code = ? COLLATE NOCASE AND item_id <> ?', code, itemId) !== undefined;

/** Names and codes match in either case of the 26 basic letters. A service may become a product, never the reverse. */
function settleIdentity(db: DataSource, itemId: number, form: ItemSavePayload, stored: ItemColumns) {
  const name = form.itemName?.trim() ?? stored.item_name;
  if (!name) throw itemRefusal('Item name is required.', ErrorCode.ERROR_ITEM_NAME_EMPTY);
  if ([form.salePricePerUnit, form.purchasePricePerUnit, form.minStockQuantity].some((amount) => toNum(amount) < 0))
    throw negativeAmount();
  if (toNum(form.stockQuantity) < 0) throw negativeAmount('The opening quantity cannot be negative.');

  const becomesProduct = isServiceRow(stored) && form.itemType === ItemType.ITEM_TYPE_INVENTORY;
  const type = (!becomesProduct && stored.item_type) || ItemType.ITEM_TYPE_INVENTORY;
  const code = form.itemCode === undefined ? stored.item_code : form.itemCode?.trim() || null;
  // Older files may hold both "Men's" and "Men’s", and each item keeps its own.
  const isKept = name === stored.item_name && type === stored.item_type;
  const nameHolder = `SELECT 1 FROM kb_items
    WHERE plain_name(item_name) = plain_name(?) COLLATE NOCASE AND item_type = ? AND item_id <> ?`;
  if (!isKept && db.get(nameHolder, name, type, itemId))
    throw itemRefusal('An item with this name already exists.', ErrorCode.ERROR_ITEM_ALREADY_EXISTS, 'CONFLICT');
  if (code && codeTaken(db, code, itemId))
    throw itemRefusal('This item code is already used.', ErrorCode.ERROR_ITEM_CODE_ALREADY_EXISTS, 'CONFLICT');
  return { item_name: name, item_type: type, item_code: code };
}

/** Every stored quantity is in the base unit, so it is fixed once anything counts in it. */
function settleUnits(db: DataSource, itemId: number, form: ItemSavePayload, stored: ItemColumns) {
  const baseUnitId = idOr(form.baseUnitId, stored.base_unit_id);
  const secondaryUnitId = idOr(form.secondaryUnitId, stored.secondary_unit_id);
  if (stored.base_unit_id && baseUnitId !== stored.base_unit_id && !canChangeBaseUnit(db, itemId)) {
    const message = 'The unit cannot be changed once the item is used in transactions.';
    throw itemRefusal(message, ErrorCode.ERROR_ITEM_UNIT_CANT_CHANGE, 'CONFLICT');
  }
  let mappingId = stored.unit_mapping_id;
  if ([form.baseUnitId, form.secondaryUnitId, form.conversionRate].some((sent) => sent !== undefined)) {
    const conversionRate = toNum(form.conversionRate ?? conversionRateOf(db, mappingId), 1);
    mappingId =
      baseUnitId && secondaryUnitId
        ? resolveUnitMapping(db, { baseUnitId, secondaryUnitId, conversionRate }, mappingId)
        : null;
  }
  return { base_unit_id: baseUnitId, secondary_unit_id: secondaryUnitId, unit_mapping_id: mappingId };
}

function settlePricing(db: DataSource, form: ItemSavePayload, stored: ItemColumns) {
  const isTaxSent = form.itemTaxId !== undefined || form.taxRate !== undefined;
  const cess = form.itemAdditionalCess === undefined ? stored.item_additional_cess_per_unit : form.itemAdditionalCess;
  return {
    item_sale_unit_price: numberOr(form.salePricePerUnit, stored.item_sale_unit_price),
    item_purchase_unit_price: numberOr(form.purchasePricePerUnit, stored.item_purchase_unit_price),
    item_tax_id: isTaxSent ? resolveTaxId(db, form) : stored.item_tax_id,
    item_tax_type: form.itemTaxTypeSale ?? (stored.item_tax_type || ITEM_TXN_TAX_EXCLUSIVE),
    item_tax_type_purchase: form.itemTaxTypePurchase ?? (stored.item_tax_type_purchase || ITEM_TXN_TAX_EXCLUSIVE),
    item_additional_cess_per_unit: toNum(cess),
    item_discount: toNum(form.discountPercent ?? stored.item_discount),
    item_discount_type: form.itemDiscountType ?? (stored.item_discount_type || ITEM_DISCOUNT_PERCENT),
  };
}

/** The tax that the record names, or else the first with its rate. */
function resolveTaxId(db: DataSource, { itemTaxId, taxRate }: ItemSavePayload): number | null {
  if (itemTaxId) return itemTaxId;
  const first = 'SELECT min(tax_code_id) AS id FROM kb_tax_code WHERE tax_rate = ? AND tax_rate > 0';
  return db.get<{ id: number | null }>(first, toNum(taxRate))!.id;
}

/** Only a new code is measured: older files hold longer ones. */
function formRefusal(
  db: DataSource,
  newCode: string | null,
  pricing: ReturnType<typeof settlePricing>,
): Refusal | undefined {
  const { item_tax_type: taxType, item_discount: discount, item_discount_type: discountType } = pricing;
  const isTaxType = (type: number) => type === ITEM_TXN_TAX_INCLUSIVE || type === ITEM_TXN_TAX_EXCLUSIVE;
  if (!isTaxType(taxType) || !isTaxType(pricing.item_tax_type_purchase))
    return itemRefusal('The tax type is including or excluding tax.');
  if (newCode && newCode.length > ITEM_CODE_MAX_LENGTH)
    return itemRefusal(`The item code can be at most ${ITEM_CODE_MAX_LENGTH} characters.`);
  if (discountType !== ITEM_DISCOUNT_PERCENT && discountType !== ITEM_DISCOUNT_AMOUNT)
    return itemRefusal('The discount type is percentage or amount.');
  if (discount < 0) return negativeAmount();
  const tax = db.get<{ rate: number }>(
    'SELECT tax_rate AS rate FROM kb_tax_code WHERE tax_code_id = ?',
    pricing.item_tax_id,
  );
  const error = itemDiscountError(discount, discountType, pricing.item_sale_unit_price, taxType, tax?.rate);
  return error ? itemRefusal(error) : undefined;
}

function openingDate(date: ItemSavePayload['date']): string | undefined {
  if (date == null) return undefined;
  try {
    return txnDateTime(date || nowDateTime());
  } catch {
    throw itemRefusal('The As Of Date is not a valid date.');
  }
}

function wholesaleFromPayload({ wholesalePrice, wholesaleMinQty }: ItemSavePayload): SettledItem['wholesale'] {
  if (wholesalePrice === undefined && wholesaleMinQty === undefined) return undefined;
  const error = wholesaleInputError(wholesalePrice, wholesaleMinQty);
  if (error) throw itemRefusal(WHOLESALE_ERROR_TEXT[error]);
  return toNum(wholesalePrice) > 0 ? { price: toNum(wholesalePrice), minQty: toNum(wholesaleMinQty) } : null;
}
