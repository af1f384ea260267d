import { lineBaseQty } from '@renderer/foundation/transactions/line-units';
import { exclusiveRate, num } from '@renderer/foundation/transactions/pricing-basics';
import { withoutDust } from '@shared/format/rounded-amounts';
import { type TxnLineRow, withoutMended } from './line-row';
import { baseOfAmount } from './percent-amount';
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

/** A typed amount is exact on what it was typed for, and on whatever its line comes to first. Else its percent holds. */
function discountOf({ givenDiscount, discountPercent }: TxnLineRow, gross: number) {
  if (!givenDiscount) return { discountPercent, discount: (gross * num(discountPercent)) / 100 };
  const { amount, of, storedPercent } = givenDiscount;
  const percent = storedPercent ?? percentOf(amount, of || gross);
  return { discountPercent: percent, discount: !of || of === gross ? amount : (gross * percent) / 100 };
}

export const grossOfLine = ({ quantity, rate, taxRate, taxInclusive }: TxnLineRow) =>
  grossOf(quantity, rate, taxRate, taxInclusive);

/** An item's cess grows with the quantity; a typed one is that of the whole line. */
export const lineCess = (line: Pick<TxnLineRow, 'cess' | 'cessPerUnit' | 'quantity'> & Partial<TxnLineRow>) =>
  line.cessPerUnit ? roundAmount(lineBaseQty(line, line.quantity) * line.cessPerUnit) : line.cess;

/** The changed row with its amounts computed anew. Its discount follows the percent, unless an amount was just typed. */
export function repriceLine(
  row: TxnLineRow,
  patch: Partial<TxnLineRow>,
  taxInclusive: boolean,
  discountBy: DiscountBy = 'percent',
): TxnLineRow {
  const line = { ...row, ...patch, taxInclusive };
  const gross = grossOfLine(line);
  if (discountBy === 'amount') {
    const amount = roundAmount(num(line.discountAmount));
    line.givenDiscount = { amount, of: baseOfAmount(amount, gross) };
  } else if ('discountPercent' in patch) line.givenDiscount = undefined;
  const { discountPercent, discount } = discountOf(line, gross);
  const amounts = computeLineAmountsWithDiscount(line.quantity, line.rate, discount, line.taxRate, taxInclusive);
  const cess = lineCess(line);
  return { ...line, ...amounts, cess, discountPercent, total: roundAmount(amounts.total + Math.max(num(cess), 0)) };
}

/** The line as the user leaves it. What was typed before it had an amount refers to that amount from now on. */
export function finishedLine(left: TxnLineRow): TxnLineRow {
  const row = withoutMended(left);
  const gross = grossOfLine(row);
  const { givenDiscount } = row;
  const isEarly = givenDiscount?.of === 0 && baseOfAmount(givenDiscount.amount, gross) > 0;
  if (gross <= 0 || (row.finished && !isEarly)) return row;
  return { ...row, finished: true, ...(isEarly && { givenDiscount: { ...givenDiscount, of: gross } }) };
}

/** Whoever leaves a line, or adds another, has seen what all of them come to. */
export const finishedLines = (rows: readonly TxnLineRow[]): readonly TxnLineRow[] =>
  rows.some((row) => finishedLine(row) !== row) ? rows.map(finishedLine) : rows;

/** The lines of an older document keep the places that they were saved with, and so do their totals. */
export function lineTotals(rows: readonly Partial<TxnLineRow>[]) {
  const sum = (field: keyof TxnLineRow) => rows.reduce((sum, row) => sum + num(row[field]), 0);
  return {
    count: sum('count'),
    quantity: sum('quantity'),
    freeQuantity: sum('freeQuantity'),
    discount: withoutDust(sum('discountAmount')),
    tax: withoutDust(sum('taxAmount')),
    cess: withoutDust(sum('cess')),
    amount: withoutDust(sum('total')),
  };
}
