import type { DataSource } from '@main/db/data-source';
import type { Closing } from './closing';

/** All three are SQL over `kb_transactions`. */
interface ClosedLinkRule {
  where: string;
  amount: string;
  reference: string;
}

/**
 * Writes a closed-link row for each of these transactions: what a payment link or a cheque still needs to know of it.
 * While `repoint` runs, `temp.closed_links` holds the `closed_id` of each `old_txn_id`.
 */
export function withClosedLinks(db: DataSource, closing: Closing, rule: ClosedLinkRule, repoint: () => void): void {
  db.db.exec('CREATE TEMP TABLE closed_links (old_txn_id INTEGER PRIMARY KEY, closed_id INTEGER)');
  db.run(
    `INSERT INTO temp.closed_links
     SELECT txn_id, row_number() OVER (ORDER BY txn_id)
       + (SELECT ifnull(max(closed_link_txn_id), 0) FROM kb_closed_link_txn_table)
     FROM kb_transactions WHERE ${rule.where}`,
    closing,
  );
  db.run(
    `INSERT INTO kb_closed_link_txn_table (closed_link_txn_id, closed_link_txn_date, closed_link_txn_amount,
       closed_link_txn_type, closed_link_txn_ref_number, txn_links_closed_txn_name_id, closed_link_txn_name_id,
       txn_links_closed_txn_category_id)
     SELECT closed_id, txn_date, ${rule.amount}, txn_type, ${rule.reference}, txn_name_id, txn_name_id, txn_category_id
     FROM temp.closed_links JOIN kb_transactions ON txn_id = old_txn_id`,
  );
  repoint();
  db.db.exec('DROP TABLE temp.closed_links');
}

const IS_LINKED = `(EXISTS (SELECT 1 FROM kb_txn_links WHERE txn_links_txn_1_id = txn_id)
  OR EXISTS (SELECT 1 FROM kb_txn_links WHERE txn_links_txn_2_id = txn_id))`;

/** Takes these transactions out of their payment links, and puts a closed-link row in the place of each. */
export function moveLinksToClosedRows(db: DataSource, closing: Closing, rule: ClosedLinkRule): void {
  withClosedLinks(db, closing, { ...rule, where: `${rule.where} AND ${IS_LINKED}` }, () => {
    for (const side of ['txn_links_txn_1_id', 'txn_links_txn_2_id']) {
      db.run(
        `UPDATE kb_txn_links SET ${side} = NULL, txn_links_closed_txn_ref_id = closed_id
         FROM temp.closed_links WHERE ${side} = old_txn_id`,
      );
    }
  });
}

export function deleteLinksWithoutSides(db: DataSource): void {
  db.run('DELETE FROM kb_txn_links WHERE txn_links_txn_1_id IS NULL AND txn_links_txn_2_id IS NULL');
}
