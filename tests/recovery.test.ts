/*
 * Starts the program on data folders whose company is out of reach, moved, gone or damaged, and
 * goes through the questions that come before the main window until a company opens. Each test
 * first lays out the files with the program's own modules, then starts the program and uses
 * `answer` to get from one window to the next. `userData` is shared, so it has to be set before
 * `shopAt` or `pointer` is called. The company that `shopAt` made last is the one that the next
 * start looks for.
 */
import { spawnSync } from 'node:child_process';
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  truncateSync,
  writeFileSync,
} from 'node:fs';
import { join, normalize } from 'node:path';
import { registerCompany } from '@main/companies/company-list';
import { createFirstCompany } from '@main/companies/first-company';
import { writePointer } from '@main/company-file/company-folders';
import { toForwardSlashes } from '@main/support/files';
import { expect, test, vi } from 'vitest';
import { core, newDataFolder, Program } from './program';

let userData: string;
/**
 * Normalized to the system's separators, because it is compared with paths that `join` built.
 */
const pointer = () => normalize(readFileSync(join(userData, 'BusinessNames', 'currentDB.txt'), 'utf8'));

/** Lists a company and makes it the one that the next start opens. */
async function shopAt(name: string, path: string): Promise<string> {
  await createFirstCompany(path);
  registerCompany(userData, name, path);
  writePointer(userData, path);
  return path;
}

/** Answers the question, and waits for the window that comes next. */
async function answer(program: Program, button: string, next: 'window' | 'question'): Promise<void> {
  // Listens before the key is pressed, or the event could pass unseen and the wait never end. It
  // has to be the old page, which `attach` replaces.
  const closed = new Promise((resolve) => program.page.once('close', resolve));
  // By keyboard: on a busy computer a click in so new a window may not come through.
  const control = await program.page.waitForSelector(`::-p-aria([name="${button}"][role="button"])`);
  await control!.focus();
  // The window closes before the key is let go.
  await program.press('Enter').catch(() => undefined);
  // Two questions in a row use the same port file, so attaching any earlier could reach the old
  // window again.
  await closed;
  await program.attach(next);
}

/** A company on a drive that is still away. */
async function shopOnLateDrive() {
  userData = newDataFolder();
  const drive = join(userData, 'drive');
  const shop = await shopAt('Asha & Sons', join(drive, 'shop.vkf'));
  // Renaming the folder makes every path below it fail with ENOENT. The two functions undo each
  // other and have to be called in turn.
  const disconnect = () => renameSync(drive, `${drive}-away`);
  disconnect();
  return { shop, disconnect, connect: () => renameSync(`${drive}-away`, drive) };
}

test('a company whose drive comes late is asked for and opens then, and stays the one to open', async () => {
  const { shop, connect } = await shopOnLateDrive();
  let program = await Program.start({ userData, window: 'question' });
  const question = await program.text();
  // `text` gives JSON, in which the backslashes of a Windows path are doubled. The path is written
  // the same way, and the slice drops the quotes around it.
  for (const words of ['cannot find your company', 'Asha & Sons', JSON.stringify(shop).slice(1, -1)])
    expect(question).toContain(words);
  await answer(program, 'Open Another Company', 'question');
  await answer(program, 'Open', 'window');
  expect(await program.request('COMPANY_LIST')).toMatchObject({ activeName: 'My Company' });
  // Opening another company must leave the pointer alone, or the second start would not ask for
  // this one.
  expect(pointer()).toBe(shop);
  await program.stop();

  program = await Program.start({ userData, window: 'question' });
  // Only after the question is there, so that it is Retry that finds the file.
  connect();
  await answer(program, 'Retry', 'window');
  expect(await program.request('COMPANY_LIST')).toMatchObject({ activeName: 'Asha & Sons' });
  expect(pointer()).toBe(shop);
  await program.dispose();
});

test('started at login the program waits for the drive without a word; started again, it asks', async () => {
  const { connect, disconnect } = await shopOnLateDrive();
  const log = () => readFileSync(join(userData, 'applicationLogs.log'), 'utf8');
  const createTray = vi.fn();
  const hidden = { userData, args: ['--hidden'], answers: { createTray } };
  const startAgain = () => spawnSync(process.execPath, [core, '--headless', `--user-data-dir=${userData}`]);

  // Not awaited: `start` is done only when it has attached to a window, and a hidden program shows
  // none until it is started again.
  let starting = Program.start(hidden);
  // Shows that the program has looked for the file and missed it before the drive comes back.
  await expect.poll(log).toContain('ENOENT');
  connect();
  await expect.poll(() => createTray).toHaveBeenCalled();
  // The browser keeps its port file below this folder, so without the folder no window has been
  // opened yet.
  expect(existsSync(join(userData, 'browser'))).toBe(false);
  // Blocks the test until the second process has ended, so that one must quit by itself while the
  // first shows its window.
  startAgain();
  await (await starting).stop();

  disconnect();
  // Emptied, or the ENOENT of the first run would satisfy the next poll at once.
  writeFileSync(join(userData, 'applicationLogs.log'), '');
  starting = Program.start({ ...hidden, window: 'question' });
  await expect.poll(log).toContain('ENOENT');
  startAgain();
  const program = await starting;
  connect();
  await answer(program, 'Retry', 'window');
  expect(await program.request('COMPANY_LIST')).toMatchObject({ activeName: 'Asha & Sons' });
  await program.dispose();
});

test('a company whose file is gone opens from its backup, and is not looked for once another was chosen', async () => {
  userData = newDataFolder();
  const other = await shopAt('Second Shop', join(userData, 'second.vkf'));
  const shop = await shopAt('Asha & Sons', join(userData, 'asha.vkf'));
  const backups = join(userData, 'AutoBackups', 'asha');
  mkdirSync(backups, { recursive: true });
  // Moved, not copied, so the backup is all that is left of the company. Its folder is named after
  // the file, asha for asha.vkf, and the stamp 20260102-180501 is what the question shows as 2 Jan
  // 2026, 18:05.
  renameSync(shop, join(backups, 'auto-backup-20260102-180501.zip'));

  let program = await Program.start({ userData, window: 'question' });
  expect(await program.text()).toContain('2 Jan 2026, 18:05, automatic backup');
  await answer(program, 'Open Another Company', 'question');
  await answer(program, 'Open', 'window');
  await program.stop();
  // Here the choice moves the pointer, unlike in the test of the late drive. It therefore has to
  // be set back below, or the next start would open Second Shop without a question.
  expect(pointer()).toBe(other);

  writePointer(userData, shop);
  program = await Program.start({ userData, window: 'question' });
  await answer(program, 'Use a Backup', 'question');
  await answer(program, 'Open', 'window');
  expect(await program.request('COMPANY_LIST')).toMatchObject({
    activeName: 'Asha & Sons',
    activePath: toForwardSlashes(shop),
  });
  await program.dispose();
});

test('a company that moved with its folder, or to another one, is found by the user and stays found', async () => {
  // The last part does not exist yet, so that the whole data folder can be renamed to it. Both lie
  // in the temporary folder, as a rename cannot cross file systems.
  const moved = join(newDataFolder(), 'Borvik');
  userData = newDataFolder();
  await shopAt('Second Shop', join(userData, 'borvik.sqlite'));
  await shopAt('Asha & Sons', join(userData, 'BusinessNames', 'asha.vkf'));
  renameSync(userData, moved);
  userData = moved;
  const list = async (program: Program) =>
    ((await program.request('COMPANY_LIST')) as { companies: { name: string; path: string }[] }).companies.map(
      ({ name, path }) => [name, normalize(path)],
    );

  // No start has noted where the folder was.
  let program = await Program.start({ userData, window: 'question' });
  await answer(program, 'Open That File', 'window');
  const second = ['Second Shop', join(moved, 'borvik.sqlite')];
  // One answer corrects both paths, also that of the company which was not asked about.
  expect(await list(program)).toEqual([second, ['Asha & Sons', join(moved, 'BusinessNames', 'asha.vkf')]]);
  await program.stop();

  // Outside the data folder, so the new place does not follow from where that folder went; only
  // the answer to the file dialog tells it.
  const elsewhere = join(newDataFolder(), 'books.vkf');
  renameSync(join(moved, 'BusinessNames', 'asha.vkf'), elsewhere);
  program = await Program.start({ userData, window: 'question', answers: { chooseFile: () => elsewhere } });
  await answer(program, 'Find Its File', 'window');
  expect(await list(program)).toEqual([second, ['Asha & Sons', elsewhere]]);
  expect(pointer()).toBe(elsewhere);
  await program.dispose();
});

test('a damaged company opens from a backup that lies on a stick alone', async () => {
  userData = newDataFolder();
  const shop = await shopAt('Asha & Sons', join(userData, 'asha.vkf'));
  const backup = join(newDataFolder(), 'monday.sqlite');
  copyFileSync(shop, backup);
  // Copied before it is cut. The file has to be longer than 60,000 bytes, since a shorter one
  // would be filled up with zeros instead of losing its end.
  truncateSync(shop, 60_000);
  const program = await Program.start({ userData, window: 'question', answers: { chooseFile: () => backup } });
  await answer(program, 'Use a Backup', 'question');
  await answer(program, 'Open', 'window');
  expect(await program.request('COMPANY_LIST')).toMatchObject({ activeName: 'Asha & Sons' });
  await program.dispose();
});

test('from a damaged company a backup of it opens, and so does another company', async () => {
  userData = newDataFolder();
  await shopAt('Second Shop', join(userData, 'second.vkf'));
  const shop = await shopAt('Asha & Sons', join(userData, 'asha.vkf'));
  const backups = join(userData, 'AutoBackups', 'asha');
  mkdirSync(backups, { recursive: true });
  copyFileSync(shop, join(backups, 'auto-backup-20260102-180501.zip'));
  truncateSync(shop, 60_000);
  // Read after the cut, to be compared at the end with what the restore has set aside.
  const damaged = readFileSync(shop);

  let program = await Program.start({ userData, window: 'question' });
  expect(await program.text()).toContain('2 Jan 2026, 18:05, automatic backup');
  await answer(program, 'Open Another Company', 'question');
  await answer(program, 'Open', 'window');
  expect(await program.request('COMPANY_LIST')).toMatchObject({ activeName: 'Second Shop' });
  await program.stop();

  // Makes the damaged company the one to open again, whatever the first run left in the pointer.
  writePointer(userData, shop);
  program = await Program.start({ userData, window: 'question' });
  await answer(program, 'Use a Backup', 'question');
  await answer(program, 'Open', 'window');
  expect(await program.request('COMPANY_LIST')).toMatchObject({
    activeName: 'Asha & Sons',
    activePath: toForwardSlashes(shop),
  });
  const [kept] = readdirSync(join(userData, 'backups')).filter((name) => name.endsWith('.sqlite'));
  // Restoring must not cost the user the damaged file: it is kept byte for byte among the backups.
  expect(readFileSync(join(userData, 'backups', kept!)).equals(damaged)).toBe(true);
  await program.dispose();
});
