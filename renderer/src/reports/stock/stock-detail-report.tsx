import { moneyCol, qtyCol } from '@renderer/foundation/reports/report-columns';
import type { ReportSummaryCard } from '@renderer/foundation/reports/summary-cards';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { useMemo } from 'react';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useQuantityDecimals } from '../report-settings';
import { itemDetailLink } from '../row-links';
import { fieldSum } from '../row-sums';
import { CATEGORY, ITEM_CODE, stockItemCol, UNIT } from './stock-columns';

const columnsOf = (decimals: number, hasCategories: boolean, hasUnits: boolean) => [
  stockItemCol(180),
  ITEM_CODE,
  ...(hasCategories ? [CATEGORY] : []),
  ...(hasUnits ? [UNIT] : []),
  qtyCol('openingQty', 'Beginning Qty', { width: 130, decimals }),
  qtyCol('qtyIn', 'Qty In', { width: 110, decimals }),
  moneyCol('purchaseAmount', 'Purchase Amount', { width: 160 }),
  qtyCol('qtyOut', 'Qty Out', { width: 110, decimals }),
  moneyCol('saleAmount', 'Sale Amount'),
  qtyCol('closingQty', 'Closing Qty', { width: 130, decimals }),
];
const TOTAL_FIELDS = ['openingQty', 'qtyIn', 'purchaseAmount', 'qtyOut', 'saleAmount', 'closingQty'];

export function StockDetailReport() {
  const report = useReport('/reports/stock-detail', { defaultPeriod: 'thisMonth' });
  const { rows, query } = report;
  const decimals = useQuantityDecimals();
  const hasCategories = useFeature('item_category_enabled');
  const hasUnits = useFeature('unit_conversion_enabled');
  const columns = useMemo(() => columnsOf(decimals, hasCategories, hasUnits), [decimals, hasCategories, hasUnits]);
  const summary = useMemo(
    (): ReportSummaryCard[] => [
      { label: 'Total Items', value: rows.length, format: 'number', countsRows: true },
      { label: 'Total Purchase Amount', value: fieldSum(rows, 'purchaseAmount'), totalField: 'purchaseAmount' },
      { label: 'Total Sale Amount', value: fieldSum(rows, 'saleAmount'), totalField: 'saleAmount' },
    ],
    [rows],
  );
  return (
    <ReportLayout
      report={report}
      description="Per item: the stock at the start of the period, what came in and went out (with the purchase and sale amounts) and the closing stock. Click an item for its day-by-day detail."
      columns={columns}
      totalFields={TOTAL_FIELDS}
      summary={summary}
    >
      <ReportGrid
        gridId="report_stock_detail_v8"
        rows={rows}
        rowLink={({ itemId }) => itemDetailLink(itemId, query)}
        emptyTitle="No Stock Movement Found"
      />
    </ReportLayout>
  );
}
