/** The headers of a workbook's first sheet, left to right; empty cells between them do not count. */
export async function parseExcelSheetHeaders(filePath: string): Promise<string[]> {
  const { default: ExcelJS } = await import('exceljs');
  const workbook = new ExcelJS.Workbook();
  await workbook.xlsx.readFile(filePath);
  const headers: string[] = [];
  workbook.worksheets[0]?.getRow(1).eachCell(({ text }) => headers.push(text.trim()));
  return headers.filter((header) => header !== '');
}
