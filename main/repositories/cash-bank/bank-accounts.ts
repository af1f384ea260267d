/*
 * Keeps bank accounts as rows of kb_paymentTypes and answers them together with figures worked out
 * from other tables. A read takes the plain row and then adds the balance, the firms that print
 * the account and whether it may be deleted. Creating and updating both check the texts before
 * they share one write, and each change is logged in the same transaction. Deleting also clears
 * the account from the firms that point to it.
 */
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import {
  BANK_NAME_EMPTY,
  BANK_NUMBER_EMPTY,
  BANK_TEXT_FIELDS,
  BANK_TEXT_LABELS,
  type BankTexts,
  trimmedBankTexts,
} from '@shared/cash-bank/bank-account-texts';
import { isBankAccountId } from '@shared/cash-bank/payment-accounts';
import { compareNames } from '@shared/format/compare-texts';
import { ymd } from '@shared/format/days';
import { dayAtCurrentTime, nowDateTime } from '@shared/format/stored-days';
import type { BankAccountInput, BankAccountRecord } from '@shared/ipc/operations/cash-bank';
import { BANK_TEXT_MAX } from '@shared/text-limits';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { Refusal } from '../refusal';
import { ActivityLogHelper } from '../users/activity-log';
import { getBankBalanceForAllBanks } from './balances';
import { applyPrintChoice, BANK_COLUMNS, invoicePrintBanksByFirm } from './printed-banks';

/**
 * What the account's own row holds. The three fields left out depend on other tables and are added
 * by toRecords.
 */
type StoredBank = Omit<BankAccountRecord, 'printFirmIds' | 'canDelete' | 'currentBalance'>;

/** The bank of this id, or without an id all of them. */
const readBanks = (db: DataSource, id: number | null): StoredBank[] =>
  db.all<StoredBank>(
    `SELECT ${BANK_COLUMNS}, coalesce(paymentType_opening_balance, 0) AS openingBalance,
       paymentType_opening_date AS openingDate
     FROM kb_paymentTypes WHERE paymentType_type = 'BANK' AND (@id IS NULL OR paymentType_id = @id)
     ORDER BY paymentType_id`,
    { id },
  );

/** The accounts through which anything was paid or moved. */
const bankAccountsInUse = (db: DataSource): Set<number> =>
  new Set(
    db
      .values<[id: number]>(
        `SELECT paymentType_id FROM kb_paymentTypes WHERE paymentType_type = 'BANK' AND (
           EXISTS (SELECT 1 FROM kb_transactions WHERE txn_payment_type_id = paymentType_id)
           OR EXISTS (SELECT 1 FROM kb_cheque_status WHERE transferred_To_Account = paymentType_id)
           OR EXISTS (SELECT 1 FROM kb_bank_adjustments WHERE paymentType_id IN (bank_adj_bank_id, bank_adj_to_bank_id))
           OR EXISTS (SELECT 1 FROM loan_transactions WHERE payment_acc_id = paymentType_id))`,
      )
      .flat(),
  );

/**
 * Reads balances, print choices and usage once for the whole list instead of once per bank. The
 * price is that a single bank costs as much of this work as all of them.
 */
function toRecords(db: DataSource, banks: readonly StoredBank[]): BankAccountRecord[] {
  const balances = getBankBalanceForAllBanks(db);
  // Spread into an array of firm and bank pairs because every bank filters it again. If firms 1
  // and 3 both print bank 5, that bank gets printFirmIds [1, 3].
  const printed = [...invoicePrintBanksByFirm(db)];
  const inUse = bankAccountsInUse(db);
  return banks.map((bank) => ({
    ...bank,
    printFirmIds: printed.filter(([, { id }]) => id === bank.id).map(([firmId]) => firmId),
    canDelete: !inUse.has(bank.id),
    currentBalance: balances.get(bank.id) ?? bank.openingBalance,
  }));
}

/**
 * The sort is stable, so accounts whose names compare as equal stay in id order.
 */
export const listBankAccounts = (db: DataSource): BankAccountRecord[] =>
  toRecords(db, readBanks(db, null)).sort((one, other) => compareNames(one.accountName, other.accountName));

/**
 * Answers null for the id of another kind of payment type too, since readBanks selects only rows
 * of type BANK.
 */
export const getBankAccount = (db: DataSource, id: number): BankAccountRecord | null =>
  toRecords(db, readBanks(db, id))[0] ?? null;

/**
 * Answers the trimmed texts or throws at the first rule that is broken. `stored` is given for an
 * update only, and it loosens the length rule and keeps an account from clashing with itself.
 */
function checkedTexts(db: DataSource, input: BankAccountInput, stored?: StoredBank): BankTexts {
  const texts = trimmedBankTexts(input);
  texts.branchCode = texts.branchCode.toUpperCase();

  if (!texts.accountName) throw new Refusal('VALIDATION', BANK_NAME_EMPTY);
  if (input.printOnInvoices && !texts.accountNumber) throw new Refusal('VALIDATION', BANK_NUMBER_EMPTY);
  for (const field of BANK_TEXT_FIELDS) {
    // A text over the limit passes if it is the one already stored, so an account with an old long
    // text can still have its other fields edited. Exactly BANK_TEXT_MAX characters is allowed.
    if (texts[field].length > BANK_TEXT_MAX && texts[field] !== stored?.[field].trim()) {
      throw new Refusal('VALIDATION', `${BANK_TEXT_LABELS[field]} can be at most ${BANK_TEXT_MAX} characters.`);
    }
  }
  const namesake = 'SELECT 1 FROM kb_paymentTypes WHERE paymentType_name = ? AND paymentType_id <> ?';
  // The name is looked up among all payment types, not just banks. A new account has no id to
  // exclude yet, so 0 takes its place.
  if (db.get(namesake, texts.accountName, stored?.id ?? 0)) {
    throw new Refusal('CONFLICT', ErrorCode.ERROR_BANK_DISPLAY_NAME_EXIST);
  }
  return texts;
}

/** Without an opening date the stored one stays, and so does what is printed without a choice. */
function writeBank(db: DataSource, id: number, texts: BankTexts, input: BankAccountInput): void {
  const row = {
    paymentType_name: texts.accountName,
    paymentType_bankName: texts.bankName,
    paymentType_accountNumber: texts.accountNumber,
    pt_bank_ifsc_code: texts.branchCode,
    pt_bank_upi_id: texts.raastId,
    pt_bank_account_holder_name: texts.accountHolderName,
    paymentType_opening_balance: input.openingBalance,
    ...(input.openingDate && { paymentType_opening_date: dayAtCurrentTime(input.openingDate) }),
  };
  updateRow(db, 'kb_paymentTypes', row, { paymentType_id: id });
  // An explicit false is passed on as a choice; only undefined skips the call.
  if (input.printOnInvoices !== undefined) applyPrintChoice(db, id, input.printOnInvoices, input.printFirmIds);
}

/** Answers the new account's id. */
export function createBankAccount(db: DataSource, input: BankAccountInput): number {
  return db.transaction(() => {
    const texts = checkedTexts(db, input);
    // Inserts a bare row to get an id, and writeBank fills in the rest. The current time set here
    // remains as the opening date if the input brings none.
    const id = insertRow(db, 'kb_paymentTypes', { paymentType_type: 'BANK', paymentType_opening_date: nowDateTime() });
    writeBank(db, id, texts, input);
    ActivityLogHelper.insert(db, [id], ActivityLogHelper.saveOperation, ActivityLogHelper.Bank);
    return id;
  });
}

export function updateBankAccount(db: DataSource, id: number, input: BankAccountInput): number {
  return db.transaction(() => {
    const [stored] = readBanks(db, id);
    if (!stored) throw new Refusal('NOT_FOUND', ErrorCode.ERROR_BANK_LOAD_FAILED);
    // An input on the stored day is passed on without its date, so writeBank leaves the stored
    // date and its time alone. With 2024-03-05 09:30 stored, saving 2024-03-05 again does not
    // write the column, while 2024-03-06 does.
    const sameDay = ymd(input.openingDate ?? '') === ymd(stored.openingDate ?? '');
    writeBank(db, id, checkedTexts(db, input, stored), sameDay ? { ...input, openingDate: null } : input);
    ActivityLogHelper.insert(db, [id], ActivityLogHelper.updateOperation, ActivityLogHelper.Bank);
    return id;
  });
}

export function deleteBankAccount(db: DataSource, id: number): void {
  if (!isBankAccountId(id)) throw new Refusal('VALIDATION', 'The Cash and Cheque accounts cannot be deleted.');
  db.transaction(() => {
    if (readBanks(db, id).length === 0) throw new Refusal('NOT_FOUND', 'Account not found.');
    // The same set decides canDelete, but it is read again here because the record a caller holds
    // may be older than the latest payment.
    if (bankAccountsInUse(db).has(id)) throw new Refusal('CONFLICT', ErrorCode.ERROR_BANK_USED_IN_TRANSACTION);
    // There is no WHERE, yet only matching firms change, because nullif empties a column only
    // where it equals the id. Deleting bank 7 turns a 7 into null and leaves a 4 as it is.
    // Afterwards no firm refers to the deleted row through these two columns.
    db.run(
      `UPDATE kb_firms SET firm_invoice_printing_bank_id = nullif(firm_invoice_printing_bank_id, @id),
         firm_collect_payment_bank_id = nullif(firm_collect_payment_bank_id, @id)`,
      { id },
    );
    ActivityLogHelper.insert(db, [id], ActivityLogHelper.delOperation, ActivityLogHelper.Bank);
    db.run('DELETE FROM kb_paymentTypes WHERE paymentType_id = ?', id);
  });
}
