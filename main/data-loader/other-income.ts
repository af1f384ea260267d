import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import type { IncomeCategoryReportRow, OtherIncomeReportRow } from '@shared/reports/rows/expenses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { HAS_OPEN_STATUS_CLAUSE, idClause, txnClause } from './rules/clauses';
import { INCOME_CATEGORY_ID, orEmpty } from './rules/columns';
import { itemDetailsByTxn } from './rules/item-details';
import type { Query } from './rules/query';

const CATEGORY_NAME = `trim(${orEmpty('full_name')}) AS categoryName`;

const incomeWithin = (query: Query<'firmId'>): string =>
  `kb_transactions AS t LEFT JOIN kb_names ON name_id = ${INCOME_CATEGORY_ID}
   WHERE txn_type = ${Type.TXN_TYPE_OTHER_INCOME} ${txnClause(query, 'firmId')}`;

/** What was received, oldest first. The `nameId` is that of a category. */
export function loadTransactionsForIncomeReport(
  db: DataSource,
  query: Query<'nameId' | 'firmId'>,
): OtherIncomeReportRow[] {
  const rows = db.all<OtherIncomeReportRow>(
    `SELECT 'txn-' || txn_id AS id, txn_id AS txnId, txn_type AS txnType, ${dayColumn('txn_date')} AS date,
       ${orZero('txn_time')} AS time, ${orZero(INCOME_CATEGORY_ID)} AS nameId, ${CATEGORY_NAME},
       ${orEmpty('txn_description')} AS description, '' AS itemDetails, ${orZero('txn_cash_amount')} AS amount,
       ${orZero('txn_firm_id')} AS firmId
     FROM ${incomeWithin(query)} ${idClause(query, 'nameId', INCOME_CATEGORY_ID)} ${HAS_OPEN_STATUS_CLAUSE}
     ORDER BY date, txn_id`,
    query,
  );
  const itemDetails = itemDetailsByTxn(db, rows);
  for (const row of rows) row.itemDetails = itemDetails.get(row.txnId) ?? '';
  return rows;
}

/** By the id of the category; income without one comes first. */
export const loadIncomeCategoryReport = (db: DataSource, query: Query<'firmId'>): IncomeCategoryReportRow[] =>
  db.all<IncomeCategoryReportRow>(
    `SELECT ifnull('cat-' || ${INCOME_CATEGORY_ID}, 'none') AS id, ${INCOME_CATEGORY_ID} AS categoryId, ${CATEGORY_NAME},
       total(txn_cash_amount) AS amount
     FROM ${incomeWithin(query)} GROUP BY categoryId ORDER BY categoryId`,
    query,
  );
