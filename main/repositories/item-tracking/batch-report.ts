import type { DataSource } from '@main/db/data-source';
import { compareNames } from '@shared/format/compare-texts';
import type { BatchReportFilters, BatchReportRow } from '@shared/reports/rows/stock';
import { BATCH_COLUMNS, NON_EMPTY_BATCH, toBatchRow } from './batch-rows';

const TEXT_FILTERS = ['itemName', 'batchNumber', 'modelNumber', 'size'] as const;

/** A month stands for its first day as a lower bound and its last as an upper one; any other text is no bound. */
function trackingRangeBound(value: string | null | undefined, isUpper: boolean): string | null {
  const [text, year, month, day] = /^(\d{4})-(\d\d)(-\d\d)?$/.exec(value?.trim() ?? '') ?? [];
  if (!text || day) return text ?? null;
  return `${text}-${isUpper ? new Date(Date.UTC(Number(year), Number(month), 0)).getUTCDate() : '01'}`;
}

/** A batch without the date lies in no range. */
function dayRange(from: string | null | undefined, to: string | null | undefined): (day: string | null) => boolean {
  const first = trackingRangeBound(from, false);
  const last = trackingRangeBound(to, true);
  return (day) => (day === null ? !first && !last : (!first || day >= first) && (!last || day <= last));
}

const byItemName = (one: BatchReportRow, other: BatchReportRow): number => compareNames(one.itemName, other.itemName);

export function itemBatchReport(db: DataSource, filters: BatchReportFilters): BatchReportRow[] {
  const texts = TEXT_FILTERS.map((field) => [field, filters[field]?.trim().toLowerCase() ?? ''] as const);
  const wasMadeInRange = dayRange(filters.mfgFrom, filters.mfgTo);
  const expiresInRange = dayRange(filters.expFrom, filters.expTo);
  return db
    .all<BatchReportRow>(
      `SELECT ist_id AS id, ${BATCH_COLUMNS}, ifnull(item_name, '') AS itemName
       FROM kb_item_stock_tracking JOIN kb_items ON item_id = ist_item_id
       WHERE ${NON_EMPTY_BATCH} AND (@itemId = 0 OR item_id = @itemId)
         AND (NOT @inStockOnly OR ist_current_quantity > 0) AND (@inactiveToo OR ifnull(item_is_active, 1) = 1)`,
      {
        itemId: filters.itemId ?? 0,
        inStockOnly: filters.showOnlyStockItem ? 1 : 0,
        inactiveToo: filters.showInactiveItems ? 1 : 0,
      },
    )
    .map(toBatchRow)
    .filter((row) => texts.every(([field, text]) => row[field].toLowerCase().includes(text)))
    .filter((row) => wasMadeInRange(row.mfgDate) && expiresInRange(row.expiryDate))
    .sort((one, other) => byItemName(one, other) || other.currentQuantity - one.currentQuantity || one.id - other.id);
}
