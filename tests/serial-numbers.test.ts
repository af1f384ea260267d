/*
 * Drives the running program through its forms and checks which serial numbers an item has in
 * stock afterwards. Each test opens a shop with serial tracking on, creates its items by request,
 * then enters numbers by typing, pasting or scanning into the dialog that a purchase or sale
 * opens. What the screens did is read back by request or from the form. The steps depend on one
 * another: a later document relies on the stock the earlier ones left, and keys are pressed only
 * once the expected field or text has appeared.
 */
import { documentOf, lineOf } from '@main/testing/documents';
import { TRACKING_SETTING } from '@shared/items/tracking';
import { expect, test } from 'vitest';
import { answer, openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';
import { scan, typeByHand } from './scanner';
import { DIALOG } from './screen';

const { press, type, click, fill, fieldValue, rowMenu, says, saysNoMore, shows, closed } = screen;

/** Begins a document with phones, up to the question for their numbers. */
async function typePhones(route: string): Promise<void> {
  // Typing names no field, so the focus has to arrive first. The options are waited for as well,
  // because Enter takes the one that is highlighted.
  await screen.open(route);
  await shows('main input:focus');
  await type('Party 1');
  await says('Party 1', '[role="option"][aria-selected="true"]');
  await press('Enter');
  await click('Search item by name or code...');
  await type('Phone');
  await says('Phone', '[role="option"]');
  await press('Enter');
  await shows(`${DIALOG} input:focus`);
}

test('of three phones one comes back with its number, and a copy of their sale chooses its own', async () => {
  const { program, partyId, store } = await openShop(TRACKING_SETTING.serialEnabled);
  await program.request('ITEMS_SAVE', { itemName: 'Phone' }, null, ['S1', 'S2', 'S3', 'S4'], []);
  const itemId = (await answer(program.request('ITEMS_GET_LIST'))).find(({ itemName }) => itemName === 'Phone')!.id;
  // The sale takes S1, S2 and S3, so S4 is the one number that never leaves the stock.
  const phones = lineOf(itemId, 3, 100, { serials: ['S1', 'S2', 'S3'] });
  const sold = await store(documentOf(partyId, [phones], { refNumber: '7' }));
  // A number counts as in stock while its current quantity is 1; the empty array makes flatMap
  // drop the others.
  const inStock = async () =>
    (await answer(program.request('SERIAL_NUMBERS_GET_BY_ITEM', itemId))).flatMap((serial) =>
      serial.serialCurrentQuantity === 1 ? serial.serialNumber : [],
    );

  // S2 comes back here without the form, which leaves S1 and S3 for the return that the form opens
  // next.
  await store(documentOf(partyId, [lineOf(itemId, 1, 100, { serials: ['S2'] })], { txnType: 21, returnOfTxnId: sold }));

  await screen.open(`/sale/returns/new?invoiceId=${sold}`);
  await says('2 selected');
  // One piece against two selected numbers holds up the save, and Enter leads to the dialog.
  // Clicking S3 there takes it out, so S1 is what comes back.
  await fill('Qty', '1');
  await press('Control+KeyS');
  await says('more or fewer serial numbers than pieces');
  await press('Enter');
  await shows(`${DIALOG} input:focus`);
  await click('S3', DIALOG);
  await click('Save', DIALOG);
  await closed();
  await saveForm();
  expect(await inStock()).toEqual(['S1', 'S2', 'S4']);

  // Saving the old sale unchanged must not take S1 and S2 out of stock again, though they were
  // sold on it.
  await screen.open(`/sale/invoices/${sold}/edit`);
  await shows('[data-cell="item"][value="Phone"]');
  await saveForm();
  expect(await inStock()).toEqual(['S1', 'S2', 'S4']);

  await screen.open(`/sale/invoices/new?duplicateOf=${sold}`);
  await shows('[data-cell="item"][value="Phone"]');
  await press('Control+KeyS');
  await says('No serial number or batch is chosen for: Phone', DIALOG);
  await press('Enter');
  await shows(`${DIALOG} input:focus`);
  // S3 is still sold. The dialog only warns and lets it be chosen; it is the save of the invoice
  // that refuses it.
  await type('S3\n');
  await says('S3 is not in stock', DIALOG);
  await click('Save', DIALOG);
  await closed();
  await press('Control+KeyS');
  await says('Serial number S3 is not in stock.');
});

test('a number that is typed and not added yet is saved with the others, once it is known', async () => {
  const { program } = await openShop(TRACKING_SETTING.serialEnabled);
  await program.request('ITEMS_SAVE', { itemName: 'Phone' }, null, ['S1'], []);

  await typePhones('/purchase/bills/new');
  // The line break adds S2 while S3 stays in the field. Save takes both, hence a quantity of 2.
  await type('S2\nS3');
  await click('Save', DIALOG);
  await closed();
  expect(await fieldValue('Qty')).toBe('2');
  await saveForm();

  await typePhones('/sale/invoices/new');
  // S33 is unknown and keeps the dialog open. After the click on it, S2 takes its place, so S3 and
  // S2 make the two selected.
  await type('S3\nS33');
  await click('Save', DIALOG);
  await says('S33 is not in stock', DIALOG);
  await click('S33', DIALOG);
  await type('S2');
  await click('Save', DIALOG);
  await closed();
  await click('2 selected');
  // One number out and another in leaves the count at 2, yet the choice differs, so Escape has to
  // ask.
  await click('S3', DIALOG);
  await click('S1', DIALOG);
  await press('Escape');
  await says('Discard changes?');
  await click('Discard');
  await closed();

  await typePhones('/purchase/bills/new');
  // Digits typed by hand just before a scan must not run into the scanned number. They stay behind
  // as an unfinished entry that blocks Save, and the quantity of 1 is the scanned number alone.
  await typeByHand(program.page, '86200');
  await scan(program.page, ['862001234567891']);
  await click('Save', DIALOG);
  await says('86200 is not added yet', DIALOG);
  await press('Backspace');
  await click('Save', DIALOG);
  await closed();
  expect(await fieldValue('Qty')).toBe('1');
});

test('telephones that are scanned box by box, code and number, have their own number each', async () => {
  const { program } = await openShop(TRACKING_SETTING.serialEnabled);
  for (const itemCode of ['PHA', 'PHB'])
    await program.request('ITEMS_SAVE', { itemName: itemCode, itemCode, itemIstType: 2 }, null, null, []);
  const items = await answer(program.request('ITEMS_GET_LIST'));
  const inStock = () =>
    Promise.all(
      ['PHA', 'PHB'].map(async (code) => {
        const { id } = items.find(({ itemName }) => itemName === code)!;
        const serials = await answer(program.request('SERIAL_NUMBERS_GET_BY_ITEM', id));
        // Sorted, so that the comparison does not depend on the order of the reply.
        return serials.flatMap((serial) => (serial.serialCurrentQuantity === 1 ? serial.serialNumber : [])).sort();
      }),
    );
  const scanBoxes = async (route: string) => {
    await screen.open(route);
    await shows('main input:focus');
    await type('Party 1');
    await says('Party 1', '[role="option"][aria-selected="true"]');
    await press('Enter');
    // Each code is followed by its number. A code that arrives while a dialog is open has to start
    // the next telephone, not be taken as a number, so the last dialog holds just one.
    await scan(program.page, ['PHA', '350000000001', 'PHB', '350000000002', 'PHB', '350000000003']);
    await says('1 selected', DIALOG);
    await click('Save', DIALOG);
    await closed();
    await saveForm();
  };

  await scanBoxes('/purchase/bills/new');
  expect(await inStock()).toEqual([['350000000001'], ['350000000002', '350000000003']]);
  await scanBoxes('/sale/invoices/new');
  expect(await inStock()).toEqual([[], []]);
});

test('a telephone whose number is not in stock is sold with it, and does not hold up the next one', async () => {
  const { program } = await openShop(TRACKING_SETTING.serialEnabled);
  // Both items own a number 35000, so the last scan has to be settled by the item whose dialog is
  // open, PHB.
  for (const itemCode of ['PHA', 'PHB'])
    await program.request('ITEMS_SAVE', { itemName: itemCode, itemCode, itemIstType: 2 }, null, ['35000'], []);
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await scan(program.page, ['PHA']);
  await says('PHA', DIALOG);
  // Given up for the scan.
  await typeByHand(program.page, '3510');
  await scan(program.page, ['351000000001', 'PHB', '35000']);
  await says('351000000001 is not in stock.');
  await says('PHB', DIALOG);
  await says('1 selected', DIALOG);
  await click('Save', DIALOG);
  await closed();
  for (const [line, number] of ['351000000001', '35000'].entries())
    await shows(`[data-line="${line}"] [data-cell="serials"][title="${number}"]`);
});

test('a pasted list is a number for each line, outlasts an Escape, and a wrong one gives way to the next', async () => {
  const { program } = await openShop(TRACKING_SETTING.serialEnabled);
  await program.request('ITEMS_SAVE', { itemName: 'Phone' }, null, ['S1'], []);
  const itemId = (await answer(program.request('ITEMS_GET_LIST'))).find(({ itemName }) => itemName === 'Phone')!.id;
  // A dispatched paste event inserts no text by itself, so what appears is the work of the
  // program's own handler. The list is passed as an argument because the function runs in the page
  // and cannot see this scope.
  const paste = (list: string) =>
    program.page.$eval(
      'input:focus',
      (field, list) => {
        const clipboardData = new DataTransfer();
        clipboardData.setData('text', list);
        field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
      },
      list,
    );

  await typePhones('/purchase/bills/new');
  // Five filled lines give three numbers: the tab becomes a space in "S2 T2", the blank line is
  // dropped, " S3" loses its space, and "s3" counts as S3 again.
  await paste('S2\tT2\r\n\r\n S3\r\nS33\r\ns3\r\n');
  await says('3 selected', DIALOG);
  // Functions, not promises, so that the second way out is tried only after the first question is
  // answered.
  for (const leave of [() => press('Escape'), () => click('Close', DIALOG)]) {
    await leave();
    await click('Keep editing');
    await saysNoMore('Discard changes?');
  }
  await click('Remove S33', DIALOG);
  await type('S4\n');
  await says('S4', `${DIALOG} li`);
  await click('Save', DIALOG);
  await closed();
  expect(await fieldValue('Qty')).toBe('3');
  await saveForm();

  await screen.open('/items');
  await rowMenu('Phone', 'Serial / IMEI Numbers');
  await shows(`${DIALOG} input:focus`);
  // S4 is already known from the bill and must not be doubled. No Save is clicked here: the
  // numbers are read as soon as S6 is listed.
  await paste('S4\nS5\nS6');
  await says('S6', DIALOG);
  const serials = await answer(program.request('SERIAL_NUMBERS_GET_BY_ITEM', itemId));
  expect(serials.map(({ serialNumber }) => serialNumber).sort()).toEqual(['S1', 'S2 T2', 'S3', 'S4', 'S5', 'S6']);
});
