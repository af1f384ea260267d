import ExcelJS from 'exceljs';

/**
 * Writes a workbook of one sheet; rows and cells may be left out. Besides plain values, a cell may hold
 * `{ formula, result }`, `{ text, hyperlink }` or `{ richText: [{ text }] }`.
 */
export async function writeWorkbook(
  file: string,
  rows: readonly unknown[][],
  { formats = {}, merges = [] }: { formats?: Record<string, string>; merges?: string[] } = {},
): Promise<void> {
  const workbook = new ExcelJS.Workbook();
  const sheet = workbook.addWorksheet('Sheet');
  rows.forEach((cells, index) => {
    sheet.getRow(index + 1).values = cells as ExcelJS.CellValue[];
  });
  for (const cells of merges) sheet.mergeCells(cells);
  for (const [cell, format] of Object.entries(formats)) sheet.getCell(cell).numFmt = format;
  await workbook.xlsx.writeFile(file);
}

/** The first sheet of a workbook, with its cells' values from the first row and column on. */
export async function readWorkbook(file: string) {
  const [sheet] = (await new ExcelJS.Workbook().xlsx.readFile(file)).worksheets;
  const { name, rowCount, columnCount } = sheet!;
  return {
    name,
    rows: Array.from({ length: rowCount }, (_, row) => (sheet!.getRow(row + 1).values as unknown[]).slice(1)),
    widths: Array.from({ length: columnCount }, (_, column) => sheet!.getColumn(column + 1).width),
    pageSetup: sheet!.pageSetup,
    heightOf: (row: number): number | undefined => sheet!.getRow(row).height,
    formatOf: (cell: string) => sheet!.getCell(cell).numFmt,
    sideOf: (cell: string) => sheet!.getCell(cell).alignment?.horizontal,
    isBold: (cell: string) => sheet!.getCell(cell).font?.bold === true,
  };
}
