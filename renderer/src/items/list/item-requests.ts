import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, statusCodeFailure } from '@renderer/foundation/requests/failures';
import { texts } from '@renderer/texts/texts';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { itemIdOf } from '../item-rows';

export const itemDeleteFailure = (answer: unknown): string | null =>
  statusCodeFailure(answer, ErrorCode.ERROR_ITEM_DELETE_SUCCESS, ErrorCode.ERROR_ITEM_DELETE_FAILED);

/** Marks all of them or none, and says so; a refusal is raised. */
export async function markItems(items: readonly ItemListRow[], active: boolean): Promise<void> {
  accepted(await borvik.db.ITEMS_SET_ACTIVE({ itemIds: items.map(itemIdOf), isActive: active ? 1 : 0 }));
  showToast.success(texts.t(`items:bulk.${active ? 'markedActive' : 'markedInactive'}`, { count: items.length }));
}
