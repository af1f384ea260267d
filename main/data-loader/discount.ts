import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import type { DiscountDetail, DiscountReportRow } from '@shared/reports/rows/discounts';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { txnClause } from './rules/clauses';
import { FULL_REF_NUMBER, JOIN_PREFIX, lineSum, SETTLED_TOTAL } from './rules/columns';
import { BILL_SIDES, LISTED_NAME_ID, onSide, type Side, type Sides, sumsByName } from './rules/name-sums';
import { sortByName } from './rules/order';
import type { Query } from './rules/query';

const DISCOUNT_SIDES: Sides = {
  ...BILL_SIDES,
  [Type.TXN_TYPE_CASHIN]: ['sale', 1],
  [Type.TXN_TYPE_CASHOUT]: ['purchase', 1],
};
const DISCOUNT_TXN_TYPES = Object.keys(DISCOUNT_SIDES);

/** The discounts on bills, lines and payments, for each party or category of expenses. */
export function loadDiscountReport(db: DataSource, query: Query<'firmId'>): DiscountReportRow[] {
  const figureOf = (side: Side) => ({
    bill: onSide(DISCOUNT_SIDES, side, 'txn_discount_amount'),
    lines: onSide(DISCOUNT_SIDES, side, lineSum('lineitem_discount_amount')),
  });
  const figures = { sale: figureOf('sale'), purchase: figureOf('purchase') };
  const rows = sumsByName(db, query, DISCOUNT_TXN_TYPES, figures).map(({ nameId, name, nameType, sale, purchase }) => ({
    id: nameId,
    nameId,
    partyName: name,
    nameType,
    saleDiscount: sale,
    purchaseDiscount: purchase,
  }));
  return sortByName(rows, ({ partyName }) => partyName);
}

/** The transactions behind one of these rows that have a discount, oldest first. */
export function loadDiscountDetails(db: DataSource, query: Query<'firmId' | 'nameId'>): DiscountDetail[] {
  const discounted = db.all<Omit<DiscountDetail, 'saleDiscount' | 'purchaseDiscount'>>(
    `SELECT txn_id AS id, txn_id AS txnId, txn_type AS txnType, ${dayColumn('txn_date')} AS date,
       ${FULL_REF_NUMBER} AS refNo, ${SETTLED_TOTAL} AS total, ${orZero('txn_discount_amount')} AS txnDiscount,
       ${lineSum('lineitem_discount_amount')} AS itemDiscount
     FROM kb_transactions AS t ${JOIN_PREFIX}
     WHERE (txn_name_id = @nameId OR txn_category_id = @nameId) AND ${LISTED_NAME_ID} = @nameId
       AND +txn_type IN (${DISCOUNT_TXN_TYPES}) ${txnClause(query, 'firmId')}
       AND (txnDiscount <> 0 OR itemDiscount <> 0)
     ORDER BY date, txn_id`,
    query,
  );
  return discounted.map((txn) => {
    const [side, sign] = DISCOUNT_SIDES[txn.txnType]!;
    return {
      ...txn,
      saleDiscount: 0,
      purchaseDiscount: 0,
      [`${side}Discount`]: sign * (txn.txnDiscount + txn.itemDiscount),
    };
  });
}
