/*
 * Matches each key press in the window against the home key, the inspector key and the shared
 * shortcut table, in that order, and acts on the first that fits.
 */
import type { DesktopWindow, KeyPress } from '@desktop/types';
import { isPackaged } from '@main/app-folders';
import { pushNotice } from '@main/support/push-notice';
import { APP_SHORTCUTS, type ShortcutEntry } from '@shared/shortcuts';

/**
 * Control and Meta count as one modifier, so Cmd+key on a Mac finds an entry with ctrlKey set. The
 * other modifiers must match exactly.
 */
const findShortcut = ({ key, alt, shift, control, meta }: KeyPress): ShortcutEntry | undefined =>
  APP_SHORTCUTS.find(
    (entry) =>
      entry.keyValue.toUpperCase() === key.toUpperCase() &&
      entry.altKey === alt &&
      entry.shiftKey === shift &&
      entry.ctrlKey === (control || meta),
  );

/**
 * Ctrl+H works everywhere; Ctrl+Shift+- only in an unpackaged program, where '_' is accepted too
 * because Shift can change the reported key.
 */
const isHomeKey = ({ key, alt, shift, control, meta }: KeyPress): boolean =>
  (control || meta) && !alt && (shift ? !isPackaged() && ['-', '_'].includes(key) : key.toUpperCase() === 'H');

const isInspectorKey = ({ key, alt, shift, control, meta }: KeyPress): boolean =>
  !isPackaged() && (control || meta) && shift && !alt && key.toUpperCase() === 'O';

/** Tells the window which shortcut was pressed; the page gets the keys too. */
export function registerMainShortcuts(window: DesktopWindow): void {
  window.on('key', (press) => {
    const shortcut = findShortcut(press);
    if (isHomeKey(press)) pushNotice(window, 'changeURL', 'Index.html');
    else if (isInspectorKey(press)) window.openInspector();
    else if (shortcut) pushNotice(window, 'menuAction', { action: 'shortcut', arg: shortcut.label });
  });
}
