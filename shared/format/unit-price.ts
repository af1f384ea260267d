import { getUtilitySettings } from '../settings/utility-settings';
import { roundOffToDecimal } from './my-double';

/** How many more places than an amount the price of a smaller unit may have: a kilogram is a thousand grams. */
export const UNIT_PRICE_PLACES = 3;

/** Without what a binary division leaves behind: 100, not 100.00000000000001. */
export const withoutTail = (value: number): number => Number(value.toPrecision(13));

interface UnitPrice {
  pricePerUnit: number;
  /** Only where an amount has fewer. */
  pricePlaces?: number;
}

/**
 * The price of a unit as it is shown, of which so many make a base unit: in the fewest places that hold it, up to a
 * thousandth of the smallest amount.
 */
export function shownUnitPrice(basePrice: number, perBase: number): UnitPrice {
  if (perBase === 1) return { pricePerUnit: basePrice };
  const price = basePrice / perBase;
  const least = getUtilitySettings().getAmountDecimal();
  const places = [least, least + 1, least + 2].find(
    (places) => withoutTail(price) === roundOffToDecimal(price, places),
  );
  const pricePlaces = places ?? least + UNIT_PRICE_PLACES;
  return {
    pricePerUnit: roundOffToDecimal(price, pricePlaces),
    pricePlaces: pricePlaces > least ? pricePlaces : undefined,
  };
}
