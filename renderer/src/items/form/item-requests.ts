/*
 * Reads one item for its form and sends the finished request back. The record itself is required,
 * while the opening stock's tracking and the pictures may fail and then arrive as null or as an
 * empty list with a reason. Failures of the record and of saving are thrown as errors whose
 * message is meant for the caller.
 */
import { borvik } from '@renderer/bridge';
import { readItemCodes } from '@renderer/foundation/input/scans/item-codes';
import { accepted, ipcErrorMessage, statusCodeFailure } from '@renderer/foundation/requests/failures';
import { readIfAllowed } from '@renderer/foundation/rights/access';
import { texts } from '@renderer/texts/texts';
import { todayYmd } from '@shared/format/days';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import type { ItemSaveRequest } from './item-payload';
import type { StoredItem } from './item-values';

/**
 * An answer without an item falls through to the same throw as a refusal; only the reason, empty
 * or not, chooses the text.
 */
async function readRecord(itemId: number) {
  let reason = '';
  try {
    const item = accepted(await borvik.db.ITEMS_GET_BY_ID(itemId));
    if (item) return item;
  } catch (error) {
    reason = ipcErrorMessage(error, '');
  }
  throw new Error(texts.t(reason ? 'items:form.loadRefused' : 'items:form.loadMissing', { reason }));
}

/** Raises when there is no such item. The form works without the opening batches or the pictures. */
export async function readStoredItem(itemId: number): Promise<StoredItem & { imagesError?: string }> {
  const item = await readRecord(itemId);
  // This read and that of the pictures both start before either is awaited, so they run side by
  // side. Each has its own catch, so neither can make the whole load fail.
  const opening = readIfAllowed('ITEM_STOCK', () => borvik.db.ITEM_TRACKING_OPENING_GET(itemId).then(accepted)).catch(
    (error) => console.error('Could not load the opening batches / serials', error),
  );
  const gallery = borvik.db
    .GET_ITEM_IMAGE_DATA(itemId)
    .then((answer) => ({ images: accepted(answer) }))
    .catch((error) => ({ images: [], imagesError: ipcErrorMessage(error, texts.t('items:form.imageLoadFailed')) }));
  return { item, opening: (await opening) ?? null, ...(await gallery), loadedOn: todayYmd() };
}

/** Raises the reason when the item was not saved. */
export async function sendItem({ item, batches, serials, images }: ItemSaveRequest): Promise<void> {
  // Only an update can delete pictures, so a new item passes on just the added ones.
  const answer = await (item.itemId
    ? borvik.db.ITEMS_UPDATE(item, batches, serials, images)
    : borvik.db.ITEMS_SAVE(item, batches, serials, images.add));
  const failure = statusCodeFailure(answer, ErrorCode.ERROR_ITEM_SAVE_SUCCESS, texts.t('items:form.saveFailed'));
  // The form looks this message up to find the field at fault, so adding words to it would break
  // that match.
  if (failure) throw new Error(failure);
  // Not awaited: the item is already saved, and the form need not wait for the codes to be read
  // again.
  void readItemCodes();
}
