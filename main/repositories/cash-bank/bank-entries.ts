/*
 * Adds, edits and deletes the adjustments and transfers of bank accounts. Each change runs in one
 * transaction that checks the entry, writes the row, takes care of its picture and logs a change
 * of the bank account rather than of the entry. Edits and deletions read the stored row first,
 * because its type decides what is allowed and its picture id is needed afterwards.
 */
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { nowDateTime, txnDateTime } from '@shared/format/stored-days';
import type { BankEntryInput } from '@shared/ipc/operations/cash-bank';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { changePicture, deletePictureUnlessUsed, readPicture } from '../pictures';
import { Refusal } from '../refusal';
import { ActivityLogHelper } from '../users/activity-log';

const ONLY_SWITCHES = 'A bank adjustment entry can only switch between increase and reduce balance';

/** What an edit into another kind is told. Types with the same text are of one kind. */
const KIND_NAME: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_BANK_ADJ_ADD]: 'A cash to bank transfer stays a cash to bank transfer',
  [Type.TXN_TYPE_BANK_ADJ_REDUCE]: 'A bank to cash transfer stays a bank to cash transfer',
  [Type.TXN_TYPE_BANK_ADJ_ADD_WITHOUT_CASH]: ONLY_SWITCHES,
  [Type.TXN_TYPE_BANK_ADJ_REDUCE_WITHOUT_CASH]: ONLY_SWITCHES,
  [Type.TXN_TYPE_BANK_TO_BANK]: 'A bank-to-bank transfer stays a transfer',
};

/**
 * Object.keys answers strings, and `includes` compares strictly, so the keys have to become
 * numbers again.
 */
const BANK_ENTRY_TYPES = Object.keys(KIND_NAME).map(Number);

/**
 * Answers null when the change is allowed, else the text for the refusal. Going from reduce to add
 * without cash finds the same text twice and passes; going from cash to bank into bank to cash
 * finds two texts and is refused with the first.
 */
function bankEntryKindChange(storedType: number, type: number): string | null {
  const kind = KIND_NAME[storedType];
  if (!kind) return 'Only bank adjustments and transfers can be edited here';
  return KIND_NAME[type] === kind ? null : kind;
}

const storedEntry = (db: DataSource, id: number) =>
  db.get<{ type: number; bankId: number; imageId: number | null }>(
    `SELECT bank_adj_type AS type, bank_adj_bank_id AS bankId, bank_adj_image_id AS imageId
     FROM kb_bank_adjustments WHERE bank_adj_id = ?`,
    id,
  );

/** An entry of an account is a change of that account. */
const logChangeOf = (db: DataSource, bankId: number): void =>
  ActivityLogHelper.insert(db, [bankId], ActivityLogHelper.updateOperation, ActivityLogHelper.Bank);

/**
 * A missing id is looked up as null, which equals nothing in SQL, so it is refused like an unknown
 * account.
 */
const isBank = (db: DataSource, bankId: number | null | undefined) =>
  db.get("SELECT 1 FROM kb_paymentTypes WHERE paymentType_id = ? AND paymentType_type = 'BANK'", bankId ?? null);

/**
 * Answers the first broken rule, or null. The second account is checked for transfers only; other
 * types may carry any value there, since checkedEntry drops it.
 */
function entryError(db: DataSource, { type, amount, bankId, toBankId }: BankEntryInput): string | null {
  if (!BANK_ENTRY_TYPES.includes(type)) return 'Unknown bank entry type';
  // Written as a negation so that NaN is refused too, which `amount <= 0` would let through.
  if (!(amount > 0)) return ErrorCode.ERROR_BANK_ADJ_AMOUNT_EMPTY;
  if (!isBank(db, bankId)) return ErrorCode.ERROR_BANK_ADJ_INVALID_ACCOUNT;
  if (type !== Type.TXN_TYPE_BANK_TO_BANK) return null;
  if (!isBank(db, toBankId)) return ErrorCode.ERROR_BANK_ADJ_INVALID_ACCOUNT;
  return toBankId === bankId ? 'Both accounts cannot be same' : null;
}

/** The row of an entry that keeps the rules. */
function checkedEntry(db: DataSource, entry: BankEntryInput) {
  const error = entryError(db, entry);
  if (error) throw new Refusal('VALIDATION', error);
  const { type, amount, bankId } = entry;
  // The second account is emptied for everything but a transfer, because the ledger and the check
  // for accounts in use both look at this column. A missing description is stored as '', so an
  // edit without one clears the stored text.
  return {
    bank_adj_type: type,
    bank_adj_amount: amount,
    bank_adj_bank_id: bankId,
    bank_adj_to_bank_id: type === Type.TXN_TYPE_BANK_TO_BANK ? (entry.toBankId ?? null) : null,
    bank_adj_date: txnDateTime(entry.date),
    bank_adj_description: entry.description?.trim() ?? '',
  };
}

/**
 * The row gets its picture id through the callback, as the id is known only once changePicture
 * hands it over.
 */
function setEntryPicture(db: DataSource, id: number, currentId: number | null, image: string | null): void {
  changePicture(db, currentId, image, (imageId) =>
    updateRow(db, 'kb_bank_adjustments', { bank_adj_image_id: imageId }, { bank_adj_id: id }),
  );
}

/** Answers the new entry's id. */
export function createBankEntry(db: DataSource, entry: BankEntryInput): number {
  return db.transaction(() => {
    const row = { ...checkedEntry(db, entry), bank_adj_date_created: nowDateTime() };
    const id = insertRow(db, 'kb_bank_adjustments', row);
    // Follows the insert because the picture is attached by the entry's id.
    if (entry.image) setEntryPicture(db, id, null, entry.image);
    logChangeOf(db, entry.bankId);
    return id;
  });
}

export function updateBankEntry(db: DataSource, id: number, entry: BankEntryInput): number {
  // Refuses NaN as well as 0 and negative ids, before a transaction is opened.
  if (!(id > 0)) throw new Refusal('VALIDATION', 'Adjustment id is required');
  return db.transaction(() => {
    const stored = storedEntry(db, id);
    if (!stored) throw new Refusal('NOT_FOUND', 'This entry no longer exists');
    const kindChange = bankEntryKindChange(stored.type, entry.type);
    if (kindChange) throw new Refusal('VALIDATION', kindChange);
    // The row holds no creation time, so an edited entry keeps the one the ledger reads.
    updateRow(db, 'kb_bank_adjustments', checkedEntry(db, entry), { bank_adj_id: id });
    // Undefined leaves the picture alone, while null is passed on as a change.
    if (entry.image !== undefined) setEntryPicture(db, id, stored.imageId, entry.image);
    logChangeOf(db, entry.bankId);
    return id;
  });
}

export function deleteBankEntry(db: DataSource, id: number): number {
  return db.transaction(() => {
    const stored = storedEntry(db, id);
    if (!stored || !BANK_ENTRY_TYPES.includes(stored.type))
      throw new Refusal('NOT_FOUND', ErrorCode.ERROR_BANK_ADJ_DELETE_FAILED);
    db.run('DELETE FROM kb_bank_adjustments WHERE bank_adj_id = ?', id);
    // Has to come after the row is deleted, since until then the entry itself still refers to the
    // picture.
    deletePictureUnlessUsed(db, stored.imageId);
    logChangeOf(db, stored.bankId);
    return id;
  });
}

export const bankEntryImage = (db: DataSource, id: number): string | null =>
  readPicture(db, storedEntry(db, id)?.imageId);
