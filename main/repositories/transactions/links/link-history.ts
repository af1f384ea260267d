/*
 * Builds the payment history of one document from its header and its links. listTransactionLinks
 * checks the id and the right to view, then linkEntries collects the links, including those that
 * settled closed documents behind an opening balance. The amounts carry a sign, and the total is
 * summed from them after the signs are set.
 */
import type { DataSource } from '@main/db/data-source';
import { sumOf } from '@shared/format/lenient-numbers';
import type { TxnLinkEntry, TxnLinkHistory } from '@shared/ipc/operations/links';
import { fullRefNumber } from '@shared/vocabulary/number-prefixes';
import { isPayment } from '@shared/vocabulary/transaction-types';
import { Refusal } from '../../refusal';
import { mayViewLinks } from '../../users/txn-visibility';
import { linksToClosed } from './brought-forward';
import { isOverpaid, type LinkSide, openAmount, STATUS_COLUMNS, statusTotal } from './open-amount';

interface Numbered {
  prefix: string | null;
  number: string | null;
}

/** The payment history of a document: what it is linked to, in the order in which the links were made. */
export function listTransactionLinks(db: DataSource, txnId: number): TxnLinkHistory {
  if (!Number.isInteger(txnId) || txnId <= 0) throw new Refusal('VALIDATION', 'Transaction id is required.');
  const row = db.get<LinkSide & Numbered & { date: string | null; partyName: string; created_by: number | null }>(
    `SELECT ${STATUS_COLUMNS}, txn_name_id, nullif(substr(txn_date, 1, 10), '') AS date, ifnull(full_name, '') AS partyName,
       ifnull(prefix_value, txn_invoice_prefix) AS prefix, txn_ref_number_char AS number, txn.created_by
     FROM kb_transactions AS txn
       LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id LEFT JOIN kb_names ON name_id = txn_name_id
     WHERE txn_id = ?`,
    txnId,
  );
  // A document that the user may not view gets the same answer as one that does not exist, so the
  // refusal does not reveal it.
  if (!row || !mayViewLinks(db, row)) throw new Refusal('NOT_FOUND', 'This transaction no longer exists.');
  const links = linkEntries(db, row);
  // On an overpaid document all figures of the credit stand below 0. With a balance of -50 and one
  // link of 30, the open amount is -20, the entry shows -30, and so does totalLinked.
  return {
    txnId,
    txnType: row.txn_type,
    refNumber: fullRefNumber(row.prefix, row.number),
    date: row.date,
    partyName: row.partyName,
    totalAmount: statusTotal(row),
    cashAtTxn: isPayment(row.txn_type) ? 0 : (row.txn_cash_amount ?? 0),
    currentBalance: openAmount(row),
    links,
    totalLinked: sumOf(links, ({ amount }) => amount),
  };
}

/** What has used the credit of an overpaid document, or of one that was closed, has an amount below 0. */
function linkEntries(db: DataSource, txn: LinkSide): TxnLinkEntry[] {
  // Empty unless this is the opening balance that the closed documents went into. The amounts
  // already have their sign relative to it, so they take precedence over the sign set in the map
  // below.
  const toClosed = new Map(linksToClosed(db, txn).map(({ linkId, amount }) => [linkId, amount]));
  // The second part of the union is needed because those links name the document that settled the
  // closed one, not the opening balance. Where the other side is no longer in the book, the left
  // joins leave txn_id null: number, date and type then come from the closed record, the type
  // failing that from the link itself, and the total stays null.
  return db
    .all<Omit<TxnLinkEntry, 'otherRefNumber' | 'closed'> & Numbered & { closed: number }>(
      `WITH links AS (
         SELECT *, iif(txn_links_txn_1_id = @txnId, txn_links_txn_2_id, txn_links_txn_1_id) AS otherId FROM kb_txn_links
         WHERE txn_links_txn_1_id = @txnId OR txn_links_txn_2_id = @txnId
         UNION ALL SELECT *, ifnull(txn_links_txn_1_id, txn_links_txn_2_id) FROM kb_txn_links
         WHERE txn_links_id IN (SELECT value FROM json_each(@toClosed)))
       SELECT txn_links_id AS linkId, ifnull(txn_links_amount, 0) AS amount, txn_id AS otherTxnId,
         coalesce(txn_type, closed_link_txn_type,
           iif(txn_links_txn_1_id = @txnId, txn_links_txn_2_type, txn_links_txn_1_type)) AS otherTxnType,
         ifnull(prefix_value, txn_invoice_prefix) AS prefix,
         iif(txn_id IS NULL, closed_link_txn_ref_number, txn_ref_number_char) AS number,
         nullif(substr(ifnull(txn_date, closed_link_txn_date), 1, 10), '') AS otherDate,
         iif(txn_id IS NULL, NULL, ifnull(txn_cash_amount, 0) + ifnull(txn_balance_amount, 0)) AS otherTotal,
         txn_id IS NULL AND txn_links_closed_txn_ref_id IS NOT NULL AS closed
       FROM links
         LEFT JOIN kb_transactions ON txn_id = otherId
         LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
         LEFT JOIN kb_closed_link_txn_table ON closed_link_txn_id = txn_links_closed_txn_ref_id
       ORDER BY txn_links_id`,
      { txnId: txn.txn_id, toClosed: JSON.stringify([...toClosed.keys()]) },
    )
    .map(({ prefix, number, closed, ...entry }) => ({
      ...entry,
      amount: toClosed.get(entry.linkId) ?? (isOverpaid(txn) ? -entry.amount : entry.amount),
      otherRefNumber: fullRefNumber(prefix, number),
      closed: closed === 1,
    }));
}
