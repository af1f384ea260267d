import { loadFirstSheet } from './first-sheet';

/** The headers of a workbook's first sheet, left to right; empty cells between them do not count. */
export async function parseExcelSheetHeaders(filePath: string): Promise<string[]> {
  const { sheet } = await loadFirstSheet(filePath);
  const headers: string[] = [];
  sheet?.getRow(1).eachCell(({ text }) => headers.push(text.trim()));
  return headers.filter((header) => header !== '');
}
