import type { DataSource } from '@main/db/data-source';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { NameType } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { txnClause } from './clauses';
import { lineSum, orEmpty } from './columns';
import { entryOf } from './figures';
import type { Query } from './query';

export type Side = 'sale' | 'purchase';

/** For each type of transaction, the side on which its figures count, and whether they are taken off it. */
export type Sides = Readonly<Record<number, readonly [side: Side, sign: 1 | -1]>>;

/** The transactions with lines that carry tax and discounts. */
export const BILL_SIDES: Sides = {
  [Type.TXN_TYPE_SALE]: ['sale', 1],
  [Type.TXN_TYPE_SALE_RETURN]: ['sale', -1],
  [Type.TXN_TYPE_PURCHASE]: ['purchase', 1],
  [Type.TXN_TYPE_EXPENSE]: ['purchase', 1],
  [Type.TXN_TYPE_PURCHASE_RETURN]: ['purchase', -1],
};

/** Whom a transaction is listed under: its party, or for an expense without one its category. */
export const LISTED_NAME_ID = `ifnull(txn_name_id, iif(txn_type = ${Type.TXN_TYPE_EXPENSE}, txn_category_id, NULL))`;

interface NameSums extends Record<Side, number> {
  nameId: number;
  name: string;
  nameType: number;
}

/** A figure of the bills and one of their lines, added up for each party or category that has a transaction. By id. */
export function sumsByName(
  db: DataSource,
  query: Query<'firmId'>,
  sides: Sides,
  figures: { ofBill: string; ofLine: string },
): NameSums[] {
  const { roundAmount } = reportRounding(db);
  const groups = db.values<
    [nameId: number, type: number, bills: number, lines: number, name: string, nameType: number]
  >(
    `SELECT sums.*, ${orEmpty('full_name')}, ifnull(name_type, ${NameType.NAME_TYPE_PARTY}) FROM (
       SELECT nameId, txn_type, total(bill), total(lines) FROM (
         SELECT ${LISTED_NAME_ID} AS nameId, txn_type, ${figures.ofBill} AS bill, ${lineSum(figures.ofLine)} AS lines
         FROM kb_transactions AS t WHERE txn_type IN (${Object.keys(sides)}) ${txnClause(query, 'firmId')}
         -- Keeps SQLite from merging the two statements, which would read the lines in the order of the names.
         LIMIT -1)
       WHERE nameId IS NOT NULL GROUP BY 1, 2) AS sums
     LEFT JOIN kb_names ON name_id = nameId ORDER BY nameId`,
    query,
  );
  const byName = new Map<number, NameSums>();
  for (const [nameId, type, bills, lines, name, nameType] of groups) {
    const [side, sign] = sides[type]!;
    entryOf(byName, nameId, () => ({ nameId, name, nameType, sale: 0, purchase: 0 }))[side] +=
      sign * (roundAmount(bills) + lines);
  }
  return [...byName.values()];
}
