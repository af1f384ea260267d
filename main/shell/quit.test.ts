/*
 * Follows the ways in which the program ends: a plain quit, a restart from the right-click menu,
 * and the tray. Each test gets a new company as the current data source and a fake desktop that
 * records quit, exit and relaunch instead of carrying them out. Time is faked, so a click only
 * takes full effect once the test advances the clock, which also lets waiting promises settle. The
 * shell's state and the mark for unsaved work live in modules and outlast a test, so tests set
 * what they need and clear what would disturb others.
 */
import { type DataSource, setDataSource } from '@main/db/data-source';
import { recordPendingSettings } from '@main/repositories/settings/pending-writes';
import { getSettingByKey } from '@main/repositories/settings/settings-store';
import { newCompany } from '@main/testing/companies';
import { fakeWindow, startFakeDesktop } from '@main/testing/fake-desktop';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { buildContextMenuTemplate } from './context-menu';
import { prepareToQuit } from './quit';
import { shellState } from './state';
import { createTray } from './tray';
import { grantLeave, setPageHasUnsavedWork } from './unsaved-work';

let company: DataSource;
let desktop: ReturnType<typeof startFakeDesktop>;

beforeEach(() => {
  vi.useFakeTimers();
  company = newCompany();
  vi.spyOn(company, 'destroy');
  // prepareToQuit finds the company through the current data source, so the spied one has to be
  // set first.
  setDataSource(company);
  desktop = startFakeDesktop();
});
afterEach(() => vi.useRealTimers());

const typeValue = () =>
  recordPendingSettings([{ key: 'print_thank_you_note', value: 'Come again' }], () => ({ allowed: true }));

test('a quit writes what is pending, then closes the company', () => {
  typeValue();
  let storedAtClose: string | null = null;
  // Reads the setting at the very moment of closing. If the company were closed before the pending
  // values were written, 'Come again' would not be there yet.
  vi.mocked(company.destroy).mockImplementationOnce(() => {
    storedAtClose = getSettingByKey(company, 'print_thank_you_note');
  });
  prepareToQuit();
  expect(storedAtClose).toBe('Come again');
});

test('a restart writes what is pending and starts the program again', async () => {
  typeValue();
  // Restart is the last entry of the right-click menu, hence the index from the end.
  buildContextMenuTemplate({ x: 0, y: 0, editable: false, selectedText: '' }, fakeWindow()).at(-1)!.click!();
  await vi.advanceTimersByTimeAsync(10);
  expect(getSettingByKey(company, 'print_thank_you_note')).toBe('Come again');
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

  // Button 1 is No, so the flag has to be down again afterwards; left up, it would let a later
  // close skip its question.
  desktop.ask.mockResolvedValueOnce({ button: 1, checkboxChecked: false });
  tray.menu[0]!.click!();
  await vi.advanceTimersByTimeAsync(1);
  expect(shellState.quitFromTray).toBe(false);

  // A question that cannot be shown counts as a yes, so that Exit still works.
  desktop.ask.mockRejectedValueOnce(new Error('no box'));
  tray.menu[0]!.click!();
  await vi.advanceTimersByTimeAsync(1);
  expect(shellState.quitFromTray).toBe(true);
  shellState.mainWindow = undefined;
  tray.click();
  await vi.advanceTimersByTimeAsync(1);
  // One quit comes from the Exit whose box failed, the other from the click without a window.
  expect(desktop.quit).toHaveBeenCalledTimes(2);
});

test("the tray's Exit shows the window with unsaved work, and waits for its user's answer", async () => {
  createTray();
  const window = fakeWindow();
  shellState.mainWindow = window;
  setPageHasUnsavedWork(true);
  desktop.ask.mockResolvedValueOnce({ button: 0, checkboxChecked: false });
  desktop.createTray.mock.lastCall![0].menu[0]!.click!();
  await vi.advanceTimersByTimeAsync(1);
  expect(window.current.focused).toBe(true);
  // The yes to the quit question is not enough: the page has not yet let go of its unsaved work.
  expect(desktop.quit).not.toHaveBeenCalled();
  // Stands in for the page's answer that it may be left.
  grantLeave();
  await vi.advanceTimersByTimeAsync(1);
  expect(desktop.quit).toHaveBeenCalledOnce();
  // The mark outlasts the test, so it is taken back for whatever runs next.
  setPageHasUnsavedWork(false);
});
