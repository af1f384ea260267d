import type { ContextClick, DesktopWindow, MenuItem } from '@desktop/types';
import { getDesktop } from '@main/desktop';
import { RELAUNCH_ARGUMENT } from '@main/services/auto-launch';
import { flushPendingWritesWithin } from '@main/services/pending-writes';

const separator: MenuItem = { separator: true };

async function restart(): Promise<void> {
  await flushPendingWritesWithin(2000);
  getDesktop().relaunch([RELAUNCH_ARGUMENT]);
  await getDesktop().exit();
}

function editingEntries({ editable, selectedText }: ContextClick): MenuItem[] {
  if (editable)
    return [
      { role: 'undo' },
      { role: 'redo' },
      separator,
      { role: 'cut' },
      { role: 'copy' },
      { role: 'paste' },
      { role: 'selectAll' },
      separator,
    ];
  return selectedText ? [{ role: 'copy' }, separator] : [];
}

/** The page's right-click menu, for what was clicked. */
export const buildContextMenuTemplate = (click: ContextClick, window: DesktopWindow): MenuItem[] => [
  ...editingEntries(click),
  { label: 'Refresh', click: () => void window.reload() },
  { label: 'Inspect element', click: () => window.openInspector(click) },
  { label: 'Restart', click: () => void restart() },
];

export function registerContextMenu(window: DesktopWindow): void {
  window.on('contextMenu', (click) => window.popupMenu(buildContextMenuTemplate(click, window), click));
}
