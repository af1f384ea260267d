/*
 * Shows how the stock of each item moved through a period, from opening through in and out to
 * closing quantity. Three maps keyed by item are filled first: the opening stock, the traded
 * figures and the adjustments. The item list is then read and joined to them in memory, and items
 * found in none of the maps are dropped.
 */
import type { DataSource } from '@main/db/data-source';
import { IS_OPENING_OF_SERVICE, IS_PRODUCT_OR_SERVICE } from '@main/repositories/items/item-columns';
import { getItemQuantitiesAsOf } from '@main/repositories/items/stock/movements';
import { shiftDay } from '@shared/format/days';
import { ItemType } from '@shared/items/item-types';
import type { StockDetailRow, TradedFigures } from '@shared/reports/rows/stock';
import { loadItemReportByParty } from './item-trade';
import { buildDateRangeClause, idClause } from './rules/clauses';
import {
  DESCRIBED_ITEMS,
  ITEM_DESCRIPTION,
  type ItemChoice,
  itemClause,
  STOCK_ADDED,
  STOCK_REDUCED,
} from './rules/items';
import { sortByName } from './rules/order';
import type { Period, Query } from './rules/query';

type StoredItem = Pick<StockDetailRow, 'itemId' | 'itemName' | 'itemCode' | 'categoryName' | 'unitName'>;

const NO_TRADE: TradedFigures = {
  saleQuantity: 0,
  saleFreeQuantity: 0,
  saleAmount: 0,
  purchaseQuantity: 0,
  purchaseFreeQuantity: 0,
  purchaseAmount: 0,
};

function adjustmentsByItem(db: DataSource, period: Period): Map<number, [added: number, reduced: number]> {
  // Grouping by item gives one row for each id, so no entry of the map built below overwrites
  // another.
  const rows = db.values<[itemId: number, added: number, reduced: number]>(
    `SELECT item_adj_item_id, ${STOCK_ADDED}, ${STOCK_REDUCED} FROM kb_item_adjustments
     WHERE NOT ${IS_OPENING_OF_SERVICE} ${buildDateRangeClause(period, 'item_adj_date')} GROUP BY 1`,
    period,
  );
  return new Map(rows.map(([itemId, ...quantities]) => [itemId, quantities]));
}

/** The products and services that have moved by the end of the period, by name. */
export function loadStockDetail(db: DataSource, query: Query<'itemId'> & ItemChoice): StockDetailRow[] {
  // The opening stock is that at the end of the day before the period. Without a start day there
  // is nothing before it, so the map stays empty and the opening quantity is 0.
  const opening = query.fromDate ? getItemQuantitiesAsOf(db, shiftDay(query.fromDate, -1)) : new Map<number, number>();
  const traded = new Map(loadItemReportByParty(db, { ...query, nameId: 0, firmId: 0 }).map((row) => [row.itemId, row]));
  const adjusted = adjustmentsByItem(db, query);
  const items = db.all<StoredItem & { itemType: number }>(
    `SELECT ${ITEM_DESCRIPTION}, item_type AS itemType FROM ${DESCRIBED_ITEMS}
     WHERE ${IS_PRODUCT_OR_SERVICE} ${itemClause(query)} ${idClause(query, 'itemId', 'item_id')} ORDER BY item_id`,
    query,
  );

  // Presence in a map decides, not the figure: an item whose movements cancel out to 0 is still
  // listed.
  const rows = items
    .filter(({ itemId }) => opening.has(itemId) || traded.has(itemId) || adjusted.has(itemId))
    .map(({ itemType, ...item }) => {
      const isService = itemType === ItemType.ITEM_TYPE_SERVICE;
      const trade = traded.get(item.itemId) ?? NO_TRADE;
      const [added, reduced] = adjusted.get(item.itemId) ?? [0, 0];
      const openingQty = opening.get(item.itemId) ?? 0;
      // Free quantities move stock like paid ones. With 10 at opening, 5 bought, 1 free and 2
      // added, 8 come in; with 4 sold and 1 reduced, 5 go out, and the closing quantity is 13.
      const qtyIn = trade.purchaseQuantity + trade.purchaseFreeQuantity + added;
      const qtyOut = trade.saleQuantity + trade.saleFreeQuantity + reduced;
      // A service holds no stock, so its opening and closing are null rather than 0, while its
      // quantities in and out are still given.
      return {
        id: item.itemId,
        ...item,
        isService,
        openingQty: isService ? null : openingQty,
        qtyIn,
        purchaseAmount: trade.purchaseAmount,
        qtyOut,
        saleAmount: trade.saleAmount,
        closingQty: isService ? null : openingQty + qtyIn - qtyOut,
      };
    });
  return sortByName(rows, (row) => row.itemName);
}
