import { texts } from '@renderer/texts/texts';
import { typedFigure } from '@shared/format/typed-figure';
import { getUtilitySettings } from '@shared/settings/utility-settings';

/** Which numbers a field takes. */
export interface NumericFilterSpec {
  digitsBeforeDecimal: number;
  digitsAfterDecimal: number;
  allowNegative: boolean;
  /** From the first to the last. */
  range?: readonly [least: number, most: number];
  /** "5%" is 5. */
  isPercent?: boolean;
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
  percentage: (): NumericFilterSpec => ({
    digitsBeforeDecimal: 3,
    digitsAfterDecimal: 3,
    allowNegative: false,
    isPercent: true,
  }),
  /** Of a whole, such as a discount. */
  share: (): NumericFilterSpec => ({ ...NumericFilters.percentage(), range: [0, 100] }),
  unitConversion: () => upToTenDigits(5),
  whole: (least: number, most: number): NumericFilterSpec => ({ ...upToTenDigits(0), range: [least, most] }),
};

/** The key of the reason why a field takes no such number. */
function problemOf(figure: string | undefined, filter: NumericFilterSpec): string | undefined {
  if (figure === undefined) return 'notNumber';
  if (figure.startsWith('-') && !filter.allowNegative) return 'negative';
  const [whole = '', decimals = ''] = figure.split('.');
  if (whole.replace(/^-?0*/, '').length > filter.digitsBeforeDecimal) return 'digits';
  if (decimals.replace(/0+$/, '').length > filter.digitsAfterDecimal)
    return filter.digitsAfterDecimal ? 'decimals' : 'whole';
  const [least, most] = filter.range ?? [];
  return filter.range && !(Number(figure) >= least! && Number(figure) <= most!) ? 'range' : undefined;
}

interface ReadNumber {
  /** Its digits; none in an empty field, nor in one whose text cannot be taken. */
  figure: string;
  /** Why it cannot be taken. */
  problem?: string;
}

/** What a field's text stands for. A stored number may be longer than can be typed; as `given`, it stays good. */
export function readNumber(text: string, filter: NumericFilterSpec, given?: string): ReadNumber {
  if (text.trim() === '') return { figure: '' };
  const figure = typedFigure(filter.isPercent ? text.replace(/%\s*$/, '') : text);
  const problem = figure && Number(figure) === Number(given || Number.NaN) ? undefined : problemOf(figure, filter);
  if (!problem) return { figure: figure! };
  const { digitsBeforeDecimal, digitsAfterDecimal, range: [least, most] = [] } = filter;
  const count = problem === 'digits' ? digitsBeforeDecimal : digitsAfterDecimal;
  return { figure: '', problem: texts.t(`errors.figure.${problem}`, { count, least, most }) };
}
