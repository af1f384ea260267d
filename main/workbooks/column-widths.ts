import type { ReportDocument, ReportDocumentColumn } from '@shared/reports/report-document';
import { fmtCell } from '@shared/reports/report-numbers';
import type { reportSheetRows } from './sheet-rows';

/** In characters. */
const WIDEST = 40;
/** A longer text goes on below; captions do so after any word. */
const LONG_TEXT = 30;
const PADDING = 2;
/** Of a column of figures, which keep away from its end. */
const FIGURE_PADDING = 3;

const usualWidth = ({ header, width }: ReportDocumentColumn): number =>
  width || Math.min(WIDEST, Math.max(12, header.length + 4));

const longestWord = (text: string): number => Math.max(...text.split(/\s+/).map((word) => word.length));

/** As wide as asked for, or wider where a word would be cut or a figure turn into crosses. */
export function columnWidths({ columns }: ReportDocument, sheet: ReturnType<typeof reportSheetRows>): number[] {
  const widths = columns.map(usualWidth);
  const figures = columns.map(() => 0);
  const paddingOf = (place: number) => (sheet.figures[place] ? FIGURE_PADDING : PADDING);
  const makeRoom = (place: number, length: number) => {
    widths[place] = Math.max(widths[place]!, Math.min(WIDEST, length + paddingOf(place)));
  };
  const measure = (row: number, longText: number) =>
    sheet.rows[row]!.slice(0, columns.length).forEach((cell, place) => {
      if (typeof cell === 'number') figures[place] = Math.max(figures[place]!, Math.abs(cell));
      else if (typeof cell === 'string' && cell.length + paddingOf(place) > widths[place]!)
        makeRoom(place, Math.max(longestWord(cell), Math.min(cell.length, longText)));
    });
  for (const row of [...sheet.summary, sheet.header]) measure(row, 0);
  for (let row = sheet.header + 1; row < sheet.rows.length; row++) measure(row, LONG_TEXT);
  columns.forEach(({ format }, place) => {
    makeRoom(place, fmtCell(-figures[place]!, format).length);
  });
  return widths;
}
