import type { ContextClick, DesktopWindow, MenuItem } from '@desktop/types';
import { getAppLock } from '@main/access/app-lock';
import { getDataSource } from '@main/db/data-source';
import { getDesktop } from '@main/desktop';
import { flushPendingWrites } from '@main/repositories/settings/pending-writes';
import { RELAUNCH_ARGUMENT } from '@main/services/auto-launch';
import { pushNotice } from '@main/support/push-notice';
import { editingEntries, separator } from './menus';
import { leavePage } from './unsaved-work';

async function restart(): Promise<void> {
  flushPendingWrites(getDataSource());
  getDesktop().relaunch([RELAUNCH_ARGUMENT]);
  await getDesktop().exit();
}

/** The right-click menu for what was clicked. While the program is locked it offers only text editing. */
export function buildContextMenuTemplate(click: ContextClick, window: DesktopWindow): MenuItem[] {
  if (getAppLock().isLocked()) return click.editable ? editingEntries : [];
  const editing = click.editable ? editingEntries : click.selectedText ? [{ role: 'copy' } as const] : [];
  return [
    ...editing,
    ...(editing.length > 0 ? [separator] : []),
    // The window reloads itself, once it has asked about unsaved changes.
    { label: 'Refresh', click: () => pushNotice(window, 'menuAction', { action: 'reload' }) },
    { label: 'Inspect element', click: () => window.openInspector(click) },
    { label: 'Restart', click: () => leavePage(window, () => void restart()) },
  ];
}

export function registerContextMenu(window: DesktopWindow): void {
  window.on('contextMenu', (click) => {
    const items = buildContextMenuTemplate(click, window);
    if (items.length > 0) window.popupMenu(items, click);
  });
}
