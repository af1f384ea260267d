import { fakeWindow, ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { beforeEach, expect, test, vi } from 'vitest';
import { watchCrashes, watchUnresponsive } from './crash-dialogs';
import { restoreAndFocusMainWindow } from './main-window';
import { showRecoveryDialog } from './recovery-dialog';
import { shellState } from './state';

ownDataFolder();
let desktop: ReturnType<typeof startFakeDesktop>;
beforeEach(() => {
  desktop = startFakeDesktop();
});
const answer = (button: number) => desktop.ask.mockResolvedValueOnce({ button, checkboxChecked: false });
const failure = {
  category: 'locked' as const,
  message: 'The file is locked.',
  dbPath: '/data/shop.db',
  backupPath: '/data/shop.db.pre_upgrade_bak',
};

test.each([
  [true, ['Retry', 'Open Backup Folder', 'Open Another Company', 'Quit']],
  [false, ['Retry', 'Open Another Company', 'Quit']],
])('a company file that does not open: with a copy from before an upgrade %s', async (backupExists, buttons) => {
  const choices = { Retry: 'retry', Quit: 'quit', ...(backupExists && { 'Open Backup Folder': 'open-backup' }) };
  for (const [label, choice] of Object.entries(choices)) {
    answer(buttons.indexOf(label));
    expect(await showRecoveryDialog({ ...failure, backupExists })).toBe(choice);
  }
  const question = desktop.ask.mock.lastCall![0];
  expect(question).toMatchObject({ buttons, defaultButton: 0, cancelButton: buttons.length - 1 });
  expect(question.detail).toMatch(/^The file is locked\.\n\nDatabase file: \/data\/shop\.db/);
  expect(question.detail!.includes(failure.backupPath)).toBe(backupExists);
});

test('a question before the window comes up anew when the user starts the program again', async () => {
  shellState.mainWindow = undefined;
  desktop.ask.mockImplementationOnce(async (_question, _over, settled) => {
    void restoreAndFocusMainWindow();
    expect(settled!.aborted).toBe(true);
    return { button: 2, checkboxChecked: false };
  });
  expect(await showRecoveryDialog({ ...failure, backupExists: false })).toBe('retry');
  expect(desktop.ask).toHaveBeenCalledTimes(2);
});

test('a crashed or stuck window is loaded anew when the user wants it', async () => {
  const window = fakeWindow();
  shellState.mainWindow = window;
  watchCrashes(window);
  watchUnresponsive(window);

  window.emit('crashed', { reason: 'clean-exit', exitCode: 0 });
  expect(desktop.ask).not.toHaveBeenCalled();

  answer(0);
  window.emit('crashed', { reason: 'oom', exitCode: 5 });
  await vi.waitFor(() => expect(window.reload).toHaveBeenCalledOnce());
  answer(1);
  window.emit('unresponsive');
  await vi.waitFor(() => expect(window.reload).toHaveBeenCalledTimes(2));
  answer(1);
  window.emit('crashed', { reason: 'killed', exitCode: 9 });
  await vi.waitFor(() => expect(desktop.quit).toHaveBeenCalledOnce());
});

test('the question about a crashed window goes away when the page is back, and ends nothing', async () => {
  const window = fakeWindow();
  shellState.mainWindow = window;
  watchCrashes(window);
  desktop.ask.mockImplementationOnce(async (_question, _over, settled) => {
    window.emit('load');
    expect(settled!.aborted).toBe(true);
    return { button: 1, checkboxChecked: false };
  });
  window.emit('crashed', { reason: 'oom', exitCode: 5 });
  await vi.waitFor(() => expect(window.focus).toHaveBeenCalledOnce());
  await new Promise((resolve) => setTimeout(resolve, 5));
  expect(desktop.quit).not.toHaveBeenCalled();
});

test('the question about a stuck window is settled once the window answers again', async () => {
  const window = fakeWindow();
  watchUnresponsive(window);
  for (const times of [1, 2]) {
    window.emit('unresponsive');
    expect(desktop.ask).toHaveBeenCalledTimes(times);
    const settled = desktop.ask.mock.lastCall![2]!;
    expect(settled.aborted).toBe(false);
    window.emit('responsive');
    expect(settled.aborted).toBe(true);
  }
  expect(window.reload).not.toHaveBeenCalled();
});
