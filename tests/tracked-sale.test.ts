/*
 * Enters one sale by keyboard, mouse and scanner-like typing, then checks by request what it did
 * to the stock. It first saves a product with batches in two units, one with serial numbers and
 * one called Repair. The form is then filled line by line, each dialog being awaited before it is
 * typed into and after it closes, as the keys go to whatever has the focus.
 */
import { BATCH_FIELDS, TRACKING_SETTING } from '@shared/items/tracking';
import { expect, test } from 'vitest';
import { answer, openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';
import { typeByHand } from './scanner';
import { DIALOG } from './screen';

const { press, type, click, fill, choose, says, shows, closed } = screen;

const [BOX, PIECES] = [2, 15];
const ITEM_SEARCH = 'Search item by name or code...';

test('a sale takes batches in two units, scanned serial numbers and a new service named like a product', async () => {
  const { program } = await openShop(
    BATCH_FIELDS[1]!.enabledKey,
    TRACKING_SETTING.serialEnabled,
    'BORVIK.BARCODESCANNINGENABLED',
  );
  const batches = [
    { batchNumber: 'A', quantity: 3 },
    { batchNumber: 'B', quantity: 4 },
  ];
  // One box holds 12 pieces. The stock is counted in boxes, the base unit, so a sale of 6 pieces
  // takes off 0.5.
  const inBoxes = { baseUnitId: BOX, secondaryUnitId: PIECES, conversionRate: 12 };
  await program.request('ITEMS_SAVE', { itemName: 'Syrup', salePricePerUnit: 120, ...inBoxes }, batches, null, []);
  await program.request('ITEMS_SAVE', { itemName: 'Phone', itemCode: 'PHO' }, null, ['S1', 'S2', 'S3'], []);
  await program.request('ITEMS_SAVE', { itemName: 'Repair', stockQuantity: 5 }, null, null, []);

  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await type('Party 1');
  // The wait before this matters: Enter takes the option that is marked at that moment.
  await says('Party 1', '[role="option"][aria-selected="true"]');
  await press('Enter');
  await click(ITEM_SEARCH);
  await says('Item 1', '[role="option"]');
  await type('Syrup\n');
  await shows(`${DIALOG} input:focus`);
  const pause = () => new Promise((done) => setTimeout(done, 600));
  // Whoever types on at once has not seen the dialog.
  await pause();
  // Where one batch is in stock, the quantity comes next. Nobody has read the warning when Enter is pressed twice.
  await typeByHand(program.page, '2\n\n', 140);
  await pause();
  await says('name none of the batches', DIALOG);
  await press('Enter');
  await closed();
  await click('2', '[data-line="0"]');
  await shows(`${DIALOG} input:focus`);
  await type('3\n');
  await says('name none of the batches', DIALOG);
  const batchRow = (place: number) => `${DIALOG} tbody tr:nth-child(${place})`;
  await fill('Qty', '1', batchRow(1));
  await fill('Qty', '8', batchRow(2));
  await choose('Unit', 'Pcs', batchRow(2));
  await click('Select', batchRow(2));
  await closed();
  // Corrected, it stays in pieces: six boxes would cost twelve times as much.
  await click('B', '[data-line="1"]');
  await fill('Qty', '6', batchRow(2));
  await click('Save', DIALOG);
  await closed();

  await click('Scan');
  await shows(`${DIALOG} input:focus`);
  // The code of the item and the number stand on the same box.
  await type('PHO\n');
  await says('S2', DIALOG);
  // The small "s1" is accepted for S1, and the S1 at the end is refused because it is already
  // chosen. S1 and S3 are sold.
  await type('s1\nS3\nS1\n');
  await says('Serial No. already selected');
  await click('Save', DIALOG);
  await closed();

  await click(ITEM_SEARCH, 'tr:not([data-line="0"], [data-line="1"], [data-line="2"])');
  await type('Rep');
  await click('Add Item');
  await click('Service', DIALOG);
  await fill('Service Name', 'Repair');
  await click('Save', DIALOG);
  await closed();
  await shows('[data-cell="item"][value="Repair"]');
  await saveForm();

  const items = await answer(program.request('ITEMS_GET_LIST'));
  const [phone, repair, syrup, service] = items.filter(({ itemName }) => !itemName.startsWith('Item'));
  // Syrup had 3 + 4 = 7 boxes and lost 1 box and 6 pieces: 7 - 1 - 0.5 = 5.5. One Phone of three
  // is left. The product Repair keeps its 5, while the new service of that name goes to -1, so the
  // two were not mixed up.
  expect([phone, repair, syrup, service].map((item) => item?.qty)).toEqual([1, 5, 5.5, -1]);
  expect(await program.request('ITEM_TRACKING_BATCHES_GET', { itemId: syrup!.id, txnType: 2 })).toMatchObject([
    { currentQuantity: 2 },
    { currentQuantity: 3.5 },
  ]);
  expect(await program.request('ITEM_TRACKING_SERIALS_GET', { itemId: phone!.id, txnType: 1 })).toMatchObject([
    { serialNumber: 'S2' },
  ]);
});
