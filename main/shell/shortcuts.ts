import type { DesktopWindow, KeyPress } from '@desktop/types';
import { isPackaged } from '@main/app-folders';
import { pushNotice } from '@main/ipc/channel';
import { APP_SHORTCUTS, type ShortcutEntry } from '@shared/shortcuts';

export const findShortcut = ({ key, alt, shift, control, meta }: KeyPress): ShortcutEntry | undefined =>
  APP_SHORTCUTS.find(
    (entry) =>
      entry.keyValue.toUpperCase() === key.toUpperCase() &&
      entry.altKey === alt &&
      entry.shiftKey === shift &&
      entry.ctrlKey === (control || meta),
  );

function onKey(window: DesktopWindow, press: KeyPress): void {
  const key = press.key.toUpperCase();
  const control = press.control || press.meta;
  const goHome = () => pushNotice(window, 'changeURL', 'Index.html');

  if (control && !press.shift && !press.alt && key === 'H') return goHome();
  if (!isPackaged() && control && press.shift && !press.alt) {
    if (key === 'O') return window.openInspector();
    if (key === '-' || key === '_') return goHome();
  }
  const shortcut = findShortcut(press);
  if (shortcut) pushNotice(window, 'menuAction', { action: 'shortcut', arg: shortcut.label });
}

/** Tells the window which shortcut was pressed; the page gets the keys too. */
export function registerMainShortcuts(window: DesktopWindow): void {
  window.on('key', (press) => onKey(window, press));
}
