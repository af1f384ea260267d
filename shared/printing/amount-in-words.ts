import { getStoredCurrencySymbol, MyDouble, roundOffToDecimal } from '../format/my-double';
import { CurrencyModeInWords, getUtilitySettings } from '../settings/utility-settings';
import { Currency } from './currencies';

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

/** The words of an amount above zero. A currency counts its fraction in hundredths; without one it is read by digits. */
function sizeInWords(size: number): string {
  const scale = getUtilitySettings().amountInWordsMode() === CurrencyModeInWords.US_MODE ? US_SCALE : INDIAN_SCALE;
  const words = (value: number) => wholeInWords(BigInt(Math.trunc(value)), scale);
  const currency = Currency.getCurrencyFromSymbol(getStoredCurrencySymbol());
  if (!currency) {
    const [, digits] = Number.isInteger(size) ? [] : String(size).split('.');
    return digits ? `${words(size)} decimal ${[...digits].map(Number).map(words).join(' ')}` : words(size);
  }
  const rounded = Number.isInteger(size) ? size : roundOffToDecimal(size, 2);
  const hundredths = Math.round((rounded % 1) * 100);
  const whole = `${words(rounded)} ${currency.integerPartWord}`;
  return hundredths ? `${whole} and ${words(hundredths)} ${currency.decimalPartWord}` : whole;
}

export const CurrencyHelper = {
  /** Empty for what is no amount: the document then prints without its words. */
  getAmountInWords(amount: number): string {
    const rounded = MyDouble.getAmountWithDecimal(amount);
    if (!Number.isFinite(rounded)) return '';
    if (rounded === 0) return 'Zero';
    return `${rounded < 0 ? 'Negative ' : ''}${sizeInWords(Math.abs(rounded))} only`;
  },
};
