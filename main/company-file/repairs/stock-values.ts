import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { valueStock } from '@main/repositories/items/stock/valuation';

/** The setting that tells that the repair has run on a company file. */
const STOCK_VALUES_REPAIRED_KEY = 'BORVIK.STOCKVALUESREPAIRED';

/**
 * Older builds counted goods that had gone back to a supplier among the stock, and gave the arrivals of one day no order.
 * The values that they stored would differ from the reports until each item is traded again.
 */
export function repairStockValues(ds: DataSource): { 'kb_items.item_stock_value': number } {
  const counts = { 'kb_items.item_stock_value': 0 };
  if (ds.get('select 1 from kb_settings where setting_key = ?', STOCK_VALUES_REPAIRED_KEY)) return counts;
  ds.transaction(() => {
    const stored = ds.values<[itemId: number, quantity: number, value: number | null]>(
      'select item_id, item_stock_quantity, item_stock_value from kb_items where item_stock_quantity > 0',
    );
    const values = valueStock(ds, new Map(stored.map(([itemId, quantity]) => [itemId, quantity])), { useTax: true });
    for (const [itemId, , former] of stored) {
      const value = values.get(itemId)!;
      if (!Number.isFinite(value) || Math.abs(value - (former ?? 0)) < 0.005) continue;
      updateRow(ds, 'kb_items', { item_stock_value: value }, { item_id: itemId });
      counts['kb_items.item_stock_value']++;
    }
    insertRow(ds, 'kb_settings', { setting_key: STOCK_VALUES_REPAIRED_KEY, setting_value: '1' });
  });
  return counts;
}
