/*
 * Drives the bill, invoice and return forms as a user would and then compares what each batch
 * still holds with sums worked out beforehand. Each test opens a shop of its own with certain
 * batch fields switched on and makes its item and earlier documents, by request or on the item
 * form. A form saved with an item that has no batch must be refused first, then lead to the batch
 * dialog, and only then go through. The stock figures carry over from step to step within a test,
 * so the steps can't be reordered.
 */
import { documentOf, lineOf } from '@main/testing/documents';
import { BATCH_FIELDS } from '@shared/items/tracking';
import { expect, test } from 'vitest';
import { answer, openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';
import { scan } from './scanner';
import { DIALOG } from './screen';

const { press, type, click, fill, says, shows, closed } = screen;

const ITEM_SEARCH = 'Search item by name or code...';

test('new medicine asks for its batch, also when its bill is a copy, and no sale empties a batch unseen', async () => {
  // The order of `BATCH_FIELDS` matters here: the first key is skipped, and the second and third
  // are switched on as batch number and expiry date.
  const [, batchNumber, expiryDate] = BATCH_FIELDS.map(({ enabledKey }) => enabledKey);
  const { program, partyId, store } = await openShop(batchNumber!, expiryDate!);
  await program.request('ITEMS_SAVE', { itemName: 'Syrup', itemCode: 'SYR-1', itemIstType: 1 }, null, null, []);
  const itemId = (await answer(program.request('ITEMS_GET_LIST'))).find(({ itemName }) => itemName === 'Syrup')!.id;
  const old = { batchNumber: 'Old', expiryDate: '2025-01-01' };
  // This bill puts 2 into 'Old' and is also the one copied further down, so its quantity of 2
  // comes back there.
  const bill = await store(documentOf(partyId, [lineOf(itemId, 2, 10, old)], { txnType: 2 }));
  for (const line of [lineOf(1, 10, 10), lineOf(1, 10, 10)]) await store(documentOf(partyId, [line], { txnType: 2 }));
  // Asks the program afresh at each call and keeps only number and quantity. As `toEqual` compares
  // arrays, the order of the batches counts too.
  const held = async () =>
    (await answer(program.request('ITEM_TRACKING_BATCHES_GET', { itemId, txnType: 2 }))).map((batch) => [
      batch.batchNumber,
      batch.currentQuantity,
    ]);

  await screen.open('/purchase/bills/new');
  await shows('main input:focus');
  await type('Party 1');
  await says('Party 1', '[role="option"][aria-selected="true"]');
  await press('Enter');
  await click(ITEM_SEARCH);
  await type('item 1');
  await says('Item 1', '[role="option"]');
  // The scan comes while the list for 'item 1' is open with nothing picked, so the code has to
  // lead to Syrup in spite of the text typed before it.
  await scan(program.page, ['SYR-1']);
  await shows(`${DIALOG} input:focus`);
  // The next item of the delivery, not a batch number. The batch is still to be chosen.
  await scan(program.page, ['8900000000002']);
  await shows('[data-line="1"] [data-cell="quantity"]:focus');
  // The first attempt to save has to stop at the line without a batch. Enter on that message leads
  // on to the batch dialog, which is filled in next.
  await press('Control+KeyS');
  await says('No serial number or batch is chosen for: Syrup', DIALOG);
  await press('Enter');
  await fill('Batch No.', 'New', DIALOG);
  await fill('Qty', '50', DIALOG);
  await click('Save', DIALOG);
  await closed();
  await saveForm();
  expect(await held()).toEqual([
    ['Old', 2],
    ['New', 50],
  ]);

  // The quantity is not touched this time, so the copied 2 go into 'Newer'. Had the copy silently
  // kept its batch, 'Old' would stand at 4.
  await screen.open(`/purchase/bills/new?duplicateOf=${bill}`);
  await shows('[data-cell="item"][value="Syrup"]');
  await press('Control+KeyS');
  await says('No serial number or batch is chosen for: Syrup', DIALOG);
  await press('Enter');
  await fill('Batch No.', 'Newer', DIALOG);
  await click('Save', DIALOG);
  await closed();
  await saveForm();
  expect(await held()).toEqual([
    ['Old', 2],
    ['New', 50],
    ['Newer', 2],
  ]);

  // The sale takes 1 of the 2 in 'Newer'. While it is edited its own 1 counts as available again:
  // 3 is more than the 2 there are and brings up the warning, 2 fits exactly and leaves 0.
  const sale = await store(documentOf(partyId, [lineOf(itemId, 1, 10, { batchNumber: 'Newer' })], {}));
  await screen.open(`/sale/invoices/${sale}/edit`);
  await fill('Qty', '3');
  await press('Control+KeyS');
  await says('Syrup · Batch No.: Newer', DIALOG);
  // Escape leaves the form open and unsaved, so the quantity can be corrected before the real
  // save.
  await press('Escape');
  await closed();
  await fill('Qty', '2');
  await saveForm();
  expect(await held()).toEqual([
    ['Old', 2],
    ['New', 50],
    ['Newer', 0],
  ]);
});

test('goods that were ordered before they came are asked for their batch when the order is billed', async () => {
  const { program, partyId, store } = await openShop(BATCH_FIELDS[1]!.enabledKey);
  await program.request('ITEMS_SAVE', { itemName: 'Syrup', itemIstType: 1 }, null, null, []);
  const itemId = (await answer(program.request('ITEMS_GET_LIST'))).find(({ itemName }) => itemName === 'Syrup')!.id;
  // The order is stored before any batch exists and names none, so the invoice made from it has no
  // batch to take over.
  const order = await store(documentOf(partyId, [lineOf(itemId, 2, 10)], { txnType: 24 }));
  await store(documentOf(partyId, [lineOf(itemId, 2, 5, { batchNumber: 'New' })], { txnType: 2 }));

  await screen.open(`/sale/invoices/new?convertFrom=${order}`);
  await shows('[data-cell="item"][value="Syrup"]');
  await press('Control+KeyS');
  await says('No serial number or batch is chosen for: Syrup', DIALOG);
  await press('Enter');
  // The batch is picked from those in stock, not typed in. The 2 that were bought go out again,
  // which leaves 'New' in the list with 0.
  await click('Select', DIALOG);
  await closed();
  await saveForm();
  const batches = await answer(program.request('ITEM_TRACKING_BATCHES_GET', { itemId, txnType: 2 }));
  expect(batches).toMatchObject([{ batchNumber: 'New', currentQuantity: 0 }]);
});

test('a new medicine is tracked from the start, and expired opening stock goes back out of its own batch', async () => {
  const [, batchNumber, expiryDate] = BATCH_FIELDS.map(({ enabledKey }) => enabledKey);
  const { program } = await openShop(batchNumber!, expiryDate!);
  await screen.open('/items/new');
  await shows('main input:focus');
  await type('Syrup');
  await click('Batch Tracking');
  await click('Stock & Inventory');
  await click('Batches (0)');
  await shows(`${DIALOG} input:focus`);
  // The tab moves on to the expiry date. The quantity stays empty, so the first Save is refused,
  // and the 100 typed after it lands in the quantity without a click.
  await type('E7\t1/24');
  await click('Save', DIALOG);
  await says('Enter the quantity.', DIALOG);
  await type('100');
  await click('Save', DIALOG);
  await closed();
  await click('Batches (1)');
  // Opening the dialog again replaces the 100 by 10, and the later sums start from that 10.
  await fill('Opening Qty', '10', DIALOG);
  await click('Save', DIALOG);
  await closed();
  await press('Control+KeyS');
  await says('Item added successfully.');

  await screen.open('/purchase/returns/new');
  await shows('main input:focus');
  await type('Party 1');
  await says('Party 1', '[role="option"][aria-selected="true"]');
  await press('Enter');
  await click(ITEM_SEARCH);
  await type('syrup');
  await says('Syrup', '[role="option"]');
  await press('Enter');
  // No dialog is answered here: the line has to show E7 by itself.
  await says('E7', 'main button');
  await fill('Qty', '4');
  await saveForm();
  // The item's own quantity and that of its batch are read separately and must agree: 10 less the
  // 4 returned is 6.
  const item = (await answer(program.request('ITEMS_GET_LIST'))).find(({ itemName }) => itemName === 'Syrup')!;
  expect(item).toMatchObject({ istType: 1, qty: 6 });
  const held = () => answer(program.request('ITEM_TRACKING_BATCHES_GET', { itemId: item.id, txnType: 2 }));
  expect(await held()).toMatchObject([{ batchNumber: 'E7', currentQuantity: 6 }]);

  // What was sold for cash comes back under a name that has bought none of it.
  await screen.open('/sale/returns/new');
  await shows('main input:focus');
  await type('Party 1\n');
  await click(ITEM_SEARCH);
  await type('Syrup\n');
  await shows(`${DIALOG} input:focus`);
  // Saving the dialog with nothing chosen only closes it. The form itself must still refuse the
  // line afterwards.
  await click('Save', DIALOG);
  await closed();
  await press('Control+KeyS');
  await says('No serial number or batch is chosen for: Syrup', DIALOG);
  await press('Enter');
  await shows(`${DIALOG} input:focus`);
  // Number and expiry match the existing batch, so the one piece that comes back joins it: 6
  // becomes 7, and no second E7 appears.
  await type('E7\t1/24');
  await click('Save', DIALOG);
  await closed();
  await saveForm();
  expect(await held()).toMatchObject([{ batchNumber: 'E7', currentQuantity: 7 }]);
});
