/*
 * Moves an item's lines between their normal and wholesale price. `applyWholesaleRows` first adds
 * up the base quantities per item, then gives each row the sum of its item. `applyWholesaleTier`
 * weighs that sum against the row's minimum and reprices only when the outcome differs from the
 * row's `wholesaleApplied`, so a rate typed since then stays.
 */
import { lineBaseQty, lineUnitRate, priceInUnit } from '@renderer/foundation/transactions/line-units';
import { EPS, exclusiveRate } from '@renderer/foundation/transactions/pricing-basics';
import { repriceLine } from './line-amounts';
import type { TxnLineRow } from './line-row';
import { roundPercent } from './rounding';

/** The row at the price that its item's quantity calls for. It changes only when the minimum is crossed. */
function applyWholesaleTier(row: TxnLineRow, baseQuantity = lineBaseQty(row, row.quantity)): TxnLineRow {
  if (!row.wholesaleTiers) return row;
  const { normal, wholesale, minQty, discountPerUnit = 0 } = row.wholesaleTiers;
  const wholesaleApplied = baseQuantity + EPS >= minQty;
  if (wholesaleApplied === Boolean(row.wholesaleApplied)) return row;

  const unitRate = lineUnitRate(row);
  const base = wholesaleApplied ? Math.min(normal, wholesale) : normal;
  const rate = priceInUnit(row, base);
  let { discountPercent } = row;
  if (discountPerUnit > 0) {
    const beforeTax = exclusiveRate(rate, row.taxRate, row.taxInclusive);
    // The discount is given per base unit, like the price. With 10 off, a unit rate of 2 and 50
    // before tax, it takes off 5, which is 10 percent. The cap keeps it at 100 percent or less.
    const off = Math.min(discountPerUnit / unitRate, beforeTax);
    discountPercent = beforeTax > 0 ? roundPercent((off * 100) / beforeTax) : 0;
  }
  return repriceLine(row, { rate, wholesaleApplied, discountPercent }, row.taxInclusive);
}

/** All lines of an item count together towards its minimum. */
export function applyWholesaleRows<Rows extends readonly TxnLineRow[]>(rows: Rows): Rows | TxnLineRow[] {
  if (!rows.some(({ wholesaleTiers }) => wholesaleTiers)) return rows;
  const quantities = new Map<number, number>();
  for (const row of rows) {
    if (row.itemId) quantities.set(row.itemId, (quantities.get(row.itemId) ?? 0) + lineBaseQty(row, row.quantity));
  }
  // A row without an item finds no sum here, and the default parameter then counts its own
  // quantity alone.
  return rows.map((row) => applyWholesaleTier(row, quantities.get(row.itemId)));
}
