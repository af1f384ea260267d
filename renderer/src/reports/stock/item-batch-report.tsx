import { useReportText } from '@renderer/foundation/grid/report-texts';
import { moneyCol, qtyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { formatTrackingDate } from '@renderer/items/tracking/tracking-dates';
import { useTrackingConfig } from '@renderer/items/tracking/use-tracking-config';
import type { TrackingField } from '@shared/items/tracking';
import { useMemo } from 'react';
import type { FilterOverrides } from '../filters/filter-spec';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useQuantityDecimals } from '../report-settings';
import { stockItemCol } from './stock-columns';

/** In the order of the columns. */
const WIDTHS = { mrp: 110, batchNumber: 130, modelNumber: 130, mfgDate: 120, expiryDate: 120, size: 110 };
const TOTAL_FIELDS = ['currentQuantity'];

/** The keys of the filters that bound a date field. */
const RANGES: Record<string, [from: string, to: string]> = {
  mfgDate: ['mfgFrom', 'mfgTo'],
  expiryDate: ['expFrom', 'expTo'],
};

function fieldColumn({ field, name, monthYear }: TrackingField) {
  const width = WIDTHS[field];
  if (field === 'mrp')
    return moneyCol(field, name, { width, symbol: false, valueGetter: (mrp) => (mrp > 0 ? mrp : null) });
  if (!RANGES[field]) return textCol(field, name, { width });
  return textCol(field, name, { width, valueFormatter: (day) => formatTrackingDate(day, monthYear) });
}

const columnsOf = (fields: readonly TrackingField[], decimals: number) => [
  stockItemCol(160),
  ...Object.keys(WIDTHS).flatMap((key) => fields.filter(({ field, on }) => on && field === key).map(fieldColumn)),
  qtyCol('currentQuantity', 'Current Quantity', { width: 150, decimals }),
];

function overridesOf(
  { field, on, name, monthYear }: TrackingField,
  text: (english: string) => string,
): FilterOverrides {
  const range = RANGES[field];
  if (!range) return { [field]: { hidden: !on, label: name } };
  const bound = (word: string) => ({ hidden: !on, label: `${name} ${text(word)}`, month: monthYear });
  return { [range[0]]: bound('from'), [range[1]]: bound('to') };
}

export function ItemBatchReport() {
  const { fields } = useTrackingConfig();
  const text = useReportText();
  const decimals = useQuantityDecimals();
  const columns = useMemo(() => columnsOf(fields, decimals), [fields, decimals]);
  const filterOverrides = useMemo(
    (): FilterOverrides => Object.assign({}, ...fields.map((field) => overridesOf(field, text))),
    [fields, text],
  );
  const report = useReport('/reports/item-batch', { hideDateRange: true, filterOverrides });
  return (
    <ReportLayout report={report} columns={columns} totalFields={TOTAL_FIELDS}>
      <ReportGrid
        gridId="report_item_batch"
        rows={report.rows}
        emptyTitle="No Batches"
        emptyDescription="No batch of a batch-tracked item matches these filters."
      />
    </ReportLayout>
  );
}
