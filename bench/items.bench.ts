/*
 * Times the repository functions for items against one big company: saving, changing, adjusting,
 * recomputing, listing and valuing. The stock is prepared first, then the figures are taken one
 * after another on the same data, so rows written for one figure are there for the next. Each
 * piece of work goes through best, which keeps the fastest run and makes five where no count is
 * passed.
 */
import type { DataSource } from '@main/db/data-source';
import { listItemTransactions } from '@main/repositories/items/item-history';
import { listItems } from '@main/repositories/items/item-list';
import { saveNewItem, updateItem } from '@main/repositories/items/item-records';
import { saveStockAdjustment } from '@main/repositories/items/stock/adjustments';
import { recomputeItemStock } from '@main/repositories/items/stock/recompute';
import { getProfitAndLossStockValues, getStockSummaryValues } from '@main/repositories/items/stock/valuation';
import { encode } from '@shared/ipc/codec';
import { inBigCompany } from './big-company';
import { best, type Report } from './report';

const BEST_SELLER = 1;
const ORDINARY = 2;

/** Puts one item on 10,000 lines, with the stock for them, and turns 1,000 sales into open orders. */
function stockTheShop(company: DataSource): void {
  company.db.exec(`
    UPDATE kb_lineitems SET item_id = ${BEST_SELLER} WHERE lineitem_id % 30 = 0;
    UPDATE kb_item_adjustments SET item_adj_quantity = 5000 WHERE item_adj_item_id = ${BEST_SELLER};
    UPDATE kb_transactions SET txn_type = 24, txn_status = 2 WHERE txn_type = 1 AND txn_id % 100 = 1`);
}

export default function measureItems(report: Report): Promise<void> {
  return inBigCompany(async (company) => {
    // Has to come first: the history and recompute figures for item 1 count on its 10,000 lines.
    stockTheShop(company);
    // Shared by item() and tenOthers() and only rising, so no run repeats a name or an id.
    let number = 0;
    const item = () => ({ itemName: `Pen ${++number}`, itemCode: `P${number}`, salePricePerUnit: 9, stockQuantity: 5 });
    const adjust = () => saveStockAdjustment(company, { itemId: ORDINARY, type: 'ADD', qty: 1 });
    // One transaction holds all the ids of a run, so ten items are timed as one unit of work.
    const recompute = (...itemIds: number[]) =>
      company.transaction(() => itemIds.forEach((id) => void recomputeItemStock(company, id)));
    // The two figures before it use up 40 numbers, so the first run asks for ids 141 to 150 and
    // the twentieth ends at 340, within the 5,000 items.
    const tenOthers = () => Array.from({ length: 10 }, () => 100 + ++number);

    report('Save an item among 5,000', await best(() => saveNewItem(company, item()), 20), 5);
    report('Change one', await best(() => updateItem(company, { ...item(), itemId: ORDINARY }), 20), 5);
    report('Adjust its stock', await best(adjust, 20), 5);
    report('Recompute the stock of ten items', await best(() => recompute(...tenOthers()), 20), 3);
    report('Recompute an item on 10,000 lines', await best(() => recompute(BEST_SELLER), 20));
    report('List the items for their screen', await best(() => encode(listItems(company)), 20), 60);
    report(
      'List the 10,000 lines of the best-seller',
      await best(() => encode(listItemTransactions(company, BEST_SELLER))),
      150,
    );
    report('Value the stock on a day', await best(() => getStockSummaryValues(company, '2025-03-31'), 3), 500);
    report(
      'Value it before and after a year',
      await best(() => getProfitAndLossStockValues(company, '2024-04-01', '2025-03-31'), 3),
      1000,
    );
  });
}
