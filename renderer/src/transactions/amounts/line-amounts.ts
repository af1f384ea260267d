import { exclusiveRate, num } from '@renderer/foundation/transactions/pricing-basics';
import type { TxnLineRow } from './line-row';
import { percentOf, roundAmount } from './rounding';

const grossOf = (quantity: number, rate: number, taxRate: number, taxInclusive: boolean) =>
  roundAmount(num(quantity) * exclusiveRate(num(rate), num(taxRate), taxInclusive));

/** Each step is rounded by itself, so that the printed figures add up. */
export function computeLineAmountsWithDiscount(
  quantity: number,
  rate: number,
  discount: number,
  taxRate: number,
  taxInclusive = false,
) {
  const discountAmount = roundAmount(num(discount));
  const after = roundAmount(grossOf(quantity, rate, taxRate, taxInclusive) - discountAmount);
  const taxAmount = roundAmount((after * num(taxRate)) / 100);
  return { discountAmount, taxAmount, total: roundAmount(after + taxAmount) };
}

export function computeLineAmounts(
  quantity: number,
  rate: number,
  discountPercent: number,
  taxRate: number,
  taxInclusive = false,
) {
  const discount = (grossOf(quantity, rate, taxRate, taxInclusive) * num(discountPercent)) / 100;
  return computeLineAmountsWithDiscount(quantity, rate, discount, taxRate, taxInclusive);
}

export type DiscountBy = 'percent' | 'amount';

/** The changed row with its amounts computed anew. Its discount follows the percent, unless an amount was just typed. */
export function repriceLine(
  row: TxnLineRow,
  patch: Partial<TxnLineRow>,
  taxInclusive: boolean,
  discountBy: DiscountBy = 'percent',
): TxnLineRow {
  const line = { ...row, ...patch, taxInclusive };
  const { quantity, rate, taxRate } = line;
  const byAmount = discountBy === 'amount';
  const amounts = byAmount
    ? computeLineAmountsWithDiscount(quantity, rate, line.discountAmount, taxRate, taxInclusive)
    : computeLineAmounts(quantity, rate, line.discountPercent, taxRate, taxInclusive);
  const discountPercent = byAmount
    ? percentOf(amounts.discountAmount, grossOf(quantity, rate, taxRate, taxInclusive))
    : line.discountPercent;
  return { ...line, ...amounts, discountPercent, total: roundAmount(amounts.total + Math.max(num(line.cess), 0)) };
}

export function lineTotals(rows: readonly Partial<TxnLineRow>[]) {
  const sum = (field: keyof TxnLineRow) => rows.reduce((sum, row) => sum + num(row[field]), 0);
  return {
    count: sum('count'),
    quantity: sum('quantity'),
    freeQuantity: sum('freeQuantity'),
    discount: roundAmount(sum('discountAmount')),
    tax: roundAmount(sum('taxAmount')),
    cess: roundAmount(sum('cess')),
    amount: roundAmount(sum('total')),
  };
}
