import { getUtilitySettings } from '../settings/utility-settings';
import { withoutDust } from './rounded-amounts';
import { UNIT_PRICE_PLACES } from './unit-price';

/** Numbers as lists and reports write them: with the company's decimals, in the same form on every machine. */
const decimals = (least: number, most: number, useGrouping = true) =>
  new Intl.NumberFormat('en-US', {
    minimumFractionDigits: least,
    maximumFractionDigits: most,
    useGrouping,
    signDisplay: 'negative',
  });

const upTo = <Written>(most: number, write: (places: number) => Written) =>
  Array.from({ length: most + 1 }, (_, places) => write(places));

const MOST_PLACES = 5 + UNIT_PRICE_PLACES;
/** What a message shows of a stock that is sold in smaller units: 65 m of a 90 m coil are 0.722222 of it. */
export const MESSAGE_PLACES = 6;

const amounts = upTo(MOST_PLACES, (places) => decimals(places, places));
const typedAmounts = upTo(MOST_PLACES, (places) => decimals(places, places, false));
const percentages = decimals(2, 2, false);
const inMessages = decimals(0, MESSAGE_PLACES, false);
const quantities = upTo(5, (most) => decimals(0, most));

/** A company may show fewer decimals than it did: an amount in whole cents keeps them, and only what is finer is rounded. */
function amountPlaces(value: number): number {
  const places = getUtilitySettings().getAmountDecimal();
  const cents = withoutDust(value * 100);
  return places < 2 && Number.isInteger(cents) && cents % 10 ** (2 - places) !== 0 ? 2 : places;
}

/** An amount: 1,234.50. */
export const fmtNumber = (value: number, places = amountPlaces(value)): string => amounts[places]!.format(value);

/** An amount as it is typed: 1234.50. */
export const typedAmount = (value: number, places = amountPlaces(value)): string => typedAmounts[places]!.format(value);

/** An amount for a search to look in: as screens write it, and without its commas. */
export const searchedAmount = (value: number): string => `${fmtNumber(value)} ${typedAmount(value)}`;

export const fmtPercent = (value: number): string => `${percentages.format(value)}%`;

/** A quantity that was entered in a smaller unit has more places than anybody types. */
export const QUANTITY_PLACES = 5;

/** A quantity without trailing zeros: 1,234.5. */
export const fmtQty = (value: number, mostDecimals = QUANTITY_PLACES): string =>
  (quantities[mostDecimals] ?? decimals(0, mostDecimals)).format(value);

/** A conversion rate as it is typed: a piece as the twelfth part of a carton has no last place. */
export const rateText = (rate: number): string => String(withoutDust(rate) || rate);

/** An amount within a message, without the dust that binary sums leave: 1234.5. */
export const plainAmount = (value: number): string => inMessages.format(value);

/** The size of a file: 1.5 MB. */
export const formatSize = (bytes: number, places = 1): string => `${(bytes / 1_048_576).toFixed(places)} MB`;
