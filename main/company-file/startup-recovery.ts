import { existsSync } from 'node:fs';
import type { DataSource } from '@main/db/data-source';
import { DISK_FULL } from '@main/support/disk-full';
import { errorText } from '@main/support/error-text';
import { WRITE_PROTECTED } from '@main/support/write-protected';
import { preUpgradeCopyOf } from './open-company';

type ErrorCategory =
  | 'too-old'
  | 'too-new'
  | 'disk-full'
  | 'no-company'
  | 'integrity'
  | 'foreign-key'
  | 'locked'
  | 'permission'
  | 'missing'
  | 'migration'
  | 'unknown';

export interface DbInitErrorSummary {
  category: ErrorCategory;
  message: string;
  dbPath: string;
  backupPath: string;
  backupExists: boolean;
}

/** With a path: the company to open instead. */
export type RecoveryChoice = 'retry' | 'open-backup' | 'quit' | { path: string };

interface RecoveryDependencies {
  /** Opens the company that the user chose, or before that the one at `dbPath`. */
  initDataSource(chosen?: string): Promise<DataSource>;
  dbPath: string;
  logTechnicalError(error: unknown): void;
  showRecoveryDialog(summary: DbInitErrorSummary): Promise<RecoveryChoice>;
  openBackupFolder(backupPath: string): void | Promise<void>;
}

type StartupResult = { ok: true; dataSource: DataSource } | { ok: false; lastSummary: DbInitErrorSummary };

/** Tried in this order: most failures arrive wrapped as a failed migration, with their cause behind it. */
const CATEGORIES: readonly [category: ErrorCategory, pattern: RegExp, message: string][] = [
  [
    'too-old',
    /too old to migrate/i,
    'This database was created by a version of Borvik too old to open automatically. It needs manual review before it can be upgraded.',
  ],
  [
    'too-new',
    /newer than the maximum supported version/i,
    'This database was created by a newer version of Borvik than this installation supports. Update the app before opening it.',
  ],
  ['disk-full', DISK_FULL, 'The disk that holds the database is full. Free some space on it and retry.'],
  ['no-company', /not a Borvik company file/i, 'The file is empty or holds no Borvik company. It was left as it is.'],
  [
    'integrity',
    /integrity check failed|not a database|disk image is malformed/i,
    'The database failed an integrity check and may be corrupted.',
  ],
  [
    'foreign-key',
    /foreign key check failed/i,
    'The database failed a referential-integrity check and may be corrupted.',
  ],
  [
    'locked',
    /database is locked|SQLITE_BUSY|EBUSY|open in another program/i,
    'The database file is locked by another process. Close any other copy of Borvik (or a DB tool) using this file and retry.',
  ],
  [
    'permission',
    WRITE_PROTECTED,
    'Borvik does not have permission to read or write the database file at this location.',
  ],
  [
    'missing',
    /ENOENT|ENOTDIR|ENODEV|ENXIO|ENOTCONN|EIO|disk I\/O error/,
    'The company file was not found. If it is on a USB drive, a memory card or a network folder, connect that and retry.',
  ],
  ['migration', /Database migration failed/i, 'The database could not be upgraded to the current schema version.'],
  ['unknown', /^/, 'Borvik could not open the company database.'],
];

export function summarizeDbInitError(error: unknown, dbPath: string): DbInitErrorSummary {
  const text = errorText(error);
  const [category, , message] = CATEGORIES.find(([, pattern]) => pattern.test(text))!;
  const backupPath = preUpgradeCopyOf(dbPath);
  return { category, message, dbPath, backupPath, backupExists: existsSync(backupPath) };
}

/** Opens the company file at start, asking the user after each failure; the program never runs without an open company. */
export async function runStartupWithRecovery(dependencies: RecoveryDependencies): Promise<StartupResult> {
  let chosen: string | undefined;
  while (true) {
    try {
      return { ok: true, dataSource: await dependencies.initDataSource(chosen) };
    } catch (error) {
      dependencies.logTechnicalError(error);
      const summary = summarizeDbInitError(error, chosen ?? dependencies.dbPath);
      const choice = await askUntilDecided(summary, dependencies);
      if (choice === 'quit') return { ok: false, lastSummary: summary };
      if (choice !== 'retry') chosen = choice.path;
    }
  }
}

/** After the backup folder is opened, or turns out not to open, the question is asked again. */
async function askUntilDecided(
  summary: DbInitErrorSummary,
  { showRecoveryDialog, openBackupFolder, logTechnicalError }: RecoveryDependencies,
): Promise<Exclude<RecoveryChoice, 'open-backup'>> {
  while (true) {
    const choice = await showRecoveryDialog(summary);
    if (choice !== 'open-backup') return choice;
    try {
      if (summary.backupExists) await openBackupFolder(summary.backupPath);
    } catch (error) {
      logTechnicalError(error);
    }
  }
}
