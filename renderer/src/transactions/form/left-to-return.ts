/** What has come back of an invoice already is taken off the form of its next return, line by line and in money. */

import { lineBaseQty, lineUnitRate } from '@renderer/foundation/transactions/line-units';
import { round4 } from '@renderer/foundation/transactions/pricing-basics';
import type { LeftToReturn } from '@shared/ipc/operations/documents';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { type FooterOptions, footerTotals, type TxnFooterState } from '../amounts/footer-state';
import { lineTotals } from '../amounts/line-amounts';
import type { TxnLineRow } from '../amounts/line-row';
import { roundAmount, roundQuantity } from '../amounts/rounding';
import { patchLine } from '../lines/rules/grid-rows';
import { lineUnitOptions, type UnitScope, withLineUnit } from '../lines/rules/unit-changes';
import { baseValuesOf } from '../record/line-payload';

/** The percent that a discount stood for is rounded too. */
const PERCENT_TOLERANCE = 0.0001;

export const nothingLeft = ({ lines }: LeftToReturn): boolean =>
  Object.values(lines).every(({ quantity, freeQuantity }) => quantity + freeQuantity === 0);

const inUnitOf = (row: TxnLineRow, quantity: number) => roundQuantity(quantity * lineUnitRate(row));

/** Of two dozen without five pieces, nineteen pieces are left, and not 1.58 dozen. */
function inFittingUnit(row: TxnLineRow, quantity: number, scope: UnitScope): TxnLineRow {
  const fits = (line: TxnLineRow) => Math.abs(lineBaseQty(line, inUnitOf(line, quantity)) - quantity) < 1e-6;
  if (fits(row)) return row;
  const units = lineUnitOptions(row, scope).filter(({ type }) => type);
  return units.map(({ value }) => withLineUnit(row, value, scope)).find(fits) ?? row;
}

export function rowsLeft(
  rows: readonly TxnLineRow[],
  { lines }: LeftToReturn,
  scopeOf: (row: TxnLineRow) => UnitScope,
): TxnLineRow[] {
  return rows.flatMap((row) => {
    const left = lines[row.lineItemId!]!;
    const stored = row.loaded!.stored;
    if (left.quantity + left.freeQuantity === 0) return [];
    if (left.quantity === stored.quantity && left.freeQuantity === stored.freeQuantity) return row;
    const line = inFittingUnit(row, left.quantity, scopeOf(row));
    const quantities = { quantity: inUnitOf(line, left.quantity), freeQuantity: inUnitOf(line, left.freeQuantity) };
    const changed = patchLine(line, quantities, row.taxInclusive);
    return { ...changed, loaded: { stored: { ...stored, ...left }, shown: baseValuesOf(changed, row.taxInclusive) } };
  });
}

/** What was credited in money alone, as a penalty or a lower price, is taken off the goods that are left. */
function withoutCredited(
  footer: TxnFooterState,
  rows: readonly TxnLineRow[],
  worth: number,
  options: FooterOptions,
): TxnFooterState {
  const { grandTotal, lineAmounts, invoiceDiscount, taxPercent } = footerTotals(
    rows,
    { ...footer, roundOff: false },
    options,
  );
  const taxed = options.taxWithheld ? 1 : 1 + taxPercent / 100;
  const discount = roundAmount(Math.min(invoiceDiscount + (grandTotal - Math.max(worth, 0)) / taxed, lineAmounts));
  return { ...footer, discount: { mode: 'amount', percent: '', amount: String(discount), at: lineAmounts } };
}

/** The last return settles its invoice to the cent, though the amounts of each lot were rounded by themselves. */
export function footerLeft(
  footer: TxnFooterState,
  rows: readonly TxnLineRow[],
  left: LeftToReturn,
  options: FooterOptions,
): TxnFooterState {
  const whole: TxnFooterState = {
    ...footer,
    charges: left.charges.map((amount) => (amount > 0 ? String(amount) : '')),
    chargesOf: { lineAmounts: lineTotals(rows).amount, typed: [false, false, false] },
    savedRoundOff: null,
  };
  const totalOf = (state: TxnFooterState) => footerTotals(rows, { ...state, roundOff: false }, options).grandTotal;
  const smallest = 10 ** -getUtilitySettings().getAmountDecimal();
  const mostRounded = (2 * rows.length + 3) * smallest + totalOf(whole) * PERCENT_TOLERANCE;
  const worth = left.total - left.roundOff;
  const rest = totalOf(whole) - worth > mostRounded ? withoutCredited(whole, rows, worth, options) : whole;
  const total = totalOf(rest);
  if (Math.abs(total - worth) > mostRounded) return rest;
  const charges = left.charges.reduce((sum, amount) => sum + Math.max(amount, 0), 0);
  return { ...rest, savedRoundOff: { amount: round4(left.total - total), of: round4(total), charges } };
}
