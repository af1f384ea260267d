import { once } from 'node:events';
import {
  closeSync,
  createWriteStream,
  existsSync,
  fsyncSync,
  mkdirSync,
  openSync,
  readFileSync,
  realpathSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { basename, dirname, resolve } from 'node:path';
import { pipeline } from 'node:stream/promises';

export const toForwardSlashes = (path: string): string => path.replaceAll('\\', '/');

function canonicalPath(path: string): string {
  let found = resolve(path);
  try {
    found = realpathSync(found);
  } catch {
    // A path that does not exist cannot be a link.
  }
  const plain = toForwardSlashes(found);
  return process.platform === 'linux' ? plain : plain.toLowerCase();
}

/** True when both paths name the same file. */
export function samePath(left: string | null | undefined, right: string | null | undefined): boolean {
  return Boolean(left && right) && canonicalPath(left as string) === canonicalPath(right as string);
}

/** Windows refuses to make the top of a drive, also when it is there. */
export function makeFolder(folder: string): void {
  if (!existsSync(folder)) mkdirSync(folder, { recursive: true });
}

/** How long Windows may hold a file that a virus scanner, the search index or a synchronised folder is reading. */
const HELD_MS = 1000;
const PAUSE_MS = 20;

const isHeld = (error: unknown): boolean =>
  process.platform === 'win32' && ['EPERM', 'EACCES', 'EBUSY'].includes((error as NodeJS.ErrnoException).code ?? '');

/** Windows lets nobody replace, rename or delete a file that another program has open, and nobody read some of them. */
export class FileInUse extends Error {
  constructor(
    readonly path: string,
    cause: unknown,
  ) {
    super(`"${basename(path)}" is open in another program. Close it there and try again.`, { cause });
  }
}

/** Puts a file in another's place, or under another name in the same folder. */
export function renameFile(from: string, to: string): void {
  const deadline = Date.now() + HELD_MS;
  for (;;) {
    try {
      renameSync(from, to);
      return;
    } catch (error) {
      if (!isHeld(error)) throw error;
      if (Date.now() > deadline) throw new FileInUse(existsSync(to) ? to : from, error);
      // No other request may come between the steps of a replacement, so this waits without letting one in.
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, PAUSE_MS);
    }
  }
}

function flush(path: string, flags: 'r' | 'r+'): void {
  const handle = openSync(path, flags);
  try {
    fsyncSync(handle);
  } finally {
    closeSync(handle);
  }
}

/** Writes a stream to a file, which is closed afterwards also when that fails: Windows deletes no file that is open. */
export async function pipeToFile(source: NodeJS.ReadableStream | AsyncIterable<Buffer>, path: string): Promise<void> {
  const file = createWriteStream(path);
  try {
    await pipeline(source, file);
  } finally {
    if (!file.closed) await once(file, 'close');
  }
}

/** Puts a finished file in the place of another, so that a power cut leaves either the old or the new one. */
export function replaceFile(finished: string, target: string): void {
  flush(finished, 'r+');
  renameFile(finished, target);
  try {
    flush(dirname(target), 'r');
  } catch {
    // Some systems cannot flush a folder; their file systems journal renames themselves.
  }
}

/** A missing or damaged file counts as empty. */
export function readRecord(file: string): Record<string, unknown> {
  try {
    const stored: unknown = JSON.parse(readFileSync(file, 'utf8'));
    if (typeof stored === 'object' && stored && !Array.isArray(stored)) return stored as Record<string, unknown>;
  } catch {
    // The next change writes it anew.
  }
  return {};
}

/** Writes the whole content in place of the file; a failure leaves the file as it was. The mode says who may read it. */
export function writeFileAtomic(file: string, content: string | Uint8Array, mode?: number): void {
  makeFolder(dirname(file));
  const temporary = `${file}.${process.pid}.tmp`;
  try {
    writeFileSync(temporary, content, { mode });
    replaceFile(temporary, file);
  } catch (error) {
    rmSync(temporary, { force: true });
    throw error;
  }
}
