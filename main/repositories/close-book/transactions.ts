/*
 * Removes the transactions of the closed period and keeps what the remaining ones still need to
 * know about them. Links to them are first handed to closed rows, with total and number, while
 * both can still be read. The dependent rows go next, then the transactions themselves. The last
 * steps tidy links, pictures and item tracking, and rely on the old rows being gone.
 */
import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { TxnPaymentStatusConstants as PaymentStatus } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { deleteUnusedImages } from '../pictures';
import { OWED_BY_PARTY, OWED_TO_PARTY } from '../transactions/links/add-links';
import { refitBroughtForward } from '../transactions/links/brought-forward';
import { deleteUnusedClosedLinks } from '../transactions/links/remove-links';
import { deleteLinksWithoutSides, moveLinksToClosedRows } from './closed-links';
import { type Closing, IS_CONDENSED } from './closing';
import { condenseTracking } from './tracking';

const { TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED: RECEIVED, TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID: PAID } = Type;

/**
 * Looks the rows up in kb_transactions on every use, so it finds nothing once they are deleted.
 */
const CONDENSED = `SELECT txn_id FROM kb_transactions WHERE ${IS_CONDENSED}`;

/**
 * A sale with 300 in cash and 200 in balance totals 500; a TXN_TYPE_CASHIN of 300 with a discount
 * of 20 totals 320. Any other type matches no branch and gives null, which the caller turns into
 * 0.
 */
const TOTAL = `${orZero('txn_cash_amount')} + CASE
  WHEN txn_type IN (${Type.TXN_TYPE_SALE}, ${Type.TXN_TYPE_SALE_RETURN}, ${Type.TXN_TYPE_PURCHASE},
    ${Type.TXN_TYPE_EXPENSE}, ${Type.TXN_TYPE_PURCHASE_RETURN}, ${RECEIVED}, ${PAID}) THEN ${orZero('txn_balance_amount')}
  WHEN txn_type IN (${Type.TXN_TYPE_CASHIN}, ${Type.TXN_TYPE_CASHOUT}) THEN ${orZero('txn_discount_amount')} END`;

/**
 * Prefix "A-" and number "12" give "A-12". A prefix that is not found leaves the bare number, and
 * an empty or null number gives an empty text even when there is a prefix.
 */
const NUMBER_WITH_PREFIX = `iif(txn_ref_number_char <> '',
  ifnull((SELECT prefix_value FROM kb_prefix WHERE prefix_id = txn_prefix_id), '') || txn_ref_number_char, '')`;

/** Deletes the transactions of the closed period with all that hangs on them. Every other step has read them by now. */
export function condenseTransactions(db: DataSource, closing: Closing): void {
  moveLinksToClosedRows(db, closing, {
    where: IS_CONDENSED,
    amount: `ifnull(${TOTAL}, 0)`,
    reference: NUMBER_WITH_PREFIX,
  });
  // The order counts: serial mappings are found through their line items, so they go before
  // kb_lineitems.
  for (const rows of [
    `kb_serial_mapping WHERE serial_mapping_lineitem_id IN (
       SELECT lineitem_id FROM kb_lineitems WHERE lineitem_txn_id IN (${CONDENSED}))`,
    `party_to_party_transfer WHERE p_received_txn_id IN (${CONDENSED}) OR p_paid_txn_id IN (${CONDENSED})`,
    `kb_lineitems WHERE lineitem_txn_id IN (${CONDENSED})`,
    `kb_linked_transactions WHERE txn_source_id IN (${CONDENSED}) OR txn_destination_id IN (${CONDENSED})`,
  ]) {
    db.run(`DELETE FROM ${rows}`, closing);
  }
  migrateLinkedTransactions(db, closing);
  // Only now, because the deletes above find their rows through these transactions.
  db.run(`DELETE FROM kb_transactions WHERE ${IS_CONDENSED}`, closing);
  deleteLinksWithoutSides(db);
  deleteUnusedClosedLinks(db);
  const partiesWithClosedLinks = 'SELECT DISTINCT txn_links_closed_txn_name_id FROM kb_closed_link_txn_table';
  // The column can be null, and such rows belong to no party to refit.
  for (const [partyId] of db.values<[number | null]>(partiesWithClosedLinks))
    if (partyId) refitBroughtForward(db, partyId);
  deleteUnusedImages(db);
  // Works on what is left, so it follows the deletion of the line items here and of the old
  // adjustments in condenseItems.
  condenseTracking(db, closing);
}

/** By whether the transaction that stays lowers or raises the balance of its party. */
const LINKED_OPENINGS = [
  {
    type: Type.TXN_TYPE_LINKED_CASHIN_OPENINGBALANCE,
    description: 'Payment In Opening Balance',
    of: OWED_TO_PARTY,
  },
  {
    type: Type.TXN_TYPE_LINKED_CASHOUT_OPENINGBALANCE,
    description: 'Payment Out Opening Balance',
    of: OWED_BY_PARTY,
  },
];

/** Records for each firm and party how much of the new period is linked to the closed one. It moves no balance. */
function migrateLinkedTransactions(db: DataSource, { stamp }: Closing): void {
  for (const { type, description, of } of LINKED_OPENINGS) {
    // Takes the links with one empty side and sums them by the party and firm of the side that is
    // left. Links of 100 and 50 for the same pair give one row with 150 in cash and a balance of
    // 0. Rounding to 5 places keeps float residue from adding a row. canCloseBook looks for these
    // rows and refuses a close on a day before them.
    db.run(
      `INSERT INTO kb_transactions (txn_type, txn_name_id, txn_firm_id, txn_cash_amount, txn_balance_amount,
         txn_current_balance, txn_date, txn_payment_status, txn_ref_number_char, txn_description)
       SELECT @type, txn_name_id, txn_firm_id, linked, 0, linked, @stamp, ${PaymentStatus.PAID}, '1', @description
       FROM (
         SELECT txn_name_id, txn_firm_id, round(total(txn_links_amount), 5) AS linked
         FROM kb_txn_links CROSS JOIN kb_transactions ON txn_id = coalesce(txn_links_txn_1_id, txn_links_txn_2_id)
         WHERE (txn_links_txn_1_id IS NULL OR txn_links_txn_2_id IS NULL) AND txn_type IN (${of})
         GROUP BY 1, 2)
       WHERE linked <> 0`,
      { type, stamp, description },
    );
  }
}
