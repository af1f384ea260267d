import { type LineUnitState, lineUnitRate } from '@renderer/foundation/transactions/line-units';
import type { TxnLineRow } from './line-row';
import { roundAmount } from './rounding';

/** What a line of this unit changes when its price is given for the base unit. */
export function pricedByBase(basePrice: number, unit: Partial<LineUnitState>): Pick<TxnLineRow, 'rate' | 'rounded'> {
  const unitRate = lineUnitRate(unit);
  if (unitRate === 1) return { rate: basePrice, rounded: undefined };
  const rate = roundAmount(basePrice / unitRate);
  return { rate, rounded: { rate, basePrice } };
}

/** The price of the base unit: what the line's own price was rounded from, until another one is typed. */
export const basePriceOf = (row: TxnLineRow): number =>
  row.rounded?.rate === row.rate ? row.rounded.basePrice : row.rate * lineUnitRate(row);
