/*
 * Turns what the item form holds into one save request: the item's fields, its opening batches or
 * serial numbers, and its picture changes. For an edit, the stored item is first turned back into
 * form values, and both sides pass through the same small converters, so that units, opening stock
 * and tracking can be compared in one shape. What is hidden or unchanged is left out or sent as
 * null. The converters read the same rules as the form, which keeps a field that the user could
 * not see out of the request.
 */
import { toNum } from '@shared/format/lenient-numbers';
import type { ItemImageChanges, ItemSavePayload } from '@shared/ipc/operations/items';
import { ITEM_DISCOUNT_PERCENT } from '@shared/items/discount';
import { BLANK_AT_PRICE, ItemType } from '@shared/items/item-types';
import type { BatchQuantity } from '@shared/items/tracking-schemas';
import { type ItemFormContext, isProduct, raisedOpening, showsStock, trackingView } from './item-rules';
import { type ItemFormValues, storedItemValues } from './item-values';

export interface ItemSaveRequest {
  item: ItemSavePayload;
  /** Null leaves the stored ones as they are. */
  batches: BatchQuantity[] | null;
  serials: string[] | null;
  images: ItemImageChanges;
}

/** What a new item gets for the fields that its form does not show. An edit leaves them out, so they stay as stored. */
const NEW_ITEM: ItemSavePayload = {
  baseUnitId: null,
  secondaryUnitId: null,
  conversionRate: 1,
  purchasePricePerUnit: 0,
  itemTaxId: null,
  itemTaxTypeSale: ItemType.ITEM_TXN_TAX_EXCLUSIVE,
  itemTaxTypePurchase: ItemType.ITEM_TXN_TAX_EXCLUSIVE,
  itemAdditionalCess: null,
  discountPercent: 0,
  itemDiscountType: ITEM_DISCOUNT_PERCENT,
  minStockQuantity: 0,
  itemLocation: '',
};

/**
 * Tells an empty field from a typed 0, which a plain number conversion would blur: a cess of ''
 * becomes null, while '0' stays 0.
 */
const numOr = <Fallback>(text: string, fallback: Fallback): number | Fallback => {
  const number = Number.parseFloat(text);
  return Number.isNaN(number) ? fallback : number;
};

/**
 * Compares the JSON text, so the order of keys counts. Both sides have to be built by the same
 * function, as unitsOf, openingOf and trackingOf do here.
 */
const differs = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other);

/** What Save sends. The core rewrites the opening stock whenever it is mentioned, so only changes to it are sent. */
export function itemSaveRequest(values: ItemFormValues, context: ItemFormContext): ItemSaveRequest {
  const { stored, switches } = context;
  const loaded = stored && storedItemValues(stored);
  const tracking = trackingChanges(values, context, loaded);
  // A stored code that was not touched goes back exactly as it was, spaces included. With ' A1 '
  // stored and left alone, ' A1 ' is sent; typed anew into another item, it is sent as 'A1'. A new
  // item has nothing loaded, so its code is trimmed.
  const code = values.code === loaded?.code ? values.code : values.code.trim();
  // The order matters: the defaults of a new item come first, and the later spreads write over
  // those whose fields are shown. Spreading false or null adds no key.
  const item: ItemSavePayload = {
    ...(stored ? { itemId: stored.item.itemId } : NEW_ITEM),
    itemName: values.name.trim(),
    itemCode: code || null,
    itemHsnSacCode: values.hsn.trim(),
    itemCategoryId: values.categoryId || ItemType.DEFAULT_CATEGORYID,
    itemType: values.itemType,
    itemDescription: values.description.trim(),
    ...(isProduct(values) && { itemLocation: values.location.trim() }),
    ...(switches.units && (!loaded || differs(unitsOf(values), unitsOf(loaded))) && unitsOf(values)),
    ...pricesOf(values, context),
    ...(showsStock(values, context) && stockChanges(values, context, loaded)),
    ...(tracking && { itemIstType: tracking.istType }),
  };
  return {
    item,
    batches: tracking?.batches ?? null,
    serials: tracking?.serials ?? null,
    images: imageChanges(values, loaded),
  };
}

/**
 * Without a second unit the rate is 1, whatever text is left in its field, so such a leftover does
 * not count as a change of units.
 */
const unitsOf = ({ baseUnitId, secondaryUnitId, conversionRate }: ItemFormValues) => ({
  baseUnitId: baseUnitId || null,
  secondaryUnitId: secondaryUnitId || null,
  conversionRate: secondaryUnitId ? toNum(conversionRate) : 1,
});

/**
 * Each condition has to match the one under which the pricing tab shows the field. Otherwise a
 * hidden value would be sent, or a typed one lost.
 */
function pricesOf(values: ItemFormValues, { switches, seesPurchasePrice }: ItemFormContext): ItemSavePayload {
  const showsCost = isProduct(values) && seesPurchasePrice;
  return {
    salePricePerUnit: toNum(values.salePrice),
    ...(showsCost && { purchasePricePerUnit: toNum(values.purchasePrice) }),
    ...(switches.tax && { itemTaxId: values.taxId || null, itemTaxTypeSale: values.saleTaxType }),
    ...(switches.tax && showsCost && { itemTaxTypePurchase: values.purchaseTaxType }),
    ...(switches.cess && isProduct(values) && { itemAdditionalCess: numOr(values.cess, null) }),
    ...(switches.discount && { discountPercent: toNum(values.discount), itemDiscountType: values.discountType }),
    ...(switches.wholesale && {
      wholesalePrice: toNum(values.wholesalePrice),
      wholesaleMinQty: toNum(values.wholesaleMinQty),
    }),
  };
}

/**
 * An empty rate becomes BLANK_AT_PRICE and a typed 0 stays 0. As the rate is compared as a number,
 * '5' and '5.0' are no change.
 */
const openingOf = ({ openingQuantity, openingRate, asOfDate }: ItemFormValues) => ({
  stockQuantity: toNum(openingQuantity),
  atPrice: numOr(openingRate, BLANK_AT_PRICE),
  date: asOfDate,
});

/**
 * The minimum quantity goes along whenever stock is shown. Quantity, rate and date travel as one
 * group: a change to one of them sends all three.
 */
function stockChanges(values: ItemFormValues, context: ItemFormContext, loaded?: ItemFormValues): ItemSavePayload {
  const minimum = { minStockQuantity: toNum(values.minStock) };
  if (loaded && !differs(openingOf(values), openingOf(loaded))) return minimum;
  // Saving by key does not leave the field, which would have raised it.
  const openingQuantity = raisedOpening(values, trackingView(values, context).openingKind);
  return { ...minimum, ...openingOf({ ...values, openingQuantity }) };
}

/** Turning a switch off says nothing of the stored batches and serial numbers, so it can be turned on again. */
function trackingOf(values: ItemFormValues, context: ItemFormContext) {
  // Only the list of the kind in use is sent. The other one is null, which leaves its stored
  // entries alone.
  const { showBatchCheckbox, showSerialCheckbox, openingKind } = trackingView(values, context);
  if (!showBatchCheckbox && !showSerialCheckbox) return null;
  return {
    istType: values.istType,
    batches: openingKind === 'batch' ? values.batches : null,
    serials: openingKind === 'serial' ? values.serials : null,
  };
}

/**
 * A new item sends its tracking as it is; an edit sends it only when it differs from what was
 * loaded.
 */
function trackingChanges(values: ItemFormValues, context: ItemFormContext, loaded?: ItemFormValues) {
  const tracking = trackingOf(values, context);
  if (!loaded) return tracking;
  // The loaded values take on the type now chosen. Otherwise a service turned into a product would
  // compare null with a tracking object and count as changed, though nobody touched its tracking.
  const before = trackingOf({ ...loaded, itemType: values.itemType }, context);
  // When the stored opening could not be read, the form holds empty lists that say nothing of the
  // stored ones, so no tracking is sent at all.
  return context.stored?.opening && differs(tracking, before) ? tracking : null;
}

/**
 * A picture without an id is new, and a loaded id that the form no longer holds is deleted. With 3
 * and 4 loaded, and 4 and a new picture held, one is added and deleteIds is [3].
 */
function imageChanges({ images }: ItemFormValues, loaded?: ItemFormValues): ItemImageChanges {
  const held = new Set(images.map(({ id }) => id));
  return {
    add: images.filter(({ id }) => !id).map(({ imageBase64 }) => imageBase64),
    deleteIds: loaded?.images.flatMap(({ id }) => (id && !held.has(id) ? [id] : [])) ?? [],
  };
}
