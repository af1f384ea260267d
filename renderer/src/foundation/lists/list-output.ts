/*
 * Turns the rows of a list into a report document and sends it to be saved as a workbook or
 * printed. Columns taken from a grid first become export columns, each with a function that reads
 * its value from a row. Once the firm's name is known, buildListExport fills the cells, and send
 * sorts the answer into saved, canceled or failed. An error while building or sending becomes a
 * failed result, so callers need not catch it.
 */
import { formatDateTime } from '@renderer/foundation/dates/day-keys';
import { type GridColumn, isControlField } from '@renderer/foundation/grid/grid-column';
import { formatReportDate, isBlank } from '@renderer/foundation/reports/cell-texts';
import { type ReportOperation, sendReport } from '@renderer/foundation/reports/send-report';
import { columnValue } from '@renderer/foundation/reports/to-report-document';
import { ipcErrorMessage, ipcFailure } from '@renderer/foundation/requests/failures';
import { loadFirms, pickFirm } from '@renderer/foundation/settings/firms';
import type { ReportFormat, ReportRow } from '@shared/reports/report-cells';
import type { ReportDocument } from '@shared/reports/report-document';

/** One column of a printed or exported list. */
export interface ExportColumn<Row> {
  header: string;
  /**
   * Runs once more for an optional column, to see whether any row fills it, so it should be cheap
   * and free of side effects.
   */
  value: (row: Row) => number | string;
  /** In characters of a worksheet. */
  width?: number;
  format?: ReportFormat;
  /** Left out while no row has anything in it. */
  optional?: boolean;
}

/** The columns of a workbook that holds more than the printed page. They may have to be asked for. */
export type WorkbookColumns<Row> = () => readonly ExportColumn<Row>[] | Promise<readonly ExportColumn<Row>[]>;

/** How an export or a print ended; a cancelled one has no message. */
export interface ListOutputResult {
  status: 'saved' | 'canceled' | 'failed';
  message?: string;
}

/** The grid's columns for export and print. Values are raw rather than formatted, except for dates. */
export function exportColumnsFromGrid<Row extends object>(
  columns: readonly GridColumn<Row>[],
  skip: readonly string[] = [],
): ExportColumn<Row>[] {
  return columns
    .filter(({ headerName, field }) => headerName && !isControlField(field) && !skip.includes(field))
    .map((column) => ({
      header: column.headerName!,
      format: column.reportFormat,
      value: (row) => outgoing(columnValue(column, row), column),
    }));
}

/**
 * The order of the checks matters: blanks are caught before String() could turn null into the word
 * "null", and dates are formatted before the numeric test.
 */
function outgoing(value: unknown, { type, reportFormat }: GridColumn): number | string {
  if (typeof value === 'number') return value;
  if (isBlank(value)) return '';
  if (reportFormat === 'date') return formatReportDate(value);
  const text = String(value);
  // Only a numeric column turns text into numbers: '12.50' becomes 12.5 there, while '0012' in a
  // text column stays as it is. The trim is needed because Number(' ') is 0, which would make
  // spaces look like a zero.
  return type === 'number' && text.trim() !== '' && Number.isFinite(Number(text)) ? Number(text) : text;
}

export function buildListExport<Row>(
  title: string,
  columns: readonly ExportColumn<Row>[],
  rows: readonly Row[],
  firmName = '',
  period?: string,
): ReportDocument {
  // Keys are given after the filter, so they run c0, c1, c2 without gaps, and two columns with the
  // same header still get separate cells. For an optional column a 0 counts as nothing, just like
  // an empty text.
  const keyed = columns
    .filter(({ optional, value }) => !optional || rows.some((row) => value(row)))
    .map((column, place) => ({ ...column, key: `c${place}` }));
  return {
    reportName: title,
    firmName,
    ...(period && { period }),
    generatedAt: formatDateTime(new Date()),
    columns: keyed.map(({ key, header, width, format }) => ({
      ...{ key, header },
      ...(width && { width }),
      ...(format && { format }),
    })),
    data: rows.map((row) => {
      const cells: ReportRow = {};
      for (const { key, value } of keyed) {
        const cell: number | string | null | undefined = value(row);
        // NaN and the infinities go out as 0. The fallback to an empty text covers a value
        // function that returns null or undefined despite its type.
        cells[key] = typeof cell === 'number' && !Number.isFinite(cell) ? 0 : (cell ?? '');
      }
      return cells;
    }),
  };
}

/**
 * The name is only a heading, so a failure to load the firms gives an empty text and the output
 * goes on.
 */
async function firmName(firmId?: number): Promise<string> {
  try {
    return pickFirm(await loadFirms(), firmId)?.firmName ?? '';
  } catch {
    return '';
  }
}

/** Matches whole messages only, so that a failure of a list named "Cancelled orders" is not taken for a cancel. */
const CANCEL = /^(export|print|printing)?( was)? ?cancell?ed\.?$/i;

async function send(
  operation: ReportOperation,
  firmId: number | undefined,
  makeDocument: (firmName: string) => ReportDocument,
  savedText: (message: string) => string,
  fallback: string,
): Promise<ListOutputResult> {
  try {
    // The document is built inside the try, so an error thrown by a column's value function also
    // ends as a failed result.
    const answer = await sendReport(operation, makeDocument(await firmName(firmId)));
    const message = String(answer?.message ?? '').trim();
    // Success is tested before the message is read for a cancel. The trim removes the space left
    // when the answer has no message: "2 row(s) exported. " loses its end.
    if (answer?.success) return { status: 'saved', message: savedText(message).trim() };
    if (answer?.canceled || CANCEL.test(message)) return { status: 'canceled' };
    // Setting success to false makes an answer without that flag count as a failure too. Spreading
    // null adds nothing, so a null answer ends with the fallback text.
    return { status: 'failed', message: ipcFailure({ ...answer, success: false }, fallback) ?? fallback };
  } catch (error) {
    return { status: 'failed', message: ipcErrorMessage(error, fallback) };
  }
}

export async function exportListToExcel<Row>(
  title: string,
  columns: readonly ExportColumn<Row>[],
  rows: readonly Row[],
  firmId?: number,
): Promise<ListOutputResult> {
  // An empty list stops here, before the firms are loaded or a request is made.
  if (rows.length === 0) return { status: 'failed', message: 'There are no rows to export.' };
  return send(
    'REPORT_EXCEL_EXPORT',
    firmId,
    (firm) => buildListExport(title, columns, rows, firm),
    (message) => `${rows.length} row(s) exported. ${message}`,
    'The export failed.',
  );
}

/**
 * Unlike the export, a print can carry the period. Its saved message is the answer's own text,
 * without a row count.
 */
export async function printList<Row>(
  title: string,
  columns: readonly ExportColumn<Row>[],
  rows: readonly Row[],
  period?: string,
  firmId?: number,
): Promise<ListOutputResult> {
  if (rows.length === 0) return { status: 'failed', message: 'There are no rows to print.' };
  return send(
    'REPORT_PRINT',
    firmId,
    (firm) => buildListExport(title, columns, rows, firm, period),
    (message) => message,
    'Printing failed.',
  );
}
