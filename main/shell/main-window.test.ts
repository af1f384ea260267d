import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { inTurnWithBackups } from '@main/company-file/staging';
import { localStorageBridge } from '@main/services/local-storage';
import { fakeWindow, ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { beforeEach, expect, test, vi } from 'vitest';
import { createWindow, restoreAndFocusMainWindow, showAtStart } from './main-window';
import { openPaymentReminderWindow } from './reminder-notices';
import { getMainWindow, shellState } from './state';
import { setPageHasUnsavedWork } from './unsaved-work';

const notices = vi.hoisted(() => [] as unknown[][]);
vi.mock('@main/support/push-notice', () => ({
  pushNotice: (_window: unknown, ...notice: unknown[]) => notices.push(notice),
}));

const folder = ownDataFolder();
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));

async function openWindow(saved: object = { isMaximized: false }) {
  writeFileSync(join(folder, 'window-state.json'), JSON.stringify(saved));
  const desktop = startFakeDesktop();
  await createWindow({ script: '', receive: vi.fn() });
  return { desktop, window: desktop.windows()[0]! };
}

beforeEach(() => {
  notices.length = 0;
  process.argv = process.argv.filter((argument) => !/^--(hidden|relaunch|referral|campaign)/.test(argument));
  Object.assign(shellState, { mainWindow: undefined, quitFromTray: false, eventsLaunchedOnScreenFocus: false });
  for (const key of Object.keys(localStorageBridge.getAll())) localStorageBridge.removeValue(key);
});

test('a normal start shows the window as it was left and tells it once', async () => {
  const { window } = await openWindow({
    x: 100,
    y: 60,
    width: 1000,
    height: 700,
    isMaximized: true,
    colorMode: 'dark',
  });
  expect(window.options).toMatchObject({
    bounds: { x: 100, y: 60, width: 1000, height: 700 },
    minWidth: 640,
    backgroundColor: '#0f1117',
    titleBar: { height: 40, color: '#1a1d24', symbolColor: '#94a3b8' },
  });
  await showAtStart();
  expect(window.current).toMatchObject({ maximized: true, visible: true });

  window.emit('load');
  window.emit('load');
  await restoreAndFocusMainWindow();
  expect(notices).toEqual([['launchEventsOnScreenFocus', false]]);
});

test('a window that does not open is not passed over in silence', async () => {
  const { desktop, window } = await openWindow();
  window.show.mockRejectedValue(new Error('no display'));
  await restoreAndFocusMainWindow();
  expect(desktop.showError).toHaveBeenCalledExactlyOnceWith('Borvik', expect.stringContaining('no display'));
  expect(desktop.exit).not.toHaveBeenCalled();
  await showAtStart();
  expect(desktop.showError).toHaveBeenCalledTimes(2);
  expect(desktop.exit).toHaveBeenCalledWith(1);
});

test('a start at login stays hidden until the window is raised', async () => {
  process.argv.push('--hidden');
  const { window } = await openWindow();
  await showAtStart();
  window.emit('load');
  await settle();
  expect(window.current.visible).toBe(false);

  await restoreAndFocusMainWindow();
  await restoreAndFocusMainWindow();
  expect(window.current).toMatchObject({ maximized: true, visible: true, focused: true });
  expect(notices).toEqual([['launchEventsOnScreenFocus', true]]);
  expect(window.show).toHaveBeenCalledOnce();
});

test('closing the window asks first; "No" keeps it, "Yes" quits and remembers whether to ask again', async () => {
  const { desktop, window } = await openWindow();
  desktop.ask.mockResolvedValueOnce({ button: 1, checkboxChecked: true });
  expect(window.askToClose()).toBe(true);
  expect(window.askToClose()).toBe(true);
  await settle();
  expect(desktop.ask).toHaveBeenCalledOnce();
  expect(desktop.quit).not.toHaveBeenCalled();
  expect(getMainWindow()).toBe(window);

  desktop.ask.mockResolvedValueOnce({ button: 0, checkboxChecked: true });
  window.askToClose();
  await settle();
  expect(localStorageBridge.getValue('confirmBeforeQuit')).toBe('false');
  expect(desktop.quit).toHaveBeenCalledOnce();
  expect(window.askToClose()).toBe(false);
});

test.each([
  ['the user wants no question', () => localStorageBridge.setValue('confirmBeforeQuit', 'false'), 0],
  ['the quit comes from the tray', () => Object.assign(shellState, { quitFromTray: true }), 0],
  ['the question cannot be shown', () => undefined, 1],
])('closing the window quits at once when %s', async (_, prepare, questions) => {
  const { desktop, window } = await openWindow();
  desktop.ask.mockRejectedValue(new Error('no box'));
  prepare();
  window.askToClose();
  await settle();
  expect(desktop.ask).toHaveBeenCalledTimes(questions);
  expect(desktop.quit).toHaveBeenCalledOnce();
});

test('closing the window during a backup asks whether to wait for it', async () => {
  const { desktop, window } = await openWindow();
  localStorageBridge.setValue('confirmBeforeQuit', 'false');
  let finishBackup = () => {};
  void inTurnWithBackups(() => new Promise<void>((finish) => (finishBackup = finish)));
  for (const [button, quits] of [
    [0, 0],
    [1, 1],
  ] as const) {
    desktop.ask.mockClear().mockResolvedValueOnce({ button, checkboxChecked: false });
    window.askToClose();
    await vi.waitFor(() => expect(desktop.ask).toHaveBeenCalledOnce());
    await settle();
    expect(desktop.quit).toHaveBeenCalledTimes(quits);
  }
  finishBackup();
});

test('unsaved work does not keep a crashed page open', async () => {
  const { desktop, window } = await openWindow();
  localStorageBridge.setValue('confirmBeforeQuit', 'false');
  setPageHasUnsavedWork(true);
  window.emit('crashed', { reason: 'clean-exit', exitCode: 0 });
  window.askToClose();
  await settle();
  expect(desktop.quit).toHaveBeenCalledOnce();
});

test('full screen, side buttons and shortcuts reach the page', async () => {
  const { window } = await openWindow();
  const press = (key: string, held = {}) =>
    window.emit('key', { key, alt: false, shift: false, control: false, meta: false, ...held });
  window.emit('fullScreen', true);
  window.current.fullScreen = true;
  window.emit('load');
  await settle();
  window.emit('command', 'browser-backward');
  press('h', { control: true });
  press('H', { shift: true });
  press('s', { meta: true });
  press('Tab', { control: true, shift: true });
  press('s');
  press('O', { control: true, shift: true });
  expect(notices).toEqual([
    ['menuAction', { action: 'windowFullScreen', arg: true }],
    ['menuAction', { action: 'windowFullScreen', arg: true }],
    ['menuAction', { action: 'navigateBack' }],
    ['changeURL', 'Index.html'],
    ['menuAction', { action: 'shortcut', arg: 'Home' }],
    ['menuAction', { action: 'shortcut', arg: 'Save' }],
    ['menuAction', { action: 'shortcut', arg: 'Open Previous Tab' }],
  ]);
  expect(window.openInspector).not.toHaveBeenCalled();
});

test('install arguments are stored at the first page load, and never over a stored value', async () => {
  process.argv.push('--referral-code=AB12', '--referral-code=other', '--campaign-id=');
  const { window } = await openWindow();
  window.emit('load');
  expect(localStorageBridge.getAll()).toEqual({ referral_code: 'AB12' });
  localStorageBridge.removeValue('referral_code');
  window.emit('load');
  expect(localStorageBridge.getAll()).toEqual({});
});

test('a program restarted by the user shows itself, also when its first start was at login', async () => {
  process.argv.push('--hidden', '--relaunch');
  const { window } = await openWindow();
  await showAtStart();
  expect(window.current.visible).toBe(true);
});

test('a reminder brings the hidden window up', async () => {
  await openPaymentReminderWindow();
  const window = fakeWindow();
  shellState.mainWindow = window;
  await openPaymentReminderWindow(7);
  expect(window.current).toMatchObject({ visible: true, maximized: true, focused: true });
  expect(notices).toEqual([['openPaymentReminderWindow', { partyId: 7, wasHidden: true }]]);
});
