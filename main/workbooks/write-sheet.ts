import { once } from 'node:events';
import { createWriteStream } from 'node:fs';
import { finished } from 'node:stream/promises';
import { setImmediate as letOthersWork } from 'node:timers/promises';
import { APP_NAME } from '@main/app-folders';
import type { Alignment, Font, PageSetup, Style, stream } from 'exceljs';

export type SheetCell = string | number | Date | null;

interface Look {
  bold?: boolean;
  size?: number;
  /** The colour behind white letters, as RRGGBB. */
  fill?: string;
  numberFormat?: string;
  /** A text that is wider than its column goes on below. */
  wraps?: boolean;
  /** A text that begins further in. */
  indented?: boolean;
  /** Spreadsheets put figures and days on the right by themselves, right up to the text in the next column. */
  side?: 'left' | 'right';
}

/** Figures keep a little away from the end of their column. */
const alignment = ({ wraps, indented, side }: Look): Partial<Alignment> => ({
  ...(wraps && { wrapText: true }),
  ...((side || indented) && { horizontal: side ?? 'left' }),
  ...((side === 'right' || indented) && { indent: 1 }),
});

/**
 * LibreOffice takes styles that differ in their number format alone for one, and forgets the side of the second. So each
 * format has a font of its own, which looks the same.
 */
const fontOf = ({ bold, size = 11, fill, numberFormat }: Look): Partial<Font> => ({
  ...{ name: 'Calibri', size, bold },
  ...(numberFormat && { family: 2 }),
  ...(numberFormat?.includes('%') && { color: { theme: 1 } }),
  ...(fill && { color: { argb: 'FFFFFFFF' } }),
});

/** Made once and given to many cells: the library knows a style again by its object. */
export const cellStyle = (look: Look): Partial<Style> => ({
  ...(look.numberFormat && { numFmt: look.numberFormat }),
  ...((look.bold || look.numberFormat) && { font: fontOf(look) }),
  alignment: alignment(look),
  ...(look.fill && { fill: { type: 'pattern', pattern: 'solid', fgColor: { argb: `FF${look.fill}` } } }),
});
export type CellStyle = ReturnType<typeof cellStyle>;

interface Sheet {
  name: string;
  /** In characters. */
  widths: number[];
  rows: SheetCell[][];
  /** The row that is repeated on every printed page; places count from 0. */
  header: number;
  /** How a filled cell looks; places count from 0. */
  styleOf(row: number, place: number, cell: SheetCell): CellStyle | undefined;
}

/** Among the paper sizes that a workbook can name. */
const A4 = 9;
/** As many characters as an upright A4 sheet takes between the margins. */
const UPRIGHT_WIDTH = 100;
const MARGIN_INCHES = 0.4;

/** On paper all columns share a page, which lies on its side for a wide table. */
const pageSetup = ({ widths, header }: Sheet): Partial<PageSetup> => ({
  paperSize: A4,
  orientation: widths.reduce((sum, width) => sum + width, 0) > UPRIGHT_WIDTH ? 'landscape' : 'portrait',
  fitToWidth: 1,
  fitToHeight: 0,
  printTitlesRow: `${header + 1}:${header + 1}`,
  margins: {
    ...{ left: MARGIN_INCHES, right: MARGIN_INCHES, top: MARGIN_INCHES, bottom: MARGIN_INCHES },
    ...{ header: 0, footer: 0 },
  },
});

const LINE_POINTS = 15;
const HIGHEST_ROW_POINTS = 409;

/** How many lines a text takes whose words stay whole. */
function linesOf(text: string, width: number): number {
  let lines = 1;
  let taken = 0;
  for (const { length } of text.split(/\s+/)) {
    if (taken > 0 && taken + length > width) {
      lines += 1;
      taken = 0;
    }
    lines += Math.floor(length / (width + 1));
    taken += length + 1;
  }
  return lines;
}

/** Rows between two pauses, in which the core serves other requests. */
const ROWS_AT_ONCE = 250;

async function fillWorkbook(workbook: stream.xlsx.WorkbookWriter, sheet: Sheet, isBroken: () => boolean) {
  const { name, widths, rows, styleOf } = sheet;
  workbook.creator = APP_NAME;
  workbook.lastModifiedBy = APP_NAME;
  const worksheet = workbook.addWorksheet(name, { pageSetup: pageSetup(sheet) });
  worksheet.columns = widths.map((width) => ({ width }));
  for (const [index, cells] of rows.entries()) {
    const row = worksheet.addRow(cells);
    let lines = 1;
    cells.forEach((cell, place) => {
      const style = cell !== null && styleOf(index, place, cell);
      if (!style) return;
      row.getCell(place + 1).style = style;
      if (style.alignment?.wrapText) lines = Math.max(lines, linesOf(String(cell), widths[place]!));
    });
    // Not every program finds the height of a row by itself.
    if (lines > 1) row.height = Math.min(lines * LINE_POINTS, HIGHEST_ROW_POINTS);
    row.commit();
    if (index % ROWS_AT_ONCE === 0) await letOthersWork();
    if (isBroken()) return;
  }
  await workbook.commit();
}

/** A workbook of one sheet, row by row into the file: a long one as a whole would take gigabytes and hold up the core. */
export async function writeSheet(path: string, sheet: Sheet): Promise<void> {
  const { default: ExcelJS } = await import('exceljs');
  const file = createWriteStream(path);
  try {
    const workbook = new ExcelJS.stream.xlsx.WorkbookWriter({ stream: file, useStyles: true });
    await Promise.all([finished(file), fillWorkbook(workbook, sheet, () => file.destroyed)]);
  } finally {
    // Windows deletes no unfinished file that is still open.
    if (!file.destroy().closed) await once(file, 'close');
  }
}
