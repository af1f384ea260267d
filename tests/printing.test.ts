import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';
import { expect, test } from 'vitest';
import { seriousFaults } from './accessibility';
import { screen, startProgram } from './own-program';
import { readPdf } from './pdf';
import type { Program } from './program';
import { typeByHand } from './scanner';
import { DIALOG } from './screen';

const PICKER = 'Printer for this print';
const FRAME = 'iframe[title="Invoice print preview"]';

/** A shop with two printers, "Item 1" to "Item 3" and no documents. Files are saved into its data folder. */
async function startShop(settings: Record<string, string> = {}): Promise<Program> {
  const program = await startProgram({
    route: '/parties',
    company: { parties: 2, items: 3, documents: 0, lines: 0 },
    settings: { invoice_theme: 'classic', ...settings },
  });
  program.answers.printers = () => ['Office', 'Labels'].map((name) => ({ name, isDefault: false }));
  program.answers.chooseSavePath = ({ proposedName }: { proposedName: string }) => join(program.userData, proposedName);
  return program;
}

async function sell(program: Program, more: Partial<TxnSavePayload> = {}): Promise<number> {
  const saved = await program.request('SALE_SAVE', {
    newPartyName: `Buyer ${more.refNumber ?? ''}`,
    date: new Date().toLocaleDateString('sv'),
    refNumber: 'A/7',
    cashAmount: 600,
    balanceAmount: 580,
    discountAmount: 0,
    taxAmount: 0,
    lineItems: [{ itemId: 1, quantity: 2, rate: 590, total: 1180 }],
    ...more,
  });
  return (saved as { txnId: number }).txnId;
}

const printed = ({ calls }: Program) =>
  calls
    .filter(({ name }) => name === 'printHtml')
    .map(({ args: [html, options] }) => ({ html: String(html), ...(options as object) }));

const frameHtml = ({ page }: Program) => page.$eval(FRAME, (frame) => frame.srcdoc);

test('the preview prints what it shows, once, and keeps markup as text', async () => {
  const program = await startShop({ 'BORVIK.DEFAULTREGULARPRINTERNAME': 'Office' });
  const markup = '<img src=x onerror=alert(1)> $& </b>';
  const id = await sell(program, { displayName: markup });
  await program.page.evaluate((id) => location.assign(`#/sale/invoices/${id}/preview?print=1&copy=2`), id);
  await screen.says('Sent to Office.');
  await screen.says('Invoice Preview #A/7');
  expect(await screen.address()).toBe(`/sale/invoices/${id}/preview`);
  expect(await program.page.$eval(FRAME, (frame) => frame.contentDocument!.body.textContent)).toContain(markup);
  expect(printed(program)).toMatchObject([{ html: await frameHtml(program), printer: 'Office', silent: true }]);

  await screen.choose('Paper', 'A5');
  await screen.choose(PICKER, 'System print dialog');
  // The keys work from inside the page, too.
  await program.page.click(FRAME, { offset: { x: 50, y: 50 } });
  await screen.press('Control+KeyP');
  await screen.says('Sent to the printer.');
  expect(printed(program)).toMatchObject([{}, { html: await frameHtml(program), silent: false, paper: 'A5' }]);
  expect(await frameHtml(program)).toContain('DUPLICATE FOR TRANSPORTER');
  expect(await program.request('SETTINGS_GET_BY_KEY', 'BORVIK.PRINTPAGESIZE')).toEqual({ data: '2' });

  await screen.click('Save PDF');
  await screen.says('Invoice-A');
  await screen.press('Escape');
  await screen.arrivesAt('/sale/invoices');
  await screen.open('/transactions/999/preview');
  await screen.says('Failed to load invoice preview details');
  await screen.says('Back to Sale Invoices');
});

test('a shop with a roll printer prints its receipt at once, and may take a sheet instead', async () => {
  const program = await startShop({ 'BORVIK.DEFALUTPRINTER': '2', 'BORVIK.DEFAULTTHERMALPRINTERADDRESS': 'Labels' });
  await program.page.evaluate((id) => location.assign(`#/transactions/${id}/preview?print=1`), await sell(program));
  await screen.says('Receipt sent to Labels.');
  await screen.says('Item 1', '[aria-label="Receipt preview"]');
  await screen.choose(PICKER, 'Office');
  await screen.click('Regular');
  await screen.says('System print dialog');
  await screen.shows(FRAME);
  expect(printed(program)).toHaveLength(1);
  expect(await program.request('SETTINGS_GET_BY_KEY', 'BORVIK.DEFALUTPRINTER')).toEqual({ data: '2' });
});

test('a right click on the paper opens the program’s own menu, which copies what is marked there', async () => {
  const program = await startShop();
  const { page } = program;
  await screen.open(`/sale/invoices/${await sell(program, { displayName: 'Noor Stores' })}/preview`);
  const paper = await (await page.waitForSelector(FRAME))!.contentFrame();
  const name = await paper.waitForSelector('::-p-text(Noor Stores)');
  await name!.click({ count: 3 });
  await name!.click({ button: 'right' });
  await program.click('Copy');
  await page.evaluate(() => document.body.insertAdjacentHTML('afterbegin', '<input id="field">'));
  await page.focus('#field');
  await page.keyboard.press('KeyV', { commands: ['Paste'] });
  expect(await page.$eval('#field', (field) => (field as HTMLInputElement).value)).toContain('Noor Stores');
  await page.evaluate(() => document.querySelector('#field')!.remove());
});

test('a receipt on the screen keeps its columns behind a name that is written from right to left', async () => {
  const program = await startShop({ 'BORVIK.DEFALUTPRINTER': '2' });
  await program.request('ITEMS_SAVE', { itemName: 'دهن العود' }, null, null, []);
  const lineItems = [{ itemId: 4, quantity: 2, rate: 590, total: 1180 }];
  await screen.open(`/transactions/${await sell(program, { lineItems })}/preview`);
  await screen.says('دهن العود', '[aria-label="Receipt preview"]');
  const sides = await program.page.$eval('[aria-label="Receipt preview"] pre', (receipt) => {
    const texts = document.createTreeWalker(receipt, NodeFilter.SHOW_TEXT);
    const left = (text: string) => {
      const range = document.createRange();
      while (!texts.currentNode.nodeValue?.includes(text)) texts.nextNode();
      const start = texts.currentNode.nodeValue!.indexOf(text);
      range.setStart(texts.currentNode, start);
      range.setEnd(texts.currentNode, start + text.length);
      return range.getBoundingClientRect().left;
    };
    return ['دهن العود', ' 2 ', '590.00', '1180.00'].map(left);
  });
  expect(sides).toEqual(sides.toSorted((one, other) => one - other));
});

test('a page and a receipt are scrolled without a mouse', async () => {
  const program = await startShop({ 'BORVIK.THERMALPRINTERCOPYCOUNT': '4' });
  await screen.open(`/transactions/${await sell(program)}/preview`);
  for (const [kind, name] of [
    ['Regular', 'Invoice print preview'],
    ['Thermal', 'Receipt preview'],
  ] as const) {
    const area = `[role="region"][aria-label="${name}"]`;
    await screen.click(kind);
    await screen.shows(area);
    await program.page.focus(area);
    await screen.press('PageDown');
    await program.page.waitForFunction(() => document.activeElement!.scrollTop > 0);
    expect(await seriousFaults(program.page)).toEqual([]);
  }
});

test('a form with other tabs beside it shows and prints its document in its own tab', async () => {
  const program = await startShop();
  await sell(program);
  await screen.open('/sale/invoices');
  await screen.rowMenu('A/7', 'Edit Invoice');
  await screen.shows('input[value="A/7"]');
  await screen.press('Control+KeyT');
  await screen.says('Sale #2');
  await screen.type('Khan');
  await screen.press('Control+Tab');
  await screen.shows('input[value="A/7"]');
  await screen.press('Control+KeyP');
  await screen.says('Invoice Preview #A/7', '[role="tabpanel"]');
  await screen.says('Sent to the printer.');
  expect(printed(program)).toHaveLength(1);
  // The mouse's back button lies under the thumb; over the paper, too, it asks about the other tab's bill.
  await (await program.page.waitForSelector(FRAME))!.click({ button: 'back' });
  await screen.says('You have unsaved changes.', DIALOG);
  await screen.press('Escape');
  await screen.closed();
  await screen.click('Close Tab');
  await screen.closed(FRAME);
});

test('a document saved to be printed is printed, though the next one is begun at once', async () => {
  const program = await startShop({ 'BORVIK.DEFAULTREGULARPRINTERNAME': 'Office' });
  const id = await sell(program);
  await screen.open(`/sale/invoices/${id}/edit`);
  await screen.shows('input[value="A/7"]');
  await program.whileCoreIsBusy(async () => {
    for (const keys of ['Control+KeyP', 'Alt+KeyS']) await screen.press(keys);
    await typeByHand(program.page, 'Khan');
  });
  await screen.says('Sent to Office.');
  await screen.shows('main input[value="Khan"]');
  expect(await screen.address()).toBe('/sale/invoices/new');
  expect(printed(program)).toHaveLength(1);
});

test('a printer that is gone is told, and another becomes the default', async () => {
  const program = await startShop({ 'BORVIK.DEFAULTREGULARPRINTERNAME': 'Old' });
  await screen.open(`/transactions/${await sell(program)}/preview?challan=1`);
  await screen.says('Delivery challan Preview #A/7');
  await screen.says('System print dialog (Old not installed)');
  program.answers.printHtml = () => ({ printed: false, cancelled: true });
  await screen.click('Print Options');
  await screen.click('Print invoice', DIALOG);
  await screen.says('The regular printer "Old" is not installed any more');
  await screen.says('Printing was cancelled.', DIALOG);

  await screen.choose(PICKER, 'Office', DIALOG);
  await screen.click('Set as default', DIALOG);
  await screen.says('Office (default)', DIALOG);
  await screen.click('Close', '.MuiDialogActions-root');
  await screen.closed();
  await screen.says('Office (default)');
});

test('an e-way bill declares the whole invoice', async () => {
  const program = await startShop({ 'BORVIK.GSTENABLED': '1', 'BORVIK.ENABLEEWAYBILLNUMBER': '1' });
  const id = await sell(program, { date: '2024-05-10' });
  await program.page.evaluate((id) => location.assign(`#/transactions/${id}/preview?eway=1`), id);
  await screen.fill('Vehicle Number', 'KA01AB1234');
  await screen.fill("Buyer's Pincode", '560002');
  await screen.click('Export EWay Bill JSON');
  expect(await screen.fieldValue("Seller's Pincode")).toBe('');
  await screen.says('The address has no pincode.', DIALOG);
  await screen.fill("Seller's Pincode", '560001');
  await screen.click('Export EWay Bill JSON');
  await screen.says('missing seller details (firmGstin)', DIALOG);
  await screen.click('Cancel');
  await screen.click('Discard');

  await program.request('FIRM_UPDATE', 1, {
    firmName: 'Noor Stores',
    firmGstin: '29ABCDE1234F1Z5',
    firmAddress: 'MG Road, Bengaluru 560 001',
  });
  await expect.poll(() => frameHtml(program)).toContain('Noor Stores');
  await screen.press('Control+KeyE');
  await screen.fill('Transporter Name', 'Swift Cargo');
  await screen.fill("Buyer's Pincode", '560002');
  await screen.fill('Approx Distance (km)', '');
  await screen.says('100 km, unless you enter another distance.', DIALOG);
  await screen.click('Export EWay Bill JSON');
  await screen.says('EWay Bill JSON exported to', DIALOG);
  const file = JSON.parse(readFileSync(join(program.userData, 'EWayBill-A_7.json'), 'utf8'));
  expect(file).toMatchObject({
    docNo: 'A/7',
    docDate: '10/05/2024',
    totalValue: 1180,
    transporterName: 'Swift Cargo',
    fromPincode: 560001,
    toPincode: 560002,
    transDistance: '100',
  });
});

test('the print center prints and saves the ticked documents', async () => {
  const program = await startShop();
  for (const refNumber of ['A-1', 'A-2', 'A-3']) await sell(program, { refNumber });
  await sell(program, { refNumber: 'OLD-1', date: '2020-01-01' });
  await screen.open('/print-center');
  await screen.says('No default printer: prints open the print dialog.');
  await screen.row('A-1');
  await screen.click('Select all rows');
  await screen.click('Save PDF');
  await screen.says('3 documents:');
  expect((await readPdf(readFileSync(join(program.userData, 'Transactions-3.pdf')))).pages).toHaveLength(3);

  await screen.choose('Party', 'Buyer A-2');
  await screen.saysNoMore('A-1', '[role="grid"]');
  await screen.says('Print selected');
  await screen.click('Select all rows');
  await screen.click('Print 1 selected');
  await screen.says('1 document: Sent to the printer.');
  expect(printed(program)[0]!.html.match(/Buyer A-\d/g)).toEqual(['Buyer A-2']);
});

test('an item gets its code and its labels', async () => {
  const program = await startShop();
  await program.request('ITEMS_SAVE', { itemName: 'Green tea' }, null, null, []);
  await screen.open('/utilities/barcode-generator?itemId=4&generate=1');
  await screen.says('saved on Green tea.');
  const code = await screen.fieldValue('Item code');
  await screen.fill('Labels', '64');
  await screen.click('Add to print queue');
  await screen.says('Added 64 label(s) for Green tea');
  await screen.type('item 2');
  await screen.press('Enter');
  await screen.fill('Labels', '2');
  await screen.click('Add to print queue');
  await screen.says('2 items · 66 labels · 2 pages');

  await screen.choose('Printer type', 'Label printer');
  await screen.choose('Ask every time (print dialog)', 'Labels');
  await screen.click('Print barcodes');
  await screen.says('Sent to Labels.');
  const [{ html }] = printed(program) as [{ html: string }];
  expect([html.split('Green tea').length - 1, html.includes(code), html.includes('Big Traders')]).toEqual([
    64,
    true,
    true,
  ]);
});
