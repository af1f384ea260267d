/*
 * Keeps the texts that a firm puts in front of its document numbers, separately for each
 * transaction type, and applies them to numbers. Two rules hold on every write here: a text occurs
 * once for a firm and type, and a new default first takes the flag from the old one. Documents
 * refer to a prefix by its id, so its text is fixed and its row kept as long as one of them uses
 * it. Checks and writes share a transaction, so a refusal leaves the table as it was.
 */
import type { DataSource } from '@main/db/data-source';
import { KbPrefix } from '@main/db/records/account-records';
import { selectList } from '@main/db/records/record-type';
import { insertRow, updateRow } from '@main/db/rows';
import type { Prefix, PrefixTypeSettings } from '@shared/ipc/operations/prefixes';
import { PREFIX_MAX_LENGTH } from '@shared/text-limits';
import { DEFAULT_PREFIX_FIRM_ID, isPrefixTxnType, PREFIX_TXN_TYPES } from '@shared/vocabulary/number-prefixes';
import { Refusal } from '../refusal';

export const PrefixRepository = {
  getPrefixes,
  getPrefixById,
  getDefaultPrefixId,
  createPrefix,
  updatePrefix,
  deletePrefix,
  getPrefixSettings,
  resolveForSave,
  valuesById,
  formatInvoiceNumberWithPrefix,
};

/**
 * Shared by the two queries that return a whole Prefix, so that both fill the same fields.
 */
const columns = selectList(KbPrefix);

const EXISTS = 'Prefix already exists';

function getPrefixes(
  db: DataSource,
  firmId: number = DEFAULT_PREFIX_FIRM_ID,
  txnType?: number,
  onlyDefault = false,
): Prefix[] {
  // Without a type the column is compared with itself, and IS lets this hold for null too, so rows
  // of every type match. A null default flag counts as 0: it passes `>= 0` but not `>= 1`.
  return db.all<Prefix>(
    `SELECT ${columns} FROM kb_prefix
     WHERE prefix_firm_id = ? AND prefix_txn_type IS coalesce(?, prefix_txn_type)
       AND coalesce(prefix_is_default, 0) >= ?
     ORDER BY prefix_id`,
    firmId,
    txnType ?? null,
    onlyDefault ? 1 : 0,
  );
}

function getPrefixById(db: DataSource, prefixId: number): Prefix | null {
  return db.get<Prefix>(`SELECT ${columns} FROM kb_prefix WHERE prefix_id = ?`, prefixId) ?? null;
}

/** What new documents of the firm and type start with; none when they are numbered without a prefix. */
function getDefaultPrefixId(db: DataSource, firmId: number, txnType: number): number | null {
  // An aggregate without GROUP BY answers exactly one row, so the row is there even when no prefix
  // matches, and its value is then null.
  return db.get<{ prefixId: number | null }>(
    `SELECT max(prefix_id) AS prefixId FROM kb_prefix
     WHERE prefix_firm_id = ? AND prefix_txn_type = ? AND prefix_is_default = 1`,
    firmId,
    txnType,
  )!.prefixId;
}

/**
 * Answers the trimmed text, which is what must be stored and compared. The length is taken after
 * trimming, so blanks around a text of the full length do no harm.
 */
function validValue(value: string): string {
  const text = value.trim();
  if (text === '') throw new Refusal('VALIDATION', 'Enter a prefix.');
  if (text.length > PREFIX_MAX_LENGTH)
    throw new Refusal('VALIDATION', `A prefix can have at most ${PREFIX_MAX_LENGTH} characters.`);
  return text;
}

/**
 * IS also matches a null firm or type, which `=` would not. The row's own id is left out, so that
 * a prefix does not collide with itself on an update; a prefix not yet stored comes with id 0.
 */
const exists = (db: DataSource, { prefixFirmId, prefixTxnType, prefixValue, prefixId }: Prefix): boolean =>
  db.get(
    `SELECT 1 FROM kb_prefix
     WHERE prefix_firm_id IS ? AND prefix_txn_type IS ? AND prefix_value = ? AND prefix_id <> ?`,
    prefixFirmId,
    prefixTxnType,
    prefixValue,
    prefixId,
  ) !== undefined;

/**
 * One document is enough for the answer, so the query stops at the first.
 */
export const isUsed = (db: DataSource, prefixId: number): boolean =>
  db.get('SELECT 1 FROM kb_transactions WHERE txn_prefix_id = ? LIMIT 1', prefixId) !== undefined;

/** A firm has one default for each type of document. */
function clearDefaults(db: DataSource, { prefixFirmId, prefixTxnType }: Prefix): void {
  // Has to run before the new default is written: it clears the flag of every matching row, and
  // would clear the new one as well.
  db.run(
    `UPDATE kb_prefix SET prefix_is_default = 0
     WHERE prefix_firm_id IS ? AND prefix_txn_type IS ? AND prefix_is_default = 1`,
    prefixFirmId,
    prefixTxnType,
  );
}

function createPrefix(db: DataSource, firmId: number, txnType: number, value: string, makeDefault: boolean): Prefix {
  const prefixValue = validValue(value);
  if (!isPrefixTxnType(txnType)) throw new Refusal('VALIDATION', 'This transaction type has no number prefixes.');
  return db.transaction(() => {
    // The id 0 stands in until the row is inserted, so that the checks can take the same object as
    // on an update.
    const prefix = {
      prefixId: 0,
      prefixFirmId: firmId,
      prefixTxnType: txnType,
      prefixValue,
      prefixIsDefault: Number(makeDefault),
    };
    // Refused before the old default loses its flag.
    if (exists(db, prefix)) throw new Refusal('CONFLICT', EXISTS);
    if (makeDefault) clearDefaults(db, prefix);
    const prefixId = insertRow(db, 'kb_prefix', {
      prefix_firm_id: firmId,
      prefix_txn_type: txnType,
      prefix_value: prefixValue,
      prefix_is_default: prefix.prefixIsDefault,
    });
    return { ...prefix, prefixId };
  });
}

/** A prefix that documents use cannot change its text, but can still become or stop being the default. */
function updatePrefix(
  db: DataSource,
  prefixId: number,
  value: string | undefined,
  makeDefault: boolean,
): Prefix | null {
  // An unknown id answers null and is no refusal, so callers have to look at the result.
  return db.transaction(() => {
    const prefix = getPrefixById(db, prefixId);
    if (!prefix) return null;
    // Only a real change of the text is checked. ' INV- ' sent for a stored INV- is skipped, and
    // so is an empty text for a stored null, while blanks sent for INV- reach validValue and are
    // refused.
    if (value !== undefined && value.trim() !== (prefix.prefixValue ?? '')) {
      prefix.prefixValue = validValue(value);
      if (isUsed(db, prefixId))
        throw new Refusal('CONFLICT', 'This prefix is used by existing transactions and cannot be changed.');
      // The object holds the new text and its own id by now, so this looks for the new text in
      // other rows only.
      if (exists(db, prefix)) throw new Refusal('CONFLICT', EXISTS);
    }
    // This may clear the flag of the prefix itself, which the update below sets again. With
    // makeDefault false no other prefix moves up, and the type can end up without a default.
    if (makeDefault) clearDefaults(db, prefix);
    prefix.prefixIsDefault = Number(makeDefault);
    const row = { prefix_value: prefix.prefixValue, prefix_is_default: prefix.prefixIsDefault };
    updateRow(db, 'kb_prefix', row, { prefix_id: prefixId });
    return prefix;
  });
}

function deletePrefix(db: DataSource, prefixId: number): void {
  db.transaction(() => {
    // Checked in the same transaction as the deletion, so no document of this connection can take
    // up the prefix in between.
    if (isUsed(db, prefixId))
      throw new Refusal('CONFLICT', 'This prefix is currently used in transactions & cannot be deleted.');
    db.run('DELETE FROM kb_prefix WHERE prefix_id = ?', prefixId);
  });
}

/** The prefixes of every type that takes them, also of those that have none. */
function getPrefixSettings(db: DataSource, firmId: number = DEFAULT_PREFIX_FIRM_ID): PrefixTypeSettings[] {
  // One query fetches the prefixes of all types, and SQLite answers its comparisons as 0 or 1,
  // hence the types of the last two fields.
  const rows = db.all<{
    id: number;
    txnType: number;
    value: string;
    isDefault: 0 | 1;
    used: 0 | 1;
  }>(
    `SELECT prefix_id AS id, prefix_txn_type AS txnType, coalesce(prefix_value, '') AS value,
       coalesce(prefix_is_default, 0) = 1 AS isDefault,
       EXISTS (SELECT 1 FROM kb_transactions WHERE txn_prefix_id = prefix_id) AS used
     FROM kb_prefix WHERE prefix_firm_id = ? ORDER BY prefix_id`,
    firmId,
  );
  // The list of types leads, not the rows: a type without prefixes still gets an entry, with a
  // null default, and the order is that of PREFIX_TXN_TYPES. Within a type the prefixes stay in
  // order of id.
  return PREFIX_TXN_TYPES.map(({ txnType, label }) => {
    const prefixes = rows
      .filter((row) => row.txnType === txnType)
      .map(({ id, value, isDefault, used }) => ({ id, value, isDefault: isDefault === 1, used: used === 1 }));
    return { txnType, label, defaultId: prefixes.find(({ isDefault }) => isDefault)?.id ?? null, prefixes };
  });
}

/** Checks the prefix id sent with a document and answers the id to store. Raises a refusal when it is not valid. */
function resolveForSave(db: DataSource, prefixId: number | string | null | undefined, txnType: number): number | null {
  // Null, undefined, '' and '0' all become 0, which means no prefix. 'abc' becomes NaN and fails
  // the integer test below, as 2.5 does, while '1' passes as 1.
  const id = Number(prefixId ?? 0);
  if (id === 0) return null;
  if (!Number.isInteger(id) || id < 0) throw new Refusal('VALIDATION', 'The selected number prefix is not valid.');
  const prefix = getPrefixById(db, id);
  if (!prefix) throw new Refusal('NOT_FOUND', 'The selected number prefix no longer exists. Choose another one.');
  if (prefix.prefixTxnType !== Number(txnType))
    throw new Refusal('VALIDATION', 'The selected number prefix belongs to another transaction type.');
  return id;
}

/** The texts of the prefixes that the documents of a list name, by id. */
function valuesById(db: DataSource, ids: readonly (number | null)[]): Map<number, string> {
  // Ids are made unique, and null and 0 are dropped, as they name no prefix. If nothing is left,
  // the database is not asked.
  const wanted = [...new Set(ids)].filter((id) => typeof id === 'number' && id > 0);
  if (wanted.length === 0) return new Map();
  // The ids travel as one JSON parameter, so the statement is the same for any number of them. An
  // id without a row is missing from the map.
  const rows = db.all<{ id: number; value: string }>(
    `SELECT prefix_id AS id, coalesce(prefix_value, '') AS value FROM kb_prefix
     WHERE prefix_id IN (SELECT value FROM json_each(?))`,
    JSON.stringify(wanted),
  );
  return new Map(rows.map(({ id, value }) => [id, value]));
}

/** A document's number as text, with the given prefix or else the default one in front of it, unless it has that already. */
function formatInvoiceNumberWithPrefix(
  db: DataSource,
  firmId: number,
  txnType: number,
  number?: number | string | null,
  prefixId?: number | null,
): { formattedInvoiceNumber: string; prefixId?: number; prefixValue?: string } {
  // Without an id, or with one that no longer exists, the default of the firm and type is used. If
  // there is none either, prefix is undefined.
  const prefix = (prefixId && getPrefixById(db, prefixId)) || getPrefixes(db, firmId, txnType, true)[0];
  // A missing number, '' and 0 all become 1.
  const numberText = String(number || 1).trim();
  const prefixValue = prefix?.prefixValue?.trim();
  // A prefix without visible text counts as none, so its id is not answered either.
  if (!prefix || !prefixValue) return { formattedInvoiceNumber: numberText };
  // With INV-, 42 becomes INV-42, and INV-42 stays as it is. The comparison heeds case, so inv-42
  // would get the prefix in front.
  return {
    formattedInvoiceNumber: numberText.startsWith(prefixValue) ? numberText : `${prefixValue}${numberText}`,
    prefixId: prefix.prefixId,
    prefixValue,
  };
}
