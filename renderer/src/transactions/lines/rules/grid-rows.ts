import { priceInUnit } from '@renderer/foundation/transactions/line-units';
import { num } from '@renderer/foundation/transactions/pricing-basics';
import { type DiscountBy, finishedLines, repriceLine } from '../../amounts/line-amounts';
import type { TxnLineRow } from '../../amounts/line-row';
import { roundAmount } from '../../amounts/rounding';
import { applyWholesaleRows } from '../../amounts/wholesale-tiers';

/** Every function here leaves the rows that it does not change the same objects, so that they are not drawn again. */
export type Rows = readonly TxnLineRow[];

export type LinePatch = Partial<TxnLineRow>;

const PRICING_FIELDS = ['quantity', 'rate', 'unitId', 'taxId', 'taxRate', 'discountPercent', 'discountAmount'] as const;

export const gridRowsOut = (rows: Rows): Rows => applyWholesaleRows(rows);

export const appendGridRows = (rows: Rows, added: Rows): Rows => gridRowsOut([...finishedLines(rows), ...added]);

export const replaceGridRow = (rows: Rows, id: number, change: (row: TxnLineRow) => TxnLineRow | TxnLineRow[]): Rows =>
  gridRowsOut(rows.flatMap((row) => (row.id === id ? change(row) : row)));

export const removeGridRow = (rows: Rows, id: number): Rows => replaceGridRow(rows, id, () => []);

/** Computing a line anew rounds its discount, so only a typed one or a change of what it is priced from does that. */
export function patchLine(
  row: TxnLineRow,
  patch: LinePatch,
  taxInclusive: boolean,
  /** Which of its discount's figures was typed. */
  discountBy?: DiscountBy,
): TxnLineRow {
  if (discountBy || PRICING_FIELDS.some((field) => field in patch && patch[field] !== row[field])) {
    return repriceLine(row, patch, taxInclusive, discountBy);
  }
  if (!('cess' in patch)) return { ...row, ...patch };
  const total = roundAmount(row.total - Math.max(num(row.cess), 0) + Math.max(num(patch.cess), 0));
  return { ...row, cessPerUnit: undefined, ...patch, total };
}

export const patchGridRow = (
  rows: Rows,
  id: number,
  patch: LinePatch,
  taxInclusive: boolean,
  discountBy?: DiscountBy,
): Rows => replaceGridRow(rows, id, (row) => patchLine(row, patch, taxInclusive, discountBy));

export function changeGridRows(rows: Rows, change: (row: TxnLineRow) => TxnLineRow): Rows {
  const changed = rows.map(change);
  return changed.some((row, index) => row !== rows[index]) ? gridRowsOut(changed) : rows;
}

/** A stored price is before tax and per base unit. */
export function pricedAsStored(storedPrice: number, row: TxnLineRow): LinePatch {
  const price = row.taxInclusive ? roundAmount(storedPrice * (1 + row.taxRate / 100)) : storedPrice;
  return { rate: priceInUnit(row, price) };
}

/** The first blank row is always ready for typing; another one becomes so when it takes the focus. */
export const liveBlankPicker = (index: number, promoted: number | null): boolean => index === 0 || index === promoted;
