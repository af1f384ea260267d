import { type CurrencyRow, currencyRows } from './currency-rows';

interface CurrencyObject {
  readonly integerPartWord: string;
  /** Empty for a currency without coins for its fraction. */
  readonly decimalPartWord: string;
  readonly decimals: number;
}

export const Currency = {
  /** What a symbol means in a country, in capitals or not; nothing for one that the settings don't offer. */
  getCurrencyFromSymbol(symbol: string | undefined, country = ''): CurrencyObject | undefined {
    const isMeant = ([symbols]: CurrencyRow) => symbols.some((own) => own.toUpperCase() === symbol?.toUpperCase());
    const rows = currencyRows.filter(isMeant);
    const row = rows.find(([, , , countries]) => country && countries?.split(' ').includes(country.toUpperCase()));
    const [, integerPartWord, decimalPartWord, , decimals = 2] =
      row ?? rows.find(([, , , countries]) => !countries) ?? [];
    return integerPartWord === undefined ? undefined : { integerPartWord, decimalPartWord: decimalPartWord!, decimals };
  },
};
