/*
 * Sends one list of a thousand rows to the program and checks that it becomes a workbook, a PDF
 * file or a print. One program serves the whole file, and `chosen` is what its save dialog
 * answers, so the steps have to run in order: no path, a workbook, a PDF file, and at last a saved
 * printer.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { readWorkbook } from '@main/testing/workbooks';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { newDataFolder, Program } from './program';

const userData = newDataFolder();
/**
 * As long as this is undefined, the save dialog counts as cancelled.
 */
let chosen: string | undefined;
let program: Program;
beforeAll(async () => {
  program = await Program.start({
    userData,
    answers: {
      chooseSavePath: () => chosen,
      printers: () => [{ name: 'Office', isDefault: true }],
      // Without a chosen printer, the user picks a PDF file.
      printHtml: (_html: never, { silent }: { silent: boolean }) =>
        silent ? { printed: true } : { printed: false, cancelled: false, wantsPdf: true },
    },
  });
});
afterAll(() => program.dispose());

const report = {
  reportName: 'Parties',
  firmName: 'Ali & Sons',
  columns: [
    { key: 'name', header: 'Name' },
    { key: 'balance', header: 'Balance' },
  ],
  data: Array.from({ length: 1000 }, (_, row) => ({ name: `=Party ${row + 1}`, balance: row / 4 })),
};

test('a list becomes a workbook, a PDF file or a print', async () => {
  expect(await program.request('REPORT_EXCEL_EXPORT', report)).toMatchObject({ canceled: true });

  chosen = join(userData, 'Parties.xlsx');
  expect(await program.request('REPORT_EXCEL_EXPORT', report)).toMatchObject({ success: true, filePath: chosen });
  // The last row has index 999, and 999 / 4 is 249.75. Its name starts with an equals sign and
  // must come back as text, not as a formula.
  expect((await readWorkbook(chosen)).rows.at(-1)).toEqual(['=Party 1000', 249.75]);

  chosen = join(userData, 'Parties.pdf');
  expect(await program.request('REPORT_PRINT', report)).toMatchObject({ success: true, filePath: chosen });
  // `latin1` turns each byte into one character, so the start of a binary file can be matched as
  // text.
  expect(readFileSync(chosen, 'latin1')).toMatch(/^%PDF-/);

  // With a saved printer the print is silent, so the answer above reports it as printed and no
  // file is made, although `chosen` still holds a path.
  await program.request('PRINTER_SETTINGS_SAVE', { regularPrinter: 'Office' });
  expect(await program.request('REPORT_PRINT', report)).toEqual({
    success: true,
    message: 'Sent to Office.',
    printer: 'Office',
  });
});
