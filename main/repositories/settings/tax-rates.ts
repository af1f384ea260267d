import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { nowDateTime } from '@shared/format/stored-days';
import type { TaxCodeListRow, TaxGroupMember } from '@shared/ipc/operations/settings';
import type { Payload } from '@shared/ipc/schemas';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { TaxCodeConstants } from '@shared/vocabulary/tax-codes';
import { Refusal } from '../refusal';

/** The taxes of a company: single rates, and groups of rates that are charged together. */
export const TaxRatesRepository = { list, mappings, saveRate, saveGroup, remove };

const NAME_MAX = 32;
const MAX_RATE = 999.999;
const EMPTY_FIELDS = 'fields cannot be empty';
const VALID_RATE_TYPES: ReadonlySet<number> = new Set([
  TaxCodeConstants.SGST,
  TaxCodeConstants.CGST,
  TaxCodeConstants.IGST,
  TaxCodeConstants.OTHER,
  TaxCodeConstants.CESS,
  TaxCodeConstants.Exempted,
  TaxCodeConstants.STATE_SPECIFIC_CESS,
]);

interface TaxRateInput {
  /** None for a new one. */
  id?: number;
  name: string;
  rate?: number | string | null;
  rateType?: number | null;
  /** Goes ahead although items use the rate, which changes their tax. */
  confirmUsedInItem?: boolean;
}

interface SavedCode {
  id: number;
  message: string;
}

function list(db: DataSource): TaxCodeListRow[] {
  // One query per table rather than per code: there are few codes, but there may be hundreds of thousands of lines.
  const used = (table: string, column: string): Set<number> =>
    new Set(db.all<{ id: number }>(`SELECT DISTINCT ${column} AS id FROM ${table}`).map(({ id }) => id));
  const transactions = used('kb_transactions', 'txn_tax_id');
  const lines = used('kb_lineitems', 'lineitem_tax_id');
  const items = used('kb_items', 'item_tax_id');
  const members = mappings(db);

  return db
    .all<Pick<TaxCodeListRow, 'id' | 'name' | 'rate' | 'type' | 'rateType'>>(
      `SELECT tax_code_id AS id, coalesce(tax_code_name, '') AS name, coalesce(tax_rate, 0) AS rate,
         coalesce(tax_code_type, 0) AS type, tax_rate_type AS rateType
       FROM kb_tax_code ORDER BY tax_code_type, tax_rate, name_key(tax_code_name)`,
    )
    .map((code) => ({
      ...code,
      memberIds: members.filter(({ groupId }) => groupId === code.id).map(({ codeId }) => codeId),
      usedInTransaction: transactions.has(code.id) || lines.has(code.id),
      usedInItem: items.has(code.id),
      usedInGroup: members.some(({ codeId }) => codeId === code.id),
    }));
}

function mappings(db: DataSource): TaxGroupMember[] {
  return db.all<TaxGroupMember>(
    'SELECT tax_mapping_group_id AS groupId, tax_mapping_code_id AS codeId FROM kb_tax_mapping ORDER BY tax_mapping_id',
  );
}

const usage = (db: DataSource, codeId: number) =>
  db.get<Record<'transaction' | 'item' | 'group', 0 | 1>>(
    `SELECT EXISTS (SELECT 1 FROM kb_transactions WHERE txn_tax_id = code)
         OR EXISTS (SELECT 1 FROM kb_lineitems WHERE lineitem_tax_id = code) AS "transaction",
       EXISTS (SELECT 1 FROM kb_items WHERE item_tax_id = code) AS item,
       EXISTS (SELECT 1 FROM kb_tax_mapping WHERE tax_mapping_code_id = code) AS "group"
     FROM (SELECT ? AS code)`,
    codeId,
  )!;

const invalid = (message: string): Refusal => new Refusal('VALIDATION', message);
const conflict = (message: string, details?: { needsConfirm: true }): Refusal =>
  new Refusal('CONFLICT', message, details);

const readCode = (db: DataSource, codeId: number) =>
  db.get<{ type: number; rateType: number | null }>(
    'SELECT tax_code_type AS type, tax_rate_type AS rateType FROM kb_tax_code WHERE tax_code_id = ?',
    codeId,
  );

interface CodeValues {
  id?: number;
  name: string;
  rate: number;
  type: number;
  rateType: number | null;
}

/** Writes a code whose own rules have passed; a name belongs to one rate or group. */
function writeCode(db: DataSource, { id = 0, name, rate, type, rateType }: CodeValues): number {
  if (db.get('SELECT 1 FROM kb_tax_code WHERE tax_code_name = ? AND tax_code_id <> ?', name, id))
    throw conflict(ErrorCode.ERROR_TAX_CODE_NAME_EXISTS);
  const now = nowDateTime();
  const row = {
    tax_code_name: name,
    tax_rate: rate,
    tax_code_type: type,
    tax_rate_type: rateType,
    tax_code_date_modified: now,
  };
  if (!id) return insertRow(db, 'kb_tax_code', { ...row, tax_code_date_created: now });
  updateRow(db, 'kb_tax_code', row, { tax_code_id: id });
  return id;
}

function saveRate(db: DataSource, input: TaxRateInput): SavedCode {
  const name = input.name.trim();
  if (!name || input.rate === undefined || input.rate === null || input.rate === '') throw invalid(EMPTY_FIELDS);
  const rate = Number(input.rate);
  if (!Number.isFinite(rate)) throw invalid('Please enter rate in correct format. Eg:- 11.15');
  if (rate < 0 || rate > MAX_RATE) throw invalid('Please enter valid tax rate.');
  if (name.length > NAME_MAX) throw invalid(`A tax name can have at most ${NAME_MAX} characters.`);
  const rateType = input.rateType ?? TaxCodeConstants.OTHER;
  if (!VALID_RATE_TYPES.has(rateType)) throw invalid('Choose the tax type.');

  const { id, confirmUsedInItem = false } = input;
  return db.transaction(() => {
    if (id) checkRateMayChange(db, id, confirmUsedInItem);
    return {
      id: writeCode(db, { id, name, rate, type: TaxCodeConstants.taxRate, rateType }),
      message: id ? ErrorCode.ERROR_TAX_CODE_NAME_EDIT_SUCCESS : ErrorCode.ERROR_TAX_CODE_NAME_SAVE_SUCCESS,
    };
  });
}

/** A rate cannot change once a document or a group uses it, because they store amounts that were computed from it. */
function checkRateMayChange(db: DataSource, id: number, confirmUsedInItem: boolean): void {
  const code = readCode(db, id);
  if (!code) throw new Refusal('NOT_FOUND', ErrorCode.ERROR_TAX_CODE_NAME_EDIT_FAILED);
  if (code.type === TaxCodeConstants.taxGroup) throw invalid('This is a tax group; edit it as a group.');
  const used = usage(db, id);
  if (used.transaction) throw conflict(ErrorCode.ERROR_TAX_RATE_USED_IN_TRANSACTION);
  if (used.group) throw conflict(ErrorCode.ERROR_TAX_RATE_USED_IN_GROUP);
  if (used.item && !confirmUsedInItem)
    throw conflict(ErrorCode.ERROR_TAX_RATE_EDIT_USED_IN_ITEM, { needsConfirm: true });
}

function saveGroup(db: DataSource, input: Payload<'TAX_CODE_MAPPING_SAVE'>): SavedCode {
  const name = input.name.trim();
  const memberIds = [...new Set(input.memberIds)].filter((id) => Number.isInteger(id) && id > 0);
  if (!name || memberIds.length === 0) throw invalid(EMPTY_FIELDS);
  if (name.length > NAME_MAX) throw invalid(`A tax group name can have at most ${NAME_MAX} characters.`);

  const { id } = input;
  return db.transaction(() => {
    if (id && memberIds.includes(id) && readCode(db, id)?.type === TaxCodeConstants.taxGroup)
      throw invalid('A tax group cannot contain itself.');
    const rate = rateOfMembers(db, memberIds);
    if (id) checkGroupMayChange(db, id);
    const groupId = writeCode(db, { id, name, rate, type: TaxCodeConstants.taxGroup, rateType: null });
    db.run('DELETE FROM kb_tax_mapping WHERE tax_mapping_group_id = ?', groupId);
    const now = nowDateTime();
    for (const memberId of memberIds) {
      insertRow(db, 'kb_tax_mapping', {
        tax_mapping_group_id: groupId,
        tax_mapping_code_id: memberId,
        tax_mapping_date_created: now,
        tax_mapping_date_modified: now,
      });
    }
    return {
      id: groupId,
      message: id ? ErrorCode.ERROR_TAX_GROUP_NAME_EDIT_SUCCESS : ErrorCode.ERROR_TAX_GROUP_NAME_SAVE_SUCCESS,
    };
  });
}

function rateOfMembers(db: DataSource, memberIds: readonly number[]): number {
  const members = db.get<{ count: number; rate: number }>(
    `SELECT count(*) AS count, total(tax_rate) AS rate FROM kb_tax_code
     WHERE tax_code_type = ? AND tax_code_id IN (SELECT value FROM json_each(?))`,
    TaxCodeConstants.taxRate,
    JSON.stringify(memberIds),
  )!;
  if (members.count < memberIds.length) throw invalid('A tax group can only contain existing tax rates.');
  // Rounded, so that 9.1 + 9.2 is exactly 18.3.
  return Number(members.rate.toFixed(6));
}

export function checkGroupMayChange(db: DataSource, id: number): void {
  const code = readCode(db, id);
  if (!code) throw new Refusal('NOT_FOUND', ErrorCode.ERROR_TAX_GROUP_NAME_EDIT_FAILED);
  if (code.type !== TaxCodeConstants.taxGroup) throw invalid('This is a tax rate, not a group.');
  checkGroupIsUnused(db, id);
}

function checkGroupIsUnused(db: DataSource, id: number): void {
  const used = usage(db, id);
  if (used.transaction) throw conflict(ErrorCode.ERROR_TAX_GROUP_USED_IN_TRANSACTION);
  if (used.item) throw conflict(ErrorCode.ERROR_TAX_GROUP_USED_IN_ITEM);
}

function checkRateIsUnused(db: DataSource, id: number): void {
  const used = usage(db, id);
  if (used.transaction) throw conflict(ErrorCode.ERROR_TAX_RATE_USED_IN_TRANSACTION);
  if (used.group) throw conflict(ErrorCode.ERROR_TAX_RATE_USED_IN_GROUP);
  if (used.item) throw conflict(ErrorCode.ERROR_TAX_RATE_USED_IN_ITEM);
}

function remove(db: DataSource, id: number): { message: string } {
  return db.transaction(() => {
    const code = readCode(db, id);
    if (!code) throw new Refusal('NOT_FOUND', ErrorCode.ERROR_TAX_CODE_NAME_DELETE_FAILED);
    const isGroup = code.type === TaxCodeConstants.taxGroup;
    if (!isGroup && code.rateType === TaxCodeConstants.Exempted)
      throw conflict('Exempted Tax rate can not be deleted.');
    if (isGroup) {
      checkGroupIsUnused(db, id);
      db.run('DELETE FROM kb_tax_mapping WHERE tax_mapping_group_id = ?', id);
    } else checkRateIsUnused(db, id);
    db.run('DELETE FROM kb_tax_code WHERE tax_code_id = ?', id);
    return {
      message: isGroup ? ErrorCode.ERROR_TAX_GROUP_NAME_DELETE_SUCCESS : ErrorCode.ERROR_TAX_CODE_NAME_DELETE_SUCCESS,
    };
  });
}
