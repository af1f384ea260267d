import { setDataSource } from '@main/db/data-source';
import { setPendingWrites } from '@main/services/pending-writes';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { buildContextMenuTemplate } from './context-menu';
import { fakeWindow, startFakeDesktop } from './fake-desktop';
import { holdQuit } from './quit';
import { shellState } from './state';
import { createTray } from './tray';

const company = { destroy: vi.fn() };
let desktop: ReturnType<typeof startFakeDesktop>;

beforeEach(() => {
  vi.useFakeTimers();
  company.destroy.mockClear();
  setDataSource(company as never);
  desktop = startFakeDesktop();
});
afterEach(() => {
  vi.useRealTimers();
  setPendingWrites(undefined);
});

/** One value that takes so long to write. */
function pendingFor(ms: number) {
  let count = 1;
  const write = vi.fn(async () => {
    count = 0;
    await new Promise((resolve) => setTimeout(resolve, ms));
  });
  setPendingWrites({ count: () => count, write });
  return write;
}

test('with nothing pending a quit closes the company at once', () => {
  expect(holdQuit()).toBe(false);
  expect(company.destroy).toHaveBeenCalledOnce();
});

test.each([
  ['500 ms', 500, 500],
  ['longer than anyone waits', 5000, 2000],
])('every quit is held while pending values are written: %s', async (_, writing, waited) => {
  pendingFor(writing);
  expect(holdQuit()).toBe(true);
  await vi.advanceTimersByTimeAsync(waited - 1);
  expect(holdQuit()).toBe(true);
  expect(company.destroy).not.toHaveBeenCalled();
  expect(desktop.quit).not.toHaveBeenCalled();

  await vi.advanceTimersByTimeAsync(1);
  expect(desktop.quit).toHaveBeenCalledOnce();
  expect(holdQuit()).toBe(false);
  expect(company.destroy).toHaveBeenCalledOnce();
});

test('a restart writes what is pending and starts the program again', async () => {
  const write = pendingFor(10);
  buildContextMenuTemplate({ x: 0, y: 0, editable: false, selectedText: '' }, fakeWindow()).at(-1)!.click!();
  await vi.advanceTimersByTimeAsync(10);
  expect(write).toHaveBeenCalledOnce();
  expect(desktop.relaunch).toHaveBeenCalledWith(['--relaunch']);
  expect(desktop.exit).toHaveBeenCalledOnce();
});

test('the tray raises the window, and ends the program when there is none or its question says so', async () => {
  createTray();
  const tray = desktop.createTray.mock.lastCall![0];
  const window = fakeWindow();
  shellState.mainWindow = window;
  tray.click();
  await vi.advanceTimersByTimeAsync(1);
  expect(window.current.focused).toBe(true);

  desktop.ask.mockResolvedValueOnce({ button: 1, checkboxChecked: false });
  tray.menu[0]!.click!();
  await vi.advanceTimersByTimeAsync(1);
  expect(shellState.quitFromTray).toBe(false);

  desktop.ask.mockRejectedValueOnce(new Error('no box'));
  tray.menu[0]!.click!();
  await vi.advanceTimersByTimeAsync(1);
  expect(shellState.quitFromTray).toBe(true);
  shellState.mainWindow = undefined;
  tray.click();
  expect(desktop.quit).toHaveBeenCalledTimes(2);
});
