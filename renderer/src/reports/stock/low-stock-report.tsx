import Chip from '@mui/material/Chip';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { qtyCol } from '@renderer/foundation/reports/report-columns';
import type { ReportSummaryCard } from '@renderer/foundation/reports/summary-cards';
import type { LowStockRow } from '@shared/reports/rows/stock';
import { useMemo } from 'react';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useQuantityDecimals } from '../report-settings';
import { itemDetailLink } from '../row-links';
import { CATEGORY, ITEM_CODE, STOCK_VALUE, statusChipCol, stockItemCol, UNIT, useWithItemLink } from './stock-columns';

function StockStatusChip({ status }: { status: string }) {
  const text = useReportText();
  return (
    <Chip size="small" label={text(status || 'Low Stock')} color={status === 'Out of Stock' ? 'error' : 'warning'} />
  );
}

const columnsOf = (decimals: number) => [
  stockItemCol(150),
  ITEM_CODE,
  CATEGORY,
  qtyCol('minStock', 'Min Stock', { decimals }),
  qtyCol('closingStock', 'Current Stock', { width: 130, decimals }),
  qtyCol('shortage', 'Shortage', { decimals }),
  UNIT,
  STOCK_VALUE,
  statusChipCol(140, StockStatusChip),
];

const reorderValue = (rows: readonly LowStockRow[]): number =>
  rows.reduce((sum, { shortage, purchasePrice, salePrice }) => sum + shortage * (purchasePrice || salePrice), 0);

export function LowStockSummaryReport() {
  const report = useReport('/reports/low-stock-summary', { asOfOnly: true });
  const { rows, query } = report;
  const text = useReportText();
  const decimals = useQuantityDecimals();
  const columns = useMemo(() => columnsOf(decimals), [decimals]);
  const gridColumns = useWithItemLink(columns);
  const summary = useMemo(
    (): ReportSummaryCard[] => [
      { label: 'Total Low Stock Items', value: rows.length, format: 'number', countsRows: true },
      { label: 'Reorder Value (Purchase Price)', short: 'Reorder value', value: reorderValue(rows) },
    ],
    [rows],
  );
  const notes = [
    'Sorted by shortage, largest first.',
    `${text('Reorder value')}: ${text('Shortage x purchase price (sale price when none)')}`,
  ];
  return (
    <ReportLayout report={report} notes={notes} columns={columns} summary={summary}>
      <ReportGrid
        gridId="report_low_stock"
        rows={rows}
        columns={gridColumns}
        rowLink={({ itemId }) => itemDetailLink(itemId, query)}
        emptyTitle="All Stock Levels Healthy"
      />
    </ReportLayout>
  );
}
