import { moneyCol, percentCol, qtyCol, rowNumberCol, textCol } from '@renderer/foundation/reports/report-columns';
import type { Answer } from '@shared/ipc/operations';
import type { ItemDiscountRow } from '@shared/reports/rows/discounts';
import { useMemo, useState } from 'react';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useQuantityDecimals } from '../report-settings';
import { fieldSum } from '../row-sums';
import { ItemWiseDiscountDialog } from './item-wise-discount-dialog';

const TOTAL_FIELDS = ['totalQty', 'totalSaleAmount', 'discountAmount', 'txnCount'];

const columnsOf = (decimals: number) => [
  rowNumberCol('sno', 'Sno.'),
  textCol('itemName', 'Item Name', { flex: 1, minWidth: 180 }),
  textCol('itemCode', 'Item Code', { width: 110 }),
  qtyCol('totalQty', 'Total Qty Sold', { width: 130, decimals }),
  moneyCol('totalSaleAmount', 'Total Sale Amount', { width: 170 }),
  moneyCol('discountAmount', 'Total Disc. Amount', { width: 170 }),
  percentCol('averageDiscountPercent', 'Avg. Disc. (%)', { width: 130 }),
  qtyCol('txnCount', 'Lines', { width: 90 }),
];

function detailLinesOf(answer: Answer<'REPORT_ITEM_WISE_DISCOUNT_GET'>) {
  if (!('details' in answer)) throw new Error('The invoices could not be loaded.');
  return answer.details;
}

export function ItemWiseDiscountReport() {
  const report = useReport('/reports/item-wise-discount', { defaultPeriod: 'thisMonth' });
  const { rows } = report;
  const [opened, setOpened] = useState<ItemDiscountRow>();
  const decimals = useQuantityDecimals();
  const columns = useMemo(() => columnsOf(decimals), [decimals]);

  const loadLines = async (detailItemId: number) => detailLinesOf(await report.askDetails({ detailItemId }));

  return (
    <ReportLayout
      report={report}
      description="Discount given per item on sales: the line discounts plus each line's share of the bill discount. Click an item for its invoices."
      columns={columns}
      totalFields={TOTAL_FIELDS}
      summary={[
        { label: 'Total Sale Amount', value: fieldSum(rows, 'totalSaleAmount'), totalField: 'totalSaleAmount' },
        { label: 'Total Discount Amount', value: fieldSum(rows, 'discountAmount'), totalField: 'discountAmount' },
      ]}
    >
      <ReportGrid
        gridId="report_item_wise_discount"
        rows={rows}
        onRowClick={setOpened}
        emptyTitle="No Item Discounts Found"
      />
      <ItemWiseDiscountDialog opened={opened} load={loadLines} onClose={() => setOpened(undefined)} />
    </ReportLayout>
  );
}
