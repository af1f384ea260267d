import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import type { BatchPick } from '@renderer/items/tracking/batch-picks';
import type { ScanEntry } from '@renderer/items/tracking/scan-entries';
import type { TxnLineRow } from '../../amounts/line-row';
import { patchLine, type Rows } from './grid-rows';
import { type LinePick, nextRowId } from './new-lines';
import { inLineBaseUnit, type UnitScope, withLineUnit } from './unit-changes';

export function batchPickedLine(row: TxnLineRow, { batch, quantity, unitId }: BatchPick, scope: UnitScope): TxnLineRow {
  const line = { ...row, batch };
  if (!quantity) return line;
  const inUnit = unitId ? withLineUnit(line, unitId, scope) : inLineBaseUnit(line, scope);
  return patchLine(inUnit, { quantity }, row.taxInclusive);
}

/** One line for each batch. What was given for the line as a whole stays on the first. */
export function linesOfBatches(row: TxnLineRow, picks: readonly BatchPick[], scope: UnitScope): TxnLineRow[] {
  if (picks.length === 0) return [row];
  const { lineItemId: _line, serials: _serials, loaded: _loaded, ...copy } = row;
  const whole = { freeQuantity: 0, count: null, ...(row.cessPerUnit ? {} : { cess: null }) };
  const further = patchLine(copy, whole, row.taxInclusive);
  return picks.map((pick, index) => batchPickedLine(index === 0 ? row : { ...further, id: nextRowId() }, pick, scope));
}

/** Each serial number is one piece of the base unit. */
export const withSerials = (row: TxnLineRow, serials: string[], scope: UnitScope): TxnLineRow =>
  serials.length === 0
    ? { ...row, serials }
    : patchLine(inLineBaseUnit(row, scope), { serials, quantity: serials.length }, row.taxInclusive);

/** Gives saved lines their serial numbers, unless the user has chosen some, or none, already. */
export function withSavedSerials(rows: Rows, byLine: Readonly<Record<number, string[]>>): Rows {
  const savedOf = ({ serials, lineItemId }: TxnLineRow) => (serials || !lineItemId ? undefined : byLine[lineItemId]);
  if (!rows.some(savedOf)) return rows;
  return rows.map((row) => (savedOf(row) ? { ...row, serials: savedOf(row) } : row));
}

/** The entries of the scan dialog, which lists the newest first. The serial numbers of an item make one line. */
export function scannedPicks(entries: readonly ScanEntry[], items: ReadonlyMap<number, ItemOption>): LinePick[] {
  const pickOf = ({ itemId, itemName }: ScanEntry, quantity: number, extra?: LinePick['extra']): LinePick => ({
    id: nextRowId(),
    item: items.get(itemId) ?? { id: itemId, itemName, salePrice: 0 },
    quantity,
    extra: { itemName, ...extra },
    fromScanDialog: true,
  });
  const serialsByItem = new Map<number, { entry: ScanEntry; serials: string[] }>();
  const others: LinePick[] = [];
  for (const entry of entries.toReversed()) {
    if (entry.kind === 'serial') {
      const serials = [...(serialsByItem.get(entry.itemId)?.serials ?? []), entry.serialNumber];
      serialsByItem.set(entry.itemId, { entry, serials });
    } else others.push(pickOf(entry, entry.quantity, entry.kind === 'batch' ? { batch: entry.batch } : undefined));
  }
  const serialPicks = [...serialsByItem.values()].map(({ entry, serials }) =>
    pickOf(entry, serials.length, { serials }),
  );
  return [...serialPicks.reverse(), ...others];
}
