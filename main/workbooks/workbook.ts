import { once } from 'node:events';
import { createWriteStream } from 'node:fs';
import { finished } from 'node:stream/promises';
import { setImmediate as letOthersWork } from 'node:timers/promises';
import { APP_NAME } from '@main/app-folders';
import { errorText } from '@main/support/error-text';
import { writeBeside } from '@main/support/saved-files';
import { typedAmount } from '@shared/format/plain-numbers';
import type { ReportFormat } from '@shared/reports/report-cells';
import type {
  ReportDocument,
  ReportDocumentColumn,
  ReportOutputReply,
  ReportSummaryLine,
} from '@shared/reports/report-document';
import type { Style, stream } from 'exceljs';
import { reportSheetRows, type SheetCell } from './sheet-rows';

type CellStyle = Partial<Style>;

/** Percentages are stored as they are read: 12.5 stands for 12.50%. */
function excelNumFmt(format: ReportFormat | ReportSummaryLine['format']): string | undefined {
  if (format === 'money' || format === 'currency') return typedAmount(0).replace('0', '#,##0');
  return format === 'percent' ? '0.00"%"' : undefined;
}

const BOLD: CellStyle = { font: { bold: true } };
const FIRM: CellStyle = { font: { bold: true, size: 14 } };
const DAY: CellStyle = { numFmt: 'dd/mm/yyyy' };
const HEADER: CellStyle = {
  font: { bold: true, color: { argb: 'FFFFFFFF' } },
  fill: { type: 'pattern', pattern: 'solid', fgColor: { argb: 'FF1789FC' } },
};

const LONGEST_SHEET_NAME = 31;
const sheetName = (reportName: string): string =>
  reportName
    .replace(/[\\/?*[\]:]/g, ' ')
    .slice(0, LONGEST_SHEET_NAME)
    .replace(/^'|'$/g, ' ');

const columnWidth = ({ header, width }: ReportDocumentColumn): number =>
  width || Math.min(40, Math.max(12, header.length + 4));

/** Rows between two pauses, in which the core serves other requests. */
const ROWS_AT_ONCE = 250;

async function fillWorkbook(workbook: stream.xlsx.WorkbookWriter, document: ReportDocument, isBroken: () => boolean) {
  const { columns, summary: summaryLines = [] } = document;
  const { rows, header, totals, summary } = reportSheetRows(document);
  const numbers = columns.map(({ format }): CellStyle => ({ numFmt: excelNumFmt(format) }));
  const totalNumbers = numbers.map((style): CellStyle => ({ ...style, ...BOLD }));
  const summaryNumbers = summaryLines.map(({ format = 'currency' }): CellStyle => ({ numFmt: excelNumFmt(format) }));

  function styleOf(row: number, place: number, cell: SheetCell): CellStyle | undefined {
    if (row === header) return HEADER;
    if (row === totals) return totalNumbers[place];
    if (cell instanceof Date) return DAY;
    if (row > header) return typeof cell === 'number' ? numbers[place] : undefined;
    if (place === 0) return [FIRM, BOLD][row];
    return summaryNumbers[summary.indexOf(row)];
  }

  workbook.creator = APP_NAME;
  workbook.lastModifiedBy = APP_NAME;
  const sheet = workbook.addWorksheet(sheetName(document.reportName));
  sheet.columns = columns.map((column) => ({ width: columnWidth(column) }));
  for (const [index, cells] of rows.entries()) {
    const row = sheet.addRow(cells);
    cells.forEach((cell, place) => {
      const style = cell !== null && styleOf(index, place, cell);
      if (style) row.getCell(place + 1).style = style;
    });
    row.commit();
    if (index % ROWS_AT_ONCE === 0) await letOthersWork();
    if (isBroken()) return;
  }
  await workbook.commit();
}

/** Row by row into the file: a long report as a whole would take gigabytes and hold up the core. */
async function writeWorkbook(document: ReportDocument, path: string): Promise<void> {
  const { default: ExcelJS } = await import('exceljs');
  const file = createWriteStream(path);
  try {
    const workbook = new ExcelJS.stream.xlsx.WorkbookWriter({ stream: file, useStyles: true });
    await Promise.all([finished(file), fillWorkbook(workbook, document, () => file.destroyed)]);
  } finally {
    // Windows deletes no unfinished file that is still open.
    if (!file.destroy().closed) await once(file, 'close');
  }
}

export async function exportReportDocumentToExcel(
  document: ReportDocument,
  filePath: string,
): Promise<ReportOutputReply> {
  try {
    const { path, place } = await writeBeside(filePath, (unfinished) => writeWorkbook(document, unfinished));
    return { success: true, message: `Report exported to ${place}`, filePath: path };
  } catch (error) {
    return { success: false, message: `Failed to export Excel: ${errorText(error)}` };
  }
}
