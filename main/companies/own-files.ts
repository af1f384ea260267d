import { chmodSync, constants, copyFileSync, cpSync, existsSync, mkdirSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { hasUserDataDirSwitch } from '@main/app-folders';
import { makeFolder } from '@main/support/files';

const COPY_MARKER = 'copied-from-Borvik-folder.json';

/**
 * Makes the folder of the companies, their backups and the log, which nobody but its owner may look into. One that was
 * named for this start and is there already may be shared on purpose, and stays as it is.
 */
export function makeOwnFolder(dataDir: string, isNamed = hasUserDataDirSwitch()): void {
  if (!existsSync(dataDir)) mkdirSync(dataDir, { recursive: true, mode: 0o700 });
  else if (!isNamed) chmodSync(dataDir, 0o700);
}

/** What earlier releases of this program kept in the previous generation's folder. */
const MODERN_OWNED_FILES = [
  'prefs.json',
  'app-lock.json',
  'local-storage.json',
  'window-state.json',
  'applicationLogs.log',
];
const MODERN_OWNED_DIRS = ['AutoBackups', 'backups', 'BusinessNames/backups', 'TransactionImages'];

/**
 * Copies the program's own files out of the previous generation's folder, once for an installation and never over a file
 * that is there already. Answers what it copied, or nothing when the copy was made before.
 */
export function copyModernOwnedFilesOnce(
  legacyDir: string | undefined,
  dataDir: string,
  now = Date.now,
): string[] | null {
  const marker = join(dataDir, COPY_MARKER);
  if (existsSync(marker)) return null;
  makeFolder(dataDir);
  const copied = legacyDir ? copyOwnFiles(legacyDir, dataDir) : [];
  const record = { from: legacyDir ?? null, at: new Date(now()).toISOString(), copied };
  writeFileSync(marker, JSON.stringify(record, null, 2));
  return copied;
}

function copyOwnFiles(from: string, to: string): string[] {
  const copied: string[] = [];
  const attempt = (name: string, copy: () => boolean) => {
    try {
      if (copy()) copied.push(name);
    } catch {
      // A file that cannot be copied does not stop the others.
    }
  };
  for (const name of MODERN_OWNED_FILES) {
    attempt(name, () => {
      if (!statSync(join(from, name)).isFile() || existsSync(join(to, name))) return false;
      copyFileSync(join(from, name), join(to, name), constants.COPYFILE_EXCL);
      return true;
    });
  }
  for (const name of MODERN_OWNED_DIRS) {
    attempt(name, () => {
      if (!statSync(join(from, name)).isDirectory()) return false;
      makeFolder(dirname(join(to, name)));
      // Without a filter some versions of Node end at once on Windows when a path holds a letter such as "é".
      cpSync(join(from, name), join(to, name), { recursive: true, force: false, filter: () => true });
      return true;
    });
  }
  return copied;
}
