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

/** What dividing the tax out of a price may lose. */
const DIVISION_LOSS = 1e-9;

/** Whether an amount off each unit leaves a price of at least 0. */
const fitsSalePrice = (discount: Figure, salePrice: Figure, saleTaxType: Figure, taxRate: Figure): boolean =>
  toNum(discount) <= salePriceWithoutTax(salePrice, saleTaxType, taxRate) + DIVISION_LOSS;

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
  return fitsSalePrice(value, salePrice, saleTaxType, taxRate) ? null : 'Invalid discount amount';
}
