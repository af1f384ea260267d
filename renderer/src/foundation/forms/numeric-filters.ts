import { getUtilitySettings } from '@shared/settings/utility-settings';

/** The shape of a number while it is typed. */
export interface NumericFilterSpec {
  digitsBeforeDecimal: number;
  digitsAfterDecimal: number;
  allowNegative: boolean;
}

const upToTenDigits = (digitsAfterDecimal: number, allowNegative = false): NumericFilterSpec => ({
  digitsBeforeDecimal: 10,
  digitsAfterDecimal,
  allowNegative,
});

/** Amounts and quantities take the company's decimals, unless told otherwise. */
export const NumericFilters = {
  amount: (decimalPlaces = getUtilitySettings().getAmountDecimal(), allowNegative?: boolean) =>
    upToTenDigits(decimalPlaces, allowNegative),
  quantity: (decimalPlaces = getUtilitySettings().getQuantityDecimal(), allowNegative?: boolean) =>
    upToTenDigits(decimalPlaces, allowNegative),
  percentage: (): NumericFilterSpec => ({ digitsBeforeDecimal: 3, digitsAfterDecimal: 3, allowNegative: false }),
  unitConversion: () => upToTenDigits(5),
};

function numericFilterRegex({ digitsBeforeDecimal, digitsAfterDecimal, allowNegative }: NumericFilterSpec): RegExp {
  const sign = allowNegative ? '[+-]?' : '';
  return new RegExp(`^${sign}\\d{0,${digitsBeforeDecimal}}(\\.\\d{0,${digitsAfterDecimal}})?$`);
}

/** Whether the text is a number of this shape or the beginning of one, as the empty text is. */
export const isAllowedNumericText = (text: string, filter: NumericFilterSpec): boolean =>
  numericFilterRegex(filter).test(text);
