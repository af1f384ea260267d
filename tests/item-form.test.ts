/*
 * Drives the item form and the stock adjustment form of a running program by keyboard and mouse,
 * then reads the result back by request, so that a check covers what was stored and not only what
 * was shown. The tests begin with startWith, which stores settings before it opens a route, and
 * the ones that create or edit items look them up by name through storedItem. Much of the typing
 * names no field and goes to whatever holds the focus. Waits for a focused input therefore belong
 * to the steps, and reordering them sends text to the wrong place.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { BATCH_FIELDS, TRACKING_SETTING } from '@shared/items/tracking';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { scan } from './scanner';
import { DIALOG } from './screen';

const { rowMenu, press, type, click, fill, choose, says, saysNoMore, shows, closed, fieldValue, arrivesAt } = screen;

/**
 * Depends on the order of BATCH_FIELDS: the slice takes the entries at 1 and 2. A field inserted
 * before them would make the tests switch on other settings.
 */
const BATCH_NUMBER_AND_EXPIRY = BATCH_FIELDS.slice(1, 3).map(({ enabledKey }) => enabledKey);

async function startWith(route: string, ...settings: string[]) {
  const program = await startProgram({ route: '/' });
  await program.request(
    'SETTINGS_SAVE',
    settings.map((key) => ({ key, value: '1' })),
  );
  // The settings were stored by request, past the page, so it is loaded anew before the route
  // opens. Waiting for the navigation keeps the route from being opened on a page that is still
  // starting.
  await program.reload();
  await shows('nav');
  await screen.open(route);
  return program;
}

async function storedItem(program: Program, name: string) {
  const list = await program.request('ITEMS_GET_LIST');
  // The exclamation mark only quiets the type checker. A name that is not in the list, or an
  // answer that is not a list, makes this line throw, so a failed save shows up here and not in
  // the comparison.
  const { itemId } = (Array.isArray(list) ? list : []).find(({ itemName }) => itemName === name)!;
  // Later spreads win where two answers share a field name. The pictures get a key of their own
  // because their answer is a list.
  return {
    itemId,
    ...(await program.request('ITEMS_GET_BY_ID', itemId)),
    ...(await program.request('ITEM_TRACKING_OPENING_GET', itemId)),
    images: await program.request('GET_ITEM_IMAGE_DATA', itemId),
  };
}

async function nameNewItem(name: string) {
  // After a save the old form may still be there for a moment. Only an empty required field with
  // the focus shows that the next name will not be typed into the last item.
  await shows('input[required][value=""]:focus');
  await type(name);
}

test('products in boxes, in batches and with serial numbers are added one after another', async () => {
  const switches = [...BATCH_NUMBER_AND_EXPIRY, TRACKING_SETTING.serialEnabled, 'BORVIK.ITEMWISEDISCOUNTENABLED'];
  const program = await startWith('/', ...switches);
  await press('Alt+KeyA');
  await click('Save');
  await says('Item or Service Name is required.');
  await fill('Item Name', 'Soap');
  // Two codes are scanned in a row, and the second must not replace or extend the first.
  await scan(program.page, ['8901030865278', '8901030865285']);
  expect(await fieldValue('Item Code')).toBe('8901030865278');
  await choose('Secondary Unit', 'PIECES (Pcs)');
  await fill('Conversion Rate', '12');
  // With only a secondary unit chosen the save has to be refused, and the entries stay for the
  // base unit to be added.
  await press('Control+KeyS');
  await says('Choose the base unit too.');
  await choose('Base Unit', 'BOX (Box)');
  await says('1 Box = 12 Pcs');
  await click('Stock & Inventory');
  // 0.58333 boxes of 12 are 6.99996 pieces. The stored quantity is expected to be exactly 7 / 12,
  // so the rounded entry has to be taken as 7 whole pieces.
  await fill('Opening Quantity', '0.58333');
  await click('Pricing & Taxes');
  await fill('Discount On Sale Price', '150');
  await choose('Discount Type', 'Amount');
  // A change of the discount type empties the figure, so that 150 entered under one type is not
  // carried over as an amount.
  expect(await fieldValue('Discount On Sale Price')).toBe('');
  await fill('Sale Price', '1,2x0.50');
  await press('Control+KeyN');
  await says('Not a number');
  // Typed without naming a field: the refusal must have led back to the sale price, with the wrong
  // text giving way to the new one. The comma is accepted here, and 1200.5 is stored.
  await type('1,200.50');
  await press('Control+KeyN');
  await says('Item added successfully.');

  await nameNewItem('Syrup');
  // The pack size that the last item brought is proposed to the next one.
  await choose('Base Unit', 'BOX (Box)');
  await choose('Secondary Unit', 'PIECES (Pcs)');
  await says('1 Box = 12 Pcs');
  await choose('Base Unit', 'Litre (ltr)');
  await choose('Secondary Unit', 'MILILITRE (Ml)');
  // This pair brings its own rate of 1000, which must displace the 12 proposed from the last item.
  await says('1 ltr = 1000 Ml');
  await click('Batch Tracking');
  await click('Stock & Inventory');
  await says('ltr Batches (0)');
  await click('Batches (0)');
  await shows(`${DIALOG} input:focus`);
  // The button that removes a row lies on the way back only; the second batch has no expiry date.
  for (const entry of ['A1', '13/27', '3', 'B2', '']) {
    // Tab walks through number, expiry and quantity, then into the next row: A1, 13/27, 3, then B2
    // and an empty expiry. The quantity of B2 follows after the loop, with the Enter that submits.
    await type(entry);
    await press('Tab');
  }
  await type('4\n');
  // There is no month 13, so the dialog stays open. The empty expiry of B2 is no reason to refuse.
  await says('Exp. Date: enter mm/yyyy');
  await fill('Exp. Date', '5/27');
  await press('Enter');
  await closed();
  await says('Batches (2)', 'button:focus');
  // The opening quantity is the sum of the batches, 3 + 4.
  expect(await fieldValue('Opening Quantity')).toBe('7');
  await press('Control+KeyN');

  await nameNewItem('Phone');
  await click('Serial No. Tracking');
  await click('Stock & Inventory');
  await click('Serial No. (0)');
  await shows(`${DIALOG} input:focus`);
  // The third number differs from the first in case only and counts as a duplicate. The dialog can
  // still be saved with the two good ones.
  await type('ab1\nab2\nAB1\n');
  await says('Serial No. already exists');
  await press('Control+KeyS');
  await closed();
  await press('Control+KeyN');

  await shows('input[required][value=""]:focus');
  await click('Service');
  for (const service of ['Repair', 'Engraving']) {
    await fill('Service Name', service);
    await press('Control+KeyN');
    // The next round fills the field by its label, so it has to wait until the saved service has
    // been cleared. That the label is still there shows that the form stays on services.
    await shows('input[required][value=""]:focus');
  }
  await click('Cancel');
  await arrivesAt('/');

  expect(await storedItem(program, 'Soap')).toMatchObject({
    salePricePerUnit: 1200.5,
    conversionRate: 12,
    currentStockQuantity: 7 / 12,
    itemIstType: 0,
  });
  // A partial match: B2 is listed without an expiry date, which leaves that field unchecked, but
  // the list must hold exactly these two batches. The entry 5/27 is stored as the first day of its
  // month.
  expect(await storedItem(program, 'Syrup')).toMatchObject({
    currentStockQuantity: 7,
    itemIstType: 1,
    batches: [
      { batchNumber: 'A1', expiryDate: '2027-05-01', quantity: 3 },
      { batchNumber: 'B2', quantity: 4 },
    ],
  });
  // The serial numbers come back with the later one first, and the stock equals their count.
  expect(await storedItem(program, 'Phone')).toMatchObject({
    currentStockQuantity: 2,
    itemIstType: 2,
    serials: ['ab2', 'ab1'],
  });
});

test('an edit asks before it is left, and stores a cropped picture', async () => {
  const program = await startWith('/items/999/edit');
  await says('This item could not be loaded (it may have been deleted). Nothing will be saved.');
  // An item that could not be loaded must not be saved over, so the button is disabled as well.
  await shows('[data-shortcut="CTRL_S"]:disabled');
  await program.request('ITEMS_SAVE', { itemName: 'Rice', stockQuantity: 5 }, null, null, []);
  const { itemId } = await storedItem(program, 'Rice');
  await screen.open(`/items/${itemId}/edit`);
  await shows('input[value="Rice"]');
  await click('Gallery & Store');

  const upload = async (content: Uint8Array | string) => {
    // Both uploads use the same path. The name ends in .png even for plain text, so the refusal
    // has to come from the content.
    const path = join(program.userData, 'picture.png');
    writeFileSync(path, content);
    await program.pickFile('input[type="file"]', path);
  };
  await upload('No picture');
  await says('This file could not be read as a picture.');
  await click('Cancel', DIALOG);
  await closed();
  await upload(await program.page.screenshot({ clip: { x: 0, y: 0, width: 600, height: 400 } }));
  await click('Save', DIALOG);
  await says('1 of 5 images.');
  // Decoding is awaited because an image that has not loaded reports a width of 0. The upload is
  // 600 by 400, so a width of 400 proves that the cropped picture is shown.
  expect(await program.page.$eval('img[alt="Image 1"]', (image) => image.decode().then(() => image.naturalWidth))).toBe(
    400,
  );

  await click('Cancel');
  await click('Keep editing');
  await saysNoMore('Discard changes?');
  await click('Save');
  await says('Item updated successfully.');
  await saysNoMore('Gallery & Store');
  expect(await storedItem(program, 'Rice')).toMatchObject({ currentStockQuantity: 5, images: [{ itemId }] });
});

test('the dialog of the list adds a product with a new category, and leaves only when told to', async () => {
  const program = await startWith('/items', 'BORVIK.ITEMCATEGORY');
  await click('New Item', 'header');
  await nameNewItem('Tea');
  await click('Add Category');
  await shows('input[value=""]:focus');
  await press('Enter');
  await says('Category name is required');
  // The refused Enter leaves the focus in the category name, so the text can follow at once.
  await type('Drinks\n');
  await saysNoMore('Category Name');
  await says('Drinks', DIALOG);
  await shows('[aria-label="Add Category"]:focus');
  // Escape in the item dialog must ask first, as it holds a name and a category. Both have to
  // survive the change to the full form too, which the last check of the test shows.
  await press('Escape');
  await click('Keep editing');
  await click('More details…');
  await click('Stock & Inventory');
  await fill('Opening Quantity', '12');
  await press('Control+KeyN');
  // Names are compared without regard to case, so "tea" collides with the "Tea" just saved.
  await nameNewItem('tea');
  await press('Control+KeyS');
  await says('This item name already exist.', DIALOG);
  await click('Cancel');
  await click('Discard');
  await closed();
  await screen.row('Tea');
  expect(await storedItem(program, 'Tea')).toMatchObject({ itemCategoryId: 2, currentStockQuantity: 12 });
});

test('the quantity typed for an adjustment is what its batch moves', async () => {
  const program = await startWith('/', ...BATCH_NUMBER_AND_EXPIRY);
  const batch = { batchNumber: 'A1', expiryDate: '2027-05-31' };
  await program.request('ITEMS_SAVE', { itemName: 'Syrup' }, [{ ...batch, quantity: 3 }], null, []);
  await screen.open('/items');
  await rowMenu('Syrup', 'Adjust Stock');
  await fill('Quantity', '5\n');
  await says('Save without tracking?');
  await click('Cancel');
  await click('Select batch');
  await click('Select');
  await click('Save & New');
  // The opening 3 and the 5 just added.
  await says('(Stock: 8)');
  await click('Cancel');
  await closed();

  await click('Syrup');
  await rowMenu('Add', 'View / Edit');
  await shows('input[value="5"]:focus');
  // Only the total is changed here. The batch chosen earlier has to follow it from 5 to 8, which
  // the text of the next button shows.
  await fill('Quantity', '8');
  // Saving the batch as it is shown, without its day, must not make another one of it.
  await click('Batch No.: A1 · Exp. Date: 05/2027 × 8');
  await says('Batches of this item');
  await click('Save');
  await saysNoMore('Batches of this item');
  await click('Save');
  await says('Stock adjustment updated.');
  const { itemId } = await storedItem(program, 'Syrup');
  // 3 from the opening and 8 from the corrected adjustment, not 3 + 5 + 8. The single entry with
  // its full date, day 31 included, proves that no second batch was made.
  expect(await program.request('ITEM_TRACKING_BATCHES_GET', { itemId, txnType: 2 })).toMatchObject([
    { ...batch, currentQuantity: 11 },
  ]);
});

test('an adjustment of several batches keeps them all when one of them is corrected', async () => {
  const program = await startWith('/', ...BATCH_NUMBER_AND_EXPIRY);
  // Pairs quantities with batch numbers by position, so it serves two batches at most.
  const batches = (...quantities: number[]) =>
    quantities.map((quantity, at) => ({ batchNumber: ['A1', 'B2'][at], quantity }));
  await program.request('ITEMS_SAVE', { itemName: 'Syrup' }, batches(5, 5), null, []);
  const { itemId } = await storedItem(program, 'Syrup');
  // The quantity has to agree with its batches, 1 + 2. The constant assertion keeps the type of
  // the adjustment a literal, not just any string.
  const broken = {
    itemId,
    type: 'REDUCE',
    qty: 3,
    reason: 'Broken',
    date: '2026-05-01',
    batches: batches(1, 2),
  } as const;
  await program.request('STOCK_ADJUSTMENT_SAVE', { ...broken, atPrice: null });
  await screen.open(`/items/${itemId}`);
  await rowMenu('Broken', 'View / Edit');
  await click('Batch No.: A1 × 1; Batch No.: B2 × 2');
  await fill('Qty', '1', `${DIALOG} tbody tr:nth-child(2)`);
  await click('Save');
  await saysNoMore('Batches of this item');
  await click('Save');
  await says('Stock adjustment updated.');
  // A1 was left alone and keeps its reduction, 5 - 1. B2 was corrected from 2 to 1, so it holds 4
  // where it held 3 before.
  expect(await program.request('ITEM_TRACKING_BATCHES_GET', { itemId, txnType: 2 })).toMatchObject([
    { batchNumber: 'A1', currentQuantity: 4 },
    { batchNumber: 'B2', currentQuantity: 4 },
  ]);
});
