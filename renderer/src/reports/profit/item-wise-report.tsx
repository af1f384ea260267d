import { moneyCol, percentCol, textCol } from '@renderer/foundation/reports/report-columns';
import { ItemType } from '@shared/items/item-types';
import type { ItemWiseProfitRow } from '@shared/reports/rows/profit';
import { useMemo } from 'react';
import { useReportMenuEntry } from '../catalog/use-catalog';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { itemDetailLink } from '../row-links';
import { fieldSum } from '../row-sums';
import { profitClass, useTaxSwitch } from './profit-figures';

const TAX_COLUMNS = [
  moneyCol('receivableTax', 'Tax Receivable', { width: 130 }),
  moneyCol('payableTax', 'Tax Payable', { width: 130 }),
];

const PROFIT_COLUMNS = [
  moneyCol('profit', 'Net Profit/Loss', { cellClassName: profitClass }),
  percentCol('profitPercent', 'Profit %', { width: 110, cellClassName: profitClass }),
];

const COLUMNS = [
  textCol('itemName', 'Item Name', { flex: 1, minWidth: 180 }),
  moneyCol('saleValue', 'Sale', { width: 130 }),
  moneyCol('saleReturnValue', 'Cr. Note / Sale Return', { width: 170 }),
  moneyCol('purchaseValue', 'Purchase', { width: 130 }),
  moneyCol('purchaseReturnValue', 'Dr. Note / Purchase Return', { width: 190 }),
  moneyCol('openingStockValue', 'Opening Stock', { width: 140 }),
  moneyCol('closingStockValue', 'Closing Stock', { width: 140 }),
  ...TAX_COLUMNS,
  ...PROFIT_COLUMNS,
];
const WITHOUT_TAX = COLUMNS.filter((column) => !TAX_COLUMNS.some((tax) => tax === column));
const TOTAL_FIELDS = COLUMNS.filter(({ reportFormat }) => reportFormat === 'money').map(({ field }) => field);

export function ItemWisePLReport() {
  const report = useReport('/reports/item-wise-profit-loss', { defaultPeriod: 'thisMonth' });
  const { rows, query } = report;
  const showTaxColumns = useTaxSwitch() || rows.some((row) => row.receivableTax || row.payableTax);
  const columns = showTaxColumns ? COLUMNS : WITHOUT_TAX;
  // On the screen the profit follows the name: as the last of so many columns it would be out of sight.
  const gridColumns = useMemo(() => [...new Set([...columns.slice(0, 1), ...PROFIT_COLUMNS, ...columns])], [columns]);
  const summary = useMemo(
    () => [{ label: 'Total Net Profit/Loss', value: fieldSum(rows, 'profit'), totalField: 'profit', accounting: true }],
    [rows],
  );
  const hasDetail = useReportMenuEntry('/reports/item-detail');
  const itemPLDetailLink = ({ itemId, itemType }: ItemWiseProfitRow) =>
    hasDetail && itemType !== ItemType.ITEM_TYPE_SERVICE ? itemDetailLink(itemId, query) : undefined;
  return (
    <ReportLayout
      report={report}
      description="Per item: net sales, net purchases, opening and closing stock and tax, giving each item's profit or loss for the period. Click an item for its day-by-day stock."
      columns={columns}
      totalFields={TOTAL_FIELDS}
      summary={summary}
    >
      <ReportGrid
        gridId="report_item_wise_pl"
        rows={rows}
        columns={gridColumns}
        rowLink={itemPLDetailLink}
        emptyTitle="No Items"
      />
    </ReportLayout>
  );
}
