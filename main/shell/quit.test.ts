import { type DataSource, setDataSource } from '@main/db/data-source';
import { setSettingsChangeEffect } from '@main/repositories/settings/setting-changes';
import { getSettingByKey } from '@main/repositories/settings/settings-store';
import { recordPendingSettings } from '@main/services/pending-writes';
import { newCompany } from '@main/testing/companies';
import { fakeWindow, startFakeDesktop } from '@main/testing/fake-desktop';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { buildContextMenuTemplate } from './context-menu';
import { holdQuit } from './quit';
import { shellState } from './state';
import { createTray } from './tray';

let company: DataSource;
let desktop: ReturnType<typeof startFakeDesktop>;

beforeEach(() => {
  vi.useFakeTimers();
  company = newCompany();
  vi.spyOn(company, 'destroy');
  setDataSource(company);
  desktop = startFakeDesktop();
});
afterEach(() => vi.useRealTimers());

/** A typed value whose writing takes so long. */
function typeValue(ms: number): void {
  recordPendingSettings([{ key: 'print_thank_you_note', value: 'Come again' }]);
  setSettingsChangeEffect('slow', () => new Promise((resolve) => setTimeout(resolve, ms)));
}

test('with nothing pending a quit closes the company at once', () => {
  expect(holdQuit()).toBe(false);
  expect(company.destroy).toHaveBeenCalledOnce();
});

test.each([
  ['500 ms', 500, 500],
  ['longer than anyone waits', 5000, 2000],
])('every quit is held while pending values are written: %s', async (_, writing, waited) => {
  typeValue(writing);
  expect(holdQuit()).toBe(true);
  await vi.advanceTimersByTimeAsync(waited - 1);
  expect(holdQuit()).toBe(true);
  expect(company.destroy).not.toHaveBeenCalled();
  expect(desktop.quit).not.toHaveBeenCalled();

  await vi.advanceTimersByTimeAsync(1);
  expect(desktop.quit).toHaveBeenCalledOnce();
  expect(getSettingByKey('print_thank_you_note')).toBe('Come again');
  expect(holdQuit()).toBe(false);
  expect(company.destroy).toHaveBeenCalledOnce();
});

test('a restart writes what is pending and starts the program again', async () => {
  typeValue(10);
  buildContextMenuTemplate({ x: 0, y: 0, editable: false, selectedText: '' }, fakeWindow()).at(-1)!.click!();
  await vi.advanceTimersByTimeAsync(10);
  expect(getSettingByKey('print_thank_you_note')).toBe('Come again');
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
