import type { DataSource } from '@main/db/data-source';
import { isActionAllowed } from '@main/repositories/users/permission-check';
import type { ResourceName } from '@shared/permissions/resources';
import type { ReportId } from '@shared/reports/registry';
import type { ReportResult } from '@shared/reports/report-result';

type RightsOfFields = Partial<Record<ResourceName, readonly string[]>>;

const STOCK_VALUE: RightsOfFields = { ITEM_PURCHASE_PRICE: ['purchasePrice', 'stockValue', 'totalStockValue'] };

/** The amount by item tells its price. */
const TRADED_ITEMS: RightsOfFields = {
  SALE: ['saleQuantity', 'saleFreeQuantity', 'saleQty', 'saleFreeQty', 'saleAmount'],
  PURCHASE: ['purchaseQuantity', 'purchaseFreeQuantity', 'purchaseQty', 'purchaseFreeQty', 'purchaseAmount'],
  ITEM_PURCHASE_PRICE: ['purchaseAmount'],
};
const TRADE: RightsOfFields = {
  SALE: ['saleAmount', 'saleMinusPurchase'],
  PURCHASE: ['purchaseAmount', 'saleMinusPurchase'],
};

/** What a report tells beside its own subject, by the right to view it. Without that right the report comes without it. */
const FIELDS: Partial<Record<ReportId, RightsOfFields>> = {
  'stock-summary': STOCK_VALUE,
  'low-stock-summary': STOCK_VALUE,
  'stock-summary-by-item-category': STOCK_VALUE,
  'stock-detail': TRADED_ITEMS,
  'item-by-party': TRADED_ITEMS,
  'party-by-item': TRADED_ITEMS,
  'item-category-sale-purchase': TRADED_ITEMS,
  'sale-purchase-by-party': TRADE,
  'party-group-sale-purchase': TRADE,
};

/** Takes the figures out of a finished report that the signed-in user may not see, and names them to the window. */
export function hideFields(db: DataSource, report: ReportResult<object, object>): void {
  const rights = Object.entries(FIELDS[report.metadata.reportId] ?? {}) as [ResourceName, readonly string[]][];
  const hidden = rights.flatMap(([resource, fields]) => (isActionAllowed(db, resource, 'view') ? [] : fields));
  if (hidden.length === 0) return;
  report.metadata.hiddenFields = hidden;
  for (const figures of [report.summary, ...(report.rows as object[])])
    for (const field of hidden) if (field in figures) Reflect.set(figures, field, null);
}
