/*
 * Runs one task per process on a data folder. `prepare` fills it with two companies of different
 * size and a zip of the smaller one; `close`, `import` and `backup` open the company, send word
 * that they begin, and then do the work that may be cut short. `look` opens the company again and
 * boils its rows, and those of its backups, down to hashes, so that another process can compare
 * whole books as short strings.
 */
import { createHash } from 'node:crypto';
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { userDataDir } from '@main/app-folders';
import { listAutoBackups } from '@main/company-file/auto-backup-files';
import { createBackupArchive } from '@main/company-file/backup-archive';
import { createCloseBookBackup, listCloseBookBackups } from '@main/company-file/close-book-backups';
import { extractVerifiedBackupDatabase } from '@main/company-file/extract-backup';
import { getDatabasePath, initDataSource } from '@main/company-file/open-company';
import { DataSource, getRequiredDataSource } from '@main/db/data-source';
import { importDatabase } from '@main/ipc/backup/bring-in';
import { writeSettings } from '@main/repositories/settings/settings-store';
import { runAutoBackupIfDue } from '@main/services/auto-backup';
import { AUTO_BACKUP_KEYS, readAutoBackup } from '@main/services/backup-status';
import { closeBook } from '@main/services/close-book';
import { makeBigCompany } from '../../bench/big-company';
import { begins, runTask } from './task';

/* A part of the program that can be killed while it closes the book, imports another company or backs up by itself. */

const CLOSING_DAY = '2023-12-31';
const BOOKS = [
  'transactions',
  'lineitems',
  'txn_links',
  'closed_link_txn_table',
  'item_adjustments',
  'cash_adjustments',
];

const at = (name: string) => join(userDataDir(), name);

/** One text for all the rows of the books, but for the times at which they were written. */
function fingerprint(path: string): string {
  const db = new DataSource(path);
  const rows = [...BOOKS, 'names', 'items'].map((table) => db.all(`SELECT * FROM kb_${table}`));
  // The checks are part of the text, so a damaged file gets another hash than a whole one, even if
  // its rows can still be read.
  const checks = [db.all('PRAGMA integrity_check'), db.all('PRAGMA foreign_key_check')];
  db.destroy();
  // `JSON.stringify` calls this for fields at any depth. Putting 0 for the times lets two runs of
  // the same work give the same hash; the pattern is not anchored, so a prefix before
  // `date_created` does no harm.
  const text = JSON.stringify([rows, checks], (field, value) => (/date_(created|modified)/.test(field) ? 0 : value));
  return createHash('sha256').update(text).digest('hex');
}

async function fingerprintOfBackup({ path }: { path: string }): Promise<string> {
  // One file name serves for all copies, so they must be unpacked and read one after another;
  // `look` awaits each before the next.
  await extractVerifiedBackupDatabase(path, at('unpacked.sqlite'));
  return fingerprint(at('unpacked.sqlite'));
}

const inCompany = (work: () => Promise<unknown>) => async () => {
  await initDataSource();
  // Sent once the company is open, so that neither the measured time nor the kill falls into the
  // opening.
  await begins();
  return work();
};

await runTask({
  async prepare() {
    mkdirSync(userDataDir(), { recursive: true });
    await makeBigCompany(at('other.sqlite'), { parties: 50, items: 50, documents: 3000, lines: 6000 });
    await initDataSource(at('other.sqlite'));
    await createBackupArchive(at('other.zip'));
    await makeBigCompany(at('borvik.sqlite'), { parties: 100, items: 100, documents: 5000, lines: 12_000 });
    writeSettings(await initDataSource(at('borvik.sqlite')), [{ key: AUTO_BACKUP_KEYS.enabled, value: '1' }]);
  },
  close: inCompany(() =>
    closeBook(CLOSING_DAY, { backup: () => createCloseBookBackup(getDatabasePath(), CLOSING_DAY) }),
  ),
  import: inCompany(() => importDatabase(at('other.zip'))),
  backup: inCompany(() => runAutoBackupIfDue()),
  /** Starts as the user would after the crash, and tells what is there. */
  async look() {
    await initDataSource();
    const copies = [];
    for (const copy of [...listCloseBookBackups(getDatabasePath()), ...(await listAutoBackups(getDatabasePath()))]) {
      copies.push(await fingerprintOfBackup(copy));
    }
    const isBackupNoted = readAutoBackup(getRequiredDataSource()).lastAt !== null;
    return { books: fingerprint(getDatabasePath()), copies, isBackupNoted };
  },
});
