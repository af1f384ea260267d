/*
 * Puts a value on quantities in stock by pairing each quantity with the item's stock lines and
 * handing both to fifoStockValue, along with a way to get a price where the lines give none. One
 * item's stock today is valued from kept lines. Many items at the end of a day go through
 * valueStock, which serves both the stock summary and the two sides of a profit and loss period.
 */
import type { DataSource } from '@main/db/data-source';
import { type Day, shiftDay } from '@shared/format/days';
import { Queries } from '@shared/settings/keys';
import { fifoStockValue } from './fifo';
import { kept } from './kept-counts';
import { getItemQuantitiesAsOf, getOpeningQuantities, type StockCounter, stockCounter } from './movements';
import {
  firstPurchasePricesAfter,
  loadLatestLines,
  loadStockLines,
  type StockLineOptions,
  unitCostAtPrice,
} from './stock-lines';

/** On unless it was switched off. */
const includeTaxCalculationInStockValue = (db: DataSource): boolean =>
  !db.get(
    "SELECT 1 FROM kb_settings WHERE setting_key = ? AND setting_value = '0'",
    Queries.SETTING_STOCK_CALCULATION_USE_TAX_CALCULATION,
  );

/** What this quantity of the item is worth today. */
export function computeItemStockValue(db: DataSource, itemId: number, quantity: number): number {
  // Written this way round, the test also turns NaN away, along with zero and negative stock,
  // before anything is read.
  if (!(quantity > 0)) return 0;
  const lines = kept(db, 'arrivals', itemId, quantity, () => loadLatestLines(db, itemId, quantity));
  return fifoStockValue(lines, quantity, () => unitCostAtPrice(db, itemId));
}

/** What each of these quantities is worth at the end of the day. */
export function valueStock(
  db: DataSource,
  quantities: ReadonlyMap<number, number>,
  options: StockLineOptions,
): Map<number, number> {
  const lines = loadStockLines(db, quantities, options);
  const priceOf = firstPurchasePricesAfter(db, options.day, options.useTax);
  return new Map(
    [...quantities].map(([id, quantity]) => [id, fifoStockValue(lines.get(id) ?? [], quantity, () => priceOf(id))]),
  );
}

/**
 * No list means all items, but an empty list leaves none.
 */
function only(quantities: Map<number, number>, itemIds?: readonly number[] | null): Map<number, number> {
  if (!itemIds) return quantities;
  const wanted = new Set(itemIds);
  return new Map([...quantities].filter(([itemId]) => wanted.has(itemId)));
}

export function getStockSummaryValues(
  db: DataSource,
  day?: Day | null,
  itemIds?: readonly number[] | null,
): Map<number, { quantity: number; value: number }> {
  const quantities = only(getItemQuantitiesAsOf(db, day), itemIds);
  // The setting applies to this summary only; the profit and loss values below pass useTax as true
  // whatever it says.
  const values = valueStock(db, quantities, { day, useTax: includeTaxCalculationInStockValue(db) });
  return new Map([...quantities].map(([itemId, quantity]) => [itemId, { quantity, value: values.get(itemId) ?? 0 }]));
}

export interface ProfitAndLossStock {
  items: Map<number, [openingValue: number, closingValue: number]>;
  openingStockValue: number;
  closingStockValue: number;
}

/** Opening stock was neither bought nor earned, so it counts on both sides even when it is dated within the period. */
export function getProfitAndLossStockValues(
  db: DataSource,
  firstDay: Day,
  lastDay: Day,
  inventoryItemIds?: readonly number[] | null,
  count: StockCounter = stockCounter(db, shiftDay(firstDay, -1), lastDay),
): ProfitAndLossStock {
  const dayBefore = shiftDay(firstDay, -1);
  const atStart = count(dayBefore);
  const atEnd = count(lastDay);
  // The count leaves opening quantities out, so they are added here. Items that are not in the
  // closing count are skipped: an opening stock dated after the period brings its item into
  // neither side.
  const openingAlways = new Set(atEnd.keys());
  for (const [itemId, quantity] of getOpeningQuantities(db)) {
    if (!openingAlways.has(itemId)) continue;
    // This changes the counted maps in place, so a counter that is passed in has to return a
    // separate map for each day.
    for (const side of [atStart, atEnd]) side.set(itemId, (side.get(itemId) ?? 0) + quantity);
  }

  const value = (quantities: Map<number, number>, day: Day) =>
    valueStock(db, only(quantities, inventoryItemIds), { day, openingAlways, useTax: true });
  const opening = value(atStart, dayBefore);
  const closing = value(atEnd, lastDay);
  const sum = (values: Map<number, number>) => [...values.values()].reduce((total, each) => total + each, 0);
  return {
    items: new Map(
      [...closing.keys(), ...opening.keys()].map((id) => [id, [opening.get(id) ?? 0, closing.get(id) ?? 0]]),
    ),
    openingStockValue: sum(opening),
    closingStockValue: sum(closing),
  };
}
