/*
 * Turns a report document into a styled workbook file and answers with a reply instead of
 * throwing. The rows are laid out first, the column widths are measured from them, and both go to
 * the sheet writer, which asks back for the style of each filled cell.
 */
import { errorText } from '@main/support/error-text';
import { writeBeside } from '@main/support/saved-files';
import { typedAmount } from '@shared/format/plain-numbers';
import { EMPHASIS, INDENT, type ReportFormat } from '@shared/reports/report-cells';
import type { ReportDocument, ReportOutputReply, ReportSummaryEntry } from '@shared/reports/report-document';
import { columnWidths } from './column-widths';
import { reportSheetRows } from './sheet-rows';
import { type CellStyle, cellStyle, type SheetCell, writeSheet } from './write-sheet';

/** Percentages are stored as they are read: 12.5 stands for 12.50%. */
function excelNumFmt(format: ReportFormat | ReportSummaryEntry['format']): string | undefined {
  // Only the first 0 is replaced, so 0.00 becomes #,##0.00 and the decimals stay as amounts are
  // typed.
  if (format === 'money' || format === 'currency') return typedAmount(0).replace('0', '#,##0');
  // The quotes make the sign plain text. A bare % would multiply by 100 and show 12.5 as 1250.00%.
  return format === 'percent' ? '0.00"%"' : undefined;
}

/**
 * These objects are shared by many cells and by every export, so they must not be changed after
 * this.
 */
const BOLD = cellStyle({ bold: true });
const FIRM = cellStyle({ bold: true, size: 14 });
const DAY = cellStyle({ numberFormat: 'dd/mm/yyyy', side: 'left' });
const HEADING = { bold: true, fill: '1789FC', wraps: true } as const;
const HEADER = cellStyle(HEADING);
const FIGURE_HEADER = cellStyle({ ...HEADING, side: 'right' });
const LONG_TEXT = cellStyle({ wraps: true });
const INDENTED = cellStyle({ indented: true });

const LONGEST_SHEET_NAME = 31;
/**
 * Excel refuses these characters and names over 31 characters. Each replacement keeps the length,
 * so the cut can come last.
 */
const sheetName = (reportName: string): string =>
  reportName
    .replace(/[\\/?*[\]:]/g, ' ')
    // A straight one would end the name where the page setup quotes it.
    .replaceAll("'", '’')
    .slice(0, LONGEST_SHEET_NAME);

function writeReport(document: ReportDocument, path: string): Promise<void> {
  const { reportName, columns, data, summary: summaryLines = [] } = document;
  const sheet = reportSheetRows(document);
  const { rows, header, totals, summary, figures } = sheet;
  const widths = columnWidths(document, sheet);
  const figureStyle = (format: Parameters<typeof excelNumFmt>[0], bold = false) =>
    cellStyle({ numberFormat: excelNumFmt(format), side: 'right', bold });
  // One style per column, made before the rows are written, so that all rows share it.
  const numbers = columns.map(({ format }) => figureStyle(format));
  const totalNumbers = columns.map(({ format }) => figureStyle(format, true));
  const summaryNumbers = summaryLines.map(({ format = 'currency' }) => figureStyle(format));

  // Row numbers count from the top of the sheet: with the header in row 8, row 9 is `data[0]`.
  // Outside the data the lookup finds nothing, and without totals `totals` matches no row.
  const isBold = (row: number) => row === 1 || row === totals || Boolean(data[row - header - 1]?.[EMPHASIS]);
  // The first match wins, so the order matters: a day or an indented text keeps its own style even
  // in an emphasised row.
  function styleOf(row: number, place: number, cell: SheetCell): CellStyle | undefined {
    if (row === 0) return FIRM;
    if (row === header) return figures[place] ? FIGURE_HEADER : HEADER;
    if (typeof cell === 'number') {
      // Numbers above the header are summary values, and their position in `summary` picks the
      // format of their line.
      if (row < header) return summaryNumbers[summary.indexOf(row)];
      return (isBold(row) ? totalNumbers : numbers)[place];
    }
    if (cell instanceof Date) return DAY;
    if (cell?.startsWith(INDENT)) return INDENTED;
    if (isBold(row)) return BOLD;
    // Title lines are left unwrapped, so they can run on over the empty cells beside them.
    return cell !== null && (row > header || summary.includes(row)) && cell.length > widths[place]!
      ? LONG_TEXT
      : undefined;
  }
  return writeSheet(path, { name: sheetName(reportName), widths, rows, header, styleOf });
}

export async function exportReportDocumentToExcel(
  document: ReportDocument,
  filePath: string,
): Promise<ReportOutputReply> {
  try {
    // The report goes to the path that `writeBeside` hands in, and the reply names the one it
    // returns.
    const { path, place } = await writeBeside(filePath, (unfinished) => writeReport(document, unfinished));
    return { success: true, message: `Report exported to ${place}`, filePath: path };
  } catch (error) {
    return { success: false, message: `Failed to export Excel: ${errorText(error)}` };
  }
}
