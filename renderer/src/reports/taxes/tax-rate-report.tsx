import { useReportText } from '@renderer/foundation/grid/report-texts';
import { formatMoney, formatQty, isBlank } from '@renderer/foundation/reports/cell-texts';
import { moneyCol, percentCol, textCol } from '@renderer/foundation/reports/report-columns';
import type { TaxRateReportRow } from '@shared/reports/rows/taxes';
import { useMemo } from 'react';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';
import { useTaxFigures } from './tax-figures';

const taxableCol = <Field extends string>(field: Field, header: string, quantityWord: string) =>
  moneyCol(field, header, {
    flex: 1,
    minWidth: 190,
    valueFormatter: (value, { isQuantity }) =>
      isQuantity ? `${formatQty(value)} (${quantityWord})` : formatMoney(value),
  });

const columnsOf = (quantityWord: string) => [
  textCol('taxName', 'Tax Name', { flex: 1, minWidth: 160, align: 'left', headerAlign: 'left' }),
  percentCol('taxPercent', 'Tax Percent', {
    width: 130,
    valueFormatter: (percent) => (isBlank(percent) ? '-' : `${formatQty(percent)}%`),
  }),
  taxableCol('saleTaxableValue', 'Taxable Sale Amount', quantityWord),
  moneyCol('taxIn', 'Tax In'),
  taxableCol('purchaseTaxableValue', 'Taxable Purchase/Expense Amount', quantityWord),
  moneyCol('taxOut', 'Tax Out'),
];

/** Documents carry plain figures, so a column of their own says which of them are quantities. */
function taxRateDocumentColumns(
  columns: ReturnType<typeof columnsOf>,
  rows: readonly TaxRateReportRow[],
  quantityWord: string,
) {
  if (!rows.some(({ isQuantity }) => isQuantity)) return columns;
  const unit = textCol('isQuantity', 'Taxable Unit', {
    width: 120,
    valueGetter: (isQuantity) => (isQuantity ? quantityWord : ''),
  });
  return columns.flatMap((column) => [column, ...(column.field === 'taxPercent' ? [unit] : [])]);
}

export function TaxRateReport() {
  const report = useReport('/reports/tax-rate');
  const { rows } = report;
  const quantityWord = useReportText()('Quantity');
  const columns = useMemo(() => columnsOf(quantityWord), [quantityWord]);
  const printed = useMemo(() => taxRateDocumentColumns(columns, rows, quantityWord), [columns, rows, quantityWord]);
  const figures = useTaxFigures(report.answer?.summary);
  return (
    <ReportLayout report={report} columns={printed} {...figures}>
      <ReportGrid gridId="report_tax_rate" rows={rows} columns={columns} emptyTitle="No Tax Rate Data" />
    </ReportLayout>
  );
}
