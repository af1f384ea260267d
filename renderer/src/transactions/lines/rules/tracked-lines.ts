import { type ItemOption, isServiceOption } from '@renderer/foundation/transactions/item-option';
import { storedLineValues } from '@renderer/foundation/transactions/line-units';
import { num } from '@renderer/foundation/transactions/pricing-basics';
import type { BatchPick } from '@renderer/items/tracking/batch-picks';
import type { ScanEntry } from '@renderer/items/tracking/scan-entries';
import { GOODS_TYPES, QUANTITY_DUST } from '@shared/items/stock-directions';
import { hasBatchData, IstType, type TrackingConfig } from '@shared/items/tracking';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { TxnLineRow } from '../../amounts/line-row';
import { patchLine, type Rows } from './grid-rows';
import { type LinePick, nextRowId } from './new-lines';
import { inLineBaseUnit, type UnitScope, withLineUnit } from './unit-changes';

function batchPickedLine(row: TxnLineRow, { batch, quantity, unitId }: BatchPick, scope: UnitScope): TxnLineRow {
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

/** Each serial number is one piece of the base unit, a free one or one that is paid for. */
export function withSerials(row: TxnLineRow, serials: string[], scope: UnitScope): TxnLineRow {
  if (serials.length === 0) return { ...row, serials };
  const line = inLineBaseUnit(row, scope);
  const quantity = Math.max(serials.length - num(line.freeQuantity), 0);
  return patchLine(line, { serials, quantity }, row.taxInclusive);
}

/** Gives saved lines their serial numbers, unless the user has chosen some, or none, already. */
export function withSavedSerials(rows: Rows, byLine: Readonly<Record<number, string[]>>, editing = false): Rows {
  const savedOf = ({ serials, lineItemId }: TxnLineRow) => (serials || !lineItemId ? undefined : byLine[lineItemId]);
  if (!rows.some(savedOf)) return rows;
  return rows.map((row) => {
    const serials = savedOf(row);
    return serials ? { ...row, serials, savedSerials: editing ? serials : undefined } : row;
  });
}

/** What decides whether lines are tracked. */
interface TrackingScope {
  txnType: number;
  itemsById: ReadonlyMap<number, ItemOption>;
  tracking: TrackingConfig;
  editing: boolean;
}

/**
 * What a line of tracked goods was not given: the numbers of its pieces, or the batch in which new goods come or ordered
 * ones leave, since nobody had to choose that in the order or estimate. Any other line misses its batch only if its dialog
 * was saved without one while there were some. A line that was saved without them is not asked about again.
 */
export function missingTracking(row: TxnLineRow, scope: TrackingScope): 'serials' | 'batch' | undefined {
  const { txnType, tracking } = scope;
  const item = scope.itemsById.get(row.itemId);
  if (!item || isServiceOption(item) || (scope.editing && row.lineItemId)) return undefined;
  if (!GOODS_TYPES.includes(txnType)) return undefined;
  if (item.istType === IstType.SERIAL && tracking.serialOn && !row.serials?.length) return 'serials';
  const isOrdered = txnType === Type.TXN_TYPE_SALE && row.lineItemId !== undefined;
  const isAsked = txnType === Type.TXN_TYPE_PURCHASE || isOrdered || row.hasBatches;
  const needsBatch = item.istType === IstType.BATCH && isAsked;
  return needsBatch && tracking.anyBatch && !(row.batch && hasBatchData(row.batch)) ? 'batch' : undefined;
}

/** Goods come and go with one number for each piece. A line that was saved otherwise may stay as it is. */
export function hasWrongSerials(row: TxnLineRow, txnType: number): boolean {
  const { serials = [], savedSerials, loaded } = row;
  if (serials.length === 0 || !GOODS_TYPES.includes(txnType)) return false;
  const { quantity, freeQuantity } = storedLineValues(row, 0);
  if (Math.abs(quantity + freeQuantity - serials.length) < QUANTITY_DUST) return false;
  const isAsSaved = loaded?.shown.quantity === quantity && loaded.shown.freeQuantity === freeQuantity;
  return !(isAsSaved && serials === savedSerials);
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
