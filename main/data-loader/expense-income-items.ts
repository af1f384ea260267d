import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import type { ExpenseIncomeItemRow } from '@shared/reports/rows/expenses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { txnClause } from './rules/clauses';
import { orEmpty } from './rules/columns';
import type { Query } from './rules/query';

export const loadExpenseItemReport = (db: DataSource, query: Query<'firmId' | 'createdBy'>): ExpenseIncomeItemRow[] =>
  loadItemRows(db, Type.TXN_TYPE_EXPENSE, query);

export const loadIncomeItemReport = (db: DataSource, query: Query<'firmId'>): ExpenseIncomeItemRow[] =>
  loadItemRows(db, Type.TXN_TYPE_OTHER_INCOME, { ...query, createdBy: 0 });

/** The items on the lines of expenses or of other income, by id. */
function loadItemRows(db: DataSource, txnType: number, query: Query<'firmId' | 'createdBy'>): ExpenseIncomeItemRow[] {
  const { roundAmount } = reportRounding(db);
  return db
    .all<ExpenseIncomeItemRow>(
      `SELECT item_id AS id, item_id AS itemId, ${orEmpty('item_name')} AS itemName,
         ${orZero('item_purchase_unit_price')} AS unitPrice, total(quantity) AS qty, total(total_amount) AS amount
       FROM kb_transactions AS t CROSS JOIN kb_lineitems ON lineitem_txn_id = txn_id JOIN kb_items USING (item_id)
       WHERE txn_type = @txnType ${txnClause(query, 'firmId', 'createdBy')} GROUP BY item_id ORDER BY item_id`,
      { ...query, txnType },
    )
    .map((row) => ({ ...row, unitPrice: roundAmount(row.unitPrice), amount: roundAmount(row.amount) }));
}
