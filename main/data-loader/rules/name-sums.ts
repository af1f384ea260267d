import type { DataSource } from '@main/db/data-source';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { NameType } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { txnClause } from './clauses';
import { orEmpty } from './columns';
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
  /** The lowest type among the transactions that have a figure, or else among all. */
  txnType: number;
}

/** Of a transaction, the figure where its type counts on this side. */
export const onSide = (sides: Sides, wanted: Side, figure: string): string => {
  const typesOf = (wantedSign: number) =>
    Object.keys(sides).filter((type) => {
      const [side, sign] = sides[Number(type)]!;
      return side === wanted && sign === wantedSign;
    });
  return `CASE WHEN txn_type IN (${typesOf(1)}) THEN ${figure} WHEN txn_type IN (${typesOf(-1)}) THEN -(${figure}) ELSE 0 END`;
};

/** Of one transaction: what its own row says, and the sum over its lines. */
type Figure = Record<'bill' | 'lines', string>;

/** The figures of both sides, added up for each party or category that has a transaction of these types. By id. */
export function sumsByName(
  db: DataSource,
  query: Query<'firmId'>,
  types: readonly (number | string)[],
  { sale, purchase }: Record<Side, Figure>,
): NameSums[] {
  const { roundAmount } = reportRounding(db);
  // biome-ignore format: in the order of the columns
  type Sums = [nameId: number, saleBills: number, saleLines: number, purchaseBills: number, purchaseLines: number, txnType: number, name: string, nameType: number];
  const sums = db.values<Sums>(
    `SELECT sums.*, ${orEmpty('full_name')}, ifnull(name_type, ${NameType.NAME_TYPE_PARTY}) FROM (
       SELECT nameId, total(saleBill), total(saleLines), total(purchaseBill), total(purchaseLines),
         ifnull(min(txn_type) FILTER (WHERE saleBill OR saleLines OR purchaseBill OR purchaseLines), min(txn_type))
       FROM (
         SELECT ${LISTED_NAME_ID} AS nameId, txn_type, ${sale.bill} AS saleBill, ${sale.lines} AS saleLines,
           ${purchase.bill} AS purchaseBill, ${purchase.lines} AS purchaseLines
         FROM kb_transactions AS t WHERE txn_type IN (${types}) ${txnClause(query, 'firmId')}
         -- Keeps SQLite from merging the two statements, which would read the lines in the order of the names.
         LIMIT -1)
       WHERE nameId IS NOT NULL GROUP BY 1) AS sums
     LEFT JOIN kb_names ON name_id = nameId ORDER BY nameId`,
    query,
  );
  return sums.map(([nameId, saleBills, saleLines, purchaseBills, purchaseLines, txnType, name, nameType]) => ({
    nameId,
    name,
    nameType,
    txnType,
    sale: roundAmount(saleBills) + saleLines,
    purchase: roundAmount(purchaseBills) + purchaseLines,
  }));
}
