/*
 * Checks two shortcuts for items with very many lines, the stock value and the stored quantity,
 * against readings of every line. One seeded generator invents 400 short pasts of a single item,
 * each wiped and rebuilt in the same database, so a failing past depends on all draws before it.
 */
import { addRow } from '@main/testing/documents';
import { openCompanyForTests } from '@main/testing/open-company';
import { type Random, seededRandom } from '@main/testing/seeded-random';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { expect, test, vi } from 'vitest';
import { fifoStockValue } from './fifo';
import { getExpectedItemStockQuantity, recomputeItemStock } from './recompute';
import { loadStockLines } from './stock-lines';
import { computeItemStockValue } from './valuation';

// A handful of lines now takes the path of popular goods. The search widens from 1 purchase to 10
// to 100, and by then so short a past is read whole.
vi.mock(import('./popular'), () => ({ isPopular: () => true, LATEST_PURCHASES: 1 }));

const company = openCompanyForTests();
const ITEM = 1;
const { TXN_TYPE_PURCHASE: PURCHASE, TXN_TYPE_PURCHASE_RETURN: PURCHASE_RETURN } = Type;
const OTHERS = [1, 7, 21, 24, 27, 28, 29, 30];

/** Some goods go back to a bill, some to a day, and some only to their supplier, before and after other purchases. */
function recordAnyPast({ below, pick, oneIn }: Random): void {
  const db = company();
  const anyDate = () => `2024-05-${10 + below(20)} 00:00:00`;
  const bills: number[] = [];
  for (let entries = 5 + below(15); entries > 0; entries--) {
    const [quantity, price] = [pick([0, 0.1, 1, 2, 5]), pick([5, 6])];
    const txn_type = pick([PURCHASE, PURCHASE, PURCHASE_RETURN, PURCHASE_RETURN, pick(OTHERS), null]);
    if (txn_type === null) {
      addRow(db, 'kb_item_adjustments', {
        item_adj_item_id: ITEM,
        item_adj_type: pick([10, 11, 12]),
        item_adj_date: anyDate(),
        item_adj_quantity: quantity,
        item_adj_atprice: pick([price, -1]),
      });
      continue;
    }
    const txn_return_date = txn_type === PURCHASE_RETURN && oneIn(3) ? anyDate() : null;
    const lineitem_txn_id = addRow(db, 'kb_transactions', { txn_type, txn_date: anyDate(), txn_return_date });
    addRow(db, 'kb_lineitems', {
      lineitem_txn_id,
      item_id: ITEM,
      quantity,
      lineitem_free_quantity: pick([0, 0, 1]),
      priceperunit: price,
      total_amount: quantity * price + below(3),
    });
    if (txn_type === PURCHASE) bills.push(lineitem_txn_id);
    // Dates are drawn freely, so the linked bill may be dated after its return.
    if (txn_type === PURCHASE_RETURN && bills.length > 0 && oneIn(3)) {
      addRow(db, 'kb_linked_transactions', { txn_source_id: pick(bills), txn_destination_id: lineitem_txn_id });
    }
  }
}

test('popular goods have the stock and the value that all their lines give, whatever went back to suppliers', () => {
  const db = company();
  addRow(db, 'kb_items', { item_id: ITEM, item_purchase_unit_price: 7 });
  const random = seededRandom(1);
  for (let past = 1; past <= 400; past++) {
    // Links go before lines and lines before documents: the triggers that forget kept arrivals
    // look these up, and in another order would find nothing to forget.
    for (const table of ['kb_linked_transactions', 'kb_lineitems', 'kb_item_adjustments', 'kb_transactions']) {
      db.run(`DELETE FROM ${table}`);
    }
    recordAnyPast(random);
    for (const quantity of [0.5, 3, 8]) {
      const lines = loadStockLines(db, new Map([[ITEM, quantity]]), { useTax: true }).get(ITEM)!;
      const value = fifoStockValue(lines, quantity, () => 7);
      expect(computeItemStockValue(db, ITEM, quantity), `${quantity} of past ${past}`).toBe(value);
    }
    // What was written by now is then among the older documents.
    addRow(db, 'kb_transactions', { txn_id: 10_000 * past, txn_type: Type.TXN_TYPE_ESTIMATE });
    // For past 1 the older documents end at floor(10000 / 1024 - 1) * 1024 = 8192. That bound
    // rises with each past, so no quantity kept earlier reaches far enough to be used again.
    recomputeItemStock(db, ITEM);
    const { quantity } = db.get<{ quantity: number }>('SELECT item_stock_quantity AS quantity FROM kb_items')!;
    // The two sums are split at different places, so their last digits may differ.
    expect(quantity, `past ${past}`).toBeCloseTo(getExpectedItemStockQuantity(db, ITEM), 9);
  }
});
