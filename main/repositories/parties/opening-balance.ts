import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { ymd } from '@shared/format/days';
import { plainAmount } from '@shared/format/plain-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import { nowDateTime, txnDateTime } from '@shared/format/stored-days';
import type { OpeningBalanceFields } from '@shared/ipc/operations/parties';
import type { PartySavePayload } from '@shared/ipc/schemas/parties';
import { AMOUNT_TOLERANCE, TransactionStatus, TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { Refusal } from '../refusal';
import { fixNameBalanceForParty } from './balance-rule';
import { IS_OPENING_BALANCE, IS_PARTY } from './party-sql';

/**
 * What stood between a party and the business before the first recorded document: one transaction, whose type says who
 * owes. Payments are linked to it as to an invoice. Amounts with a sign are above 0 when the party owes.
 */
const { TXN_TYPE_ROPENBALANCE: RECEIVABLE, TXN_TYPE_POPENBALANCE: PAYABLE } = TxnTypeConstant;

const DESCRIPTION = { [RECEIVABLE]: 'Receivable opening balance', [PAYABLE]: 'Payable opening balance' };
const OPENING_BALANCE_NOT_FOUND = 'This opening balance was not found for this party.';
const OPENING_BALANCE_LINKED =
  'Payments are linked to this opening balance. Unlink them (Payment History) first, then delete it.';
const SIDE_LINKED =
  'Payments are linked to this opening balance. Unlink them (Payment History) first, then change who owes it.';

export const isSent = (value: unknown): boolean => value !== undefined && value !== null && value !== '';

function asAmount(value: unknown): number {
  const amount = Number(value);
  if (!Number.isFinite(amount)) throw new Refusal('VALIDATION', 'Opening balance must be a number');
  return amount;
}

/** The opening balance that a party is sent with, or none. Only a new party may carry it as its balance. */
export function parseOpeningBalance(party: PartySavePayload, isNew: boolean): number | undefined {
  if (isSent(party.openingBalance)) {
    const size = Math.abs(asAmount(party.openingBalance));
    return party.balanceType === 'pay' || party.balanceType === 'payable' ? -size : size;
  }
  return isNew && isSent(party.amount) ? asAmount(party.amount) : undefined;
}

interface StoredOpening {
  id: number;
  type: typeof RECEIVABLE | typeof PAYABLE;
  date: string | null;
  amount: number;
  /** What no payment is linked to. */
  open: number;
}

/** Old files may hold several; the first counts. */
const storedOpening = (db: DataSource, partyId: number): StoredOpening | undefined =>
  db.get<StoredOpening>(
    `SELECT txn_id AS id, txn_type AS type, txn_date AS date, ifnull(txn_balance_amount, 0) AS amount,
       coalesce(txn_current_balance, txn_balance_amount, 0) AS open
     FROM kb_transactions WHERE txn_name_id = ? AND ${IS_OPENING_BALANCE} ORDER BY txn_id LIMIT 1`,
    partyId,
  );

export function readOpeningBalance(db: DataSource, partyId: number): OpeningBalanceFields {
  const stored = storedOpening(db, partyId);
  return {
    openingBalance: stored?.amount ?? 0,
    openingBalanceType: stored?.type === PAYABLE ? 'pay' : 'receive',
    openingBalanceDate: ymd(stored?.date ?? ''),
  };
}

/**
 * Gives the party this opening balance within the caller's transaction. Without a day it keeps the one it has, or starts
 * today. One that payments are linked to cannot fall below what they settle.
 */
export function applyOpeningBalance(
  db: DataSource,
  partyId: number,
  signedAmount: number,
  day?: string | null,
  description?: string,
): void {
  const stored = storedOpening(db, partyId);
  if (stored) changeOpening(db, stored, signedAmount, day);
  else if (signedAmount !== 0) addOpening(db, partyId, signedAmount, day, description);
  else return;
  fixNameBalanceForParty(db, partyId);
}

function addOpening(
  db: DataSource,
  partyId: number,
  signedAmount: number,
  day?: string | null,
  description = '',
): void {
  const type = signedAmount > 0 ? RECEIVABLE : PAYABLE;
  const amount = Math.abs(signedAmount);
  const now = nowDateTime();
  const userId = currentUserId() ?? null;
  insertRow(db, 'kb_transactions', {
    txn_name_id: partyId,
    txn_type: type,
    txn_date: txnDateTime(ymd(day || now)),
    txn_due_date: now,
    txn_time: 0,
    txn_cash_amount: 0,
    txn_balance_amount: amount,
    txn_current_balance: amount,
    txn_discount_amount: 0,
    txn_tax_amount: 0,
    txn_round_off_amount: 0,
    txn_description: description || DESCRIPTION[type],
    txn_firm_id: db.get<{ id: number | null }>('SELECT min(firm_id) AS id FROM kb_firms')!.id,
    txn_payment_type_id: CASH_PAYMENT_TYPE_ID,
    txn_status: TransactionStatus.TXN_OPEN,
    txn_payment_status: TxnPaymentStatusConstants.UNPAID,
    txn_date_created: now,
    txn_date_modified: now,
    created_by: userId,
    updated_by: userId,
  });
}

function changeOpening(db: DataSource, stored: StoredOpening, signedAmount: number, day?: string | null): void {
  const type = signedAmount === 0 ? stored.type : signedAmount > 0 ? RECEIVABLE : PAYABLE;
  const amount = Math.abs(signedAmount);
  const date = day ? txnDateTime(ymd(day)) : stored.date;
  if (type === stored.type && amount === stored.amount && ymd(date ?? '') === ymd(stored.date ?? '')) return;
  // What settled a debt of the party cannot settle one of the business.
  if (type !== stored.type && openingBalanceLinked(db, stored.id)) throw new Refusal('CONFLICT', SIDE_LINKED);

  const linked = stored.amount - stored.open;
  const left = amount - linked;
  if (left < -AMOUNT_TOLERANCE && amount < stored.amount) {
    throw new Refusal(
      'CONFLICT',
      `The opening balance cannot be lower than ${plainAmount(linked)}, the amount already linked to payments. Unlink those payments first.`,
    );
  }
  const open = withoutDust(left);
  const row = {
    txn_type: type,
    txn_date: date,
    txn_balance_amount: amount,
    txn_current_balance: open,
    txn_payment_status: TxnPaymentStatusConstants.getPaymentStatusBasedOnAmount(open, amount),
    txn_description: DESCRIPTION[type],
    txn_date_modified: nowDateTime(),
    updated_by: currentUserId() ?? null,
  };
  updateRow(db, 'kb_transactions', row, { txn_id: stored.id });
}

const openingBalanceLinked = (db: DataSource, txnId: number): boolean =>
  db.get(
    `SELECT 1 FROM kb_transactions WHERE txn_id = @txnId AND round(txn_balance_amount - txn_current_balance, 2) <> 0
     UNION ALL SELECT 1 FROM kb_txn_links WHERE txn_links_txn_1_id = @txnId OR txn_links_txn_2_id = @txnId`,
    { txnId },
  ) !== undefined;

/** Deletes it within the caller's transaction. Answers the party that it was of. */
export function deleteOpeningBalance(db: DataSource, txnId: number, ofParty?: number): number {
  const found = db.get<{ partyId: number }>(
    `SELECT txn_name_id AS partyId FROM kb_transactions JOIN kb_names ON name_id = txn_name_id AND ${IS_PARTY}
     WHERE txn_id = ? AND ${IS_OPENING_BALANCE} AND txn_name_id = ifnull(?, txn_name_id)`,
    txnId,
    ofParty,
  );
  if (!found) throw new Refusal('NOT_FOUND', OPENING_BALANCE_NOT_FOUND);
  if (openingBalanceLinked(db, txnId)) throw new Refusal('CONFLICT', OPENING_BALANCE_LINKED);
  db.run('DELETE FROM kb_transactions WHERE txn_id = ?', txnId);
  fixNameBalanceForParty(db, found.partyId);
  return found.partyId;
}
