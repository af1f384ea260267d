import type { z } from 'zod';
import { isNumericFormat, type ReportRow } from './report-cells';
import type { reportDoc } from './report-document-schema';

export type ReportDocument = z.infer<typeof reportDoc>;
export type ReportDocumentColumn = ReportDocument['columns'][number];
export type ReportSummaryEntry = NonNullable<ReportDocument['summary']>[number];

/** What the core answers to a print or an export. */
export interface ReportOutputReply {
  success: boolean;
  message: string;
  canceled?: boolean;
  filePath?: string;
}

/** The document as it is written: with a title and headers even where the window sent none, and no empty lines. */
export const reportDocumentFrom = (sent: ReportDocument): ReportDocument => ({
  ...sent,
  reportName: sent.reportName || 'Report',
  columns: sent.columns.map((column) => ({ ...column, header: column.header || column.key })),
  subtitleLines: sent.subtitleLines?.filter((line) => line !== ''),
});

/** Which columns stand on the right: those of figures. A list may not say what its columns hold. */
export const figureColumns = ({ columns, data }: ReportDocument): boolean[] =>
  columns.map(({ key, format }) =>
    format ? isNumericFormat(format) : data.some((row) => typeof row[key] === 'number'),
  );

/** The column that carries the label of the totals row: the first one without a total. */
function totalsLabelKey({ columns, totals = {} }: ReportDocument): string | undefined {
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
