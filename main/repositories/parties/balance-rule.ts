import type { DataSource } from '@main/db/data-source';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/**
 * What one row of `kb_transactions` does to the balance of its party; the balance is the sum over all of its rows. Above
 * 0 the party owes the business. Documents count with what is still unpaid, payments with what they settle.
 */
export const NAME_BALANCE_CASE_SQL = `CASE
  WHEN txn_type IN (${Type.TXN_TYPE_SALE}, ${Type.TXN_TYPE_PURCHASE_RETURN}, ${Type.TXN_TYPE_ROPENBALANCE})
    THEN txn_balance_amount
  WHEN txn_type IN (${Type.TXN_TYPE_PURCHASE}, ${Type.TXN_TYPE_SALE_RETURN}, ${Type.TXN_TYPE_EXPENSE},
    ${Type.TXN_TYPE_POPENBALANCE})
    THEN -txn_balance_amount
  WHEN txn_type = ${Type.TXN_TYPE_CASHIN} THEN -ifnull(txn_cash_amount, 0) - ifnull(txn_discount_amount, 0)
  WHEN txn_type = ${Type.TXN_TYPE_CASHOUT} THEN ifnull(txn_cash_amount, 0) + ifnull(txn_discount_amount, 0)
  WHEN txn_type = ${Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED} THEN -txn_cash_amount
  WHEN txn_type = ${Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID} THEN txn_cash_amount
  ELSE 0 END`;

/**
 * The balance that a party's transactions give. The party's id is given as SQL. Without the dust of binary sums, which
 * would make a debtor of who owes nothing; nor is it ever -0.
 */
export const expectedBalanceOf = (nameId: string): string =>
  `(SELECT round(total(${NAME_BALANCE_CASE_SQL}), 5) + 0.0 FROM kb_transactions WHERE txn_name_id = ${nameId})`;

/** To be called after every write that touched a transaction of the party. */
export function fixNameBalanceForParty(db: DataSource, nameId: number): void {
  db.run(`UPDATE kb_names SET amount = ${expectedBalanceOf('name_id')} WHERE name_id = ?`, nameId);
}

export const getExpectedNameBalance = (db: DataSource, nameId: number): number =>
  db.get<{ balance: number }>(`SELECT ${expectedBalanceOf('?')} AS balance`, nameId)!.balance;
