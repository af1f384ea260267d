import { getHistoryPosition } from '@renderer/foundation/page/history-position';
import { formShortcutFor } from './keys';

/** As with two clicks. */
const LONGEST_GAP_MS = 500;

let last: { id?: string; screen?: string; at: number } | undefined;

/** Whether a form's key is pressed twice on one screen, as by those who save everything twice. Must hear every key. */
export function isSecondPress(event: KeyboardEvent): boolean {
  if (['Shift', 'Control', 'Meta'].includes(event.key)) return false;
  const { keys, index } = getHistoryPosition();
  const press = { id: formShortcutFor(event), screen: keys[index], at: event.timeStamp };
  const isSecond =
    press.id !== undefined &&
    press.id === last?.id &&
    press.screen === last.screen &&
    press.at - last.at < LONGEST_GAP_MS;
  last = press;
  return isSecond;
}
