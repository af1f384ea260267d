import { type SpawnOptions, spawn } from 'node:child_process';
import { resolve as absolute, dirname } from 'node:path';
import { pathToFileURL } from 'node:url';
import { service } from './linux/session-bus';
import { run, runPowerShell } from './run';

const LINKS = ['http:', 'https:', 'mailto:', 'tel:'];

/** Starts the program that the system has for a link or file. */
async function open(target: string): Promise<void> {
  if (process.platform === 'win32') {
    await runPowerShell('[void][Diagnostics.Process]::Start($env:BORVIK_TARGET)', { BORVIK_TARGET: target });
  } else {
    await start(process.platform === 'darwin' ? 'open' : 'xdg-open', [target]);
  }
}

/** Where no browser is set, the opener tries one after the other, which takes seconds before it gives up. */
const GIVES_UP_WITHIN_MS = 10_000;

/** An opener that has not failed by then counts as a success: it may run as long as the program it started. */
function start(opener: string, args: string[]): Promise<void> {
  return new Promise((resolve, reject) => {
    const child = spawn(opener, args, { detached: true, stdio: 'ignore' });
    child.unref();
    const found = setTimeout(resolve, GIVES_UP_WITHIN_MS);
    child.once('error', reject);
    child.once('exit', (code) => {
      clearTimeout(found);
      if (code === 0) resolve();
      else reject(new Error('The system has no program that opens it.'));
    });
  });
}

export async function openExternal(url: string): Promise<void> {
  const link = new URL(url);
  if (!LINKS.includes(link.protocol)) throw new Error(`No link to hand to the system: ${link.protocol}`);
  await open(link.href);
}

export const openPath = (path: string): Promise<void> => open(absolute(path));

export async function showInFolder(path: string): Promise<void> {
  const file = absolute(path);
  if (process.platform === 'darwin') await run('open', ['-R', file]);
  // The explorer wants the quotes around the path alone.
  else if (process.platform === 'win32')
    await startDetached('explorer.exe', [`/select,"${file}"`], { windowsVerbatimArguments: true });
  else {
    const manager = service('org.freedesktop.FileManager1', '/org/freedesktop/FileManager1');
    await manager.then((it) => it.ShowItems([pathToFileURL(file).href], '')).catch(() => open(dirname(file)));
  }
}

export function startDetached(command: string, args: string[], options: SpawnOptions = {}): Promise<void> {
  return new Promise((resolve, reject) => {
    const child = spawn(command, args, { ...options, detached: true, stdio: 'ignore' });
    child.once('error', reject);
    child.once('spawn', () => {
      child.unref();
      resolve();
    });
  });
}
