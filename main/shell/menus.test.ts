/*
 * Checks the application menu and the right-click menu by their entries, with a fake desktop and
 * fake windows in place of real ones. A case builds a menu, reads back what was handed over, and
 * flattens it to one string of names. Clicks are checked through the notices they push, which a
 * mock collects in one list for the whole run. That list is not emptied between tests, so
 * comparing it whole works only while no earlier test has clicked an entry.
 */
import type { MenuItem } from '@desktop/types';
import { getAppLock } from '@main/access/app-lock';
import { fakeWindow, startFakeDesktop } from '@main/testing/fake-desktop';
import { expect, test, vi } from 'vitest';
import { buildContextMenuTemplate } from './context-menu';
import { buildAppMenu, popupAppMenu } from './menus';

/**
 * Vitest moves the mock below above the imports, so the list it fills has to be hoisted too.
 */
const notices = vi.hoisted(() => [] as unknown[][]);
vi.mock('@main/support/push-notice', () => ({
  pushNotice: (_window: unknown, ...notice: unknown[]) => notices.push(notice),
}));

const names = (items: MenuItem[] = []) => items.map(({ label, role }) => label ?? role ?? '-').join(' | ');

/**
 * The menu bar flag, not the platform name, decides between the two layouts; the menu is read from
 * the last call on the fresh desktop.
 */
function menu(platform: NodeJS.Platform, type?: string | number): MenuItem[] {
  const desktop = startFakeDesktop({ platform, hasMenuBar: platform === 'darwin' });
  buildAppMenu(fakeWindow(), type);
  return desktop.setApplicationMenu.mock.lastCall![0];
}

// 'DEFAULT_MENU' is the name of the constant, not its value 'default', so it counts as unknown and
// gives the help menu, as 2 and undefined do.
test.each([
  ['linux', 'default', 'Company | Help | Shortcuts | Reload | Edit'],
  ['win32', 3, 'Company | Help | Shortcuts | Reload | Edit'],
  ['linux', 'login', 'Manage Companies | Help | Edit'],
  ['linux', 1, 'Manage Companies | Help | Edit'],
  ['linux', 2, 'Help | Edit'],
  ['linux', undefined, 'Help | Edit'],
  ['linux', 'DEFAULT_MENU', 'Help | Edit'],
  ['darwin', 'default', 'Borvik Dazero | Company | View | Edit | Window | Help'],
  ['darwin', 'login', 'Borvik Dazero | Company | Edit | Window | Help'],
  ['darwin', 'help', 'Borvik Dazero | Edit | Window | Help'],
] as const)('the menu on %s of kind %s', (platform, type, expected) => {
  expect(names(menu(platform, type))).toBe(expected);
});

test('only an open company offers the settings of macOS, and hiding leaves Cmd+H free', () => {
  const application = menu('darwin', 'default')[0]!.submenu!;
  expect(application.find(({ id }) => id === 'preferences')).toMatchObject({ enabled: true, accelerator: 'Cmd+,' });
  expect(application.find(({ id }) => id === 'hide')?.accelerator).toBeUndefined();
  expect(menu('darwin', 'login')[0]!.submenu!.find(({ id }) => id === 'preferences')?.enabled).toBe(false);
});

test('entries tell the window what to open', () => {
  const [company, help, shortcuts, reload] = menu('linux', 'default');
  // The order of these clicks is the order of the notices expected below.
  for (const entry of [...company!.submenu!, shortcuts!, reload!]) entry.click?.();
  expect(notices).toEqual([
    ['changeURL', 'SwitchCompany.html'],
    ['ShowUpdateComapnyName'],
    ['menuAction', { action: 'shortcuts' }],
    ['changeURL', 'Index.html'],
  ]);
  expect(names(help!.submenu)).toMatch(/^Version : \d+\.\d+\.\d+ \| - \| Contact support \| - \| About Borvik Dazero$/);
});

test('the menu opens inside the window', async () => {
  menu('linux', 'help');
  const window = fakeWindow();
  // Both values lie outside the page: -5 is raised to 0, and 9000.6 is cut to the fake window's
  // height of 660.
  await popupAppMenu(window, -5, 9000.6);
  expect(names(window.popupMenu.mock.lastCall![0])).toBe('Help | Edit');
  expect(window.popupMenu.mock.lastCall![1]).toEqual({ x: 0, y: 660 });

  // With a menu bar the call returns early, so the count stays at the one popup from before.
  startFakeDesktop({ hasMenuBar: true });
  await popupAppMenu(window, 1, 1);
  expect(window.popupMenu).toHaveBeenCalledOnce();
});

test.each([
  [{ editable: true, selectedText: 'a' }, 'undo | redo | - | cut | copy | paste | selectAll | - | '],
  [{ editable: false, selectedText: 'a' }, 'copy | - | '],
  [{ editable: false, selectedText: '' }, ''],
])('a right-click offers what fits: %j', (clicked, first) => {
  const items = buildContextMenuTemplate({ x: 1, y: 2, ...clicked }, fakeWindow());
  expect(names(items)).toBe(`${first}Refresh | Inspect element | Restart`);
});

test('a right-click on the lock screen leads to nothing below it', () => {
  vi.spyOn(getAppLock(), 'isLocked').mockReturnValue(true);
  const offered = (editable: boolean) =>
    names(buildContextMenuTemplate({ x: 1, y: 2, editable, selectedText: 'a' }, fakeWindow()));
  // Editing a field, such as the one for the pass code, still works while locked; Refresh, Inspect
  // element and Restart are gone.
  expect(offered(true)).toBe('undo | redo | - | cut | copy | paste | selectAll');
  expect(offered(false)).toBe('');
});
