import { toNum } from '@shared/format/lenient-numbers';
import type { ItemSavePayload, OpeningSerial } from '@shared/ipc/operations/items';
import { cleanSerials, hasBatchData, IstType, istKey } from '@shared/items/tracking';
import type { BatchQuantity } from '@shared/items/tracking-schemas';

/** The batches or the serials of an opening stock, and the quantity that they make. Null leaves the stored ones. */
export interface TrackingInput {
  istType: number;
  batches: BatchQuantity[] | null;
  serials: string[] | null;
  quantity: number;
}

/** The batches that take part in a write: those with any value and a quantity. */
export const retainedBatches = (
  batches: readonly BatchQuantity[] | null | undefined,
  counted: (quantity: number) => number,
): BatchQuantity[] =>
  (batches ?? [])
    .filter((batch) => typeof batch === 'object' && batch !== null)
    .map((batch) => ({ ...istKey(batch), quantity: counted(toNum(batch.quantity)) }))
    .filter((batch) => batch.quantity > 0 && hasBatchData(batch));

export const batchTotal = (batches: readonly BatchQuantity[]): number =>
  batches.reduce((total, { quantity }) => total + quantity, 0);

const serialText = (serial: OpeningSerial | null): string =>
  String((typeof serial === 'object' ? serial?.serialNumber : serial) ?? '');

/** What an item's record says of its tracking; null when it says nothing, and the tracking stays as it is. */
export function trackingInput(
  item: ItemSavePayload,
  counted: (quantity: number) => number = toNum,
): TrackingInput | null {
  const sentBatches = Array.isArray(item.openingBatches) ? item.openingBatches : null;
  const sentSerials = Array.isArray(item.openingSerials) ? item.openingSerials : null;
  if (!sentBatches && !sentSerials && item.itemIstType == null) return null;

  const batches = sentBatches && retainedBatches(sentBatches, counted);
  if (batches?.length)
    return { istType: IstType.BATCH, batches, serials: sentSerials && [], quantity: batchTotal(batches) };
  const serials = sentSerials && cleanSerials(sentSerials.map(serialText));
  const istType = serials?.length ? IstType.SERIAL : toNum(item.itemIstType);
  return { istType, batches, serials, quantity: serials?.length ?? 0 };
}
