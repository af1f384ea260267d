import { getCurrencySymbol } from './my-double';

// A rounded-away amount reads 0.00, not -0.00.
const plain = new Intl.NumberFormat('en-US', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
  signDisplay: 'negative',
});

/**
 * An amount with two decimals and comma grouping, whatever the company's own number settings,
 * after the currency symbol; an empty symbol leaves the number alone.
 */
export function formatCurrency(amount: number | string | null | undefined, symbol?: string | null): string {
  const number = plain.format(Number(amount) || 0);
  const sign = symbol ?? getCurrencySymbol();
  return sign ? `${sign} ${number}` : number;
}
