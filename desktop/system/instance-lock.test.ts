import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, expect, it, vi } from 'vitest';
import { takeInstanceLock } from './instance-lock';

const folders: string[] = [];
const newFolder = () => {
  const folder = mkdtempSync(join(tmpdir(), 'borvik-lock-'));
  folders.push(folder);
  return folder;
};

const otherListeners = process.listeners('exit');
afterEach(() => {
  // A program gives its lock back as it ends; until then Windows does not delete the file.
  for (const end of process.listeners('exit')) if (!otherListeners.includes(end)) end(0);
  for (const folder of folders.splice(0)) rmSync(folder, { recursive: true, force: true });
});

it('refuses a second start and hands its arguments to the first', async () => {
  // Longer than a local socket's name may be.
  const folder = join(newFolder(), 'long'.repeat(30));
  const arrived = vi.fn();
  expect(await takeInstanceLock(folder, arrived)).toBe(true);

  const argv = process.argv;
  process.argv = ['node', 'borvik', '--campaign-id=ä b'];
  const second = takeInstanceLock(folder, () => undefined);
  expect(await second.finally(() => (process.argv = argv))).toBe(false);
  await expect.poll(() => arrived).toHaveBeenCalledExactlyOnceWith(['--campaign-id=ä b']);
});

/** Another process that holds the folder's lock and ends a moment after it was told so. */
async function startFirst(folder: string) {
  const script = `
    const { runnerImport } = await import('vite');
    const { module } = await runnerImport(${JSON.stringify(join(import.meta.dirname, 'instance-lock.ts'))});
    process.stdin.once('data', () => {
      module.stopListening();
      console.log('ending');
      setTimeout(() => process.exit(), 500);
    });
    console.log(await module.takeInstanceLock(${JSON.stringify(folder)}, () => undefined));
  `;
  const first = spawn(process.execPath, ['--input-type=module', '-e', script], { stdio: ['pipe', 'pipe', 'inherit'] });
  expect(String((await once(first.stdout, 'data'))[0])).toBe('true\n');
  return first;
}

it('lets the next start in after the program was killed', async () => {
  const folder = newFolder();
  const first = await startFirst(folder);
  expect(await takeInstanceLock(folder, () => undefined)).toBe(false);

  first.kill('SIGKILL');
  await once(first, 'exit');
  expect(await takeInstanceLock(folder, () => undefined)).toBe(true);
});

it('lets a start that comes while the program is ending open in its place', async () => {
  const folder = newFolder();
  const first = await startFirst(folder);
  first.stdin.write('end\n');
  await once(first.stdout, 'data');
  expect(await takeInstanceLock(folder, () => undefined)).toBe(true);
});
