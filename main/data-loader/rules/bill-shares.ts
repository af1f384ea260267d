import { orZero } from '@main/db/sql';
import { LINE_AMOUNT } from '@main/repositories/items/line-amounts';

/**
 * For `kb_transactions AS t`: joins the parts of each line that the discount and the tax of its bill make. The amounts
 * decide, as in print: the percents are stored rounded, which would make 99.90 of 100 off 30,000, or not at all. The
 * condition narrows the bills.
 */
export const joinBillShares = (condition: string): string => `LEFT JOIN (
  SELECT txn_id AS sharedId, nullif(txn_discount_amount, 0) / total(${LINE_AMOUNT}) AS discountedPart,
    nullif(txn_tax_amount, 0) / total(${LINE_AMOUNT}) AS taxedPart
  FROM kb_transactions AS t CROSS JOIN kb_lineitems ON lineitem_txn_id = txn_id
  WHERE (txn_discount_amount + 0 > 0 OR txn_tax_amount + 0 > 0) AND ${condition} GROUP BY 1) ON sharedId = txn_id`;

/** A line's share of the discount on its bill, what remains of the line, and its share of the bill's tax. */
export const BILL_DISCOUNT = `(${LINE_AMOUNT} * ifnull(discountedPart, ${orZero('txn_discount_percent')} / 100.0))`;
export const DISCOUNTED_LINE = `(${LINE_AMOUNT} - ${BILL_DISCOUNT})`;
export const BILL_TAX = `ifnull(${LINE_AMOUNT} * taxedPart, ${DISCOUNTED_LINE} * ${orZero('txn_tax_percent')} / 100.0)`;
