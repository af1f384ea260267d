/**
 * Holds the known currencies with the words for their whole and decimal units, and finds one by
 * its symbol, so that an amount can be spelled out in words.
 */
interface CurrencyObject {
  readonly symbol: string;
  readonly integerPartWord: string;
  readonly decimalPartWord: string;
}

const currency = (symbol: string, integerPartWord: string, decimalPartWord: string): CurrencyObject => ({
  symbol,
  integerPartWord,
  decimalPartWord,
});

const Currencies = {
  INDIAN_RUPEE: currency('₨', 'Rupees', 'Paisa'),
  PAKISTANI_RUPEE: currency('Rs.', 'Rupees', 'Paisa'),
  PAKISTANI_RUPEE_1: currency('Rs.', 'Rupees', 'Paisa'),
  NEPLAI_RUPEE: currency('रु', 'Rupees', 'Paisa'),
  US_DOLLAR: currency('$', 'Dollars', 'Cents'),
  SAUDI_RIYAL1: currency('ر.س', 'Riyals', 'Halalah'),
  SAUDI_RIYAL2: currency('SAR', 'Riyals', 'Halalah'),
  EMIRATI_DIRHAM: currency('AED', 'Dirhams', 'Fils'),
};

/** The currencies whose units have a name in amounts written in words. */
export const Currency = {
  Currencies,
  // Case is ignored, so "aed" finds AED. Where entries share a symbol, as with "Rs.", the first
  // listed wins. An undefined or unknown symbol gives undefined.
  getCurrencyFromSymbol: (symbol: string | undefined): CurrencyObject | undefined =>
    Object.values(Currencies).find((known) => known.symbol.toUpperCase() === symbol?.toUpperCase()),
};
