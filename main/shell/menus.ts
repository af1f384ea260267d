/*
 * Builds the application's menu in one of two layouts: a full bar where the desktop has one, or a
 * shorter list that opens inside the page. The kind of screen decides which entries appear, and
 * most clicks only push a notice to the window, which does the rest. The last menu built is kept
 * in the module, so buildAppMenu has to run before popupAppMenu has anything to show. It also has
 * to run again when the window or the kind of screen changes, because the entries hold on to the
 * window they were built for.
 */
import type { DesktopWindow, MenuItem } from '@desktop/types';
import { APP_NAME } from '@main/app-folders';
import { getAppVersion } from '@main/app-version';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { pushNotice } from '@main/support/push-notice';
import { MenuType } from '@shared/ipc/menu-type';
import { whatsAppChatUrl } from '@shared/messaging-links';
import { SUPPORT_PHONE, SUPPORT_WHATSAPP } from './support';

/** A kind may also be given as a number from 1 to 3. Anything unknown means the help menu. */
function menuKind(type: string | number | undefined): MenuType {
  // The number 2 needs no case of its own: it falls through to the help menu together with
  // undefined and unknown values.
  if (type === MenuType.DEFAULT_MENU || type === 3) return MenuType.DEFAULT_MENU;
  if (type === MenuType.LOGIN_MENU || type === 1) return MenuType.LOGIN_MENU;
  return MenuType.HELP_MENU;
}

export const separator: MenuItem = { separator: true };

/**
 * The Edit menu holds this very array, so a change made to it in place shows up there too.
 */
export const editingEntries: MenuItem[] = [
  { role: 'undo' },
  { role: 'redo' },
  separator,
  { role: 'cut' },
  { role: 'copy' },
  { role: 'paste' },
  { role: 'selectAll' },
];

const editMenu: MenuItem = { label: 'Edit', submenu: editingEntries };

const windowMenu: MenuItem = {
  label: 'Window',
  submenu: [{ role: 'minimize' }, { role: 'zoom' }, { role: 'fullScreen' }, separator, { role: 'front' }],
};

const about: MenuItem = { label: `About ${APP_NAME}`, role: 'about' };

/**
 * Nobody waits for the promise of a click, so a failure is caught and logged here; otherwise it
 * would become an unhandled rejection.
 */
const openSupportChat = () =>
  getDesktop()
    .openExternal(whatsAppChatUrl(SUPPORT_WHATSAPP))
    .catch((error) => logger.error(error));

/**
 * On macOS the About entry stands in the application's own menu, so it is left out here together
 * with its separator.
 */
const helpMenu = (mac: boolean): MenuItem => ({
  label: 'Help',
  submenu: [
    { label: `Version : ${getAppVersion()}` },
    separator,
    {
      id: 'contact-support',
      label: 'Contact support',
      submenu: [
        { id: 'support-phone', label: `Phone: ${SUPPORT_PHONE}` },
        { id: 'support-whatsapp', label: `WhatsApp: ${SUPPORT_WHATSAPP}`, click: openSupportChat },
      ],
    },
    ...(mac ? [] : [separator, about]),
  ],
});

/** Entries act on nothing themselves: they tell the window, which opens the screen. */
function windowEntries(window: DesktopWindow) {
  return {
    // A function, because the same screen is called 'Manage Companies' at login and 'Change
    // Company' once a company is open.
    changeCompany: (label: string): MenuItem => ({
      label,
      click: () => pushNotice(window, 'changeURL', 'SwitchCompany.html'),
    }),
    renameCompany: { label: 'Rename Company Name', click: () => pushNotice(window, 'ShowUpdateComapnyName') },
    shortcuts: {
      id: 'shortcuts',
      label: 'Shortcuts',
      click: () => pushNotice(window, 'menuAction', { action: 'shortcuts' }),
    },
    reload: { id: 'reload', label: 'Reload', click: () => pushNotice(window, 'changeURL', 'Index.html') },
    settings: { label: 'Settings…', click: () => pushNotice(window, 'menuAction', { action: 'settings' }) },
  };
}

/**
 * Shortcuts and Reload stand at the top level here and act on a click, whereas macMenu puts them
 * under View. Settings has no entry in this layout.
 */
function pageMenu(window: DesktopWindow, kind: MenuType): MenuItem[] {
  const { changeCompany, renameCompany, shortcuts, reload } = windowEntries(window);
  const help = helpMenu(false);
  if (kind === MenuType.LOGIN_MENU) return [changeCompany('Manage Companies'), help, editMenu];
  if (kind === MenuType.HELP_MENU) return [help, editMenu];
  const company = { label: 'Company', submenu: [changeCompany('Change Company'), renameCompany] };
  return [company, help, shortcuts, reload, editMenu];
}

function macMenu(window: DesktopWindow, kind: MenuType): MenuItem[] {
  const { changeCompany, renameCompany, shortcuts, reload, settings } = windowEntries(window);
  // macOS takes the first menu of the bar as the application's own, so this one has to stay in
  // front.
  const application: MenuItem = {
    label: APP_NAME,
    submenu: [
      about,
      separator,
      { ...settings, id: 'preferences', accelerator: 'Cmd+,', enabled: kind === MenuType.DEFAULT_MENU },
      separator,
      { role: 'services' },
      separator,
      // Without a key of its own, so that Cmd+H leads home.
      { id: 'hide', label: `Hide ${APP_NAME}`, role: 'hide' },
      { role: 'hideOthers' },
      { role: 'showAll' },
      separator,
      { label: `Quit ${APP_NAME}`, role: 'quit' },
    ],
  };
  // The record must have a list for each MenuType, so a new kind does not compile until its menus
  // are given. For login the bar becomes application, Company, Edit, Window, Help; for help the
  // middle part is empty and Company drops out.
  const byKind: Record<MenuType, MenuItem[]> = {
    default: [
      { label: 'Company', submenu: [changeCompany('Change Company'), renameCompany] },
      { label: 'View', submenu: [shortcuts, reload] },
    ],
    login: [{ label: 'Company', submenu: [changeCompany('Manage Companies')] }],
    help: [],
  };
  return [application, ...byKind[kind], editMenu, windowMenu, helpMenu(true)];
}

/**
 * Empty until the first build; popupAppMenu shows whatever was built last, for whichever window.
 */
let applicationMenu: MenuItem[] = [];

/** Builds the application's menu for the screens that the window shows now. */
export function buildAppMenu(window: DesktopWindow, type?: string | number): void {
  const build = getDesktop().hasMenuBar ? macMenu : pageMenu;
  applicationMenu = build(window, menuKind(type));
  getDesktop().setApplicationMenu(applicationMenu);
}

/** Opens the application's menu at a point of the page, unless the system shows it in a bar. */
export async function popupAppMenu(window: DesktopWindow, x: number, y: number): Promise<void> {
  if (getDesktop().hasMenuBar) return;
  const { width, height } = await window.contentSize();
  // Keeps the point inside the page and makes it whole: with a height of 660, 9000.6 becomes 660,
  // -5 becomes 0 and 12.4 becomes 12.
  const within = (value: number, most: number) => Math.round(Math.max(0, Math.min(value, most)));
  window.popupMenu(applicationMenu, { x: within(x, width), y: within(y, height) });
}
