/** How the numbers of a column are written. */
export const REPORT_FORMATS = ['money', 'qty', 'percent', 'date', 'text'] as const;
export type ReportFormat = (typeof REPORT_FORMATS)[number];

export type ReportCell = string | number | null;
export type ReportRow = Record<string, ReportCell>;

export interface ReportDocumentColumn {
  key: string;
  header: string;
  /** In characters of a worksheet. */
  width?: number;
  format?: ReportFormat;
}

export interface ReportSummaryLine {
  label: string;
  value: number;
  /** "currency" when absent. */
  format?: 'currency' | 'number' | 'percent';
}

/** A finished report: the window has worked everything out, the core only lays it out on paper or in a worksheet. */
export interface ReportDocument {
  reportName: string;
  firmName?: string;
  period?: string;
  /** When the document was made, as the window words it. */
  generatedAt?: string;
  currencySymbol?: string;
  columns: ReportDocumentColumn[];
  data: ReportRow[];
  totals?: Record<string, number>;
  /** "Total" when absent. */
  totalsLabel?: string;
  subtitleLines?: string[];
  filtersLine?: string;
  summary?: ReportSummaryLine[];
}

/** What the core answers to a print or an export. */
export interface ReportOutputReply {
  success: boolean;
  message: string;
  canceled?: boolean;
  filePath?: string;
}

export function isNumericFormat(format: ReportFormat | undefined): boolean {
  return format === 'money' || format === 'qty' || format === 'percent';
}

/** The column that carries the label of the totals row: the first one without a total. */
export function totalsLabelKey({ columns, totals = {} }: ReportDocument): string | undefined {
  return columns.find(({ key }) => !(key in totals))?.key;
}

/** The cells of the totals row, or nothing when the document has no totals. */
export function reportTotalsRow(document: ReportDocument): ReportRow | null {
  const { columns, totals, totalsLabel } = document;
  if (!totals || Object.keys(totals).length === 0) return null;
  const row: ReportRow = {};
  for (const { key } of columns) row[key] = totals[key] ?? null;
  const labelKey = totalsLabelKey(document);
  if (labelKey !== undefined) row[labelKey] = totalsLabel || 'Total';
  return row;
}
