import { press, settleOpenList } from '@renderer/foundation/input/beside';
import { countSaves } from '@renderer/foundation/page/leave-guards';
import { leaveFieldFor } from '@renderer/foundation/page/left-field';
import { isNameBegun, isTextEntry, takesNames } from '@renderer/foundation/page/text-entry';
import { onceAlone } from '@renderer/foundation/scans/hear-keys';
import { afterScans, isScanWaiting } from '@renderer/foundation/scans/scan-places';
import { flushSync } from 'react-dom';
import { reloadApp } from '../history';
import type { ShortcutTarget } from './bindings';
import { findShortcutButton, isOverlayOpen, isShortcutTaken, topDialog } from './controls';
import { formShortcutFor, resolveAppShortcut } from './keys';
import { useAvailability, useRunShortcut } from './run-shortcut';
import { isSecondPress } from './second-press';
import { awaitForm, isAnswer, isTypedBlindly } from './typed-ahead';
import { useWindowKeys } from './window-keys';

const SHORTCUTS_PAGE: ShortcutTarget = { kind: 'route', route: '/shortcuts' };

const consume = (event: KeyboardEvent) => {
  event.preventDefault();
  event.stopPropagation();
};

/** The keys that open screens, and those that press a button of the open form or dialog. */
export function useAppShortcuts(): void {
  const available = useAvailability();
  const run = useRunShortcut();

  useWindowKeys((event) => {
    const isSecond = isSecondPress(event);
    if (isTypedBlindly(event)) return consume(event);
    if (event.repeat) return;
    if (isAnswer(event)) awaitForm();
    const isTyping = isTextEntry() || takesNames(event.target) || isNameBegun(event.target);
    const target = event.key === 'F12' ? SHORTCUTS_PAGE : resolveAppShortcut(event, available, isTyping);
    if (target) {
      consume(event);
      if (event.shiftKey) return onceAlone(() => run(target));
      if (event.altKey && target.kind === 'route') awaitForm();
      return run(target);
    }
    const id = formShortcutFor(event);
    if (!id || id === 'CTRL_W') return;
    // What follows a second press is typed for the form that the first one brings.
    if (id === 'CTRL_N' && !isSecond && (isScanWaiting() || findShortcutButton(id))) awaitForm();
    const press = () => pressFormButton(event, id, isSecond);
    if (afterScans(press)) consume(event);
    else press();
  }, true);

  // Escape and Ctrl+W first belong to whatever is open over the form.
  useWindowKeys((event) => {
    if (event.repeat || event.defaultPrevented || formShortcutFor(event) !== 'CTRL_W') return;
    if (isOverlayOpen() || document.activeElement?.ariaExpanded === 'true') return;
    const button = findShortcutButton('CTRL_W');
    if (!button) return;
    event.preventDefault();
    button.click();
  });
}

/** The control that a form's key has pressed last, second presses aside, and how many forms had been saved by then. */
let pressed: HTMLElement | undefined;
let savesBefore = 0;

function pressFormButton(event: KeyboardEvent, id: string, isSecond: boolean): void {
  const button = findShortcutButton(id);
  if (!isSecond) [pressed, savesBefore] = [button, countSaves()];
  if (button) {
    consume(event);
    // The first press has saved, or closed a dialog or a tab, and what comes to light may be half done.
    const isOther = button !== pressed || countSaves() !== savesBefore;
    if (pressed && isOther && button.matches('[data-saves]')) return;
    settleOpenList();
    if (id === 'CTRL_T' || id.endsWith('TAB')) closeNote();
    if (!id.endsWith('TAB')) leaveFieldFor(button);
    button.click();
  } else if (id === 'CTRL_R' && !topDialog() && !isShortcutTaken(id) && !isTextEntry()) {
    consume(event);
    reloadApp();
  }
}

/** A note, a menu or a calendar that stayed open would take what is typed for the next tab. */
function closeNote(): void {
  const focused = document.activeElement as HTMLElement | null;
  if (focused?.closest('.MuiPopover-root, .MuiPickerPopper-root')) flushSync(() => press(focused, 'Escape'));
}
