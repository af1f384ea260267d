import { getCurrencySymbol } from './my-double';
import { fmtNumber } from './plain-numbers';

/**
 * An amount with the company's decimals and comma grouping after the currency symbol; an empty symbol leaves the number
 * alone.
 */
export function formatCurrency(amount: number | string | null | undefined, symbol?: string | null): string {
  const number = fmtNumber(Number(amount) || 0);
  const sign = symbol ?? getCurrencySymbol();
  return sign ? `${sign} ${number}` : number;
}
