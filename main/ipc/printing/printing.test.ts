import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Desktop } from '@desktop/types';
import { startFakeDesktop } from '@main/testing/fake-desktop';
import { ask, openCompanyForTests, signInAs } from '@main/testing/open-company';
import type { PrintCenterQuery } from '@shared/ipc/operations/printing';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { packPictures } from '@shared/printing/batch-pictures';
import { EVERYTHING_ON, SAMPLE_PICTURE, sampleDocument } from '@shared/printing/testing/sample-documents';
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { registerPrintingIpcHandlers } from '.';

const company = openCompanyForTests();
const printHtml = vi.fn<Desktop['printHtml']>();
const htmlToPdf = vi.fn<Desktop['htmlToPdf']>();
const chooseSavePath = vi.fn<Desktop['chooseSavePath']>();
const invoiceData = sampleDocument();

beforeAll(registerPrintingIpcHandlers);
beforeEach(async () => {
  printHtml.mockReset().mockResolvedValue({ printed: true });
  htmlToPdf.mockReset().mockResolvedValue(Buffer.from('%PDF-'));
  chooseSavePath.mockReset().mockResolvedValue(undefined);
  const printers = async () => [{ name: 'Office', isDefault: true }];
  startFakeDesktop({ printers, printHtml, htmlToPdf, chooseSavePath, openPath: async () => {} });
  await ask('PRINTER_SETTINGS_SAVE', { regularPrinter: 'Office' });
});

it('prints the very page that it shows, on its paper, and tells of a missing printer', async () => {
  const request = { invoiceData, theme: 'stylish', settings: { print_page_size: 'A5' } };
  const shown = await ask('PRINT_INVOICE_HTML', request);
  expect(await ask('PRINT_INVOICE_DOCUMENT', request)).toMatchObject({ success: true, printer: 'Office' });
  const [html, options] = printHtml.mock.lastCall!;
  expect(shown).toMatchObject({ html, themeId: 'modern:stylish' });
  expect(options).toMatchObject({ paper: 'A5', silent: true });
  expect(await ask('PRINT_INVOICE_DOCUMENT', { ...request, printerName: 'Old' })).toHaveProperty(
    'missingPrinter',
    'Old',
  );
  expect(await ask('PRINT_INVOICE_HTML', { invoiceData })).toMatchObject({ themeId: 'v8:10' });
});

it('answers a document that cannot be drawn with a failure', async () => {
  const broken = { invoiceData: { lineItems: [null as never] }, theme: 'modern' };
  const failure = (start: RegExp) => ({ success: false, message: expect.stringMatching(start) });
  expect(await ask('PRINT_INVOICE_DOCUMENT', broken)).toEqual(failure(/^Printing failed: /));
  expect(await ask('PRINT_INVOICE_PDF', broken)).toEqual(failure(/^Failed to generate PDF: /));
});

it('names a PDF after its document, as a file can be named', async () => {
  expect(await ask('PRINT_INVOICE_PDF', { invoiceData })).toMatchObject({ success: false, canceled: true });
  expect(chooseSavePath.mock.lastCall![0].proposedName).toBe('Invoice-INV_25-7.pdf');
  const { filePath } = await ask('PRINT_INVOICE_OPEN_PDF', { invoiceData: sampleDocument({ txnType: 27 }) });
  rmSync(filePath!);
  expect(filePath).toContain('ESTIMATE-INV_25-7-');
});

it('sends sheets of labels to the saved printer, but never a roll', async () => {
  const labels = { labels: [{ code: 'A1' }], format: 1 };
  expect((await ask('PRINT_BARCODE_LABELS', { ...labels, type: 'regular' })).message).toBe('Sent to Office.');
  expect((await ask('PRINT_BARCODE_LABELS', { ...labels, type: 'label' })).message).toBe('Sent to the printer.');
});

describe('a batch', () => {
  const count = (text: unknown, part: string) => String(text).split(part).length - 1;
  const invoices = [1, 2, 3].map((txnType) => sampleDocument({ txnType }));
  const look = { settings: EVERYTHING_ON, theme: 'modern:classic' };

  it('is one job, with a sheet for each document, and its style and its picture once', async () => {
    const packed = packPictures({ invoices });
    expect(count(JSON.stringify(packed), SAMPLE_PICTURE)).toBe(1);
    for (const batch of [packed, { invoices }]) {
      expect(await ask('PRINT_CENTER_PRINT', { ...batch, ...look })).toMatchObject({ success: true, count: 3 });
      const parts = ['<section', 'break-after: page', 'data-print-page', SAMPLE_PICTURE, '<img'];
      expect(parts.map((part) => count(printHtml.mock.lastCall![0], part))).toEqual([3, 2, 1, 1, 6]);
    }
  });

  it('lets nothing but a picture into its style', async () => {
    const batch = { ...packPictures({ invoices }), pictures: ['"); }</style><x-bad>'] };
    await ask('PRINT_CENTER_PRINT', { ...batch, ...look });
    expect(printHtml.mock.lastCall![0]).not.toContain('x-bad');
  });

  it('is saved as one file', async () => {
    const folder = mkdtempSync(join(tmpdir(), 'borvik-batch-'));
    chooseSavePath.mockImplementation(async ({ proposedName }) => join(folder, proposedName));
    const reply = await ask('PRINT_CENTER_SAVE_PDF', { invoices, ...look });
    rmSync(folder, { recursive: true });
    expect(reply).toMatchObject({ message: `PDF saved to ${join(folder, 'Transactions-3.pdf')}`, count: 3 });
  });
});

describe('the list of the print center', () => {
  beforeEach(() => {
    company().db.exec(`
      INSERT OR IGNORE INTO kb_firms (firm_id, firm_name) VALUES (1, 'Shop');
      INSERT INTO kb_names (name_id, full_name, name_type) VALUES (90, 'Ali', 1);
      INSERT INTO kb_transactions (txn_id, txn_type, txn_date, txn_name_id, txn_display_name, txn_status, txn_firm_id,
          txn_ref_number_char, txn_cash_amount, txn_balance_amount, txn_current_balance) VALUES
        (1, 1, '2025-04-02 00:00:00', 90, ' Son ', 1, 1, '7', 0.1, 0.8, 0.2),
        (2, 1, '2025-04-01 00:00:00', NULL, 'Walk-in', NULL, NULL, '', 50, NULL, NULL),
        (3, 27, '2025-04-02 00:00:00', 90, 'Ali', 2, 1, '1', 0, 80, 80),
        (4, 24, '2025-04-03 00:00:00', 90, '', 4, 1, '1', 0, 80, 80),
        (5, 7, '2025-04-03 00:00:00', NULL, '', 1, 1, '', 10, 0, 0)`);
  });
  const list = async (query?: PrintCenterQuery) => (await ask('GET_PRINT_CENTER_TRANSACTIONS', query)).data;

  it('shows the newest first, without expenses and converted orders, and a payment without its discount', async () => {
    company().run(
      `INSERT INTO kb_transactions (txn_type, txn_date, txn_cash_amount, txn_discount_amount, txn_current_balance)
       VALUES (3, '2025-03-31 00:00:00', 90, 10, 100)`,
    );
    expect(await list()).toMatchObject([
      { id: 3, type: 'Estimate', name: 'Ali', received: -1, total: 80 },
      { id: 1, refNo: '7', name: 'Ali (Son)', received: 0.7, balance: 0.2, total: 0.9 },
      { id: 2, refNo: '', name: 'Walk-in', balance: 0, total: 50 },
      { typeId: 3, received: 90, balance: 0, total: 90 },
    ]);
  });

  it.each<[PrintCenterQuery, number[]]>([
    [{ txnType: 7 }, [5]],
    [{ nameId: 90, txnType: 1 }, [1]],
    [{ firmId: 1, fromDate: '', toDate: null }, [3, 1]],
    [{ fromDate: '2025-04-01', toDate: '2025-04-01' }, [2]],
    [{ fromDate: new Date(2025, 3, 2, 15) }, [3, 1]],
  ])('asked for %j holds %j', async (query, ids) => {
    expect((await list(query)).map(({ id }) => id)).toEqual(ids);
  });

  it('shows a salesman his own sales only', async () => {
    company().run('UPDATE kb_transactions SET created_by = ? WHERE txn_id = 2', signInAs(company(), SALESMAN_ROLE_ID));
    expect(await list({ txnType: 1 })).toMatchObject([{ id: 2 }]);
  });
});
