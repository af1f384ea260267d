/*
 * Offers the operations on parties, party groups and tax groups as one repository object, most of
 * whose members run against a DataSource passed as the first argument. Simple reads query kb_names
 * and kb_transactions directly, while the main writes are wrapped in zeroOrOne. The amount in
 * kb_names is a derived figure: a balance change is stored as an opening balance, and the amount
 * is then worked out again from the rule in balance-rule. The standalone helpers at the end answer
 * name and deletion questions for callers that hold a DataSource themselves.
 */
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { refuseClosedCheque } from '@main/repositories/cheques/cheque-records';
import {
  expectedBalanceOf,
  fixNameBalanceForParty,
  getExpectedNameBalance,
  NAME_BALANCE_CASE_SQL,
} from '@main/repositories/parties/balance-rule';
import { applyOpeningBalance, readOpeningBalance } from '@main/repositories/parties/opening-balance';
import { createPartyGroup, deletePartyGroup, renamePartyGroup } from '@main/repositories/parties/party-groups';
import { findPartyIdByName } from '@main/repositories/parties/party-names';
import { checkPartyMayGo, deleteParty, fetchAllNameRecords } from '@main/repositories/parties/party-records';
import { IS_OPENING_BALANCE, IS_PARTY } from '@main/repositories/parties/party-sql';
import { deleteTransfer } from '@main/repositories/party-transfers/stored-transfers';
import { checkGroupMayChange, TaxRatesRepository } from '@main/repositories/settings/tax-rates';
import { eraseTransaction } from '@main/repositories/transactions/delete-transaction';
import { oneAtATime } from '@main/support/one-at-a-time';
import { AMOUNT_TOLERANCE, NameType } from '@shared/vocabulary/statuses';
import { always, alwaysEmpty, firstValue, hasRow, onOpenCompany, refusalOf, zeroOrOne } from './operations';

interface NameRecord {
  name: string;
  type?: number;
  phone?: string;
  email?: string;
  address?: string;
  /** Above 0 when the party owes. */
  openingBalance?: number;
  /** The party group. */
  categoryId?: number;
  gstin?: string;
}

/**
 * createNameRecord, updateNameRecord, bringBalanceTo, deleteWhole and isUnusedTaxGroup are read
 * while this object is being built, ahead of their place in the module. That works because they
 * are hoisted function declarations; as const arrows they would throw a ReferenceError on load.
 */
export const PartiesRepository = {
  NAME_BALANCE_CASE_SQL,
  ...onOpenCompany('parties', {
    // The bare name inside the body is the imported function, since a method's own name is not in
    // scope there. The result is 1 whether or not the id matched a row.
    fixNameBalanceForParty(db, nameId: number) {
      fixNameBalanceForParty(db, nameId);
      return 1;
    },
    getExpectedNameBalance,
    // The rule is given the column name instead of an id, so one statement works out the amount
    // separately for each row.
    fixNameBalances(db) {
      db.run(`UPDATE kb_names SET amount = ${expectedBalanceOf('name_id')}`);
      return 1;
    },

    fetchAllNameRecords,
    getPartyBalanceAmountById: (db, nameId: number) =>
      firstValue(db, 'SELECT amount FROM kb_names WHERE name_id = ?', nameId) ?? 0,
    getOpeningBalanceTransactionOnNameId: (db, nameId: number) =>
      db.get(`SELECT * FROM kb_transactions WHERE txn_name_id = ? AND ${IS_OPENING_BALANCE} ORDER BY txn_date`, nameId),
    // An opening balance is a row in kb_transactions too, so a party with nothing but an opening
    // balance already gets false here.
    canDeleteParty: (db, nameId: number) => !hasRow(db, 'SELECT 1 FROM kb_transactions WHERE txn_name_id = ?', nameId),
    // max() over no rows gives a single null, which becomes 0. Latest means the highest id, not
    // the latest date.
    getLatestTransactionIdForParty: (db, nameId: number) =>
      firstValue(db, 'SELECT max(txn_id) FROM kb_transactions WHERE txn_name_id = ?', nameId) ?? 0,
    getTransactionOnName: (db, nameId: number) => db.all('SELECT * FROM kb_transactions WHERE txn_name_id = ?', nameId),
    getPartyCount: (db) => firstValue(db, 'SELECT count(*) FROM kb_names')!,
    getPartyDataToSendToBackend: (db) => db.all('SELECT * FROM kb_names'),
    getURPUserByName: (db, name: string) => db.get('SELECT * FROM urp_users WHERE user_name = ?', name),

    createNameRecord: zeroOrOne(createNameRecord),
    updateNameRecord: zeroOrOne(updateNameRecord),
    updateNameBalanceByNameId: zeroOrOne(bringBalanceTo),
    updatePartyGroupId: zeroOrOne((db, nameId: number, groupId: number) =>
      updateRow(db, 'kb_names', { name_group_id: groupId }, { name_id: nameId }),
    ),
    updatePartyPhoneNumber: zeroOrOne((db, nameId: number, phone: string) =>
      updateRow(db, 'kb_names', { phone_number: phone }, { name_id: nameId }),
    ),
    deleteNameRecord: zeroOrOne((db, nameId: number) =>
      isParty(db, nameId) ? deleteParty(db, nameId) : db.run('DELETE FROM kb_names WHERE name_id = ?', nameId),
    ),
    deleteTransactionsForName: zeroOrOne((db, nameId: number) => {
      // The ids go through deleteWhole one by one instead of a single DELETE, so that the cheque
      // check runs for each and a transfer loses both legs.
      const txnIds = db.values<[number]>('SELECT txn_id FROM kb_transactions WHERE txn_name_id = ?', nameId);
      for (const [txnId] of txnIds) deleteWhole(db, txnId);
    }),
    deletePartyToPartyTransactionRecord: zeroOrOne(deleteWhole),
    deleteFTSTxnForNameRecord: zeroOrOne((db, nameId: number) =>
      db.run('DELETE FROM kb_fts_vtable WHERE fts_name_id IN (?, ?)', nameId, String(nameId)),
    ),

    createPartyGroupRecord: zeroOrOne(
      (db, group: { name: string }) => createPartyGroup(db, group.name),
      'parties.createPartyGroupRecord failed: ',
    ),
    editPartyGroupRecord: zeroOrOne((db, { id, name }: { id: number; name: string }) => renamePartyGroup(db, id, name)),
    canDeletePartyGroup: (db, groupId: number) =>
      !hasRow(db, 'SELECT 1 FROM kb_names WHERE name_group_id = ?', groupId),
    deletePartyGroup: zeroOrOne(deletePartyGroup),

    addNewTaxGroup: zeroOrOne((db, { name, memberIds }: { name: string; memberIds: number[] }) =>
      TaxRatesRepository.saveGroup(db, { name, memberIds }),
    ),
    canDeleteTaxGroup: isUnusedTaxGroup,
    canUpdateTaxGroup: isUnusedTaxGroup,
    deleteTaxGroup: zeroOrOne((db, groupId: number) => {
      // A refusal arrives as an exception, so the check has to stand before the removal.
      checkGroupMayChange(db, groupId);
      TaxRatesRepository.remove(db, groupId);
    }),
  }),
  getPartyBeginningBalanceForStatement: always(0),
  getTransactionsForPartyStatement: alwaysEmpty,
  getSalePurchaseReportByParty: alwaysEmpty,
  getSalePurchaseReportByPartyGroup: alwaysEmpty,
  getUDFValuesByFirmidAndFieldName: alwaysEmpty,
};

/** For callers whose work waits between its check and its write. Today's writes never wait, and take no turn. */
export const withPartyWriteLock = oneAtATime();

/**
 * A name whose key is empty becomes null through nullif, and a comparison with null matches no
 * row, so a blank name does not count as taken. When renaming, pass the party's own id as
 * ignoredId, or it clashes with itself.
 */
export const partyNameTaken = (db: DataSource, name: string, ignoredId = 0): boolean =>
  hasRow(
    db,
    `SELECT 1 FROM kb_names WHERE ${IS_PARTY} AND name_key(full_name) = nullif(name_key(?), '') AND name_id <> ?`,
    name,
    ignoredId,
  );

/**
 * A name nobody holds falls back to partyId and so compares equal. For party 5, a name held by 7
 * gives true, while one held by 5 or by nobody gives false.
 */
export const partyNameHeldByOther = (db: DataSource, name: string, partyId: number): boolean =>
  (findPartyIdByName(db, name) ?? partyId) !== partyId;

/**
 * Runs the deletion check without deleting; a refusal of null means nothing stands in the way.
 */
export const partyDeleteBlocked = (db: DataSource, partyId: number): boolean =>
  refusalOf(() => checkPartyMayGo(db, partyId)) !== null;

/**
 * An id without a row gives false as well, so deleteNameRecord then takes the plain DELETE.
 */
const isParty = (db: DataSource, nameId: number): boolean =>
  hasRow(db, `SELECT 1 FROM kb_names WHERE name_id = ? AND ${IS_PARTY}`, nameId);

function isUnusedTaxGroup(db: DataSource, groupId: number): boolean {
  return refusalOf(() => checkGroupMayChange(db, groupId)) === null;
}

/**
 * Omitted contact fields become null, so an update needs the complete record or it clears what was
 * stored. The group uses || where the others use ??, so that a categoryId of 0 also lands in the
 * default group.
 */
const columnsOf = (record: NameRecord) => ({
  full_name: record.name,
  name_type: record.type ?? NameType.NAME_TYPE_PARTY,
  phone_number: record.phone ?? null,
  email: record.email ?? null,
  address: record.address ?? null,
  name_group_id: record.categoryId || NameType.DEFAULT_GROUPID,
  name_gstin_number: record.gstin ?? null,
});

/**
 * The row goes in first with an amount of 0, because the opening balance needs the new id to
 * attach to.
 */
function createNameRecord(db: DataSource, record: NameRecord): void {
  const nameId = insertRow(db, 'kb_names', { ...columnsOf(record), amount: 0 });
  setOpeningBalance(db, nameId, record.openingBalance);
}

function updateNameRecord(db: DataSource, record: NameRecord & { id: number }): void {
  // Without the stored type, columnsOf would fall back to the party type and turn a category into
  // a party.
  const storedType = firstValue(db, 'SELECT name_type FROM kb_names WHERE name_id = ?', record.id);
  updateRow(db, 'kb_names', columnsOf({ ...record, type: record.type ?? storedType }), { name_id: record.id });
  setOpeningBalance(db, record.id, record.openingBalance);
}

/** A balance without a transaction behind it would be gone at the party's next document. Categories have none. */
function setOpeningBalance(db: DataSource, nameId: number, amount: number | undefined): void {
  // Undefined leaves the opening balance as it is, whereas 0 is passed on as a real value. For a
  // name that is not a party the amount is dropped silently, unlike in bringBalanceTo, which
  // throws.
  if (amount !== undefined && isParty(db, nameId)) applyOpeningBalance(db, nameId, amount);
}

/** What the transactions do not explain goes into the opening balance. */
function bringBalanceTo(db: DataSource, nameId: number, balance: number): void {
  const difference = balance - getExpectedNameBalance(db, nameId);
  // Differences within the tolerance are left alone, so rounding noise does not rewrite the
  // opening balance.
  if (Math.abs(difference) > AMOUNT_TOLERANCE) {
    if (!isParty(db, nameId)) throw new Error('Only a party has an opening balance');
    // The stored opening balance is an amount plus a direction, so 'pay' has to be turned negative
    // before adding. With an expected balance of 100, a wanted 150 and an opening balance of 30 to
    // pay, the new one is -30 + 50 = 20.
    const { openingBalance, openingBalanceType } = readOpeningBalance(db, nameId);
    applyOpeningBalance(db, nameId, (openingBalanceType === 'pay' ? -openingBalance : openingBalance) + difference);
  }
  // Runs even when the difference was negligible, so the stored amount comes from the transactions
  // and not from the balance passed in.
  fixNameBalanceForParty(db, nameId);
}

/** One leg of a transfer never stays without the other. */
function deleteWhole(db: DataSource, txnId: number): void {
  // Must come before the lookup and both deletes, so that a refusal leaves everything in place.
  refuseClosedCheque(db, txnId, 'delete');
  const transferId = firstValue(
    db,
    'SELECT p_txn_id FROM party_to_party_transfer WHERE ? IN (p_received_txn_id, p_paid_txn_id)',
    txnId,
  );
  // The id given may be either leg, and deleteTransfer wants the id of the transfer, not of the
  // transaction. A transaction outside a transfer is erased alone.
  if (transferId) deleteTransfer(db, transferId);
  else eraseTransaction(db, txnId);
}
