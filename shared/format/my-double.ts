import { getUtilitySettings } from '../settings/utility-settings';
import { Country } from '../vocabulary/countries';

/** A number as rows, settings and input fields hold it. */
export type Numeric = number | string | null | undefined;

const RoundOffConstant = { ROUND_NEAR: 1, ROUND_FLOOR: 2, ROUND_CEIL: 3 } as const;

/** Halves go upward, toward positive infinity. */
export function roundOffToDecimal(value: Numeric, places: number): number {
  const factor = 10 ** places;
  return Math.round(Number(value) * factor) / factor;
}

/** The currency symbol as stored, or the business country's when none is stored. */
export function getStoredCurrencySymbol(): string {
  const settings = getUtilitySettings();
  return settings.getStoredCurrencySymbol() ?? Country.getCurrencySymbol(settings.getCountryCode());
}

/** The currency symbol shown with amounts. */
export function getCurrencySymbol(): string {
  const symbol = getStoredCurrencySymbol();
  return symbol === '₨' ? 'Rs.' : symbol;
}

/**
 * Writes a number of zero or more with grouped digits, halves rounded away from zero.
 * Done by hand because core and window carry language data of different versions.
 */
function groupDigits(value: number, places: number, fixedPlaces: boolean, style: 'en-IN' | 'en-US'): string {
  if (!Number.isFinite(value)) return String(value);
  const [mantissa = '', exponent = '0'] = String(value).split('e');
  const [units = '', decimals = ''] = mantissa.split('.');
  const cut = units.length + Number(exponent) + places;
  const digits = (units + decimals).padEnd(cut + 1, '0');
  const kept = BigInt(digits.slice(0, Math.max(cut, 0))) + (cut >= 0 && digits.charAt(cut) >= '5' ? 1n : 0n);

  const text = kept.toString().padStart(places + 1, '0');
  const whole = text.slice(0, text.length - places);
  const fraction = text.slice(text.length - places);
  const grouped = whole.replace(style === 'en-US' ? /\B(?=(\d{3})+$)/g : /\B(?=(\d{2})*\d{3}$)/g, ',');
  const shown = fixedPlaces ? fraction : fraction.replace(/0+$/, '');
  return shown ? `${grouped}.${shown}` : grouped;
}

interface PrintingFormat {
  showCurrencySymbol?: boolean;
  ignoreSign?: boolean;
  /** In place of the company's own. */
  places?: number;
}

function getAmountStringInPrintingFormat(
  amount: Numeric,
  { showCurrencySymbol = false, ignoreSign = false, places }: PrintingFormat = {},
): string {
  const settings = getUtilitySettings();
  const size = Math.abs(Number(amount));
  const number = settings.isAmountGroupingEnabled()
    ? groupDigits(
        size,
        places ?? settings.getAmountDecimal(),
        settings.amountToBeFixedTillSpecifiedDecimalPlaces(),
        settings.getAmountFormatString(),
      )
    : places === undefined
      ? doubleToStringForAmountWithPrecisionSetting(size)
      : String(size);
  const text = showCurrencySymbol ? `${getCurrencySymbol()} ${number}` : number;
  return !ignoreSign && Number(amount) < 0 ? `- ${text}` : text;
}

const getQuantityWithDecimalWithoutColor = (quantity: Numeric): number =>
  roundOffToDecimal(quantity, getUtilitySettings().getQuantityDecimal());

const getAmountWithDecimal = (amount: Numeric): number =>
  roundOffToDecimal(amount, getUtilitySettings().getAmountDecimal());

function doubleToStringForAmountWithPrecisionSetting(
  amount: Numeric,
  roundOffBeforeConvertingToString = true,
  removeTrailingZeroes = false,
): string {
  const settings = getUtilitySettings();
  const value = roundOffBeforeConvertingToString ? getAmountWithDecimal(amount) : Number(amount);
  return settings.amountToBeFixedTillSpecifiedDecimalPlaces() && !removeTrailingZeroes
    ? value.toFixed(settings.getAmountDecimal())
    : String(value);
}

const getAmountWithDecimalAndCurrency = (amount: Numeric): string =>
  getAmountStringInPrintingFormat(amount, { showCurrencySymbol: true });

function trimQuantityToString(value: Numeric, emptyForZero = false): string {
  return emptyForZero && Number(value) === 0 ? '' : String(getQuantityWithDecimalWithoutColor(value));
}

/** Reads what a user typed; a text with group separators is no number here. */
function convertStringToDouble(value: Numeric, convertNaNToZero?: true): number;
function convertStringToDouble(value: Numeric, convertNaNToZero: boolean): number | undefined;
function convertStringToDouble(value: Numeric, convertNaNToZero = true): number | undefined {
  if (!value) return 0;
  if (typeof value === 'number') return value;
  const text = value.trim();
  if (/^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i.test(text)) return Number(text);
  return convertNaNToZero || text.length <= 1 ? 0 : undefined;
}

/** Brings the total of a document to the company's round-off step. */
function getRoundedOffTransactionAmount(value: Numeric): number {
  const settings = getUtilitySettings();
  const step = Number(settings.getRoundOffToPlace()) || 1;
  const steps = convertStringToDouble(value) / step;
  switch (Number(settings.getRoundOffToValue())) {
    case RoundOffConstant.ROUND_NEAR:
      return Math.round(steps) * step;
    case RoundOffConstant.ROUND_FLOOR:
      return Math.floor(steps) * step;
    case RoundOffConstant.ROUND_CEIL:
      return Math.ceil(steps) * step;
    default:
      return steps * step;
  }
}

/** How numbers are rounded and written everywhere, by the utility settings in force at the call. */
export const MyDouble = {
  getAmountStringInPrintingFormat,
  doubleToStringForAmountWithPrecisionSetting,
  getBalanceAmountWithDecimal: (amount: Numeric): number => getAmountWithDecimal(amount) || 0,

  /** The free quantity printed after a line's own: "10 + 2". */
  quantityDoubleToStringWithSignExplicitly(value: Numeric, emptyForZero = false): string {
    if (emptyForZero && Number(value) === 0) return '';
    return `${Number(value) < 0 ? ' - ' : ' + '}${trimQuantityToString(Math.abs(Number(value)))}`;
  },

  getQuantityWithDecimalWithoutColor,
  getAmountWithDecimal,
  getAmountWithDecimalAndCurrency,
  getAmountForThermalPrinter: (amount: Numeric) => doubleToStringForAmountWithPrecisionSetting(amount),
  getPercentageWithDecimal: (value: Numeric) => roundOffToDecimal(value, 3),
  getAmountForInvoicePrint: (value: Numeric, emptyForZero = false): string =>
    emptyForZero && !Number(value) ? '' : getAmountWithDecimalAndCurrency(value),
  trimQuantityToString,
  getAmountDecimalForGSTRReport: (value: Numeric) => roundOffToDecimal(value, 2),
  convertStringToDouble,
  getRoundedOffTransactionAmount,
};
