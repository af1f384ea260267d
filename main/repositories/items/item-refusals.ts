import type { FailureKind } from '@shared/ipc/answers';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { Refusal } from '../refusal';

export const ITEM_NOT_FOUND = 'Item not found.';

/** A write of an item is refused with a reason, and with the status text that the item form is answered. */
export const itemRefusal = (
  message: string,
  code: string = ErrorCode.ERROR_ITEM_SAVE_FAILED,
  kind: FailureKind = 'VALIDATION',
): Refusal => new Refusal(kind, message, { code });

export const itemNotFound = (): Refusal => itemRefusal(ITEM_NOT_FOUND, ErrorCode.ERROR_ITEM_SAVE_FAILED, 'NOT_FOUND');
