import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { createReadStream, existsSync, readdirSync, rmSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { APP_NAME } from '@main/app-folders';
import { getAppVersion } from '@main/app-version';
import { DISK_FULL } from '@main/support/disk-full';
import { errorText } from '@main/support/error-text';
import { makeFolder, pipeToFile, samePath } from '@main/support/files';
import { type PlacedFile, placeFile } from '@main/support/saved-files';
import { WRITE_PROTECTED } from '@main/support/write-protected';
import { DAY_MS } from '@shared/format/days';
import type { BackupResult } from '@shared/ipc/operations/backup';
import { ZipFile } from 'yazl';
import { getDatabasePath } from './open-company';
import { cleanupSnapshot, createVerifiedSqliteBackup } from './safe-copy';
import { inTurnWithBackups } from './staging';

export const METADATA_ENTRY = 'backup-metadata.json';
export const NOT_OVER_COMPANY = 'A backup cannot take the place of a company file.';
const NO_ROOM =
  'There is not enough room for the backup in this place. Free some space there, or choose another drive.';
const NO_RIGHT = 'Borvik may not write to this place. Choose another folder or drive.';
const NO_DRIVE =
  'A drive does not answer, so there is no backup. Connect the drives of the company and of the backup, or choose another place, and try again.';
const DAMAGED =
  'The company file is damaged, so there is no new backup. Close Borvik and start it again: it then offers your older backups.';
const DATABASE_ENTRY = 'borvik.sqlite';
const UNFINISHED = /\.snapshot\.tmp\.(sqlite|zip)/;

/** Why a copy of the company was not written, in words that help its owner where there are any. */
export function whyNotWritten(error: unknown): string {
  const text = errorText(error);
  if (DISK_FULL.test(text)) return NO_ROOM;
  // SQLite says no more of a file that it may not make.
  if (WRITE_PROTECTED.test(text) || /unable to open database file/.test(text)) return NO_RIGHT;
  if (/malformed|not a database/.test(text)) return DAMAGED;
  return /disk I\/O error|\b(ENOENT|ENODEV|ENXIO|ENOTCONN|EIO)\b/.test(text) ? NO_DRIVE : text;
}

/** Written into every archive; a restore reads the checksum, the rest is for people. */
export interface BackupMetadata {
  version: string;
  createdAt: string;
  dbVersion: number;
  appName: string;
  databaseSha256: string;
  /** The company that it was made from; older releases did not write it. */
  companyFile: string;
}

/** Another program may back up to the same place, such as a shared folder. */
const unfinishedFile = (outputPath: string, ending: 'sqlite' | 'zip'): string =>
  `${outputPath}.${randomBytes(4).toString('hex')}.snapshot.tmp.${ending}`;

/** A program killed during a backup has left its unfinished files, each as large as the company. */
function discardAbandonedFiles(folder: string): void {
  for (const name of readdirSync(folder).filter((name) => UNFINISHED.test(name))) {
    const path = join(folder, name);
    // Another computer may finish its own backup here meanwhile.
    const file = statSync(path, { throwIfNoEntry: false });
    if (file && Date.now() - file.mtimeMs > DAY_MS) cleanupSnapshot(path);
  }
}

/** Writes the archive beside its place first, so that a failed backup never costs the good one of that name. */
async function writeArchive(outputPath: string, metadata: BackupMetadata, snapshot: string): Promise<PlacedFile> {
  const archive = new ZipFile();
  const unfinished = unfinishedFile(outputPath, 'zip');
  const database = createReadStream(snapshot);
  try {
    await new Promise<void>((resolve, reject) => {
      archive.on('error', reject);
      database.on('error', reject);
      archive.addBuffer(Buffer.from(JSON.stringify(metadata, null, 2)), METADATA_ENTRY);
      archive.addReadStream(database, DATABASE_ENTRY, { size: statSync(snapshot).size });
      archive.end();
      pipeToFile(archive.outputStream, unfinished).then(resolve, reject);
    });
    return placeFile(unfinished, outputPath);
  } finally {
    // A deleted file that is still being read goes on filling the drive.
    if (!database.destroy().closed) await once(database, 'close');
    rmSync(unfinished, { force: true });
  }
}

async function backUp(outputPath: string): Promise<BackupResult> {
  const databasePath = getDatabasePath();
  if (!existsSync(databasePath)) return { success: false, message: `Database file not found at ${databasePath}` };
  if (samePath(outputPath, databasePath)) {
    return { success: false, message: NOT_OVER_COMPANY };
  }
  const snapshot = unfinishedFile(outputPath, 'sqlite');
  try {
    makeFolder(dirname(outputPath));
    discardAbandonedFiles(dirname(outputPath));
    const copy = await createVerifiedSqliteBackup(databasePath, snapshot).catch((error) => {
      throw new Error(`Failed to create a verified database snapshot: ${errorText(error)}`);
    });
    const metadata: BackupMetadata = {
      version: getAppVersion(),
      createdAt: new Date().toISOString(),
      dbVersion: copy.verification.userVersion,
      appName: APP_NAME,
      databaseSha256: copy.sha256,
      companyFile: databasePath,
    };
    const { place } = await writeArchive(outputPath, metadata, snapshot).catch((error) => {
      throw new Error(`Failed to write backup zip: ${errorText(error)}`);
    });
    return { success: true, message: `Backup created successfully at ${place}` };
  } catch (error) {
    return { success: false, message: whyNotWritten(error) || 'Failed to create backup' };
  } finally {
    cleanupSnapshot(snapshot);
  }
}

/** Backs the open company up into one archive, while it stays in use. */
export const createBackupArchive = (outputPath: string): Promise<BackupResult> =>
  inTurnWithBackups(() => backUp(outputPath));
