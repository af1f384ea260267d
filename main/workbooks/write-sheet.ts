import { once } from 'node:events';
import { createWriteStream } from 'node:fs';
import { finished } from 'node:stream/promises';
import { setImmediate as letOthersWork } from 'node:timers/promises';
import { APP_NAME } from '@main/app-folders';
import type { Style, stream } from 'exceljs';

export type SheetCell = string | number | Date | null;

interface Look {
  bold?: boolean;
  size?: number;
  /** The colour behind white letters, as RRGGBB. */
  fill?: string;
  numberFormat?: string;
}

/** Made once and given to many cells: the library knows a style again by its object. */
export const cellStyle = ({ bold, size, fill, numberFormat }: Look): Partial<Style> => ({
  ...(numberFormat && { numFmt: numberFormat }),
  ...(bold && { font: { bold, ...(size && { size }), ...(fill && { color: { argb: 'FFFFFFFF' } }) } }),
  ...(fill && { fill: { type: 'pattern', pattern: 'solid', fgColor: { argb: `FF${fill}` } } }),
});
export type CellStyle = ReturnType<typeof cellStyle>;

interface Sheet {
  name: string;
  widths: number[];
  rows: SheetCell[][];
  /** How a filled cell looks; places count from 0. */
  styleOf(row: number, place: number, cell: SheetCell): CellStyle | undefined;
}

/** Rows between two pauses, in which the core serves other requests. */
const ROWS_AT_ONCE = 250;

async function fillWorkbook(workbook: stream.xlsx.WorkbookWriter, sheet: Sheet, isBroken: () => boolean) {
  const { name, widths, rows, styleOf } = sheet;
  workbook.creator = APP_NAME;
  workbook.lastModifiedBy = APP_NAME;
  const worksheet = workbook.addWorksheet(name);
  worksheet.columns = widths.map((width) => ({ width }));
  for (const [index, cells] of rows.entries()) {
    const row = worksheet.addRow(cells);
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
