import { getCurrencySymbol } from './my-double';
import { fmtNumber } from './plain-numbers';

/**
 * An amount with the company's decimals and comma grouping after the currency symbol; an empty symbol leaves the number
 * alone. The price of a small unit brings its own places.
 */
export function formatCurrency(
  amount: number | string | null | undefined,
  symbol?: string | null,
  places?: number,
): string {
  const number = fmtNumber(Number(amount) || 0, places);
  const sign = symbol ?? getCurrencySymbol();
  return sign ? `${sign} ${number}` : number;
}
