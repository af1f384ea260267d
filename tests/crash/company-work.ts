/*
 * Prepares a data folder and does work on whole companies in it that can be cut short: restoring,
 * upgrading, backing up and switching. In `restore` and `backup` a timer keeps adding rows
 * meanwhile, so the work meets a database in use. `look` then starts once more and counts parties
 * by the first word of their names, which tells a company's own rows from those added later; it
 * also reports the backup, the second company and any staging files left behind.
 */
import { existsSync, mkdirSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Desktop } from '@desktop/types';
import { userDataDir } from '@main/app-folders';
import { registerCompany } from '@main/companies/company-list';
import { openCompany, validateCompanyFile } from '@main/companies/open-listed-company';
import { registerOpenCompany } from '@main/companies/register-open-company';
import { createBackupArchive } from '@main/company-file/backup-archive';
import { businessNamesDir } from '@main/company-file/company-folders';
import { extractVerifiedBackupDatabase } from '@main/company-file/extract-backup';
import { getActiveDatabasePath, initDataSource } from '@main/company-file/open-company';
import { restoreBackupArchive } from '@main/company-file/restore';
import { DataSource, getRequiredDataSource } from '@main/db/data-source';
import { setDesktop } from '@main/desktop';
import { begins, runTask } from './task';

/*
 * A part of the program that can be killed: does the work named by its last argument in the data folder it is given.
 * There are two companies, "first" with 3,000 parties and "second" with 5,000; a backup of the second lies beside them.
 */

const OLD_VERSION = 57;
const backup = () => join(userDataDir(), 'backups', 'monday.zip');
const secondCompany = () => join(businessNamesDir(userDataDir()), 'second.vkf');

function addParties(ds: DataSource, kind: string, count: number): void {
  // One transaction for the whole batch: a kill leaves all its rows or none, so an odd number of
  // added rows would show a torn write.
  ds.transaction(() => {
    for (let i = 0; i < count; i++) {
      ds.run(
        'INSERT INTO kb_names (full_name, address) VALUES (?, ?)',
        `${kind} ${i} ${Math.random()}`,
        'x'.repeat(200),
      );
    }
  });
}

/** Makes an up-to-date file look like one that an older release has left. */
function rewind(path: string): void {
  const ds = new DataSource(path);
  // Only the version marks are set back; the other tables and their rows stay as they are.
  ds.db.exec(`DELETE FROM migrations; PRAGMA user_version = ${OLD_VERSION}`);
  ds.destroy();
}

async function start(): Promise<void> {
  const ds = await initDataSource();
  registerOpenCompany(userDataDir(), getActiveDatabasePath()!, ds);
}

/** A shop that goes on selling: always two rows at once. */
function keepWriting(): void {
  // Asks for the data source anew at each tick, since a restore may put another in place of the
  // first. The timer would keep the process alive; `runTask` ends it with `process.exit`.
  setInterval(() => addParties(getRequiredDataSource(), 'added', 2), 1);
}

function countParties(ds: DataSource): Record<string, number> {
  // For 'first 12 0.5' the space is at 6, so the kind is the 5 letters before it; a kind must
  // therefore hold no space itself. `addParties` sets no `name_type`, so its rows are counted by
  // the column's default.
  const rows = ds.all<{ kind: string; count: number }>(
    "SELECT substr(full_name, 1, instr(full_name, ' ') - 1) AS kind, count(*) AS count FROM kb_names WHERE name_type = 1 GROUP BY kind",
  );
  return Object.fromEntries(rows.map(({ kind, count }) => [kind, count]));
}

function countPartiesOf(path: string): Record<string, number> {
  const ds = new DataSource(path);
  const counts = countParties(ds);
  ds.destroy();
  return counts;
}

const tasks: Record<string, () => Promise<unknown>> = {
  async prepare() {
    mkdirSync(join(userDataDir(), 'backups'), { recursive: true });
    await initDataSource(secondCompany());
    addParties(getRequiredDataSource(), 'second', 5000);
    await createBackupArchive(backup());
    registerCompany(userDataDir(), 'Second', secondCompany());
    // The backup was made before this, so it holds an up-to-date database, while the file of the
    // second company is set back and has its upgrade still to come. The connection is closed
    // first, as `rewind` opens the file itself.
    getRequiredDataSource().destroy();
    rewind(secondCompany());
    await initDataSource(join(userDataDir(), 'borvik.sqlite'));
    addParties(getRequiredDataSource(), 'first', 3000);
  },
  async restore() {
    await start();
    keepWriting();
    await begins();
    return restoreBackupArchive(backup());
  },
  async upgrade() {
    // Here the opening is the work itself, so the word that it begins goes out before `start`, not
    // after it as in `restore`.
    rewind(join(userDataDir(), 'borvik.sqlite'));
    await begins();
    await start();
  },
  async backup() {
    await start();
    keepWriting();
    await begins();
    return createBackupArchive(backup());
  },
  async switch() {
    await start();
    await begins();
    return openCompany('Second');
  },
  /** Starts as the user would after the crash, and tells what is there. */
  async look() {
    await start();
    const copy = join(userDataDir(), 'from-backup.sqlite');
    await extractVerifiedBackupDatabase(backup(), copy);
    const folders = [userDataDir(), businessNamesDir(userDataDir())];
    return {
      company: countParties(getRequiredDataSource()),
      other: (await validateCompanyFile(secondCompany())) ?? countPartiesOf(secondCompany()),
      backup: countPartiesOf(copy),
      leftOver: folders.flatMap((folder) => readdirSync(folder).filter((name) => name.includes('staging'))),
    };
  },
};

// Does nothing when asked to relaunch or exit, so the process lives on until `runTask` has sent
// the result.
setDesktop({ relaunch: () => {}, exit: async () => {} } as Partial<Desktop> as Desktop);
if (!existsSync(userDataDir())) mkdirSync(userDataDir());
await runTask(tasks);
