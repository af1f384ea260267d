import Typography from '@mui/material/Typography';
import { tr, useReportText } from '@renderer/foundation/grid/report-texts';
import {
  dateCol,
  moneyCol,
  percentCol,
  qtyCol,
  refNumberCol,
  rowNumberCol,
  textCol,
} from '@renderer/foundation/reports/report-columns';
import { toReportDocument } from '@renderer/foundation/reports/to-report-document';
import { useLast } from '@renderer/foundation/state/use-last';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { ItemDiscountDetail, ItemDiscountRow } from '@shared/reports/rows/discounts';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { DetailsDialog } from '../frame/details-dialog';
import { ReportDocumentActions, withTranslatedHeaders } from '../frame/document-actions';
import { useReportLayout } from '../frame/layout-context';
import { numberRows } from '../frame/number-rows';
import { useQuantityDecimals } from '../report-settings';
import { fieldSums } from '../row-sums';

const columnsOf = (decimals: number) => [
  rowNumberCol('sno', 'Sno.'),
  dateCol('date', 'Date', { width: 110 }),
  refNumberCol('invoiceNo', 'Invoice No.', { width: 120 }),
  textCol('partyName', 'Party Name', { flex: 1, minWidth: 160 }),
  qtyCol('quantity', 'Quantity', { width: 100, decimals }),
  moneyCol('pricePerUnit', 'Price/Unit', { width: 120 }),
  moneyCol('beforeDiscount', 'Total Sale Amt Before Disc.', { width: 190 }),
  moneyCol('discountAmount', 'Disc. Amt', { width: 120 }),
  percentCol('discountPercent', 'Disc. (%)', { width: 100 }),
  moneyCol('afterDiscount', 'Total Sale Amt After Disc.', { width: 190 }),
];

type Lines = readonly ItemDiscountDetail[];

const itemDiscountDetailTotals = (lines: Lines) =>
  fieldSums(lines, ['quantity', 'beforeDiscount', 'discountAmount', 'afterDiscount']);

interface ItemWiseDiscountProps {
  opened?: ItemDiscountRow;
  load(itemId: number): Promise<Lines>;
  onClose(): void;
}

export function ItemWiseDiscountDialog({ opened, load, onClose }: ItemWiseDiscountProps) {
  const { t } = useTranslation('reports');
  const text = useReportText();
  const { documentBase } = useReportLayout();
  const decimals = useQuantityDecimals();
  const columns = useMemo(() => columnsOf(decimals), [decimals]);
  const item = useLast(opened);
  if (!item) return null;

  const codeLine = item.itemCode ? `${text('Item Code')}: ${item.itemCode}` : '';
  const documentOf = (lines: Lines) =>
    toReportDocument(tr(t, 'titles', 'Item Wise Discount'), withTranslatedHeaders(t, columns), numberRows(lines), {
      ...documentBase?.(),
      subtitleLines: [item.itemName, codeLine],
      totals: itemDiscountDetailTotals(lines),
    });
  return (
    <DetailsDialog
      open={Boolean(opened)}
      title={
        <>
          {item.itemName}
          <Typography component="span" variant="body2" color="textSecondary" sx={{ display: 'block' }}>
            {codeLine}
          </Typography>
        </>
      }
      maxWidth="xl"
      height={460}
      onClose={onClose}
      load={() => load(item.itemId)}
      gridId="report_item_wise_discount_details"
      columns={columns}
      emptyTitle="No Transactions"
      totalsOf={itemDiscountDetailTotals}
      linkOf={({ txnId }) => txnPreviewRoute(txnId)}
      actionsOf={(lines, asShown) => (
        <ReportDocumentActions build={() => documentOf(asShown())} disabled={lines.length === 0} />
      )}
    />
  );
}
