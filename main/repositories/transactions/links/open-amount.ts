import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { sumOf } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import { ledgerSign } from '@shared/parties/ledger';
import { isPaymentLike, TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { isPayment } from '@shared/vocabulary/transaction-types';

/**
 * Every document that can be linked has an open amount: the part of it that is not yet set against another. A link takes
 * its amount from both of its sides, and the payment status follows from what is left.
 */
export const STATUS_COLUMNS =
  'txn_id, txn_type, txn_cash_amount, txn_balance_amount, txn_discount_amount, txn_current_balance';

export interface StatusRow {
  txn_id: number;
  txn_type: number;
  txn_cash_amount: number | null;
  txn_balance_amount: number | null;
  txn_discount_amount: number | null;
  txn_current_balance: number | null;
}

/** What was agreed, without what is open of it. */
type StatusTotals = Omit<StatusRow, 'txn_id' | 'txn_current_balance'>;

export interface LinkSide extends StatusRow {
  txn_name_id: number | null;
}

/** Old files hold texts and gaps among their amounts. */
const amountOf = (stored: unknown): number => Number(stored) || 0;

/** What the open amount is measured against. */
export const statusTotal = (row: StatusTotals): number =>
  amountOf(row.txn_cash_amount) + amountOf(isPayment(row.txn_type) ? row.txn_discount_amount : row.txn_balance_amount);

export const openAmount = (row: StatusRow): number => amountOf(row.txn_current_balance);

/** What is open without any link: all of a payment, the unpaid part of anything else. */
export const linkableAmount = (row: StatusTotals): number =>
  isPaymentLike(row.txn_type) ? statusTotal(row) : amountOf(row.txn_balance_amount);

/** What is left of an amount once a part is taken: never below 0, and never the dust of a binary subtraction. */
export const remainder = (amount: number, taken: number): number => Math.max(withoutDust(amount - taken), 0);

/**
 * More was paid with it than it came to. The rest is a credit, which settles what a payment would, and stands below 0
 * in the balance and in the open amount.
 */
export const isOverpaid = (row: StatusTotals): boolean => linkableAmount(row) < 0;

/** Whether what is open of it is owed by its party (1) or to it (-1); 0 where nothing is. */
export const sideOf = (row: StatusTotals): number =>
  isOverpaid(row) ? -ledgerSign(row.txn_type) : ledgerSign(row.txn_type);

/** What a link can still take of a document, or of the credit on it. */
export const openToLink = (row: StatusRow): number => (isOverpaid(row) ? -openAmount(row) : openAmount(row));

/** What links leave open of a balance; of one below 0, that is the credit which they have not used. */
export const openAfterLinks = (balance: number, linked: number): number =>
  balance < 0 ? -remainder(-balance, linked) || 0 : remainder(balance, linked);

export const readLinkSide = (db: DataSource, txnId: number): LinkSide | undefined =>
  db.get<LinkSide>(`SELECT ${STATUS_COLUMNS}, txn_name_id FROM kb_transactions WHERE txn_id = ?`, txnId);

/** Stores the open amount with the status that follows from it, and keeps the row at hand up to date. */
export function writeOpenAmount(db: DataSource, row: StatusRow, open: number): void {
  row.txn_current_balance = open;
  const status = TxnPaymentStatusConstants.getPaymentStatusBasedOnAmount(open, statusTotal(row));
  const columns = { txn_current_balance: open, txn_payment_status: status };
  updateRow(db, 'kb_transactions', columns, { txn_id: row.txn_id });
}

/** What returns, opening balances and other documents settle of a document, without any money; below 0 of its credit. */
export function adjustedAmount(db: DataSource, txnId: number): number {
  const links = db.all<{ amount: number; otherType: number | null }>(
    `SELECT ifnull(txn_links_amount, 0) AS amount,
       iif(txn_links_txn_1_id = @txnId, txn_links_txn_2_type, txn_links_txn_1_type) AS otherType
     FROM kb_txn_links WHERE txn_links_txn_1_id = @txnId OR txn_links_txn_2_id = @txnId`,
    { txnId },
  );
  const adjusted = sumOf(links, ({ amount, otherType }) =>
    otherType === null || isPaymentLike(otherType) ? 0 : amount,
  );
  return adjusted && isOverpaid(readLinkSide(db, txnId)!) ? -adjusted : adjusted;
}

/** The sum of a document's links. */
export const linkedAmount = (db: DataSource, txnId: number): number =>
  db.get<{ amount: number }>(
    'SELECT total(txn_links_amount) AS amount FROM kb_txn_links WHERE txn_links_txn_1_id = ? OR txn_links_txn_2_id = ?',
    txnId,
    txnId,
  )!.amount;
