import { getStoredCurrencySymbol, MyDouble, roundOffToDecimal } from '../format/my-double';
import { CurrencyModeInWords, getUtilitySettings } from '../settings/utility-settings';
import { Currency } from '../vocabulary/currencies';

/** The choices of the settings. */
export const AMOUNT_IN_WORDS_FORMATS = [
  { value: CurrencyModeInWords.INDIAN_MODE, label: 'Pakistani' },
  { value: CurrencyModeInWords.US_MODE, label: 'English' },
] as const;

const UNITS = [
  ...['Zero', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight', 'Nine', 'Ten', 'Eleven', 'Twelve'],
  ...['Thirteen', 'Fourteen', 'Fifteen', 'Sixteen', 'Seventeen', 'Eighteen', 'Nineteen'],
];
const TENS = ['', '', 'Twenty', 'Thirty', 'Forty', 'Fifty', 'Sixty', 'Seventy', 'Eighty', 'Ninety'];

/** The powers of ten that have a name. */
type Scale = Readonly<Record<string, number>>;

const INDIAN_SCALE: Scale = { Hundred: 2, Thousand: 3, Lakh: 5, Crore: 7, Arab: 9, Kharab: 11 };
const US_SCALE: Scale = {
  ...{ Hundred: 2, Thousand: 3, Million: 6, Billion: 9, Trillion: 12, Quadrillion: 15, Quintillion: 18 },
  ...{ Sextillion: 21, Septillion: 24, Octillion: 27, Nonillion: 30 },
};

function wholeInWords(whole: bigint, scale: Scale): string {
  if (whole < 20n) return UNITS[Number(whole)]!;
  const [name, power = 1] = Object.entries(scale).findLast(([, zeros]) => whole >= 10n ** BigInt(zeros)) ?? [];
  const size = 10n ** BigInt(power);
  const head = name ? `${wholeInWords(whole / size, scale)} ${name}` : TENS[Number(whole / size)]!;
  return whole % size ? `${head} ${wholeInWords(whole % size, scale)}` : head;
}

const int_to_words_in_US = (whole: number): string => wholeInWords(BigInt(whole), US_SCALE);
const int_to_words_in_Indian = (whole: number): string => wholeInWords(BigInt(whole), INDIAN_SCALE);

const words = (whole: number): string =>
  getUtilitySettings().amountInWordsMode() === CurrencyModeInWords.US_MODE
    ? int_to_words_in_US(whole)
    : int_to_words_in_Indian(whole);

type Known = NonNullable<ReturnType<typeof Currency.getCurrencyFromSymbol>>;

/** What follows the whole part: the coins by their name, or else as a bank writes them, 05/100. */
function fractionInWords(size: number, { decimalPartWord, decimals }: Known): string {
  const coins = Math.round((size % 1) * 10 ** decimals);
  if (coins === 0) return '';
  return decimalPartWord
    ? ` and ${words(coins)} ${decimalPartWord}`
    : ` and ${String(coins).padStart(decimals, '0')}/${10 ** decimals}`;
}

/** The words of an amount above zero. Without a currency its fraction is read by digits. */
function sizeInWords(size: number): string {
  const country = getUtilitySettings().getCountryCode();
  const currency = Currency.getCurrencyFromSymbol(getStoredCurrencySymbol(), country);
  if (currency) {
    const rounded = roundOffToDecimal(size, currency.decimals);
    return `${words(Math.trunc(rounded))} ${currency.integerPartWord}${fractionInWords(rounded, currency)}`;
  }
  const [, digits] = String(size).split('.');
  const whole = words(Math.trunc(size));
  return digits ? `${whole} decimal ${[...digits].map(Number).map(words).join(' ')}` : whole;
}

export const CurrencyHelper = {
  /** Empty for what is no amount, or cannot be put in words: the document then prints without them. */
  getAmountInWords(amount: number): string {
    try {
      const rounded = MyDouble.getAmountWithDecimal(amount);
      if (!Number.isFinite(rounded)) return '';
      if (rounded === 0) return 'Zero';
      return `${rounded < 0 ? 'Negative ' : ''}${sizeInWords(Math.abs(rounded))} only`;
    } catch (error) {
      console.error(`Currency helper Exception: ${error}`);
      return '';
    }
  },
};
