import { existsSync, mkdtempSync, readFileSync, rmSync, statSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import type { PdfOptions, PrinterOptions, PrintOutcome } from '@desktop/types';
import { setDataSource } from '@main/db/data-source';
import { registerPrintingIpcHandlers } from '@main/ipc/printing';
import { answerRequest } from '@main/ipc/registry';
import { registerReportsIpcHandlers } from '@main/ipc/reports';
import { newCompany } from '@main/testing/companies';
import { startFakeDesktop } from '@main/testing/fake-desktop';
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { renderReceiptPdf, saveHtmlAsPdf } from './pdf';
import { failedPrint, printOnRoll, printToTarget } from './print';
import { printSettingsOf } from './print-settings';
import { printThermalReceipt } from './receipts';
import { cleanupTempPdfs, openInvoicePdf, tempPdfFileName } from './temp-pdfs';

const wait = vi.hoisted(() => vi.fn<(ms: number) => Promise<void>>(async () => {}));
vi.mock(import('node:timers/promises'), async (original) => ({ ...(await original()), setTimeout: wait as never }));

const printHtml = vi.fn<(html: string, options?: PrinterOptions) => Promise<PrintOutcome>>();
const htmlToPdf = vi.fn<(html: string, options?: PdfOptions) => Promise<Uint8Array>>();
const printRaw = vi.fn<(bytes: Uint8Array, printer: string) => Promise<void>>();
const chooseSavePath = vi.fn<() => Promise<string | undefined>>();
const openPath = vi.fn<(path: string) => Promise<void>>();
let folder: string;

beforeAll(() => {
  registerPrintingIpcHandlers();
  registerReportsIpcHandlers();
});
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'borvik-printing-'));
  const db = newCompany();
  setDataSource(db);
  printHtml.mockReset().mockResolvedValue({ printed: true });
  htmlToPdf.mockReset().mockResolvedValue(Buffer.from('%PDF-'));
  printRaw.mockReset().mockResolvedValue();
  chooseSavePath.mockReset().mockResolvedValue(undefined);
  openPath.mockReset().mockResolvedValue();
  const printers = async () => ['Office', 'Till'].map((name) => ({ name, isDefault: name === 'Till' }));
  startFakeDesktop({ printers, printHtml, htmlToPdf, printRaw, chooseSavePath, openPath });
  return () => {
    setDataSource(undefined);
    db.destroy();
    rmSync(folder, { recursive: true, force: true });
  };
});

const ask = (name: string, ...args: unknown[]) => answerRequest(name, args, 1);
const lastPrint = () => printHtml.mock.lastCall![1];

it('keeps a default printer for sheets and one for receipts', async () => {
  const saved = (regularPrinter: string, thermalPrinter: string) => ({
    success: true,
    message: 'Default printer saved.',
    data: { regularPrinter, thermalPrinter },
  });
  expect(await ask('PRINTER_SETTINGS_SAVE', { regularPrinter: ' Office ' })).toEqual(saved('Office', ''));
  expect(await ask('PRINTER_SETTINGS_SAVE', { thermalPrinter: 'Till' })).toEqual(saved('Office', 'Till'));
  expect(await ask('PRINTER_SETTINGS_SAVE', { regularPrinter: ' ' })).toEqual(saved('', 'Till'));
  expect(await ask('PRINTER_SETTINGS_SAVE')).toEqual({ success: false, message: 'Nothing to save.' });
  expect(await ask('PRINTER_SETTINGS_GET')).toMatchObject({ data: { thermalPrinter: 'Till' } });
  setDataSource(undefined);
  expect(await ask('PRINTER_SETTINGS_GET')).toMatchObject({ success: false, message: expect.any(String) });
  expect(await ask('PRINTER_SETTINGS_SAVE', { regularPrinter: 'Office' })).toEqual({
    success: false,
    message: 'The printer setting could not be saved.',
  });
});

describe('a document', () => {
  it.each<[string, requested: string | null | undefined, saved: string, printer?: string, missing?: string]>([
    ['nothing', undefined, ''],
    ['the saved printer', undefined, 'Office', 'Office'],
    ['a saved printer that is gone', undefined, 'Old', undefined, 'Old'],
    ['the dialog', '', 'Office'],
    ['the dialog', null, 'Office'],
    ['a printer', ' Till ', 'Office', 'Till'],
    ['a printer that is not there', 'till', 'Office', undefined, 'till'],
  ])('for which %s is asked: %j with %j saved', async (_name, requested, regularPrinter, printer, missingPrinter) => {
    await ask('PRINTER_SETTINGS_SAVE', { regularPrinter });
    expect(await printToTarget('<p>', 'regular', requested)).toEqual({
      success: true,
      message: printer ? `Sent to ${printer}.` : 'Sent to the printer.',
      ...(printer && { printer }),
      ...(missingPrinter && { missingPrinter }),
    });
    expect(lastPrint()).toMatchObject({ printer, silent: Boolean(printer), printBackground: true });
  });

  it('takes the page it is given', async () => {
    await printToTarget('<p>', 'regular', null, { size: 'A5', landscape: true, marginMm: 5, compact: false });
    const margins = { top: 5, right: 5, bottom: 5, left: 5 };
    expect(lastPrint()).toMatchObject({ paper: 'A5', landscape: true, margins });
  });

  it('tells cancelled from failed', async () => {
    const cancelled = { success: false, canceled: true, message: 'Printing was cancelled.' };
    expect([failedPrint(), failedPrint(' Canceled ')]).toEqual([cancelled, cancelled]);
    expect(failedPrint('Cancelled orders tray is empty').canceled).toBeUndefined();
    printHtml.mockResolvedValueOnce({ printed: false, cancelled: true });
    expect(await printToTarget('<p>', 'regular')).toEqual(cancelled);
    printHtml.mockResolvedValueOnce({ printed: false, cancelled: false, reason: 'out of paper' });
    expect(await printToTarget('<p>', 'regular')).toEqual({
      success: false,
      message: 'Printing failed: out of paper',
    });
  });

  it('has the rows of its roll when labels become a PDF file', async () => {
    const row = { width: 100, height: 25 };
    printHtml.mockResolvedValue({ printed: false, cancelled: false, wantsPdf: true });
    chooseSavePath.mockResolvedValue(join(folder, 'labels.pdf'));
    expect(await printOnRoll('Labels', row)).toMatchObject({ success: true });
    expect(htmlToPdf).toHaveBeenLastCalledWith('Labels', expect.objectContaining({ paper: row }));
  });

  it('becomes a PDF file where the user wants one in place of paper', async () => {
    const filePath = join(folder, 'a.pdf');
    printHtml.mockResolvedValue({ printed: false, cancelled: false, wantsPdf: true });
    const report = { reportName: 'Sale & Purchase', columns: [{ key: 'a', header: 'A' }], data: [{ a: 1 }] };
    expect(await ask('REPORT_PRINT', report)).toEqual({
      success: false,
      canceled: true,
      message: 'PDF export canceled',
    });
    expect(htmlToPdf).not.toHaveBeenCalled();
    chooseSavePath.mockResolvedValue(filePath);
    expect(await ask('REPORT_PRINT', report)).toEqual({
      success: true,
      message: `PDF saved successfully to ${filePath}`,
      filePath,
    });
    expect(chooseSavePath).toHaveBeenLastCalledWith(expect.objectContaining({ proposedName: 'Sale _ Purchase.pdf' }));
    expect(readFileSync(filePath, 'utf8')).toBe('%PDF-');
    htmlToPdf.mockRejectedValue(new Error('no browser'));
    expect(await saveHtmlAsPdf('<p>', 'a.pdf')).toEqual({
      success: false,
      message: 'Failed to generate PDF: no browser',
    });
  });

  it('opens in the system’s viewer', async () => {
    const { filePath, ...reply } = await openInvoicePdf(() => htmlToPdf('<p>'), 'Invoice/7');
    expect(reply).toEqual({ success: true, message: 'PDF opened.' });
    expect(openPath).toHaveBeenCalledWith(filePath);
    expect(readFileSync(filePath!, 'utf8')).toBe('%PDF-');
    if (process.platform === 'linux') {
      const { mode, uid } = statSync(dirname(filePath!));
      expect([mode & 0o777, uid, filePath]).toEqual([0o700, process.getuid!(), expect.stringContaining(` ${uid}/`)]);
    }
    rmSync(filePath!);
    openPath.mockRejectedValue(new Error('no viewer'));
    const failed = await openInvoicePdf(() => htmlToPdf('<p>'), 'Invoice/7');
    expect(failed.message).toBe('The PDF was made but could not be opened: no viewer');
    rmSync(failed.filePath!);
  });
});

it('exports a report where the user chooses, under its name', async () => {
  const report = { reportName: 'Sale/Purchase: May', columns: [{ key: 'a', header: 'A' }], data: [{ a: 1 }] };
  const cancelled = { success: false, canceled: true, message: 'Export canceled' };
  expect(await ask('REPORT_EXCEL_EXPORT', report)).toEqual(cancelled);
  expect(chooseSavePath).toHaveBeenLastCalledWith({
    title: 'Save Excel Sheet',
    proposedName: 'Sale_Purchase__May.xlsx',
    type: { name: 'Excel File', extensions: ['xlsx'] },
  });
  const filePath = join(folder, 'a.xlsx');
  chooseSavePath.mockResolvedValue(filePath);
  expect(await ask('REPORT_EXCEL_EXPORT', report)).toMatchObject({ success: true, filePath });
  expect(existsSync(filePath)).toBe(true);
});

describe('a receipt', () => {
  const feedAndCut = [10, 10, 10, 29, 86, 66, 0];
  const drawer = [27, 112, 0, 25, 250, 27, 112, 1, 25, 250];
  const pages = { html: 'all', copyHtml: 'one' };

  it.each<[copies: number, cut: boolean, drawer: boolean, printer: string | undefined, done: unknown[], end: string]>([
    [1, false, false, 'Till', ['all'], ''],
    [3, false, true, 'Till', ['all', 1500, drawer], ' Paper cut / cash drawer command sent.'],
    [
      ...([3, true, true, 'Till'] as const),
      ['one', 1500, feedAndCut, 'one', 1500, feedAndCut, 'one', 1500, [...feedAndCut, ...drawer]],
      ' Paper cut / cash drawer command sent.',
    ],
    [
      ...([2, true, false, undefined] as const),
      ['all', 1500],
      ' The cutter / cash drawer command failed: Choose a printer by name to send cutter / cash-drawer commands.',
    ],
  ])('of %i copies, cutter %s, drawer %s, on %s', async (copies, cutter, drawer, printer, expected, end) => {
    const done: unknown[] = [];
    printHtml.mockImplementation(async (html) => {
      done.push(html);
      return { printed: true };
    });
    printRaw.mockImplementation(async (bytes) => void done.push([...bytes]));
    wait.mockImplementation(async (ms) => void done.push(ms));
    const switches = { thermalAutoCutter: cutter, thermalCashDrawer: drawer };
    expect(await printThermalReceipt({ ...pages, copies }, switches, printer)).toMatchObject({
      success: true,
      message: `Receipt sent to ${printer ?? 'the printer'}.${end}`,
    });
    expect(done).toEqual(expected);
  });

  it('ends with its text when it is saved as a PDF', async () => {
    const paper = { sizeId: 2, columns: 48, widthMm: 80 };
    const save = (rows: string[]) => renderReceiptPdf({ rows: rows.map((text) => ({ text })), paper });
    await save(['Total', '', '']);
    await save(['Total']);
    const [withFeed, without] = htmlToPdf.mock.calls.slice(-2);
    expect(withFeed).toEqual(without);
    expect(withFeed).toEqual([
      expect.stringContaining('size: 80mm 9mm'),
      expect.objectContaining({ preferDocumentSize: true }),
    ]);
  });
});

it('names temporary documents for people, and removes them after a day', () => {
  const name = (title: string) =>
    tempPdfFileName(title, new Date(2026, 2, 5, 14, 7, 9)).replace(/[0-9a-f]{6}\.pdf$/, '');
  expect(name('Sale: 7/رسید.PDF')).toBe('Sale_ 7_رسید-20260305-140709-');
  expect(name(' ... ')).toBe('Transaction-20260305-140709-');

  const hours = { 'old.PDF': 25, 'new.pdf': 23, 'old.txt': 99 };
  for (const [file, age] of Object.entries(hours)) {
    writeFileSync(join(folder, file), '');
    const time = Date.now() / 1000 - age * 3600;
    utimesSync(join(folder, file), time, time);
  }
  expect([cleanupTempPdfs(folder), cleanupTempPdfs(join(folder, 'none'))]).toEqual([1, 0]);
  expect(existsSync(join(folder, 'new.pdf'))).toBe(true);
});

it('draws documents by the settings sent with them, else by those of the company', () => {
  expect(printSettingsOf({ print_company_logo: 1, print_header_color: '#111', passcode: 'x' })).toEqual({
    print_header_color: '#111',
  });
  const stored = printSettingsOf(undefined);
  expect(stored['BORVIK.CURRENCYSYMBOL']).toBe('₨');
  expect(stored).not.toHaveProperty('BORVIK.DELETEAUTHPIN');
  setDataSource(undefined);
  expect(printSettingsOf([])).toEqual({});
});
