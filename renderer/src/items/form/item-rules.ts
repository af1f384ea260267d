import { texts } from '@renderer/texts/texts';
import { toNum } from '@shared/format/lenient-numbers';
import { itemDiscountError } from '@shared/items/discount';
import { ItemType } from '@shared/items/item-types';
import { IstType } from '@shared/items/tracking';
import { wholesaleInputError } from '@shared/items/wholesale';
import type { ItemFormSwitches } from '../item-settings';
import { totalQuantity } from '../tracking/batch-values';
import type { ItemFormValues, StoredItem } from './item-values';

/** Everything beside its values that decides what the form shows and saves. */
export interface ItemFormContext {
  /** Absent for a new item. */
  stored?: StoredItem;
  switches: ItemFormSwitches;
  seesPurchasePrice: boolean;
}

type OpeningKind = 'batch' | 'serial' | null;

export const isProduct = ({ itemType }: { itemType: number }): boolean => itemType !== ItemType.ITEM_TYPE_SERVICE;

/** Only a stored service can change its type; an item that has not arrived yet may be a product. */
export const typeSwitchLocked = (isEdit: boolean, stored?: { itemType: number }): boolean =>
  isEdit && (!stored || isProduct(stored));

export const showsStock = (values: ItemFormValues, { switches, seesPurchasePrice }: ItemFormContext): boolean =>
  isProduct(values) && switches.stock && seesPurchasePrice;

/**
 * Which tracking switches show, and in what the opening stock is entered. While the company uses only one kind of
 * tracking, a new product is offered it there too: what is entered turns the switch on.
 */
export function trackingView(values: ItemFormValues, { stored, switches }: ItemFormContext) {
  const { anyBatch, serialOn } = switches.tracking;
  const [batch, serial] = [isProduct(values) && anyBatch, isProduct(values) && serialOn];
  const isOffered = !stored && batch !== serial && values.batches.length + values.serials.length === 0;
  let openingKind: OpeningKind = null;
  if (batch && (isOffered || values.istType === IstType.BATCH)) openingKind = 'batch';
  else if (serial && (isOffered || values.istType === IstType.SERIAL)) openingKind = 'serial';
  return { showBatchCheckbox: batch, showSerialCheckbox: serial, openingKind };
}

/** The tracking type once a switch is turned off: a stored one whose switch is hidden comes back. */
export function istTypeSwitchedOff({ stored, switches }: ItemFormContext): number {
  const istType = stored?.item.itemIstType ?? IstType.NORMAL;
  const { anyBatch, serialOn } = switches.tracking;
  return (istType === IstType.BATCH ? anyBatch : serialOn) ? IstType.NORMAL : istType;
}

/**
 * The opening quantity, raised to what its batches or serial numbers hold. One that is what they held before follows them
 * to less, too. Without any, one below 0 stays.
 */
export function raisedOpening(values: ItemFormValues, kind: OpeningKind, before = values): string {
  const heldIn = ({ batches, serials }: ItemFormValues) =>
    kind === 'serial' ? serials.length : totalQuantity(kind ? batches : []);
  const [quantity, held] = [toNum(values.openingQuantity), heldIn(values)];
  const follows = held < quantity && quantity === heldIn(before);
  return follows || (held && quantity < held) ? String(held) : values.openingQuantity;
}

/** A text for each field that keeps the item from being saved. `taxRate` is that of the chosen tax code. */
export function itemFormErrors(
  values: ItemFormValues,
  context: ItemFormContext,
  taxRate: number,
): Partial<Record<keyof ItemFormValues, string>> {
  const { switches } = context;
  const text = (key: string) => texts.t(`items:form.${key}`);
  const { discount, discountType, salePrice, saleTaxType, wholesalePrice, wholesaleMinQty } = values;
  const hasTwoUnits = switches.units && values.secondaryUnitId > 0;
  const discountError = switches.discount && itemDiscountError(discount, discountType, salePrice, saleTaxType, taxRate);
  const wholesaleError = switches.wholesale ? wholesaleInputError(wholesalePrice, wholesaleMinQty) : null;
  const wholesaleField = wholesaleError?.startsWith('price') ? 'wholesalePrice' : 'wholesaleMinQty';
  return {
    ...(!values.name.trim() && { name: text('nameRequired') }),
    ...(switches.hsnMandatory && !values.hsn.trim() && { hsn: text('hsnRequired') }),
    ...(hasTwoUnits && !values.baseUnitId && { baseUnitId: text('baseUnitRequired') }),
    ...(hasTwoUnits && toNum(values.conversionRate) <= 0 && { conversionRate: text('conversionRateRequired') }),
    ...(discountError && { discount: discountError }),
    ...(wholesaleError && { [wholesaleField]: text(`wholesaleErrors.${wholesaleError}`) }),
    ...(showsStock(values, context) && !values.asOfDate && { asOfDate: text('asOfDateRequired') }),
  };
}
