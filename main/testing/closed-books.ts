import type { DataSource } from '@main/db/data-source';
import { getBankBalanceForAllBanks, getCashInHandAmount } from '@main/repositories/cash-bank/balances';
import { deleteAllClosedCheques } from '@main/repositories/cheques/closed-cheques';
import { getStockSummaryValues } from '@main/repositories/items/stock/valuation';
import { getLoanAccountBalances } from '@main/repositories/loans/loan-accounts';
import { NAME_BALANCE_CASE_SQL } from '@main/repositories/parties/balance-rule';
import { shiftDay, upToDay } from '@shared/format/day-bounds';
import { addRow } from './documents';
import { condenseCheque } from './money';

/**
 * Leaves the rows that reports meet only after a close of the books: opening balances of the next day, the linked
 * amounts (31, 32), the loans carried forward (44) and cheques without their transaction. The links themselves go.
 * Everything in the company must have been opened by the closing day.
 */
export function closeBooksByHand(db: DataSource, day: string): void {
  const cutOff = upToDay(day);
  const stamp = `${shiftDay(day, 1)} 00:00:00`;
  db.transaction(() => {
    db.db.pragma('defer_foreign_keys = ON');
    carryStock(db, day, stamp);
    carryMoney(db, day, stamp);
    carryParties(db, cutOff, stamp);
    const cheques = db.values<[number]>(
      `SELECT txn_id FROM kb_cheque_status JOIN kb_transactions ON txn_id = cheque_txn_id
       WHERE txn_date <= @cutOff AND txn_type NOT IN (24, 28)
         AND (cheque_current_status = 0 OR cheque_transfer_date > @cutOff)`,
      { cutOff },
    );
    for (const [txnId] of cheques) condenseCheque(db, txnId);
    deleteAllClosedCheques(db, day);
    db.run(
      'DELETE FROM kb_transactions WHERE txn_date <= ? AND (txn_type NOT IN (24, 27, 28, 30) OR txn_status = 4)',
      cutOff,
    );
    const gone = 'NOT IN (SELECT txn_id FROM kb_transactions)';
    db.db.exec(`
      DELETE FROM kb_lineitems WHERE lineitem_txn_id ${gone};
      DELETE FROM kb_txn_links WHERE txn_links_txn_1_id ${gone} OR txn_links_txn_2_id ${gone};
      DELETE FROM kb_linked_transactions WHERE txn_source_id ${gone} OR txn_destination_id ${gone};
      DELETE FROM party_to_party_transfer WHERE p_received_txn_id ${gone} OR p_paid_txn_id ${gone}`);
  });
}

function carryStock(db: DataSource, day: string, stamp: string): void {
  const stock = getStockSummaryValues(
    db,
    day,
    db.values<[number]>('SELECT item_id FROM kb_items WHERE item_type = 1').flat(),
  );
  db.run('DELETE FROM kb_item_adjustments WHERE item_adj_date <= ?', upToDay(day));
  for (const [itemId, { quantity, value }] of stock) {
    addRow(db, 'kb_item_adjustments', {
      item_adj_item_id: itemId,
      item_adj_type: 10,
      item_adj_quantity: quantity,
      item_adj_atprice: quantity > 0 ? value / quantity : -1,
      item_adj_date: stamp,
    });
  }
}

function carryMoney(db: DataSource, day: string, stamp: string): void {
  const cash = getCashInHandAmount(db, day, true);
  const banks = getBankBalanceForAllBanks(db, day, true);
  const loans = getLoanAccountBalances(db, day);
  const opened = db
    .values<[number]>('SELECT loan_account_id FROM loan_accounts WHERE opening_date <= ?', upToDay(day))
    .flat();
  db.run('DELETE FROM kb_cash_adjustments WHERE cash_adj_date <= ?', upToDay(day));
  db.run('DELETE FROM kb_bank_adjustments WHERE bank_adj_date <= ?', upToDay(day));
  db.run('DELETE FROM loan_transactions WHERE txn_date <= ?', upToDay(day));
  addRow(db, 'kb_cash_adjustments', { cash_adj_type: 26, cash_adj_amount: cash, cash_adj_date: stamp });
  for (const [bankId, balance] of banks) {
    db.run(
      'UPDATE kb_paymentTypes SET paymentType_opening_balance = ?, paymentType_opening_date = ? WHERE paymentType_id = ?',
      balance,
      stamp,
      bankId,
    );
  }
  for (const { accountId, balance } of loans.filter((loan) => opened.includes(loan.accountId))) {
    addRow(db, 'loan_transactions', {
      loan_account_id: accountId,
      loan_txn_type: 44,
      principal_amount: balance,
      interest_amount: 0,
      payment_acc_id: 1,
      loan_txn_created_date: stamp,
      loan_txn_modified_date: stamp,
      txn_date: stamp,
    });
  }
}

function carryParties(db: DataSource, cutOff: string, stamp: string): void {
  db.run(
    `INSERT INTO kb_transactions (txn_name_id, txn_type, txn_date, txn_cash_amount, txn_balance_amount,
       txn_current_balance, txn_firm_id)
     SELECT nameId, iif(balance < 0, 6, 5), @stamp, 0, abs(balance), abs(balance), 1
     FROM (SELECT txn_name_id AS nameId, total(${NAME_BALANCE_CASE_SQL}) AS balance FROM kb_transactions
       WHERE txn_date <= @cutOff AND txn_name_id IS NOT NULL GROUP BY 1) WHERE balance <> 0`,
    { cutOff, stamp },
  );
  db.run(
    `INSERT INTO kb_transactions (txn_name_id, txn_firm_id, txn_type, txn_date, txn_cash_amount, txn_balance_amount,
       txn_current_balance, txn_payment_status, txn_ref_number_char)
     SELECT live.txn_name_id, live.txn_firm_id, iif(live.txn_type IN (2, 7, 21, 3, 6, 50), 31, 32), @stamp,
       total(txn_links_amount), 0, total(txn_links_amount), 3, '1'
     FROM kb_txn_links
     JOIN kb_transactions AS live ON live.txn_id IN (txn_links_txn_1_id, txn_links_txn_2_id) AND live.txn_date > @cutOff
     JOIN kb_transactions AS old ON old.txn_id IN (txn_links_txn_1_id, txn_links_txn_2_id) AND old.txn_date <= @cutOff
     GROUP BY 1, 2, 3`,
    { cutOff, stamp },
  );
}
