import { dayColumn, orZero } from '@main/db/sql';
import { ymd } from '@shared/format/days';
import { AdjustmentType } from '@shared/items/item-types';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { IS_REVERSE_CHARGE, LINE_AMOUNT, WITHHELD_LINE_TAX } from '../line-amounts';
import { purchaseCost, type StockLine } from './fifo';

/**
 * What came into stock, and what went back to its supplier. An adjustment has its price as the total, and 0 for what only
 * a purchase or its return has.
 */
// biome-ignore format: in the order of the columns
export type Arrival = [
  itemId: number, txnType: number, date: string, place: string, txnId: number, lineId: number,
  returnOf: number | null, returnedDate: string | null, partyId: number | null,
  price: number, discountPercent: number, taxId: number,
  quantity: number, freeQuantity: number,
  total: number, lineTax: number, lineCess: number, lineItc: number, withheldTax: number,
  billDiscountPercent: number, billTaxPercent: number, billItc: number,
];

const WITHHELD = `iif(${IS_REVERSE_CHARGE}, ${WITHHELD_LINE_TAX}, 0)`;

/**
 * The stored percent is rounded, so the amount decides where there is one. Under reverse charge older bills have the
 * percent taken off the tax as well.
 */
const DISCOUNT_PERCENT = `iif(txn_discount_amount + 0 > 0, 100.0 * txn_discount_amount
  / (SELECT total(${LINE_AMOUNT}) FROM kb_lineitems WHERE lineitem_txn_id = txn_id), txn_discount_percent)`;

const TERMS = ['priceperunit', 'lineitem_discount_percent', 'lineitem_tax_id'].map(orZero);

// biome-ignore format: in the order of the type above
const FIGURES = [
  'quantity', 'lineitem_free_quantity',
  'total_amount', 'lineitem_tax_amount', 'lineitem_additional_cess', 'lineitem_itc_applicable', WITHHELD,
  DISCOUNT_PERCENT, 'txn_tax_percent', 'txn_itc_applicable',
].map(orZero);

export const { TXN_TYPE_PURCHASE: PURCHASE, TXN_TYPE_PURCHASE_RETURN: PURCHASE_RETURN } = TxnTypeConstant;

/**
 * The order in which goods came, whatever the time of their entry: by day, and within one the opening stock, the
 * purchases, the added stock. Returns to suppliers are read first, as they tell what is no longer there.
 */
const placeOf = (date: string, rank: string): string => `${dayColumn(date)} || ${rank}`;

export const PURCHASE_COLUMNS = `item_id, txn_type, txn_date AS date,
  iif(txn_type = ${PURCHASE_RETURN}, '~', '') || ${placeOf('txn_date', '1')} AS place, txn_id AS rowId,
  lineitem_id AS lineId, iif(txn_type = ${PURCHASE_RETURN},
    (SELECT txn_source_id FROM kb_linked_transactions WHERE txn_destination_id = txn_id), NULL),
  txn_return_date, txn_name_id, ${TERMS}, ${FIGURES}`;

const arrivalsSql = (boughtLines: string, adjusted = 'true'): string =>
  `SELECT ${PURCHASE_COLUMNS} FROM ${boughtLines} AND +txn_date <= @end
   UNION ALL
   SELECT item_adj_item_id, item_adj_type, item_adj_date,
     ${placeOf('item_adj_date', `iif(item_adj_type = ${AdjustmentType.OPENING}, 0, 2)`)}, item_adj_id, 0, NULL, NULL, NULL, 0, 0, 0,
     ${orZero('item_adj_quantity')}, 0, ${orZero('item_adj_atprice')}, 0, 0, 0, 0, 0, 0, 0
   FROM kb_item_adjustments
   WHERE ${adjusted}
     AND (item_adj_type = ${AdjustmentType.OPENING} OR (item_adj_type = ${AdjustmentType.ADD} AND item_adj_date <= @end))
   ORDER BY place DESC, rowId DESC, lineId DESC`;

const OF_ITEM = 'item_adj_item_id = @itemId';

export const ARRIVALS = arrivalsSql(
  `kb_lineitems JOIN kb_transactions ON txn_id = lineitem_txn_id WHERE txn_type IN (${PURCHASE}, ${PURCHASE_RETURN})`,
);

export const ARRIVALS_OF_ITEM = arrivalsSql(
  `kb_lineitems JOIN kb_transactions ON txn_id = lineitem_txn_id
   WHERE item_id = @itemId AND +txn_type IN (${PURCHASE}, ${PURCHASE_RETURN})`,
  OF_ITEM,
);

/** Without the purchases before a day. Found by their documents, as popular goods have far more lines on sales. */
export const LATEST_ARRIVALS_OF_ITEM = arrivalsSql(
  `kb_transactions CROSS JOIN kb_lineitems ON lineitem_txn_id = txn_id
   WHERE item_id = @itemId AND (txn_type = ${PURCHASE_RETURN} OR (txn_type = ${PURCHASE} AND txn_date >= @since))`,
  OF_ITEM,
);

/** Only days are compared. */
const toDateMs = (date: unknown): number => Date.parse(ymd(String(date))) || 0;

export function toStockLine(arrival: Arrival, useTax: boolean): StockLine {
  // biome-ignore format: one row
  const [, txnType, date, , , , , , , , , , quantity, freeQuantity, total, lineTax, lineCess, lineItc, withheldTax, billDiscountPercent, billTaxPercent, billItc] = arrival;
  const row = { total, lineTax, lineCess, lineItc, withheldTax, billDiscountPercent, billTaxPercent, billItc };
  return {
    txnType,
    dateMs: toDateMs(date),
    quantity,
    freeQuantity,
    amount: txnType === PURCHASE ? purchaseCost(row, useTax) : total,
    returned: 0,
    returnedPaid: 0,
  };
}
