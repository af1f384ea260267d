import { toNum } from '../format/lenient-numbers';
import { ItemType } from './item-types';

export const ITEM_DISCOUNT_PERCENT = 1;
/** An amount off each unit. */
export const ITEM_DISCOUNT_AMOUNT = 2;

type Figure = number | string | null | undefined;

export const salePriceWithoutTax = (salePrice: Figure, saleTaxType: Figure, taxRate: Figure): number =>
  toNum(saleTaxType) === ItemType.ITEM_TXN_TAX_INCLUSIVE
    ? toNum(salePrice) / (1 + toNum(taxRate) / 100)
    : toNum(salePrice);

/** Why an item cannot have this discount, or null when it can. */
export function itemDiscountError(
  discount: Figure,
  discountType: Figure,
  salePrice: Figure,
  saleTaxType: Figure,
  taxRate: Figure,
): string | null {
  const value = toNum(discount);
  if (toNum(salePrice) === 0) return value === 0 ? null : "Discount can't be applied as sale price is 0";
  if ((toNum(discountType) || ITEM_DISCOUNT_PERCENT) === ITEM_DISCOUNT_PERCENT)
    return value > 100 ? "Discount can't be more than 100%" : null;
  return value > salePriceWithoutTax(salePrice, saleTaxType, taxRate) ? 'Invalid discount amount' : null;
}
