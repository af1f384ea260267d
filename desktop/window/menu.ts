import type { MenuItem, MenuRole } from '../types';
import { type ShownMenuItem, showMenu } from './in-page/menu';
import type { Page } from './page';

/** The editing entries: how they read, and the browser's command for each. */
const EDITING: Partial<Record<MenuRole, [label: string, command: string]>> = {
  undo: ['Undo', 'Undo'],
  redo: ['Redo', 'Redo'],
  cut: ['Cut', 'Cut'],
  copy: ['Copy', 'Copy'],
  paste: ['Paste', 'Paste'],
  selectAll: ['Select All', 'SelectAll'],
};

const shown = ({ label, role, separator, accelerator, enabled, submenu }: MenuItem): ShownMenuItem => ({
  label: label ?? (role && EDITING[role]?.[0]),
  separator,
  accelerator,
  enabled: enabled !== false,
  submenu: submenu?.map(shown),
});

/** Opens a menu in the page and carries out what the user chooses; `about` shows the program's about box. */
export async function popupMenu(
  page: Page,
  items: MenuItem[],
  at: { x: number; y: number },
  dark: boolean,
  about: () => void,
): Promise<void> {
  const path = await page.run(showMenu, items.map(shown), at, dark);
  const chosen = path?.reduce<MenuItem | undefined>((item, index) => item?.submenu?.[index], { submenu: items });
  const editing = chosen?.role && EDITING[chosen.role];
  if (editing) await page.edit(editing[1]);
  else if (chosen?.role === 'about') about();
  else chosen?.click?.();
}
