import { useReportText } from '@renderer/foundation/grid/report-texts';
import { uiDate } from '@renderer/foundation/reports/cell-texts';
import { moneyCol, qtyCol } from '@renderer/foundation/reports/report-columns';
import type { ReportSummaryCard } from '@renderer/foundation/reports/summary-cards';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useQuantityDecimals } from '../report-settings';
import { itemDetailLink } from '../row-links';
import { fieldSum } from '../row-sums';
import { CATEGORY, ITEM_CODE, STOCK_VALUE, stockItemCol, UNIT, useWithItemLink } from './stock-columns';

const columnsOf = (decimals: number) => [
  stockItemCol(150),
  ITEM_CODE,
  CATEGORY,
  UNIT,
  qtyCol('openingStock', 'Opening', { width: 100, decimals }),
  qtyCol('stockIn', 'In', { width: 100, decimals }),
  qtyCol('stockOut', 'Out', { width: 100, decimals }),
  qtyCol('closingStock', 'Closing', { width: 100, decimals }),
  moneyCol('salePrice', 'Sale Price', { width: 120 }),
  moneyCol('purchasePrice', 'Purchase Price', { width: 125 }),
  STOCK_VALUE,
];
const TOTAL_FIELDS = ['openingStock', 'stockIn', 'stockOut', 'closingStock', 'stockValue'];

export function StockSummaryReport() {
  const report = useReport('/reports/stock-summary');
  const { rows, payload, query } = report;
  const { t } = useTranslation('reports');
  const text = useReportText();
  const decimals = useQuantityDecimals();
  const columns = useMemo(() => columnsOf(decimals), [decimals]);
  const gridColumns = useWithItemLink(columns);
  const summary = useMemo((): ReportSummaryCard[] => {
    const quantity = Number(fieldSum(rows, 'closingStock').toFixed(decimals));
    return [
      { label: 'Total Items', value: rows.length, format: 'number', countsRows: true },
      { label: 'Total Stock Qty', value: quantity, format: 'number', totalField: 'closingStock' },
      { label: 'Total Stock Value', value: fieldSum(rows, 'stockValue'), totalField: 'stockValue' },
    ];
  }, [rows, decimals]);
  const valuedOn = payload?.toDate ? uiDate(payload.toDate) : text('today');
  return (
    <ReportLayout
      report={report}
      notes={[t('stockSummary.fifoNote', { date: valuedOn })]}
      columns={columns}
      totalFields={TOTAL_FIELDS}
      summary={summary}
    >
      <ReportGrid
        gridId="report_stock_summary"
        rows={rows}
        columns={gridColumns}
        rowLink={({ itemId }) => itemDetailLink(itemId, query)}
        emptyTitle="No Stock Found"
      />
    </ReportLayout>
  );
}
