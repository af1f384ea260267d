import { getHistoryPosition, type HistoryPosition } from '@renderer/foundation/page/history-position';
import { isSaveUnseen } from '@renderer/foundation/page/leave-guards';
import { formShortcutFor } from './keys';

/** As with two clicks. */
const LONGEST_GAP_MS = 500;

let last: { id?: string; place: HistoryPosition; address: string; at: number } | undefined;

/**
 * Whether a form's key is pressed twice in one place, as by those who save everything twice, or once more because a slow
 * computer shows late that it has saved. Must hear every key.
 */
export function isSecondPress(event: KeyboardEvent): boolean {
  if (['Shift', 'Control', 'Meta'].includes(event.key)) return false;
  // Each step through the history makes a new one, also a step back to the same screen.
  const place = getHistoryPosition();
  const press = { id: formShortcutFor(event), place, address: location.hash, at: event.timeStamp };
  const isSecond =
    press.id !== undefined &&
    press.id === last?.id &&
    press.place === last.place &&
    press.address === last.address &&
    (press.at - last.at < LONGEST_GAP_MS || isSaveUnseen(press.at));
  last = press;
  return isSecond;
}
