/*
 * Folds what each party did up to the closing day into one opening balance row, and brings the
 * balance stored in kb_names into line with it. Payment links come first, because an opening that
 * is about to be rewritten may be one of their sides. The balances of the parties are then read in
 * one query and written one by one. The old transactions stay in place meanwhile, as firmOf still
 * reads them for each party written.
 */
import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { orZero } from '@main/db/sql';
import { withoutDust } from '@shared/format/rounded-amounts';
import { TxnPaymentStatusConstants as PaymentStatus } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { NAME_BALANCE_CASE_SQL } from '../parties/balance-rule';
import { IS_OPENING_BALANCE } from '../parties/party-sql';
import { deleteLinksWithoutSides, moveLinksToClosedRows } from './closed-links';
import type { Closing } from './closing';

/** The opening balances that the close rewrites: the first of each party with any transaction up to the closing day. */
const REWRITTEN_OPENINGS = `SELECT min(txn_id) FROM kb_transactions AS opening WHERE ${IS_OPENING_BALANCE}
  AND EXISTS (SELECT 1 FROM kb_transactions WHERE txn_name_id = opening.txn_name_id AND txn_date <= @cutOff)
  GROUP BY txn_name_id`;

interface CarriedBalance {
  partyId: number;
  /**
   * The lowest id among the party's opening balances, whatever their date. Null when it has none,
   * and a new row is then inserted.
   */
  openingId: number | null;
  /** The balance at the close, with the party's opening balance even when that is dated later. */
  carried: number;
  /**
   * Over all its transactions, those after the close included.
   */
  current: number;
}

/** Gives each party with a history one opening balance in its place. The history itself goes in a later step. */
export function condenseParties(db: DataSource, closing: Closing): void {
  // Such a link has both sides in the closed period and nothing to carry into the new one. A link
  // with an empty side is not matched here.
  db.run(
    `DELETE FROM kb_txn_links
     WHERE EXISTS (SELECT 1 FROM kb_transactions WHERE txn_id = txn_links_txn_1_id AND txn_date <= @cutOff)
       AND EXISTS (SELECT 1 FROM kb_transactions WHERE txn_id = txn_links_txn_2_id AND txn_date <= @cutOff)`,
    closing,
  );
  deleteLinksWithoutSides(db);
  // Has to run before the openings are written: the amount comes from txn_balance_amount, which
  // writeOpening overwrites.
  moveLinksToClosedRows(db, closing, {
    where: `${IS_OPENING_BALANCE} AND (txn_date <= @cutOff OR txn_id IN (${REWRITTEN_OPENINGS}))`,
    amount: orZero('txn_balance_amount'),
    reference: "''",
  });
  for (const balance of carriedBalances(db, closing)) writeOpening(db, closing, balance);
}

/**
 * With 100 at the close, an only opening of 50 dated later and other later movements of 30,
 * carried is 150 and current 180. A party whose first transaction falls after the cut-off is left
 * out.
 */
const carriedBalances = (db: DataSource, closing: Closing): CarriedBalance[] =>
  db.all<CarriedBalance>(
    `SELECT txn_name_id AS partyId, min(txn_id) FILTER (WHERE ${IS_OPENING_BALANCE}) AS openingId,
       total(${NAME_BALANCE_CASE_SQL}) FILTER (WHERE txn_date <= @cutOff OR txn_id IN (${REWRITTEN_OPENINGS})) AS carried,
       total(${NAME_BALANCE_CASE_SQL}) AS current
     FROM kb_transactions WHERE txn_name_id IS NOT NULL GROUP BY 1 HAVING min(txn_date) <= @cutOff`,
    closing,
  );

/** The firm that most of the balance stands with, so that no other firm claims it. */
const firmOf = (db: DataSource, closing: Closing, { partyId, openingId, carried }: CarriedBalance): number | null =>
  db.get<{ firmId: number | null }>(
    `SELECT ifnull(txn_firm_id, (SELECT min(firm_id) FROM kb_firms)) AS firmId FROM kb_transactions
     WHERE txn_name_id = @partyId AND (txn_date <= @cutOff OR txn_id = @openingId)
     GROUP BY 1 ORDER BY total(${NAME_BALANCE_CASE_SQL}) * @side DESC, 1 LIMIT 1`,
    { ...closing, partyId, openingId, side: Math.sign(carried) },
  )!.firmId;

function writeOpening(db: DataSource, closing: Closing, balance: CarriedBalance): void {
  const { partyId, openingId, carried, current } = balance;
  const opening = withoutDust(carried);
  // Nothing to carry and no row to rewrite. An existing opening is rewritten even to zero, since
  // its old amount is already counted in carried.
  if (openingId === null && opening === 0) return;
  // The sign goes into the type and the row holds the size: -250 becomes a TXN_TYPE_POPENBALANCE
  // of 250.
  const type = opening >= 0 ? Type.TXN_TYPE_ROPENBALANCE : Type.TXN_TYPE_POPENBALANCE;
  // A known id keeps its row and is updated in place. The argument firmOf is worked out before the
  // statement runs, so it still sees the opening's old amount.
  db.run(
    `INSERT INTO kb_transactions (txn_id, txn_date_created, txn_name_id, txn_type, txn_date, txn_cash_amount,
       txn_balance_amount, txn_current_balance, txn_payment_status, txn_firm_id)
     VALUES (@openingId, NULL, @partyId, @type, @stamp, 0, @amount, @amount, ${PaymentStatus.UNPAID}, @firmId)
     ON CONFLICT (txn_id) DO UPDATE SET txn_date_created = NULL, txn_type = @type, txn_date = @stamp,
       txn_balance_amount = @amount, txn_current_balance = @amount, txn_payment_status = ${PaymentStatus.UNPAID},
       txn_firm_id = @firmId`,
    { openingId, partyId, type, stamp: closing.stamp, amount: Math.abs(opening), firmId: firmOf(db, closing, balance) },
  );
  // Later movements plus the rounded opening, so that the stored balance agrees with the rows: 180
  // - 150 + 150 = 180 in the example above.
  updateRow(db, 'kb_names', { amount: current - carried + opening }, { name_id: partyId });
}
