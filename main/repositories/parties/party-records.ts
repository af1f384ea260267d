import type { DataSource } from '@main/db/data-source';
import { KbNames } from '@main/db/records/party-and-item-records';
import { selectList } from '@main/db/records/record-type';
import { isActionAllowed } from '@main/repositories/users/permission-check';
import { currentUserId } from '@main/services/signed-in-user';
import { nowDateTime } from '@shared/format/stored-days';
import type { OpeningBalanceFields, Party, PartyWithCode } from '@shared/ipc/operations/parties';
import type { PartySavePayload } from '@shared/ipc/schemas/parties';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { Refusal } from '../refusal';
import { applyOpeningBalance, isSent, parseOpeningBalance, readOpeningBalance } from './opening-balance';
import { checkPartyCode, deletePartyExtras, setPartyExtras } from './party-extras';
import { findPartyIdByName } from './party-names';

const partyColumns = selectList(KbNames);

/** Every party, by name. */
export const fetchAllNameRecords = (db: DataSource): PartyWithCode[] =>
  db.all<PartyWithCode>(
    `SELECT ${partyColumns}, ifnull(setting_value, '') AS partyCode
     FROM kb_names LEFT JOIN kb_settings ON setting_key = 'PARTY.CODE.' || name_id
     WHERE name_type = 1 ORDER BY full_name`,
  );

const readRecord = (db: DataSource, partyId: number): Party | undefined =>
  db.get<Party>(`SELECT ${partyColumns} FROM kb_names WHERE name_id = ? AND name_type = 1`, partyId);

export function readParty(db: DataSource, partyId: number): (Party & Partial<OpeningBalanceFields>) | null {
  const party = readRecord(db, partyId);
  if (!party) return null;
  return isActionAllowed('PARTY_OPENING_BALANCE', 'view') ? { ...party, ...readOpeningBalance(db, partyId) } : party;
}

/** The texts of a party in the order of their columns, each with the names under which it may be sent. */
const textFields: readonly (readonly (keyof PartySavePayload)[])[] = [
  ['fullName', 'name'],
  ['phoneNumber', 'phone'],
  ['email'],
  ['address', 'billingAddress'],
  ['nameShippingAddress', 'shippingAddress'],
  ['gstinNumber', 'gstin'],
  ['nameState', 'state'],
  ['tinNumber', 'pan'],
];

const refuseField = (): never => {
  throw new Refusal('VALIDATION', ErrorCode.ERROR_URP_ACCESS_EDIT_ERROR);
};

/** Saves a new party with all that belongs to it, or nothing. */
export function saveParty(db: DataSource, party: PartySavePayload): Party {
  const texts = textFields.map((names) => {
    const filled = names.map((name) => party[name]).find((value) => typeof value === 'string' && value !== '');
    return String(filled ?? '').trim();
  });
  const [name] = texts;
  if (!name) throw new Refusal('VALIDATION', ErrorCode.ERROR_NAME_EMPTY);
  const openingBalance = parseOpeningBalance(party, true) ?? 0;
  if (openingBalance !== 0 && !isActionAllowed('PARTY_OPENING_BALANCE', 'view')) refuseField();

  return db.transaction(() => {
    if (findPartyIdByName(db, name)) throw new Refusal('CONFLICT', ErrorCode.ERROR_NAME_ALREADY_EXISTS);
    checkPartyCode(db, party.partyCode);
    const userId = currentUserId();
    const { lastInsertRowid } = db.run(
      `INSERT INTO kb_names (full_name, phone_number, email, address, name_shipping_address, name_gstin_number,
         name_state, name_tin_number, name_customer_type, name_group_id, amount, name_type, created_by, updated_by)
       VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, 0, 1, ?, ?)`,
      ...texts,
      Number(party.nameCustomerType ?? party.customerType ?? 0),
      isSent(party.nameGroupId) ? Number(party.nameGroupId) : 1,
      userId,
      userId,
    );
    const partyId = Number(lastInsertRowid);
    applyOpeningBalance(db, partyId, openingBalance, party.openingBalanceDate);
    setPartyExtras(db, partyId, party);
    return readRecord(db, partyId)!;
  });
}

/** Changes what is sent of a party. Its balance is not among it: documents may have moved it in the meantime. */
export function updateParty(db: DataSource, partyId: number, party: PartySavePayload): Party {
  const texts = textFields.map((names) =>
    names
      .map((name) => party[name])
      .find((value) => typeof value === 'string')
      ?.trim(),
  );
  const [name] = texts;

  return db.transaction(() => {
    const stored = readRecord(db, partyId);
    if (!stored) throw new Refusal('NOT_FOUND', 'Party not found');
    if (!(name ?? stored.fullName)?.trim()) throw new Refusal('VALIDATION', ErrorCode.ERROR_NAME_EMPTY);
    const groupId = isSent(party.nameGroupId) ? Number(party.nameGroupId) : stored.nameGroupId;
    if (groupId !== stored.nameGroupId && !isActionAllowed('PARTY_GROUP', 'modify')) refuseField();
    if (isSent(party.openingBalance) && !isActionAllowed('PARTY_OPENING_BALANCE', 'view')) refuseField();
    const openingBalance = parseOpeningBalance(party, false);

    const holder = name && findPartyIdByName(db, name);
    if (holder && holder !== partyId) throw new Refusal('CONFLICT', ErrorCode.ERROR_NAME_ALREADY_EXISTS);
    checkPartyCode(db, party.partyCode, partyId);
    db.run(
      `UPDATE kb_names SET full_name = ifnull(?, full_name), phone_number = ifnull(?, phone_number),
         email = ifnull(?, email), address = ifnull(?, address),
         name_shipping_address = ifnull(?, name_shipping_address), name_gstin_number = ifnull(?, name_gstin_number),
         name_state = ifnull(?, name_state), name_tin_number = ifnull(?, name_tin_number), name_customer_type = ?,
         name_group_id = ?, date_modified = ?, updated_by = ?
       WHERE name_id = ?`,
      ...texts,
      Number(party.nameCustomerType ?? party.customerType ?? stored.nameCustomerType),
      groupId,
      nowDateTime(),
      currentUserId(),
      partyId,
    );
    if (openingBalance !== undefined) applyOpeningBalance(db, partyId, openingBalance, party.openingBalanceDate);
    setPartyExtras(db, partyId, party);
    return readRecord(db, partyId)!;
  });
}

/** Refuses when more than opening balances names the party; closing the book leaves placeholders that do. */
export function checkPartyMayGo(db: DataSource, partyId: number): void {
  const isUsed = db.get(
    `SELECT 1 FROM kb_transactions WHERE txn_name_id = @partyId AND txn_type NOT IN (5, 6)
     UNION ALL SELECT 1 FROM kb_closed_link_txn_table
     WHERE txn_links_closed_txn_name_id = @partyId OR txn_links_closed_txn_category_id = @partyId LIMIT 1`,
    { partyId },
  );
  if (isUsed) throw new Refusal('CONFLICT', ErrorCode.ERROR_NAME_DELETE_FAILED);
}

/** Deletes a party with all that belongs to it. Answers how many parties that were. */
export function deleteParty(db: DataSource, partyId: number): number {
  return db.transaction(() => {
    checkPartyMayGo(db, partyId);
    db.run('DELETE FROM kb_transactions WHERE txn_name_id = ? AND txn_type IN (5, 6)', partyId);
    db.run('DELETE FROM kb_party_item_rate WHERE party_item_rate_party_id = ?', partyId);
    db.run('DELETE FROM kb_udf_values WHERE udf_ref_id = ? AND udf_value_field_type = 2', partyId);
    const { changes } = db.run('DELETE FROM kb_names WHERE name_id = ? AND name_type = 1', partyId);
    if (changes === 0) throw new Refusal('NOT_FOUND', ErrorCode.ERROR_NAME_DELETE_FAILED);
    deletePartyExtras(db, partyId);
    return changes;
  });
}
