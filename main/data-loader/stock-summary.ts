import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { getItemQuantitiesAsOf, getItemQuantityFlows } from '@main/repositories/items/stock/movements';
import { getStockSummaryValues } from '@main/repositories/items/stock/valuation';
import { shiftDay } from '@shared/format/days';
import { roundOffToDecimal } from '@shared/format/my-double';
import { ItemType } from '@shared/items/item-types';
import type { LowStockRow, StockSummaryRow } from '@shared/reports/rows/stock';
import { DESCRIBED_ITEMS, ITEM_DESCRIPTION, type ItemChoice, itemClause } from './rules/items';
import { compareAlphabetically } from './rules/order';
import type { Period } from './rules/query';

/** What sums of fractions leave of a stock that is used up. */
const DUST = 0.000001;

/** Beyond these places a sum holds only binary error, which would lift a stock above its minimum or above 0. */
const EXACT_PLACES = 9;

type StockQuery = Period & ItemChoice & { showOnlyStockItem: boolean };
type StoredItem = Omit<StockSummaryRow, 'closingStock' | 'stockValue' | 'openingStock' | 'stockIn' | 'stockOut'>;

/** Every product by name, with its stock as the documents and adjustments give it: the stored figures are today's. */
export function getItemStockSummaryReportData(db: DataSource, query: Period & ItemChoice): StockSummaryRow[] {
  const { fromDate, toDate } = query;
  const items = db.all<StoredItem>(
    `SELECT ${ITEM_DESCRIPTION}, ${orZero('item_min_stock_quantity')} AS minStock,
       ${orZero('item_sale_unit_price')} AS salePrice, ${orZero('item_purchase_unit_price')} AS purchasePrice
     FROM ${DESCRIBED_ITEMS} WHERE item_type = ${ItemType.ITEM_TYPE_INVENTORY} ${itemClause(query)}
     ORDER BY name_key(item_name), item_id`,
    query,
  );
  const closing = getStockSummaryValues(
    db,
    toDate,
    items.map(({ itemId }) => itemId),
  );
  const flows = getItemQuantityFlows(db, fromDate, toDate);
  const opening = fromDate ? getItemQuantitiesAsOf(db, shiftDay(fromDate, -1)) : undefined;
  return items.map((item) => ({
    ...item,
    closingStock: roundOffToDecimal(closing.get(item.itemId)?.quantity ?? 0, EXACT_PLACES) || 0,
    stockValue: closing.get(item.itemId)?.value ?? 0,
    openingStock: opening?.get(item.itemId) ?? 0,
    stockIn: flows.get(item.itemId)?.qtyIn ?? 0,
    stockOut: flows.get(item.itemId)?.qtyOut ?? 0,
  }));
}

export const loadStockSummary = (db: DataSource, query: StockQuery): StockSummaryRow[] =>
  getItemStockSummaryReportData(db, query).filter((row) => !query.showOnlyStockItem || row.closingStock > DUST);

/** The products at or below their minimum on the last day, the largest shortage first. */
export const loadLowStock = (db: DataSource, query: StockQuery): LowStockRow[] =>
  getItemStockSummaryReportData(db, { ...query, fromDate: '' })
    .filter(({ closingStock, minStock }) => closingStock <= minStock && (!query.showOnlyStockItem || closingStock > 0))
    .map(
      (row): LowStockRow => ({
        ...row,
        shortage: row.minStock - row.closingStock,
        status: row.closingStock > 0 ? 'Low Stock' : 'Out of Stock',
      }),
    )
    .sort(
      (one, other) =>
        other.shortage - one.shortage ||
        compareAlphabetically(one.itemName.toLowerCase(), other.itemName.toLowerCase()),
    );
