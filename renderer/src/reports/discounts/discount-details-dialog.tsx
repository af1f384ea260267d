import { useReportText } from '@renderer/foundation/grid/report-texts';
import { dateCol, moneyCol, refNumberCol, txnTypeCol } from '@renderer/foundation/reports/report-columns';
import { useLast } from '@renderer/foundation/state/use-last';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { DiscountDetail, DiscountReportRow } from '@shared/reports/rows/discounts';
import { DetailsDialog } from '../frame/details-dialog';
import { fieldSums } from '../row-sums';

const COLUMNS = [
  dateCol('date', 'Date', { width: 110 }),
  refNumberCol('refNo', 'Ref No', { width: 110 }),
  txnTypeCol('txnType', 'Type', { width: 140 }),
  moneyCol('total', 'Total', { width: 130 }),
  moneyCol('txnDiscount', 'Bill Discount', { width: 130 }),
  moneyCol('itemDiscount', 'Item Discount', { width: 130 }),
  moneyCol('saleDiscount', 'Sale Discount', { width: 140 }),
  moneyCol('purchaseDiscount', 'Purchase / Expense Discount', { width: 200 }),
];

const discountDetailTotals = (
  lines: readonly DiscountDetail[],
  { saleDiscount, purchaseDiscount }: DiscountReportRow,
) => ({ ...fieldSums(lines, ['txnDiscount', 'itemDiscount']), saleDiscount, purchaseDiscount });

interface DiscountDetailsProps {
  opened?: DiscountReportRow;
  load(nameId: number): Promise<readonly DiscountDetail[]>;
  onClose(): void;
}

export function DiscountDetailsDialog({ opened, load, onClose }: DiscountDetailsProps) {
  const text = useReportText();
  const party = useLast(opened);
  if (!party) return null;
  const { nameId, partyName } = party;
  return (
    <DetailsDialog
      open={Boolean(opened)}
      title={`${partyName || text('No name')} - ${text('discounted transactions')}`}
      maxWidth="lg"
      height={460}
      onClose={onClose}
      load={() => load(nameId)}
      gridId="report_discount_details"
      columns={COLUMNS}
      emptyTitle="No discounted transactions"
      totalsOf={(lines) => discountDetailTotals(lines, party)}
      linkOf={({ txnId }) => txnPreviewRoute(txnId)}
    />
  );
}
