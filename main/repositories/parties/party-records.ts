import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { KbNames } from '@main/db/records/party-and-item-records';
import { type RecordOf, selectList } from '@main/db/records/record-type';
import { insertRow, updateRow } from '@main/db/rows';
import { errorText } from '@main/support/error-text';
import { nowDateTime } from '@shared/format/stored-days';
import type { OpeningBalanceFields, Party, PartyWithCode } from '@shared/ipc/operations/parties';
import type { PartySavePayload } from '@shared/ipc/schemas/parties';
import { isWalkIn } from '@shared/parties/walk-in';
import type { ResourceName } from '@shared/permissions/resources';
import { UDFFieldsConstant as Udf } from '@shared/vocabulary/additional-fields';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { NameType } from '@shared/vocabulary/statuses';
import { Refusal } from '../refusal';
import { ActivityLogHelper, type ActivityOperation } from '../users/activity-log';
import { visibleCreator } from '../users/own-records';
import { isActionAllowed } from '../users/permission-check';
import {
  applyOpeningBalance,
  deleteOpeningBalance,
  isSent,
  parseOpeningBalance,
  readOpeningBalance,
} from './opening-balance';
import { checkPartyCode, deletePartyExtras, setPartyExtras } from './party-extras';
import { findPartyIdByName } from './party-names';
import { canSeeBalances, maskBalances } from './party-rights';
import { IS_OPENING_BALANCE, IS_PARTY } from './party-sql';
import { isPartyVisible } from './visible-parties';

const STILL_REFERENCED = 'This party is still referenced by other records and cannot be deleted.';

const partyColumns = selectList(KbNames);

/** The parties by name. */
export const fetchAllNameRecords = (db: DataSource): PartyWithCode[] =>
  maskBalances(
    canSeeBalances(db),
    db.all<PartyWithCode>(
      `SELECT ${partyColumns}, ifnull(setting_value, '') AS partyCode
       FROM kb_names LEFT JOIN kb_settings ON setting_key = 'PARTY.CODE.' || name_id
       WHERE ${IS_PARTY} AND (@creator IS NULL OR created_by = @creator) ORDER BY name_key(full_name), name_id`,
      { creator: visibleCreator(db, 'PARTY') },
    ),
    'amount',
  );

function readRecord(db: DataSource, partyId: number): Party | undefined {
  if (!isPartyVisible(db, partyId)) return undefined;
  const found = db.all<RecordOf<typeof KbNames>>(
    `SELECT ${partyColumns} FROM kb_names WHERE name_id = ? AND ${IS_PARTY}`,
    partyId,
  );
  return maskBalances(canSeeBalances(db), found, 'amount')[0];
}

export function readParty(db: DataSource, partyId: number): (Party & Partial<OpeningBalanceFields>) | null {
  const party = readRecord(db, partyId);
  if (!party) return null;
  return isActionAllowed(db, 'PARTY_OPENING_BALANCE', 'view')
    ? { ...party, ...readOpeningBalance(db, partyId) }
    : party;
}

/** Written in the caller's transaction, so that an undone change leaves no log entry. */
const logPartyActivity = (db: DataSource, partyId: number, change: ActivityOperation): void =>
  ActivityLogHelper.insert(db, [partyId], change, ActivityLogHelper.Name);

type Column = (typeof KbNames.columns)[keyof typeof KbNames.columns];
type TextColumn = Extract<Column, readonly [string, 'text?']>[0];

/** The columns of a party's texts, each with the names under which it may be sent. */
const TEXT_FIELDS = {
  full_name: ['fullName', 'name'],
  phone_number: ['phoneNumber', 'phone'],
  email: ['email'],
  address: ['address', 'billingAddress'],
  name_shipping_address: ['nameShippingAddress', 'shippingAddress'],
  name_gstin_number: ['gstinNumber', 'gstin'],
  name_state: ['nameState', 'state'],
  name_tin_number: ['tinNumber', 'pan'],
} as const satisfies Record<TextColumn, readonly (keyof PartySavePayload)[]>;
type Texts = Record<TextColumn, string>;

const NO_TEXTS = Object.fromEntries(Object.keys(TEXT_FIELDS).map((column) => [column, ''])) as Texts;

/** For each text column that has one, the trimmed value under the first of its names that passes the test. */
const sentTexts = (party: PartySavePayload, counts: (text: string) => boolean): Partial<Texts> =>
  Object.fromEntries(
    Object.entries(TEXT_FIELDS).flatMap(([column, names]) => {
      const sent = names.map((name) => party[name]).find((value) => typeof value === 'string' && counts(value));
      return sent === undefined ? [] : [[column, String(sent).trim()]];
    }),
  );

const filledTexts = (party: PartySavePayload): Texts => ({
  ...NO_TEXTS,
  ...sentTexts(party, (text) => text !== ''),
});

function checkName(name: string | null | undefined): void {
  if (!name?.trim()) throw new Refusal('VALIDATION', ErrorCode.ERROR_NAME_EMPTY);
}

function checkRight(db: DataSource, resource: ResourceName, action: 'view' | 'modify'): void {
  if (!isActionAllowed(db, resource, action)) throw new Refusal('VALIDATION', ErrorCode.ERROR_URP_ACCESS_EDIT_ERROR);
}

function insertParty(db: DataSource, party: PartySavePayload): number {
  const userId = currentUserId() ?? null;
  const partyId = insertRow(db, 'kb_names', {
    ...filledTexts(party),
    name_customer_type: Number(party.nameCustomerType ?? party.customerType) || 0,
    name_group_id: Number(party.nameGroupId) || NameType.DEFAULT_GROUPID,
    name_type: NameType.NAME_TYPE_PARTY,
    amount: 0,
    date_modified: nowDateTime(),
    created_by: userId,
    updated_by: userId,
  });
  logPartyActivity(db, partyId, ActivityLogHelper.saveOperation);
  return partyId;
}

/**
 * Adds a party of which only the name is known, within the transaction of the document that brings it. The one that all
 * walk-in customers share comes with the first cash sale, whoever makes that.
 */
export function createTypedParty(db: DataSource, name: string): number {
  checkName(name);
  if (!isWalkIn(name) && !isActionAllowed(db, 'PARTY', 'add'))
    throw new Refusal('VALIDATION', ErrorCode.ERROR_URP_ACCESS_ERROR);
  return insertParty(db, { name });
}

/** Saves a new party with all that belongs to it, or nothing. */
export function saveParty(db: DataSource, party: PartySavePayload): Party {
  const { full_name: name } = filledTexts(party);
  checkName(name);
  const openingBalance = parseOpeningBalance(party, true) ?? 0;
  if (openingBalance !== 0) checkRight(db, 'PARTY_OPENING_BALANCE', 'view');

  return db.transaction(() => {
    if (findPartyIdByName(db, name)) throw new Refusal('CONFLICT', ErrorCode.ERROR_NAME_ALREADY_EXISTS);
    checkPartyCode(db, party.partyCode);
    const partyId = insertParty(db, party);
    applyOpeningBalance(db, partyId, openingBalance, party.openingBalanceDate);
    setPartyExtras(db, partyId, party);
    return readRecord(db, partyId)!;
  });
}

/** Changes what is sent of a party. Its balance is not among it: documents may move it at any time. */
export function updateParty(db: DataSource, partyId: number, party: PartySavePayload): Party {
  return db.transaction(() => {
    const stored = readRecord(db, partyId);
    if (!stored) throw new Refusal('NOT_FOUND', 'Party not found');
    const texts = sentTexts(party, () => true);
    const { full_name: name } = texts;
    checkName(name ?? stored.fullName);
    const groupId = Number(party.nameGroupId) || stored.nameGroupId;
    if (groupId !== stored.nameGroupId) checkRight(db, 'PARTY_GROUP', 'modify');
    if (isSent(party.openingBalance)) checkRight(db, 'PARTY_OPENING_BALANCE', 'view');
    const openingBalance = parseOpeningBalance(party, false);

    const holder = findPartyIdByName(db, name);
    if (holder && holder !== partyId) throw new Refusal('CONFLICT', ErrorCode.ERROR_NAME_ALREADY_EXISTS);
    checkPartyCode(db, party.partyCode, partyId);
    const row = {
      ...texts,
      name_customer_type: Number(party.nameCustomerType ?? party.customerType ?? stored.nameCustomerType) || 0,
      name_group_id: groupId,
      date_modified: nowDateTime(),
      updated_by: currentUserId() ?? null,
    };
    updateRow(db, 'kb_names', row, { name_id: partyId });
    if (openingBalance !== undefined) applyOpeningBalance(db, partyId, openingBalance, party.openingBalanceDate);
    setPartyExtras(db, partyId, party);
    logPartyActivity(db, partyId, ActivityLogHelper.updateOperation);
    return readRecord(db, partyId)!;
  });
}

/**
 * Refuses when the party has any transaction besides its opening balance, or a placeholder left by closing the books.
 */
export function checkPartyMayGo(db: DataSource, partyId: number): void {
  const isUsed = db.get(
    `SELECT 1 FROM kb_transactions WHERE txn_name_id = @partyId AND NOT ${IS_OPENING_BALANCE}
     UNION ALL SELECT 1 FROM kb_closed_link_txn_table
     WHERE txn_links_closed_txn_name_id = @partyId OR txn_links_closed_txn_category_id = @partyId LIMIT 1`,
    { partyId },
  );
  if (isUsed) throw new Refusal('CONFLICT', ErrorCode.ERROR_NAME_DELETE_FAILED);
}

/** Deletes a party with all that belongs to it. Answers how many parties that were. */
export function deleteParty(db: DataSource, partyId: number): number {
  return db.transaction(() => {
    if (!isPartyVisible(db, partyId)) throw new Refusal('NOT_FOUND', 'Party not found');
    checkPartyMayGo(db, partyId);
    deletePartyExtras(db, partyId);
    logPartyActivity(db, partyId, ActivityLogHelper.delOperation);
    return deleteRows(db, partyId);
  });
}

function deleteRows(db: DataSource, partyId: number): number {
  try {
    db.run(`DELETE FROM kb_transactions WHERE txn_name_id = ? AND ${IS_OPENING_BALANCE}`, partyId);
    db.run('DELETE FROM kb_party_item_rate WHERE party_item_rate_party_id = ?', partyId);
    db.run(
      `DELETE FROM kb_udf_values WHERE udf_ref_id = ? AND udf_value_field_type = ${Udf.FIELD_TYPE_PARTY}`,
      partyId,
    );
    const { changes } = db.run(`DELETE FROM kb_names WHERE name_id = ? AND ${IS_PARTY}`, partyId);
    if (changes === 0) throw new Refusal('NOT_FOUND', ErrorCode.ERROR_NAME_DELETE_FAILED);
    return changes;
  } catch (error) {
    if (/FOREIGN KEY/i.test(errorText(error))) throw new Refusal('CONFLICT', STILL_REFERENCED);
    throw error;
  }
}

/** Deletes only the opening balance. With `ofParty` it must belong to that party. */
export function deletePartyOpeningBalance(db: DataSource, txnId: number, ofParty?: number): void {
  db.transaction(() => {
    const partyId = deleteOpeningBalance(db, txnId, ofParty);
    const stamp = { date_modified: nowDateTime(), updated_by: currentUserId() ?? null };
    updateRow(db, 'kb_names', stamp, { name_id: partyId });
    logPartyActivity(db, partyId, ActivityLogHelper.updateOperation);
  });
}
