/*
 * Works through the item list, the page of an item, party rates, serial numbers, categories and
 * units as a user would, on a small shop with known figures. The tests begin with startShop, which
 * stores settings, goods, a purchase and a sale by request and then loads the page anew. Stock and
 * money expected later are worked out from those documents, so a change to the shop's figures
 * moves many checks at once. Lists are compared whole and in order, and are polled until they fit,
 * because the screen follows a save with a delay.
 */
import { join } from 'node:path';
import { documentOf, lineOf } from '@main/testing/documents';
import { readWorkbook } from '@main/testing/workbooks';
import type { ItemSavePayload } from '@shared/ipc/operations/items';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { DIALOG, MENU } from './screen';

const { press, type, click, fill, choose, says, saysNoMore, shows, closed, open, row, rowMenu, column } = screen;

const SWITCHES = ['ITEMCATEGORY', 'PARTYWISEITEMRATE', 'ITEM_SERIAL_TRACKING_ENABLED', 'BILLTOBILLENABLED'];
const OPENING = { date: '2024-04-01', atPrice: 77 };
/**
 * The order matters: the items are numbered as they are saved, and tests use these numbers in
 * addresses and document lines. Soap is opened as item 2 that way.
 */
const ITEMS: ItemSavePayload[] = [
  { itemName: 'Rice', itemCode: 'R-5', salePricePerUnit: 100, purchasePricePerUnit: 77, stockQuantity: 20, ...OPENING },
  { itemName: 'Soap', salePricePerUnit: 45 },
  { itemName: 'Phone', itemIstType: 2, stockQuantity: 1, openingSerials: ['SN-1'], ...OPENING },
  { itemName: 'Delivery', itemType: 3, salePricePerUnit: 150 },
];
const [RICE, DELIVERY] = [1, 4];

/** A shop that has bought 10 rice from Ali and sold him 4, with a delivery. */
async function startShop(route: string) {
  const program = await startProgram({ route: '/' });
  await program.request(
    'SETTINGS_SAVE',
    SWITCHES.map((name) => ({ key: `BORVIK.${name}`, value: '1' })),
  );
  // Saved one after another, since the numbers 1 to 4 rest on this order.
  for (const item of ITEMS) await program.request('ITEMS_SAVE', item, item.openingBatches, item.openingSerials, []);
  const saved = await program.page.evaluate(() => window.borvik.parties.save({ fullName: 'Ali Traders' }));
  const { nameId } = (saved as { data: { nameId: number } }).data;
  await program.request('PURCHASE_SAVE', documentOf(nameId, [lineOf(RICE, 10, 77)], { refNumber: 'P1' }));
  // Comes to 550: 4 × 100 for the rice and 150 for the delivery. The payment in a later test is
  // made out for just this sum.
  const sale = documentOf(nameId, [lineOf(RICE, 4, 100), lineOf(DELIVERY, 1, 150)], { refNumber: '9' });
  const { txnId: saleId } = (await program.request('SALE_SAVE', sale)) as { txnId: number };
  await show(program, route);
  return { program, nameId, saleId };
}

async function show(program: Program, route: string) {
  // Data and settings stored by request went past the page, so it has to start again before it is
  // looked at.
  await program.reload();
  await shows('nav');
  await open(route);
}

/**
 * Polls because rows arrive after the action that changes them. The comparison covers order and
 * number of rows, so one row too many fails as well.
 */
const lists = (field: string, ...texts: string[]) => expect.poll(() => column(field)).toEqual(texts);

/** Closes it too: it would lie over the buttons at the top for seconds. */
async function readToast(text: string) {
  await says(text);
  await screen.closeToast();
}

async function tick(name: string) {
  // The row is turned into a selector first, which confines the click to the checkbox of that row.
  await click('Select row', await row(name));
}

async function clickRow({ page }: Program, text: string, count = 1) {
  // Waits until no dialog lies over the list, which would catch the click. A count of 2 makes it a
  // double click.
  await closed();
  await page.click(`${await row(text)} [data-field]:nth-of-type(3)`, { count });
}

async function menuOf({ page }: Program, text: string) {
  await click('Row Options Menu', await row(text));
  await shows(MENU);
  const entries = await page.$$eval('[role="menuitem"]', (all) => all.map(({ textContent }) => textContent));
  // The menu is closed again and its end awaited, so that the caller finds the list uncovered.
  await press('Escape');
  await closed(MENU);
  return entries;
}

test('items are added, filtered, exported, marked and deleted from their list', async () => {
  const { program } = await startShop('/items');
  await click('New Item', 'header');
  await fill('Item Name', 'Tea', DIALOG);
  await press('Control+KeyS');
  // The delivery is missing because services have a tab of their own.
  await lists('itemName', 'Phone', 'Rice', 'Soap', 'Tea');
  await closed();
  // Rice holds 20 + 10 - 4 = 26 at 77, which is 2,002, and the one phone adds 77. Soap and tea
  // have no stock.
  await says('Stock Value Rs. 2,079.00');
  await readToast('Item added successfully.');

  await choose('Stock', 'Hide out of stock');
  await fill('Search by name or item code', 'r-5');
  await lists('qty', '26');
  const file = join(program.userData, 'items.xlsx');
  // Answers in place of the system's save dialog, and must be set before the export asks for a
  // path.
  program.answers.chooseSavePath = () => file;
  await click('Export to Excel');
  await readToast('1 row(s) exported.');
  // The last row of the sheet. Its final figure is the stock value, 26 × 77.
  expect((await readWorkbook(file)).rows.at(-1)).toEqual(['Rice', 'R-5', 'Active', 26, 100, 77, 2002]);
  // The printing answer is put in place before the click, so that the job cannot pass unseen.
  const printed = new Promise((resolve) => {
    program.answers.printHtml = (job) => resolve(JSON.stringify(job));
  });
  await click('More page actions');
  await click('Print', MENU);
  expect(await printed).toContain('R-5');
  await screen.closeToast();

  await click('Rice');
  await click('Back to Items');
  // Search and stock filter are kept in the address, so the way back from the item restores them.
  await screen.arrivesAt('/items?q=r-5&oos=1');
  await click('Clear');
  await lists('itemName', 'Phone', 'Rice', 'Soap', 'Tea');
  await tick('Rice');
  // Rice is ticked, but the menu of a row acts on that row alone: one item is marked, and the
  // selection is dropped afterwards.
  await rowMenu('Tea', 'Mark Inactive');
  await readToast('1 item marked inactive.');
  await lists('itemName', 'Phone', 'Rice', 'Soap');
  await saysNoMore('selected');
  await choose('Item status filter', 'All');
  await tick('Tea');
  await tick('Rice');
  // Of the two ticked items only Tea was inactive, so the count is 1 and not 2.
  await click('Mark as Active');
  await readToast('1 item marked active.');

  await rowMenu('Rice', 'Delete');
  await readToast('already used in transactions');
  await tick('Tea');
  await tick('Rice');
  await click('Delete');
  await click('Yes');
  // A mixed deletion does what it can: Tea goes, while Rice is kept for its documents and named.
  await says('1 deleted. 1 could not be deleted: Rice', DIALOG);
  await click('OK');
  await rowMenu('Soap', 'Delete');
  await click('Yes');
  await lists('itemName', 'Phone', 'Rice');
  await click('Services');
  await lists('itemName', 'Delivery');
});

test("an item's page follows its adjustments, payments and deleted documents", async () => {
  const { program, nameId, saleId } = await startShop('/items');
  // Written straight into the database. The statement has no condition, so all items get this
  // unit.
  program.inFile(
    "UPDATE kb_items SET base_unit_id = (SELECT unit_id FROM kb_item_units WHERE unit_short_name = 'Bag')",
  );
  await open(`/items/${RICE}`);
  await says('Stock Quantity: 26');
  await click('Adjust Stock');
  await says('Bag', DIALOG);
  // 25 m of a coil of 90 m are no round figure.
  await fill('Quantity', '5.277778', DIALOG);
  await fill('Details', 'Recount');
  await press('Control+KeyS');
  // 26 + 5.277778, shown with five decimals. The form must still bring back all six when the
  // adjustment is opened again.
  await says('Stock Quantity: 31.27778');
  await clickRow(program, 'Recount', 2);
  await expect.poll(() => screen.fieldValue('Quantity', DIALOG)).toBe('5.277778');
  await fill('Quantity', '8', DIALOG);
  await press('Control+KeyS');
  // The correction replaces the old quantity: 26 + 8, not 31.277778 + 8.
  await says('Stock Quantity: 34');

  const payment = await program.request('PAYMENT_RECEIVE_SAVE', { nameId, date: '2024-05-11', amount: 550 });
  const links = [{ invoiceId: saleId, amount: 550 }];
  await program.request('PAYMENT_LINK_INVOICES', { paymentId: (payment as { txnId: number }).txnId, links });
  await click('Refresh');
  await fill('Search transactions', '10/05 sale');
  await lists('paymentStatus', 'Paid');
  await rowMenu('Sale', 'Payment History');
  await says('Total Rs. 550.00 · Balance due Rs. 0.00');
  await click('Unlink 1');
  await click('Unlink');
  await says('No Payment History Found.');
  await click('Close', DIALOG);
  // Unlinking leaves the sale without its payment, so the full sum is owed again.
  await lists('paymentStatus', 'Unpaid');

  await program.request('TXN_PASSCODE_SET', { passcode: '4321' });
  await rowMenu('Sale', 'Delete');
  await says('Delete this Sale 9? This cannot be undone.');
  await press('Enter');
  await fill('Enter Passcode', '4321\n');
  // The deleted sale gives its 4 back, 34 + 4.
  await says('Stock Quantity: 38');
  await click('Clear');
  await rowMenu('Recount', 'Delete');
  await click('Delete', DIALOG);
  await fill('Enter Passcode', '4321\n');
  // Without the adjustment of 8, 30 are left: the 10 bought and the 20 of the opening, which are
  // the two rows that remain.
  await says('Stock Quantity: 30');
  await lists('qty', '10', '20');

  await open('/items/abc');
  await says('This item was not found.');
});

test('party rates and serial numbers are kept by hand', async () => {
  const { program } = await startShop('/items');
  await rowMenu('Soap', 'Party Rates');
  await fill('Party', 'ali traders', DIALOG);
  await press('Tab');
  // A lone decimal point is not taken for zero.
  await fill('Sale Rate', '.\n');
  await says('Not a number');
  await fill('Sale Rate', '42.5\n');
  await lists('partyItemRateSalePrice', 'Rs. 42.50');
  await click('Delete Party Rate');
  await says('No party rates for this item yet.');
  await press('Escape');

  await rowMenu('Phone', 'Serial / IMEI Numbers');
  await fill('New Serial / IMEI Number', 'SN-1\n');
  await says('Serial number SN-1 already exists for this item');
  // The spaces around the number are cut off, as the list below shows.
  await fill('New Serial / IMEI Number', ' SN-2 \n');
  await fill('New Serial / IMEI Number', 'SN-3\n');
  await lists('serialNumber', 'SN-1', 'SN-2', 'SN-3');
  await click('Delete Serial Number', '[data-id="2"]');
  await lists('serialNumber', 'SN-1', 'SN-3');
  // The second half of a double click meets the row that has moved up.
  await program.page.mouse.down({ clickCount: 2 });
  // The pointer has not moved since the deletion, so this lands on the row that took the place of
  // SN-2. SN-3 has to be still there afterwards.
  await program.page.mouse.up({ clickCount: 2 });
  await fill('New Serial / IMEI Number', 'SN-4\n');
  await lists('serialNumber', 'SN-1', 'SN-3', 'SN-4');
  await click('Delete Serial Number');
  await shows(`${DIALOG} [role="alert"]`);
  // The refusal must be told in the program's words and not by passing on the message of the
  // database.
  await saysNoMore('FOREIGN KEY');
});

test('categories and units are made, filled and deleted', async () => {
  const { program } = await startShop('/items?tab=category');
  await click('Add Category');
  await fill('Category Name', 'Food');
  await press('Control+KeyN');
  await lists('name', 'Food', 'General');
  // The form is empty and focused after the save, so the text needs no field. A category that
  // differs in case only is refused.
  await type('FOOD\n');
  await says('Specified category already exists');
  await fill('Category Name', 'Other\n');
  await readToast('New category saved successfully.');
  await clickRow(program, 'Food');
  await click('Move to this category');
  await fill('Search items', 'r-5');
  await click('Select all shown');
  await click('Move');
  await readToast('Items moved successfully');
  await lists('itemName', 'Rice');
  await rowMenu('Food', 'Delete Category');
  await readToast('there are items under it');
  await rowMenu('Other', 'Delete Category');
  await click('Yes');
  await readToast('Category deleted successfully.');
  // Rice is in Food. Soap, Phone and Delivery are still in General.
  await lists('itemsCount', '1', '3');

  await click('Products');
  await tick('Soap');
  await click('Move to Category');
  await choose('Category', 'Food', DIALOG);
  await click('Move');
  await readToast('1 item moved to Food.');
  // One value for each of Phone, Rice and Soap, in that order.
  await lists('category', 'General', 'Food', 'Food');

  await program.page.evaluate("location.hash = '/items/units/new'");
  await fill('Unit Name', 'Crate');
  await fill('Short Name', 'crt\n');
  await readToast('Item Unit saved successfully.');
  await closed();
  await fill('Search units', 'crt');
  await lists('unitName', 'Crate');
  await clickRow(program, 'Crate');
  await click('Add Conversion', 'main');
  await choose('Secondary Unit', 'PIECES (Pcs)');
  // A comma is refused in a rate, unlike in the sale price of the item form.
  await fill('Conversion Rate', '1,000\n');
  await says('the rate is valid.');
  await fill('Conversion Rate', '1000\n');
  await readToast('Unit conversion saved.');
  await says('1 Crate = 1000 PIECES');
  await click('Assign Units');
  await click('Soap', DIALOG);
  await click('Next');
  await choose('Base Unit', 'Crate (crt)');
  await choose('Conversion', '1 Crate = 1000 PIECES');
  await click('Assign');
  await readToast('Item Unit Mapping updated successfully.');
  await lists('itemsCount', '1');
  await rowMenu('Crate', 'Delete Unit');
  await click('Yes');
  // Soap was given the unit just before, which is what stops the deletion.
  await says('This unit is used by an item');
  await open('/items/2');
  await says('Category: Food · Unit: crt / Pcs');
});

test('an address leads to an item, and says why no unit can be added while units are off', async () => {
  const { program } = await startShop('/items');
  await program.page.evaluate(`location.hash = '/items?tab=services&itemId=${DELIVERY}'`);
  await screen.arrivesAt(`/items/${DELIVERY}`);
  // Switched off by request, so the page is loaded anew before the address is tried. The address
  // then leads back to the products, with the reason told.
  await program.request('SETTINGS_SAVE', [{ key: 'BORVIK.ITEMUNITENABLED', value: '0' }]);
  await show(program, '/');
  await program.page.evaluate("location.hash = '/items/units/mapping/new'");
  await says('Units are off.');
  await screen.arrivesAt('/items?tab=products');
});

test('a salesman sees no purchase price and no sale but his own', async () => {
  const { program, nameId } = await startShop('/');
  await program.request('URP_TOGGLE', true);
  await program.request('URP_FIRST_ADMIN_CREATE', 'Owner', 'first');
  await program.request('URP_USER_SAVE', { userName: 'Sam', passcode: '2222', userRoleId: 3 });
  // The owner was created first, so the second user has number 2. The sale saved after this login
  // is his own, while the earlier one is not.
  expect(await program.request('URP_LOGIN', 2, '2222')).toMatchObject({ success: true });
  const sale = documentOf(nameId, [lineOf(RICE, 1, 100), lineOf(DELIVERY, 2, 150)], { refNumber: '10' });
  await program.request('SALE_SAVE', sale);

  await show(program, '/items');
  await lists('salePrice', '0.00', '100.00', '45.00');
  expect(await program.text()).not.toMatch(/Purchase Price|Stock Value|77\.00/);
  await click('Rice');
  // The stock counts all documents, 20 + 10 - 4 - 1, even those he may not see.
  await says('Stock Quantity: 25');
  // Waits for a row before the column is read, as the next check does not poll.
  await row('Ali Traders');
  // Rows without a number are left out. The owner's sale 9 must not be among the rest.
  expect((await column('invoiceNo')).filter(Boolean)).toEqual(['10']);
  expect(await program.text()).not.toMatch(/Purchase Price|Stock Value|77\.00/);
  expect(await menuOf(program, 'Ali Traders')).not.toContain('Delete');
  await open(`/items/${DELIVERY}`);
  // Only his own line, 2 × 150. The delivery of 150 on the other sale is hidden.
  await lists('amount', 'Rs. 300.00');
});
