/*
 * Reports the discounts given in sales, as one row per item or as the single lines of one item.
 * Both queries read from saleLines and filter by isDiscounted, so the details are the lines that
 * the item's row sums up. A discount on the whole bill is shared out over its lines and added to
 * the discount of the line itself.
 */
import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import type { ItemDiscountDetail, ItemDiscountRow } from '@shared/reports/rows/discounts';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { BILL_DISCOUNT, BILL_TAX, DISCOUNTED_LINE, joinBillShares } from './rules/bill-shares';
import { idClause, txnClause } from './rules/clauses';
import { JOIN_PARTY, JOIN_PREFIX, orEmpty } from './rules/columns';
import { sortByName } from './rules/order';
import type { Query } from './rules/query';

type DiscountQuery = Query<'itemId' | 'nameId' | 'categoryId' | 'firmId'>;

/**
 * A line with 15 off and a share of 5 in the discount of its bill has a discount of 20; at 4
 * pieces for 50 each, that is 10 percent.
 */
const LINE_DISCOUNT = `(${BILL_DISCOUNT} + ${orZero('lineitem_discount_amount')})`;
/**
 * The share of the bill's tax is added on top, so this need not equal the amount before discount
 * less the discount.
 */
const AFTER_DISCOUNT = `(${DISCOUNTED_LINE} + ${BILL_TAX})`;
/** Null for a line without a price. */
const DISCOUNT_PERCENT = `(${LINE_DISCOUNT} / (priceperunit * quantity) * 100)`;

/**
 * Conditions on the document alone. They also go to joinBillShares, which therefore gets bills
 * picked as a whole; item and category are narrowed later, in isDiscounted.
 */
const isSale = (query: DiscountQuery): string =>
  `txn_type = ${Type.TXN_TYPE_SALE} ${txnClause(query, 'nameId', 'firmId')}`;

/**
 * The LEFT JOIN keeps a line whose item is not in kb_items, and its name then comes out empty.
 */
const saleLines = (query: DiscountQuery): string =>
  `kb_transactions AS t JOIN kb_lineitems ON lineitem_txn_id = txn_id LEFT JOIN kb_items USING (item_id)
   ${joinBillShares(isSale(query))}`;

/**
 * The parentheses are needed because AND binds tighter than OR: without them a bill discount alone
 * would let in documents that are no sales. Adding 0 makes a number of stored text, which SQLite
 * would otherwise rank above every number.
 */
const isDiscounted = (query: DiscountQuery): string =>
  `${isSale(query)} AND (lineitem_discount_amount + 0 > 0 OR txn_discount_amount + 0 > 0)
   ${idClause(query, 'itemId', 'item_id')} ${idClause(query, 'categoryId', 'category_id')}`;

/** The discount given on each item in sales. */
export function loadItemWiseDiscount(db: DataSource, query: DiscountQuery): ItemDiscountRow[] {
  const { roundAmount } = reportRounding(db);
  // The average percentage is weighted by quantity: 2 pieces at 10 percent and 8 at 5 percent give
  // (20 + 40) / 10 = 6. Percentages are left unrounded here, while both amounts are rounded after
  // summing.
  const rows = db
    .all<ItemDiscountRow>(
      `SELECT ${orZero('item_id')} AS id, ${orZero('item_id')} AS itemId, ${orEmpty('item_name')} AS itemName,
         ${orEmpty('item_code')} AS itemCode, count(*) AS txnCount, total(quantity) AS totalQty,
         total(${AFTER_DISCOUNT}) AS totalSaleAmount, total(${LINE_DISCOUNT}) AS discountAmount,
         total(${DISCOUNT_PERCENT} * quantity) / total(quantity) AS averageDiscountPercent
       FROM ${saleLines(query)} WHERE ${isDiscounted(query)} GROUP BY 1`,
      query,
    )
    .map((row) => ({
      ...row,
      totalSaleAmount: roundAmount(row.totalSaleAmount),
      discountAmount: roundAmount(row.discountAmount),
    }));
  return sortByName(rows, ({ itemName }) => itemName);
}

/** The lines behind one item's row, oldest first. Without an item there are none. */
export const loadItemWiseDiscountDetails = (db: DataSource, query: DiscountQuery): ItemDiscountDetail[] =>
  db.all<ItemDiscountDetail>(
    `SELECT lineitem_id AS id, txn_id AS txnId, txn_type AS txnType, ${dayColumn('txn_date')} AS date,
       ifnull(${orEmpty('prefix_value')} || txn_ref_number_char, '') AS invoiceNo, ${orEmpty('full_name')} AS partyName,
       ${orZero('quantity')} AS quantity, ${orZero('priceperunit')} AS pricePerUnit,
       ${orZero('priceperunit * quantity')} AS beforeDiscount, ${orZero(LINE_DISCOUNT)} AS discountAmount,
       ${DISCOUNT_PERCENT} AS discountPercent, ${orZero(AFTER_DISCOUNT)} AS afterDiscount
     FROM ${saleLines(query)} ${JOIN_PREFIX} ${JOIN_PARTY} WHERE ${isDiscounted(query)} AND item_id = @itemId
     ORDER BY txn_date, txn_id, lineitem_id`,
    query,
  );
