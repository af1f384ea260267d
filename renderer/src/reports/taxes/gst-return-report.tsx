import {
  dateCol,
  type FieldOf,
  moneyCol,
  type ReportColumn,
  refNumberCol,
  textCol,
} from '@renderer/foundation/reports/report-columns';
import type { Gstr2Row, Gstr3Row, Gstr4Row, Gstr9ARow, Gstr9Row, GstTransactionRow } from '@shared/reports/rows/taxes';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { useReport } from '../frame/use-report';

interface GstTable {
  columns: readonly ReportColumn<FieldOf<GstReturnRow>>[];
  totalFields?: readonly string[];
  gridId?: string;
  emptyTitle?: string;
}

type GstReturnRow = GstTransactionRow | Gstr2Row | Gstr3Row | Gstr4Row | Gstr9Row | Gstr9ARow;
type GstReturnId = 'gstr1' | 'gstr2' | 'gstr3' | 'gstr4' | 'gstr9' | 'gstr9a';

const taxCols = <Field extends string>(...fields: Field[]) =>
  fields.map((field) => moneyCol(field, field.toUpperCase(), { width: 130 }));

const FINANCIAL_YEAR = textCol('financialYear', 'Financial Year');

const TABLES: Record<GstReturnId, GstTable> = {
  gstr1: {
    columns: [
      dateCol('date', 'Date'),
      refNumberCol('number', 'Number', { width: 120 }),
      textCol('party', 'Party', { flex: 1, minWidth: 160 }),
      textCol('gstin', 'GSTIN'),
      textCol('placeOfSupply', 'Place of Supply'),
      moneyCol('taxable', 'Taxable'),
      ...taxCols('cgst', 'sgst', 'igst'),
      moneyCol('invoiceValue', 'Invoice Value'),
    ],
    totalFields: ['taxable', 'cgst', 'sgst', 'igst', 'invoiceValue'],
  },
  gstr2: {
    columns: [
      textCol('gstin', 'Supplier GSTIN', { width: 160 }),
      textCol('supplierName', 'Supplier Name', { flex: 1, minWidth: 180 }),
      refNumberCol('invoiceNo', 'Invoice No.', { width: 130 }),
      dateCol('invoiceDate', 'Invoice Date', { width: 130 }),
      moneyCol('taxableValue', 'Taxable Value'),
      ...taxCols('igst', 'cgst', 'sgst'),
    ],
    totalFields: ['taxableValue', 'igst', 'cgst', 'sgst'],
    gridId: 'report_gstr2',
    emptyTitle: 'No GSTR-2 Purchase Data',
  },
  gstr3: { columns: [textCol('category', 'Category', { flex: 1, minWidth: 200 }), moneyCol('total', 'Total')] },
  gstr4: {
    columns: [
      textCol('quarter', 'Quarter / Period'),
      textCol('category', 'Turnover Category', { flex: 1, minWidth: 200 }),
      moneyCol('totalTurnover', 'Turnover', { width: 160 }),
      moneyCol('taxPayable', 'Composition Tax', { width: 160 }),
    ],
    gridId: 'report_gstr4',
    emptyTitle: 'No GSTR-4 Data',
  },
  gstr9: {
    columns: [
      FINANCIAL_YEAR,
      textCol('headDescription', 'Annual Return Head', { flex: 1, minWidth: 220 }),
      moneyCol('taxableValue', 'Taxable Value', { width: 160 }),
      moneyCol('totalTax', 'Total Tax'),
    ],
    gridId: 'report_gstr9',
    emptyTitle: 'No GSTR-9 Data',
  },
  gstr9a: {
    columns: [
      FINANCIAL_YEAR,
      textCol('headDescription', 'Composition Head', { flex: 1, minWidth: 220 }),
      moneyCol('turnover', 'Turnover', { width: 160 }),
      moneyCol('taxAmount', 'Tax Paid'),
    ],
    gridId: 'report_gstr9a',
    emptyTitle: 'No GSTR-9A Data',
  },
};

export const GSTR1Report = () => <GstReturnReport id="gstr1" />;
export const GSTR2Report = () => <GstReturnReport id="gstr2" />;
export const GSTR3Report = () => <GstReturnReport id="gstr3" />;
export const GSTR4Report = () => <GstReturnReport id="gstr4" />;
export const GSTR9Report = () => <GstReturnReport id="gstr9" />;
export const GSTR9AReport = () => <GstReturnReport id="gstr9a" />;

function GstReturnReport({ id }: { id: GstReturnId }) {
  const report = useReport(`/reports/${id}`);
  const { columns, totalFields, ...grid } = TABLES[id];
  const rows: readonly GstReturnRow[] = report.rows;
  return (
    <ReportLayout report={report} columns={columns} rows={rows} totalFields={totalFields}>
      <ReportGrid {...grid} rows={rows} />
    </ReportLayout>
  );
}
