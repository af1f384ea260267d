/*
 * Works out what each product and service earned in a period. tradeByItem sums the document lines
 * per item, loadStockValues supplies the value of the stock at both ends, and the exported
 * function joins the two by item id to the list of items. Sums stay unrounded until the columns of
 * a row are made, so the profit does not gather the rounding errors of its parts.
 */
import type { DataSource } from '@main/db/data-source';
import { IS_PRODUCT_OR_SERVICE } from '@main/repositories/items/item-columns';
import { IS_REVERSE_CHARGE, WITHHELD_LINE_TAX } from '@main/repositories/items/line-amounts';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import type { ItemWiseProfitRow } from '@shared/reports/rows/profit';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { loadStockValues } from './profit-and-loss';
import { BILL_TAX, DISCOUNTED_LINE, joinBillShares } from './rules/bill-shares';
import { txnClause } from './rules/clauses';
import { LINE_TAX, orEmpty } from './rules/columns';
import { sortByName } from './rules/order';
import type { Period } from './rules/query';
import { payableTax, receivableTax } from './rules/tax-sides';
import { SALE_PURCHASE_TYPES } from './rules/trade';

/** What a line makes of the total of its document. */
const LINE_VALUE = `${DISCOUNTED_LINE} + iif(${IS_REVERSE_CHARGE}, 0, ${BILL_TAX})`;

/**
 * Lets one pass over the lines yield a separate sum for each type of document. Unlike sum, total
 * gives 0 and not null when no line matches.
 */
const valueOfType = (type: number): string => `total(${LINE_VALUE}) FILTER (WHERE txn_type = ${type})`;

/**
 * Stands in for an item without a line in the period. Its type also describes the rows of
 * tradeByItem, so its keys and the aliases in that SQL must agree.
 */
const NO_TRADE = { sold: 0, returned: 0, bought: 0, sentBack: 0, receivable: 0, payable: 0, wasSold: 0 };

function tradeByItem(db: DataSource, period: Period): Map<number, typeof NO_TRADE> {
  // Used for the bill shares and again in the WHERE, so that shares and lines come from the same
  // documents.
  const isTrade = `txn_type IN (${SALE_PURCHASE_TYPES}) ${txnClause(period)}`;
  // A comparison is 1 or 0 in SQLite, so wasSold is 1 as soon as one line belongs to a sale;
  // returns and purchases alone leave it 0. For receivable tax, the bill's part follows the flag
  // of the document and the line's part the flag of the line.
  const rows = db.all<typeof NO_TRADE & { itemId: number }>(
    `SELECT item_id AS itemId, max(txn_type = ${Type.TXN_TYPE_SALE}) AS wasSold,
       ${valueOfType(Type.TXN_TYPE_SALE)} AS sold, ${valueOfType(Type.TXN_TYPE_SALE_RETURN)} AS returned,
       ${valueOfType(Type.TXN_TYPE_PURCHASE)} AS bought, ${valueOfType(Type.TXN_TYPE_PURCHASE_RETURN)} AS sentBack,
       total(${receivableTax(BILL_TAX, 'txn_itc_applicable')} + ${receivableTax(LINE_TAX, 'lineitem_itc_applicable')})
         AS receivable,
       total(${payableTax(`${LINE_TAX} + ${BILL_TAX}`, `${WITHHELD_LINE_TAX} + ${BILL_TAX}`)}) AS payable
     FROM kb_transactions AS t JOIN kb_lineitems ON lineitem_txn_id = txn_id ${joinBillShares(isTrade)}
     WHERE ${isTrade} GROUP BY 1`,
    period,
  );
  return new Map(rows.map((row) => [row.itemId, row]));
}

/** Every product and service by name, with the profit that its trade and the change of its stock make. */
export function getItemWiseProfitAndLossReportObjectList(
  db: DataSource,
  period: Period,
  { showOnlyActiveRows, showOnlyActiveItems }: Record<'showOnlyActiveRows' | 'showOnlyActiveItems', boolean>,
): ItemWiseProfitRow[] {
  const { roundAmount } = reportRounding(db);
  const trade = tradeByItem(db, period);
  const stock = loadStockValues(db, period).items;
  // With 1 bound, NOT ? is false and the item must be active; with 0 bound it is true and lets all
  // items through.
  const items = db.all<Pick<ItemWiseProfitRow, 'id' | 'itemId' | 'itemName' | 'itemType'>>(
    `SELECT item_id AS id, item_id AS itemId, ${orEmpty('item_name')} AS itemName, item_type AS itemType FROM kb_items
     WHERE ${IS_PRODUCT_OR_SERVICE} AND (item_is_active = 1 OR NOT ?) ORDER BY item_id`,
    Number(showOnlyActiveItems),
  );

  const rows = items.map((item) => {
    const { sold, returned, bought, sentBack, receivable, payable, wasSold } = trade.get(item.id) ?? NO_TRADE;
    // An item without an entry counts as having no stock value at either end.
    const [opening, closing] = stock.get(item.id) ?? [0, 0];
    const netSales = sold - returned;
    // The trade values carry tax, so receivable tax is added back and payable tax taken off. With
    // stock going from 100 to 60, 200 sold, 20 returned, 50 bought, 5 receivable and 15 payable,
    // the profit is 60 - 100 + 180 - 50 + 5 - 15 = 80.
    const profit = roundAmount(closing - opening + netSales - (bought - sentBack) + receivable - payable);
    // The percentage relates profit to net sales: 80 on 180 is about 44.4. Net sales that round to
    // 0 or less give 0, which avoids a division by zero and a percentage with a misleading sign.
    return {
      ...item,
      saleValue: roundAmount(sold),
      saleReturnValue: roundAmount(returned),
      purchaseValue: roundAmount(bought),
      purchaseReturnValue: roundAmount(sentBack),
      openingStockValue: roundAmount(opening),
      closingStockValue: roundAmount(closing),
      receivableTax: roundAmount(receivable),
      payableTax: roundAmount(payable),
      profit,
      profitPercent: roundAmount(netSales) > 0 ? roundAmount((profit / netSales) * 100) : 0,
      activeRow: wasSold === 1,
    };
  });
  // Active means two things here: this filter keeps items with a sale in the period, whereas
  // showOnlyActiveItems has already narrowed the query by the item's own flag.
  return sortByName(showOnlyActiveRows ? rows.filter((row) => row.activeRow) : rows, (row) => row.itemName);
}
