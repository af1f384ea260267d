/*
 * Starts the built core in processes of its own and checks what surrounds a start: a hidden one, a
 * second one, missing packages, browsers that cannot be used, and the message a user gets when
 * nothing opens. Tests that need a running program get it from Program.start and dispose of it
 * themselves, while complaint forks the core directly and answers its calls until it exits.
 * Environment variables stubbed for a start are restored as soon as it has succeeded or failed.
 */
import { fork, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { cpSync, existsSync, mkdirSync, readFileSync, renameSync, symlinkSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { findBrowsers } from '@desktop/browser/find.mjs';
import type { OutwardCall } from '@desktop/headless';
import { DataSource } from '@main/db/data-source';
import { expect, test, vi } from 'vitest';
import { core, newDataFolder, Program } from './program';

test('started at login the program has no window until it is started again; that start ends by itself', async () => {
  const userData = newDataFolder();
  const createTray = vi.fn();
  // Not awaited: the promise is fulfilled only once the second start has brought up a window, so
  // waiting here would never end.
  const starting = Program.start({ userData, args: ['--hidden'], answers: { createTray } });
  // The tray comes last, after any window.
  await expect.poll(() => createTray).toHaveBeenCalled();
  expect(existsSync(join(userData, 'browser', 'window'))).toBe(false);

  // Returns when the second process has ended. One that stayed open would hold up the test here.
  const again = spawnSync(process.execPath, [core, '--headless', `--user-data-dir=${userData}`]);
  expect(again.status).toBe(0);
  const program = await starting;
  expect(await program.page.title()).toContain('Borvik');
  await program.dispose();
});

test('nothing is built or installed under a running program', async () => {
  const program = await Program.start();
  const script = "import('./scripts/project.mjs').then(({ stopWhileInUse }) => stopWhileInUse())";
  // The first step up only removes the file name, so from /p/a/b/core.js the path leads to /p,
  // where the script's relative import is found.
  const question = spawnSync(process.execPath, ['-e', script], { cwd: join(core, '../../..'), encoding: 'utf8' });
  // Disposed of before the check, so that a failure leaves no program running.
  await program.dispose();
  expect(question).toMatchObject({ status: 1, stderr: expect.stringContaining('Borvik is running') });
});

test('without internet, a start that needs new packages keeps the old ones and opens the program as it was', () => {
  const [project, folder] = [join(core, '../../..'), newDataFolder()];
  for (const name of ['scripts', 'desktop/browser'])
    cpSync(join(project, name), join(folder, name), { recursive: true });
  for (const name of ['build/renderer', 'build/main', 'node_modules'])
    mkdirSync(join(folder, name), { recursive: true });
  // The real database package and what it needs are linked, not copied. On Windows a junction can
  // be made without special rights.
  for (const name of ['better-sqlite3', 'bindings', 'file-uri-to-path'])
    symlinkSync(join(project, 'node_modules', name), join(folder, 'node_modules', name), 'junction');
  // The manifest asks for cents, which is not in node_modules, so the start has a reason to fetch
  // packages.
  const wanted = { version: '1.0.0', dependencies: { cents: '2.0.0' } };
  const packages = { '': wanted, 'node_modules/cents': { version: '2.0.0' } };
  const files = {
    'package.json': JSON.stringify({ ...wanted, type: 'module' }),
    'package-lock.json': JSON.stringify({ lockfileVersion: 3, packages }),
    'build/renderer/index.html': '',
    'build/bridge.js': '',
    'build/main/index.js': "console.log('The shop is open.')",
  };
  for (const [name, text] of Object.entries(files)) writeFileSync(join(folder, name), text);

  // Nothing is expected to answer at this registry, and without retries the attempt fails quickly.
  const offline = { npm_config_registry: 'http://127.0.0.1:9', npm_config_fetch_retries: '0' };
  const env = { ...process.env, DISPLAY: ':0', ...offline };
  const start = () => spawnSync(process.execPath, ['scripts/start.mjs'], { cwd: folder, env, encoding: 'utf8' });
  expect(start().stdout).toContain('The shop is open.');
  // Cut short by a power failure.
  renameSync(join(folder, 'node_modules'), join(folder, 'node_modules.tmp'));
  // The old packages now lie under node_modules.tmp, while node_modules holds nothing but an empty
  // cents, as if an exchange had stopped halfway.
  mkdirSync(join(folder, 'node_modules/cents'), { recursive: true });
  expect(start().stdout).toContain('The shop is open.');
});

/** Stands in for a browser under such a policy: it says so, and stays. */
function forbiddenBrowser(folder = newDataFolder()): string {
  // With exec, sleep takes the place of the shell, so ending this one process leaves no child
  // behind.
  const script = '#!/bin/sh\necho "DevTools remote debugging is disallowed by the system admin." >&2\nexec sleep 60\n';
  writeFileSync(join(folder, 'chromium'), script, { mode: 0o755 });
  return join(folder, 'chromium');
}

test.runIf(process.platform === 'linux')('a browser that may not be driven gives way to the next one', async () => {
  const folder = newDataFolder();
  forbiddenBrowser(folder);
  // Passes its arguments on to a real browser, which is looked up before PATH is changed and so
  // cannot be one of these two scripts.
  writeFileSync(join(folder, 'google-chrome'), `#!/bin/sh\nexec '${findBrowsers()[0]}' "$@"\n`, { mode: 0o755 });
  vi.stubEnv('BORVIK_BROWSER', '');
  // The folder stands first, so its two scripts are found before installed browsers of the same
  // names.
  vi.stubEnv('PATH', folder + delimiter + process.env.PATH);
  const program = await Program.start().finally(vi.unstubAllEnvs);
  await program.page.waitForSelector('nav');
  await program.dispose();
});

test.runIf(process.platform === 'linux')(
  'the window fills on a computer whose settings know only English letters',
  async () => {
    vi.stubEnv('LC_ALL', 'C');
    // The accent in the folder's name is a letter that the C locale does not cover.
    const program = await Program.start({ userData: join(newDataFolder(), 'Café') }).finally(vi.unstubAllEnvs);
    await program.page.waitForSelector('nav');
    await program.dispose();
  },
);

test('the window is started before the core or any library is loaded', () => {
  // The source map names the files that were bundled into the core, which shows what is loaded
  // along with it.
  const { sources } = JSON.parse(readFileSync(`${core}.map`, 'utf8')) as { sources: string[] };
  expect(sources.filter((source) => /node_modules|main\/(ipc|migrations|repositories)\//.test(source))).toEqual([]);
  // Takes the names out of import lines at the start of a line. Calls of import() do not match, so
  // what is loaded later is not counted.
  const imported = readFileSync(core, 'utf8').match(/(?<=^import .*")[^"]+(?=";$)/gm)!;
  expect(imported.filter((name) => !name.startsWith('node:'))).toEqual(['better-sqlite3']);
});

/** Starts a program that cannot open, and answers what it tells the user. */
async function complaint(userData: string, env: NodeJS.ProcessEnv = {}): Promise<unknown> {
  const program = fork(core, ['--headless', `--user-data-dir=${userData}`], {
    env: { ...process.env, ...env },
    silent: true,
  });
  const told: unknown[] = [];
  program.on('message', ({ id, name, args }: OutwardCall) => {
    if (name === 'showError') told.push(args[1]);
    // Every call is answered by its id, so that the program does not wait for a reply and can go
    // on to its end.
    program.send({ id });
  });
  // Exit code 1 and no signal: the program ended by itself and reported a failure.
  expect(await once(program, 'exit')).toEqual([1, null]);
  expect(told).toHaveLength(1);
  return told[0];
}

test('the user is told why nothing opens', async () => {
  const noBrowser = await complaint(newDataFolder(), { BORVIK_BROWSER: '/none' });
  expect(noBrowser).toContain('BORVIK_BROWSER names a program that is not there: /none');
  // A file stands where a folder is needed, so the data folder below it cannot be made.
  const file = join(newDataFolder(), 'file');
  writeFileSync(file, '');
  expect(await complaint(join(file, 'data'))).toContain('ENOTDIR');
});

// The stand-in for the browser is a shell script.
test.skipIf(process.platform === 'win32')('the user is told of a policy that forbids the window', async () => {
  const forbidden = await complaint(newDataFolder(), { BORVIK_BROWSER: forbiddenBrowser() });
  expect(forbidden).toContain('disallowed by the system admin');
});

test('the company of the very first start has a firm; a file that has none is left as it is', async () => {
  let program = await Program.start();
  const { userData } = program;
  expect(await program.request('FIRM_GET_ALL')).toMatchObject([{ firmId: 1, firmName: 'My Company' }]);
  await program.stop();

  const company = new DataSource(join(userData, 'borvik.sqlite'));
  // Done while the program is stopped. The next start finds a company that exists but has no firm.
  company.run('DELETE FROM kb_firms');
  company.destroy();
  program = await Program.start({ userData });
  // Still empty: the first firm comes with a new company, not with any start that finds none.
  expect(await program.request('FIRM_GET_ALL')).toEqual([]);
  await program.dispose();
});
