import { accessSync, closeSync, constants, existsSync, openSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { hasUserDataDirSwitch, isIsolatedRun, userDataDir } from '@main/app-folders';
import { DataSource, getDataSource, setDataSource } from '@main/db/data-source';
import { findMissingSchema } from '@main/db/records';
import { columnsOf } from '@main/db/table-columns';
import { CURRENT_SCHEMA_VERSION, MINIMUM_SCHEMA_VERSION, NEWEST_READABLE_VERSION } from '@main/migrations';
import { getUserVersion, setUserVersion } from '@main/migrations/helpers';
import { recordStepsUpTo, runMigrations } from '@main/migrations/runner';
import { V60Migration1752000000060 } from '@main/migrations/steps/v60';
import { unlessDiskIsFull } from '@main/support/disk-full';
import { errorText } from '@main/support/error-text';
import { makeFolder, samePath, toForwardSlashes } from '@main/support/files';
import { oneAtATime } from '@main/support/one-at-a-time';
import { checkDatabase } from './check-database';
import { readPointer } from './company-folders';
import { ensureIndexes } from './indexes';
import { holdsCompany, NOT_A_COMPANY } from './inspect-company';
import { ensureBankDetailColumns } from './repairs/bank-details';
import { ensureLaterColumns } from './repairs/later-columns';
import { LOAN_REPAIR_SKIPPED, repairLoanWrites } from './repairs/loans';
import { repairUrpPermissions } from './repairs/permissions';
import { repairStockValues } from './repairs/stock-values';
import { repairModernTxnWrites } from './repairs/transactions';
import { ensureGstrUnits } from './repairs/units';
import { createSqliteSafeCopy, createVerifiedSqliteBackup } from './safe-copy';

const DEFAULT_FILE = 'borvik.sqlite';

interface OpenOptions {
  /** Whether the opened company becomes the live one. */
  setActive?: boolean;
  /** Whether the file has held a company before: a new one in its place would hide that the old one is gone. */
  isKnown?: boolean;
}

/** The file lacks tables or columns that the program reads. */
class SchemaError extends Error {}

let activeDatabasePath: string | undefined;

/** The file of the company that was made live last. */
export const getActiveDatabasePath = (): string | undefined => activeDatabasePath;

/** The verified copy that an upgrade of the file leaves beside it. */
export const preUpgradeCopyOf = (path: string): string => `${path}.pre_upgrade_bak`;

const explicitPath = (): string | undefined => process.env.BORVIK_TEST_DB_PATH || undefined;

function fallbackPath(): string {
  const usual = join(userDataDir(), DEFAULT_FILE);
  const older = join(homedir(), 'Library', 'Application Support', 'borvik-modern', DEFAULT_FILE);
  return !hasUserDataDirSwitch() && !existsSync(usual) && existsSync(older) ? older : usual;
}

/** The company that was opened last, also while its drive is away. */
const pointedPath = (): string | undefined => (isIsolatedRun() ? undefined : readPointer(userDataDir()));

/** The company file that a start opens. */
export const resolveDefaultDbPath = (): string => explicitPath() ?? pointedPath() ?? fallbackPath();

/** The company file that backups copy and restores replace. */
export const getDatabasePath = (): string => activeDatabasePath ?? resolveDefaultDbPath();

/** Whether a path is one of the user's real company files, which no test may touch. */
function isProductionDatabasePath(path: string): boolean {
  const wanted = resolve(path).toLowerCase();
  const support = join(homedir(), 'Library', 'Application Support');
  const known = [
    join(support, 'Borvik', DEFAULT_FILE),
    join(support, 'borvik-modern', DEFAULT_FILE),
    join(support, 'Borvik Dazero', DEFAULT_FILE),
    join(userDataDir(), DEFAULT_FILE),
  ];
  if (known.some((file) => file.toLowerCase() === wanted)) return true;
  const plain = toForwardSlashes(wanted);
  return plain.includes('application support/borvik') || /appdata\/roaming\/borvik( modern)?(\/|$)/.test(plain);
}

function pathToOpen(given: string | undefined): string {
  const path = given ?? explicitPath();
  if (!isIsolatedRun()) return path ?? resolveDefaultDbPath();
  if (!path) {
    throw new Error(
      '[DataSource Safety Guard] Attempted to initialize database without an explicit test database path during test execution. Disallowing fallback to production database.',
    );
  }
  if (isProductionDatabasePath(path)) {
    throw new Error(
      `[DataSource Safety Guard] Attempted to open production database path (${path}) during test execution. Refusing to connect.`,
    );
  }
  return path;
}

/** Checked before anything of the file is changed. */
function checkVersion(version: number): void {
  if (version < MINIMUM_SCHEMA_VERSION) {
    throw new Error(
      `Database version ${version} is too old to migrate. Minimum supported version is ${MINIMUM_SCHEMA_VERSION}.`,
    );
  }
  if (version > NEWEST_READABLE_VERSION) {
    throw new Error(
      `Database version ${version} is newer than the maximum supported version (${CURRENT_SCHEMA_VERSION}).`,
    );
  }
}

/** The schema has none. Those that a file brings along would run with the first repair, perhaps for ever. */
function dropTriggers(ds: DataSource): void {
  for (const { name } of ds.all<{ name: string }>("SELECT name FROM sqlite_master WHERE type = 'trigger'")) {
    ds.db.exec(`DROP TRIGGER "${name.replaceAll('"', '""')}"`);
    console.warn(`[DataSource] Dropped the foreign trigger ${name}`);
  }
}

/** Some files have a version above 60 although step 60 never ran on them. */
function repairVersion60(ds: DataSource): void {
  if (
    columnsOf(ds, 'kb_names').includes('name_expense_type') &&
    columnsOf(ds, 'kb_transactions').includes('txn_category_id')
  ) {
    return;
  }
  console.warn(
    '[DataSource] Database is missing effects (name_expense_type/txn_category_id) that its own PRAGMA user_version implies already happened at v60 — re-applying the V60 migration body to repair it.',
  );
  ds.transaction(() => {
    V60Migration1752000000060.apply(ds.db);
    setUserVersion(ds.db, CURRENT_SCHEMA_VERSION);
  });
}

function reportRepair(what: string, counts: Record<string, number>, ignored?: string): void {
  const changed = Object.entries(counts).some(([label, count]) => label !== ignored && count > 0);
  if (changed) console.warn(`[DataSource] ${what}:`, JSON.stringify(counts));
}

function repair(ds: DataSource): void {
  ensureGstrUnits(ds);
  ensureBankDetailColumns(ds);
  ensureLaterColumns(ds);
  reportRepair('Repaired modern transaction writes', repairModernTxnWrites(ds));
  reportRepair('Repaired modern loan writes', repairLoanWrites(ds), LOAN_REPAIR_SKIPPED);
  reportRepair('Valued stock anew', repairStockValues(ds));
  reportRepair('Wrote explicit URP permission rows', { ...repairUrpPermissions(ds) }, 'skipped');
}

function checkSchema(ds: DataSource): void {
  const missing = findMissingSchema(ds);
  if (missing.length > 0) {
    throw new SchemaError(`Schema verification failed after migration; missing: ${missing.join(', ')}`);
  }
}

async function checkContents(ds: DataSource): Promise<void> {
  const { integrity, violations } = await checkDatabase(ds.db);
  if (integrity[0] !== 'ok') throw new Error(`Database integrity check failed: ${JSON.stringify(integrity)}`);
  if (violations.length > 0) throw new Error(`Database foreign key check failed: ${JSON.stringify(violations)}`);
}

/** Keeps a verified copy of a file that is about to be upgraded, and answers where. */
async function copyBeforeUpgrade(ds: DataSource): Promise<string | undefined> {
  const version = getUserVersion(ds.db);
  if (version === 0 || version >= CURRENT_SCHEMA_VERSION) return undefined;
  const copy = preUpgradeCopyOf(ds.path);
  await createVerifiedSqliteBackup(ds.path, copy);
  console.info(`[DataSource] Created and verified pre-upgrade backup at: ${copy}`);
  return copy;
}

/** Never raises, so that the user sees the upgrade's own error. */
async function restorePreUpgradeCopy(copy: string, path: string): Promise<void> {
  try {
    await createSqliteSafeCopy(copy, path);
    console.error(`[DataSource] Restored pre-upgrade backup ${copy} after failed schema verification`);
  } catch (error) {
    console.error(`[DataSource] Could not restore pre-upgrade backup ${copy}:`, error);
  }
}

/** A file that is up to date is only read, so it opens on a full disk as well. */
async function bringUpToDate(ds: DataSource): Promise<void> {
  const version = getUserVersion(ds.db);
  if (version > 0) checkVersion(version);
  dropTriggers(ds);
  if (version > 0) recordStepsUpTo(ds.db, version);
  runMigrations(ds.db);
  repairVersion60(ds);
  repair(ds);
  checkSchema(ds);
  unlessDiskIsFull(() => ensureIndexes(ds.db));
  await checkContents(ds);
  if (getUserVersion(ds.db) !== CURRENT_SCHEMA_VERSION) setUserVersion(ds.db, CURRENT_SCHEMA_VERSION);
}

function buildDataSource(path: string): DataSource {
  try {
    return new DataSource(path);
  } catch (error) {
    console.error('[DataSource] Failed to initialize database connection:', error);
    // SQLite only says that it cannot open the file. The system says why: another program holds it, or it is forbidden.
    if (existsSync(path)) closeSync(openSync(path, 'r+'));
    throw error;
  }
}

async function open(databasePath: string | undefined, options: OpenOptions): Promise<DataSource> {
  const path = pathToOpen(databasePath);
  const { setActive = true, isKnown = !databasePath && samePath(path, pointedPath()) } = options;
  console.info(`[DataSource] Initializing SQLite database at: ${path}`);
  if (isKnown) accessSync(path);
  makeFolder(dirname(path));
  // SQLite keeps its journal beside the file: a company that opened without one could not save anything.
  accessSync(dirname(path), constants.W_OK);
  const ds = buildDataSource(path);
  let copy: string | undefined;
  try {
    if (isKnown && !holdsCompany(ds.db)) throw new Error(NOT_A_COMPANY);
    copy = await copyBeforeUpgrade(ds);
    await bringUpToDate(ds);
    ds.outlivePowerCuts();
    // The first count of an item's stock reads its whole history; up to 64 MB of a large company stay in memory for that.
    ds.db.pragma('cache_size = -64000');
  } catch (error) {
    ds.destroy();
    console.error('[DataSource] Migration execution failed:', error);
    if (copy && error instanceof SchemaError) await restorePreUpgradeCopy(copy, path);
    throw new Error(`Database migration failed: ${errorText(error)}`, { cause: error });
  }
  console.info('[DataSource] Connection opened successfully');
  if (setActive && !isIsolatedRun()) {
    setDataSource(ds);
    activeDatabasePath = path;
  }
  return ds;
}

/** Opens are queued: a double click on an old company must not start two upgrades of the same file. */
const inTurn = oneAtATime();

/**
 * Opens a company file: brings it to the current schema, repairs and checks it.
 * Whoever opens a file without making it live closes it.
 */
export const initDataSource = (databasePath?: string, options: OpenOptions = {}): Promise<DataSource> =>
  inTurn(() => open(databasePath, options));

/** Closes the live company and opens the given file in its place. */
export async function reconnectDataSource(databasePath: string): Promise<DataSource> {
  const live = getDataSource();
  try {
    if (live?.isInitialized) live.destroy();
  } catch (error) {
    console.error('Error closing current dataSource connection:', error);
  }
  return initDataSource(databasePath);
}
