import { texts } from '@renderer/texts/texts';
import { toNum } from '@shared/format/lenient-numbers';
import type { StockAdjustment, StockAdjustmentPayload } from '@shared/ipc/operations/items';
import { hasBatchData } from '@shared/items/tracking';
import type { BatchQuantity } from '@shared/items/tracking-schemas';
import type { BatchPick } from '../tracking/batch-picks';
import { batchOf, totalQuantity } from '../tracking/batch-values';

export interface AdjustmentValues {
  type: 'ADD' | 'REDUCE';
  quantity: string;
  date: string;
  price: string;
  details: string;
  batches: BatchPick[];
  serials: string[];
}

/** How the item's stock is tracked under the present settings. */
export type TrackedBy = 'batch' | 'serial' | null;

export const newAdjustment = (date: string, type: AdjustmentValues['type'] = 'ADD'): AdjustmentValues => ({
  type,
  quantity: '',
  date,
  price: '',
  details: '',
  batches: [],
  serials: [],
});

export const adjustmentValuesOf = (stored: StockAdjustment, today: string): AdjustmentValues => ({
  type: stored.type,
  quantity: String(totalQuantity([{ quantity: stored.qty }])),
  date: stored.date || today,
  price: String(stored.atPrice ?? ''),
  details: stored.reason ?? '',
  batches: stored.batches.map((batch) => ({ batch: batchOf(batch), quantity: batch.quantity })),
  serials: stored.serials,
});

/** What the batch dialog's answer changes. A batch without any value is none: the core would pass over it. */
export function batchesChosen(picks: BatchPick[]): Partial<AdjustmentValues> {
  const batches = picks.filter(({ batch }) => hasBatchData(batch));
  const isCounted = picks.length > 0 && picks.every(({ quantity }) => quantity !== null);
  return isCounted ? { batches, quantity: String(totalQuantity(picks)) } : { batches };
}

export const serialsChosen = (serials: string[]): Partial<AdjustmentValues> =>
  serials.length > 0 ? { serials, quantity: String(serials.length) } : { serials };

/** The typed quantity, shared out: a single batch takes all of it, a batch without a quantity takes the rest. */
export function batchShares({ batches, quantity }: AdjustmentValues): BatchQuantity[] {
  if (batches.length === 1) return [{ ...batches[0]!.batch, quantity: toNum(quantity) }];
  const rest = Math.max(0, totalQuantity([{ quantity }, { quantity: -totalQuantity(batches) }]));
  return batches.map((pick) => ({ ...pick.batch, quantity: pick.quantity ?? rest }));
}

/** The core moves what the batches or serial numbers add up to, so that has to be the typed quantity. */
function quantityError(values: AdjustmentValues, trackedBy: TrackedBy): string | undefined {
  const invalid = texts.t('errors.invalidValue');
  const quantity = totalQuantity([values]);
  if (!(toNum(values.quantity) > 0)) return invalid;
  if (trackedBy === 'batch' && values.batches.length > 0) {
    const shares = batchShares(values);
    const total = totalQuantity(shares);
    if (total !== quantity || shares.some((share) => !(share.quantity > 0)))
      return `${invalid} ${texts.t('items:stockAdjust.batchesDiffer', { total })}`;
  }
  const count = values.serials.length;
  if (trackedBy === 'serial' && count > 0 && count !== quantity)
    return `${invalid} ${texts.t('items:stockAdjust.serialsDiffer', { count })}`;
  return undefined;
}

export const adjustmentErrors = (values: AdjustmentValues, trackedBy: TrackedBy) => ({
  quantity: quantityError(values, trackedBy),
  price: toNum(values.price, -1) < 0 ? texts.t('errors.invalidValue') : undefined,
});

/** What a tracked item would move without. An adjustment that was saved without it is not asked about again. */
export function untrackedAdjustmentWarning(
  values: AdjustmentValues,
  trackedBy: TrackedBy,
  stored?: StockAdjustment,
): TrackedBy {
  if (!trackedBy) return null;
  const list = trackedBy === 'batch' ? 'batches' : 'serials';
  return values[list].length === 0 && (!stored || stored[list].length > 0) ? trackedBy : null;
}

interface PayloadContext {
  itemId: number;
  trackedBy: TrackedBy;
  isEdit: boolean;
}

export function adjustmentPayload(
  values: AdjustmentValues,
  { itemId, trackedBy, isEdit }: PayloadContext,
): StockAdjustmentPayload {
  // On an edit the empty list takes the stored batches or numbers away.
  const sends = (list: 'batches' | 'serials') => isEdit || values[list].length > 0;
  return {
    itemId,
    type: values.type,
    qty: toNum(values.quantity),
    reason: values.details,
    date: values.date,
    atPrice: values.price.trim() === '' ? null : toNum(values.price),
    ...(trackedBy === 'batch' && sends('batches') && { batches: batchShares(values) }),
    ...(trackedBy === 'serial' && sends('serials') && { serials: values.serials }),
  };
}
