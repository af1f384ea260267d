import type { SqliteConnection } from '@main/db/data-source';
import { errorText } from '@main/support/error-text';
import { nowDateTime } from '@shared/format/stored-days';
import { SETTINGS_DEFAULTS, type SettingDefault } from '@shared/settings/defaults';

type Value = string | number | null;
type Rows = readonly (readonly Value[])[];
type Statement = [sql: string, ...values: Value[]];

/** Whether the error only means that the statement's change is already in the file, so that the step can continue. */
function isAllowedIdempotencyError(message: string): boolean {
  const text = message.toLowerCase();
  return ['duplicate column name', 'already exists', 'unique constraint failed'].some((known) => text.includes(known));
}

/** Runs one statement and answers the number of changed rows; one whose effect is there already changes none. */
export function exec(db: SqliteConnection, sql: string, ...values: Value[]): number {
  try {
    return db.prepare(sql).run(...values).changes;
  } catch (error) {
    const message = errorText(error);
    if (isAllowedIdempotencyError(message)) return 0;
    throw new Error(`Migration SQL execution failed: ${message}\nSQL: ${sql}`, { cause: error });
  }
}

function insertOf(table: string, columns: readonly string[], rows: Rows): Statement {
  const places = `(${columns.map(() => '?').join(', ')})`;
  return [`insert into ${table} (${columns.join(', ')}) values ${rows.map(() => places).join(', ')}`, ...rows.flat()];
}

/** Adds all the rows in one statement, so that either all of them arrive or, when one exists already, none. */
export const insertRows = (db: SqliteConnection, table: string, columns: readonly string[], rows: Rows): number =>
  rows.length === 0 ? 0 : exec(db, ...insertOf(table, columns, rows));

/** Adds one row and answers its id, or 0 when the file has such a row already. */
export function insertRowOnce(db: SqliteConnection, table: string, row: Record<string, Value>): number {
  const added = insertRows(db, table, Object.keys(row), [Object.values(row)]);
  return added ? Number(db.prepare('select last_insert_rowid()').pluck().get()) : 0;
}

/** The rows of a query; none when the file has no such table or column, for then there is nothing to bring up to date. */
export function fetchAll<Row>(db: SqliteConnection, sql: string, ...values: Value[]): Row[] {
  try {
    return db.prepare(sql).all(...values) as Row[];
  } catch (error) {
    if (error instanceof Error && /no such (table|column)/.test(error.message)) return [];
    throw error;
  }
}

export function readSetting(db: SqliteConnection, key: string): string | null | undefined {
  return fetchAll<{ value: string | null }>(
    db,
    'select setting_value as value from kb_settings where setting_key = ?',
    key,
  )[0]?.value;
}

/** Changes a setting that the file has. */
export const changeSetting = (db: SqliteConnection, key: string, value: string): number =>
  exec(db, 'update kb_settings set setting_value = ? where setting_key = ?', value, key);

/** Changes a setting, or adds it. */
export function writeSetting(db: SqliteConnection, key: string, value: string): void {
  if (changeSetting(db, key, value) === 0) insertRowOnce(db, 'kb_settings', { setting_key: key, setting_value: value });
}

/** Puts one text in the place of another wherever a column holds exactly that. */
export const renameValue = (db: SqliteConnection, table: string, column: string, from: string, to: string): number =>
  exec(db, `update ${table} set ${column} = ? where ${column} = ?`, to, from);

/** Numbers are written as text: the column holds text, and a bound number would arrive as "1.0". */
function resolveDefault({ value, dynamic }: SettingDefault): string | null {
  if (dynamic) return nowDateTime();
  return value === null ? null : String(value);
}

const settingColumns = ['setting_key', 'setting_value'];

/** The statement that gives a new file all default settings. */
export function buildCreateSettingsInsert(): Statement {
  const rows = SETTINGS_DEFAULTS.map((row) => [row.key, resolveDefault(row) || null]);
  return insertOf('kb_settings', settingColumns, rows);
}

/** Adds the default settings that the file lacks; what it holds stays. */
export function setDefaultSettings(db: SqliteConnection): void {
  const held = new Set(db.prepare('select setting_key from kb_settings').pluck().all());
  const missing = SETTINGS_DEFAULTS.filter((row) => !held.has(row.key));
  insertRows(
    db,
    'kb_settings',
    settingColumns,
    missing.map((row) => [row.key, resolveDefault(row)]),
  );
}

export const getUserVersion = (db: SqliteConnection): number => Number(db.pragma('user_version', { simple: true }));

export function setUserVersion(db: SqliteConnection, version: number): void {
  db.pragma(`user_version = ${version}`);
}
