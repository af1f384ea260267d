import type { ReportCell, ReportFormat } from '@shared/reports/report-cells';
import { figureColumns, type ReportDocument, reportTotalsRow } from '@shared/reports/report-document';
import type { SheetCell } from './write-sheet';

/** The rows of a worksheet, top to bottom; places count from 0. */
interface SheetRows {
  rows: SheetCell[][];
  header: number;
  totals?: number;
  /** The rows of the summary lines, in their order. */
  summary: number[];
  /** Which columns stand on the right. */
  figures: boolean[];
}

const DAY = /^(\d\d)\/(\d\d)\/(\d{4})$/;

/** The day that a text names, at midnight as worksheets count; nothing when there is no such day. */
function dayOf(text: string): Date | undefined {
  const [, day, month, year] = DAY.exec(text) ?? [];
  if (!year) return undefined;
  const date = new Date(Date.UTC(Number(year), Number(month) - 1, Number(day)));
  return date.getUTCDate() === Number(day) ? date : undefined;
}

/** Days are sent as the screen writes them, but a worksheet sorts only real ones. */
function sheetCell(cell: ReportCell | undefined, format: ReportFormat | undefined): SheetCell {
  if (cell === undefined || cell === '') return null;
  return (typeof cell === 'string' && format === 'date' && dayOf(cell)) || cell;
}

export function reportSheetRows(document: ReportDocument): SheetRows {
  const { reportName, firmName = '', period, subtitleLines = [], filtersLine, summary = [], columns, data } = document;
  const rows: SheetCell[][] = [[firmName], [reportName]];
  for (const line of [period && `Duration: ${period}`, ...subtitleLines, filtersLine]) if (line) rows.push([line]);

  const summaryStart = rows.length;
  for (const { label, value } of summary) rows.push([label, value]);
  rows.push([]);

  const header = rows.push(columns.map((column) => column.header)) - 1;
  for (const row of data) rows.push(columns.map(({ key, format }) => sheetCell(row[key], format)));

  const totalsRow = reportTotalsRow(document);
  const sheet: SheetRows = {
    rows,
    header,
    summary: summary.map((_, line) => summaryStart + line),
    figures: figureColumns(document),
  };
  if (totalsRow)
    sheet.totals =
      rows.push(
        [],
        columns.map(({ key }) => totalsRow[key] ?? null),
      ) - 1;
  return sheet;
}
