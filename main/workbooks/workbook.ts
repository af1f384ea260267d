import { errorText } from '@main/support/error-text';
import { writeBeside } from '@main/support/saved-files';
import { typedAmount } from '@shared/format/plain-numbers';
import type { ReportFormat } from '@shared/reports/report-cells';
import type { ReportDocument, ReportOutputReply, ReportSummaryEntry } from '@shared/reports/report-document';
import { columnWidths } from './column-widths';
import { reportSheetRows } from './sheet-rows';
import { type CellStyle, cellStyle, type SheetCell, writeSheet } from './write-sheet';

/** Percentages are stored as they are read: 12.5 stands for 12.50%. */
function excelNumFmt(format: ReportFormat | ReportSummaryEntry['format']): string | undefined {
  if (format === 'money' || format === 'currency') return typedAmount(0).replace('0', '#,##0');
  return format === 'percent' ? '0.00"%"' : undefined;
}

const BOLD = cellStyle({ bold: true });
const FIRM = cellStyle({ bold: true, size: 14 });
const DAY = cellStyle({ numberFormat: 'dd/mm/yyyy' });
const HEADER = cellStyle({ bold: true, fill: '1789FC', wraps: true });
const LONG_TEXT = cellStyle({ wraps: true });

const LONGEST_SHEET_NAME = 31;
const sheetName = (reportName: string): string =>
  reportName
    .replace(/[\\/?*[\]:]/g, ' ')
    // A straight one would end the name where the page setup quotes it.
    .replaceAll("'", '’')
    .slice(0, LONGEST_SHEET_NAME);

function writeReport(document: ReportDocument, path: string): Promise<void> {
  const { reportName, columns, summary: summaryLines = [] } = document;
  const sheet = reportSheetRows(document);
  const { rows, header, totals, summary } = sheet;
  const widths = columnWidths(document, sheet);
  const formats = columns.map(({ format }) => excelNumFmt(format));
  const numbers = formats.map((numberFormat) => cellStyle({ numberFormat }));
  const totalNumbers = formats.map((numberFormat) => cellStyle({ numberFormat, bold: true }));
  const summaryNumbers = summaryLines.map(({ format = 'currency' }) =>
    cellStyle({ numberFormat: excelNumFmt(format) }),
  );

  function styleOf(row: number, place: number, cell: SheetCell): CellStyle | undefined {
    if (row === header) return HEADER;
    if (row === totals) return totalNumbers[place];
    if (cell instanceof Date) return DAY;
    const line = row < header ? summary.indexOf(row) : undefined;
    if (line === -1) return [FIRM, BOLD][row];
    if (typeof cell === 'number') return line === undefined ? numbers[place] : summaryNumbers[line];
    return cell !== null && cell.length > widths[place]! ? LONG_TEXT : undefined;
  }
  return writeSheet(path, { name: sheetName(reportName), widths, rows, header, styleOf });
}

export async function exportReportDocumentToExcel(
  document: ReportDocument,
  filePath: string,
): Promise<ReportOutputReply> {
  try {
    const { path, place } = await writeBeside(filePath, (unfinished) => writeReport(document, unfinished));
    return { success: true, message: `Report exported to ${place}`, filePath: path };
  } catch (error) {
    return { success: false, message: `Failed to export Excel: ${errorText(error)}` };
  }
}
