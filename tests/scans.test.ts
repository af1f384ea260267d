/*
 * Drives the forms of the program in a real page with keys timed like those of a scanner or a
 * hand, then checks the total on the screen and the lines in storage. Each test opens its own shop
 * with the settings it names, brings a form up, and sends its keys. What matters is which part of
 * the form gets them: the bill, a quantity, the focused field or a dialog. Scans and hand typing
 * share one clock, so the order of the calls decides which keys count as later. The waits on the
 * screen stand between steps wherever the next one needs the result of the last.
 */
import { ymd } from '@shared/format/days';
import { BATCH_FIELDS, TRACKING_SETTING } from '@shared/items/tracking';
import { expect, test } from 'vitest';
import { openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';
import { scan, typeByHand } from './scanner';
import { DIALOG } from './screen';

const { type, says, shows } = screen;

/**
 * Thirteen digits, so `codeOf(9)` is "8900000000009". The totals below follow from a price of 10
 * plus the number of the item: Item 3 costs 13, and Items 1 and 2 together 23.
 */
const codeOf = (item: number) => String(8_900_000_000_000 + item);

test('eight scans and a save are a cash sale, also where a scan meets the number of the invoice', async () => {
  const { program, stored } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  const { page } = program;
  await screen.open('/sale/invoices/new');
  // Waits until the form has come and holds the focus. Without this the keys could arrive while
  // the form is still opening, which is a case of its own in the next test.
  await shows('main input:focus');
  await scan(page, [1, 2, 3, 4].map(codeOf));
  await page.locator('::-p-aria([name="Invoice Number"][role="textbox"])').click();
  // The focus is now in the number of the invoice. At 40 ms a key, a code of 13 digits and Enter
  // takes 560 ms, far slower than the default of 5 ms a key, and must still be taken as a scan.
  // The unknown code comes first, to show that it holds up none of the four behind it.
  await scan(page, [codeOf(99), ...[5, 6, 7, 8].map(codeOf)], 40);
  await says(`No item has the code ${codeOf(99)}.`);
  // Stores this sale and starts the next one. Nothing is awaited before the next scan, so that
  // scan may come while the first sale is still being saved, and must not end up on it.
  await screen.press('Control+KeyN');
  // The next customer's goods.
  await scan(page, [codeOf(9)], 1);
  await says('Total Rs. 19.00');
  await screen.press('Control+KeyS');
  await screen.closed('[data-shortcut="CTRL_T"]');
  expect((await stored(2)).lineItems).toMatchObject([{ itemId: 9, quantity: 1 }]);
  const { header, lineItems } = await stored(1);
  expect(lineItems.map(({ itemId, quantity }) => [itemId, quantity])).toEqual(
    [1, 2, 3, 4, 5, 6, 7, 8].map((id) => [id, 1]),
  );
  // The number is still "1", so no digit of the five codes stayed in the field that had the focus.
  // A balance of 0 means that the sale is paid in full.
  expect(header).toMatchObject({ txn_ref_number_char: '1', txn_balance_amount: 0 });
});

test('what is scanned while a form is being opened belongs to it', async () => {
  const { program } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  // No wait for the focus follows here, on purpose: the two codes are sent while the form may not
  // be there yet, and 11 + 12 must still come to 23.
  await screen.press('Alt+KeyS');
  await scan(program.page, [codeOf(1), codeOf(2)]);
  await says('Total Rs. 23.00');
});

test('of codes that a scanner has kept and sends all at once, none is lost', async () => {
  const { program } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  // `scan` would put a pause of 200 ms after each code. Here the four codes are one text with an
  // Enter between them, so all 56 keys follow each other at 5 ms. The sum is 11 + 12 + 13 + 14 =
  // 50.
  await typeByHand(program.page, `${[1, 2, 3, 4].map(codeOf).join('\n')}\n`, 5);
  await says('Total Rs. 50.00');
});

test('quick entry asks for the quantity of a picked item, and takes scans beside it', async () => {
  const { program, stored } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE', 'BORVIK.QUICKENTRYENABLED');
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await screen.click('Add Item');
  await type('item 20');
  await says('Item 20', '[role="option"][aria-selected="true"]');
  // Enter picks Item 20 and 7 becomes its quantity, but the entry is not yet confirmed. The scan
  // that follows goes onto the bill by itself and must leave the 7 waiting; the next Enter then
  // adds Item 20.
  await type('\n7');
  await scan(program.page, [codeOf(3)]);
  await type('\n');
  // An unusable quantity is left standing in the quick entry while a code is scanned. The scan
  // must still give Item 4 its own line with quantity 1, as the stored lines show at the end.
  await screen.fill('Qty', 'x', '[data-quick-entry]');
  await scan(program.page, [codeOf(4)]);
  await screen.fill('Qty', '1', '[data-quick-entry]');
  await screen.click('Remove line', '[data-line="0"]');
  await type('item 15');
  await says('Item 15', '[role="option"][aria-selected="true"]');
  await type('\n2\n');
  // Enter leads down the quantities, and then to the next goods.
  await screen.fill('Qty', '8', '[data-line="0"]');
  await type('\n\n\nitem 16');
  await says('Item 16', '[role="option"][aria-selected="true"]');
  await type('\n3\n');
  await saveForm();
  const { lineItems } = await stored(1);
  expect(lineItems.map(({ itemId, quantity }) => [itemId, quantity])).toEqual([
    [20, 8],
    [4, 1],
    [15, 2],
    [16, 3],
  ]);
});

test('a scan takes the place of goods whose name is only begun, and what is typed next is its quantity', async () => {
  const { program } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  await screen.open('/sale/invoices/new');
  await screen.click('Search item by name or code...');
  await type('item 1');
  await says('Item 1', '[role="option"]');
  await scan(program.page, [codeOf(3)]);
  await says('Total Rs. 13.00');
  // The 2 goes to the scanned Item 3, and Enter leads on to the next goods: 2 × 13 + 5 × 22 = 136.
  // This also shows that nothing of the half-typed "item 1" is left in the search field.
  await type('2\nitem 12\n5');
  await says('Total Rs. 136.00');
});

test('what is typed after a scan is its quantity, wherever on the form the scan came', async () => {
  const { program, stored } = await openShop();
  const { page } = program;
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await scan(page, [codeOf(3)]);
  // `typeByHand` sets its keys at least 200 ms after the last one of the scan and 90 ms apart, so
  // the figure is told from the code by time alone.
  await typeByHand(page, '5');
  await page.click('main [role="switch"]');
  await scan(page, [codeOf(4)]);
  await typeByHand(page, '6');
  await screen.fill('Invoice Number', '77');
  await scan(page, [codeOf(5)]);
  await typeByHand(page, '7');
  await screen.fill('Invoice Number', '78');
  await screen.press('Tab');
  // Tab has led from the number into the first part of the date, a field that takes digits itself.
  // The stored date must still be today's after a scan and a "10" typed there.
  await shows('[role="spinbutton"]:focus');
  await scan(page, [codeOf(6)]);
  await typeByHand(page, '10');
  await saveForm();
  const { header, lineItems } = await stored(1);
  expect(header).toMatchObject({ txn_ref_number_char: '78', txn_date: expect.stringContaining(ymd(new Date())) });
  expect(lineItems.map(({ itemId, quantity }) => [itemId, quantity])).toEqual([
    [3, 5],
    [4, 6],
    [5, 7],
    [6, 10],
  ]);
});

// Unlike the date of the invoice above, this one is empty, so digits that stray into it would have
// nothing to replace. Four of Item 3 make 4 × 13 = 52.
test('what is typed after a scan into the empty date of a return is its quantity', async () => {
  const { program } = await openShop();
  await screen.open('/sale/returns/new');
  await shows('main input:focus');
  await screen.fill('Invoice Number', '5');
  await screen.press('Tab');
  await shows('[role="spinbutton"]:focus');
  await scan(program.page, [codeOf(3)]);
  await typeByHand(program.page, '4');
  await says('Total Rs. 52.00');
});

test('a quantity that is typed into the party becomes no customer', async () => {
  const { program, stored } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await scan(program.page, [codeOf(3)]);
  await screen.click('Customer (Optional)');
  await typeByHand(program.page, '5');
  // The 5 stands in the customer's field, where it could pass for the name of a new customer.
  // Saving must stop and say so; only after the field is emptied and the quantity entered does the
  // sale go through.
  await screen.press('Control+KeyS');
  await says('Not saved yet');
  await screen.fill('Customer (Optional)', '');
  await screen.fill('Qty', '5');
  await saveForm();
  expect((await stored(1)).lineItems).toMatchObject([{ itemId: 3, quantity: 5 }]);
  expect(program.inFile("SELECT count(*) FROM kb_names WHERE full_name = '5'")).toBe(0);
});

test('what is scanned while a sale is asked about belongs to the next one', async () => {
  const { program, storeOne, stored } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  // These three bills take the numbers 1 to 3, so the sale that is asked about below is read back
  // as number 4.
  for (let bill = 0; bill < 3; bill++) await storeOne(2);
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await scan(program.page, [codeOf(1)]);
  await screen.fill('Qty', '31');
  await screen.press('Control+KeyN');
  await says('is not sufficient to fulfil this sale. Item 1');
  // The question about the stock is still open. The code must neither answer it nor join the sale
  // of 31, but wait for the form that comes after "Yes", whose total is then 19 for Item 9 alone.
  await scan(program.page, [codeOf(9)]);
  await screen.click('Yes');
  await says('Total Rs. 19.00');
  expect((await stored(4)).lineItems).toMatchObject([{ itemId: 1, quantity: 31 }]);
});

test('a late question of the desktop takes neither a scan nor half a figure from the bill, and is not answered by them', async () => {
  const { program } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  const { page } = program;
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await scan(page, [codeOf(1)]);
  await says('Total Rs. 11.00');
  // As late as the question where to print comes when a printer is slow to answer.
  void page.close({ runBeforeUnload: true });
  await page.locator('::-p-aria(Yes)').wait();
  // Both codes end with Enter, and so does the name typed after them. None of these keys may press
  // a button of the question. After "No" the bill holds both goods: 11 + 12 + 13 = 36.
  await scan(page, [codeOf(2), codeOf(3)], 40);
  await typeByHand(page, 'Ali Khan\n');
  await program.click('No', 'button');
  await says('Total Rs. 36.00');

  await screen.fill('Qty', '1');
  void page.close({ runBeforeUnload: true });
  // Here nothing waits for the question to appear, so it can come between two digits: four keys at
  // 150 ms take about 600 ms. The field must end up with the 1 from before and all four digits.
  await page.keyboard.type('2345', { delay: 150 });
  await program.click('No', 'button');
  expect(await screen.fieldValue('Qty')).toBe('12345');
});

test('figures that a script types from click to click are figures', async () => {
  const { program } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  const { page } = program;
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await scan(page, [codeOf(1)]);
  const qty = await page.$('[data-line="0"] [data-cell="quantity"]');
  const price = await page.$('[data-line="0"] [data-cell="rate"]');
  // A triple click selects what the cell holds, so the typing replaces it. The digits then come
  // without any delay, as quick as a scan, and must still count as figures: 2000 × 3000 =
  // 6,000,000.
  await qty!.click({ count: 3 });
  await page.keyboard.type('2000');
  await price!.click({ count: 3 });
  await page.keyboard.type('3000');
  await page.keyboard.press('Tab');
  await says('Total Rs. 6,000,000.00');
});

test('a scanned item can be queued for a label at once, and no other one that begins with its name', async () => {
  const { program } = await openShop();
  await screen.open('/utilities/barcode-generator');
  await shows('main input:focus');
  await scan(program.page, [codeOf(1)]);
  await screen.click('Add to print queue');
  await says('Added 1 label(s) for Item 1');
});

test('a telephone number that a text expander types into its field stays there, and a scan does not', async () => {
  const { program } = await openShop();
  await screen.open('/parties/new');
  // Both texts end with a Tab, so `scan` adds no Enter, and both come at 5 ms a key. The telephone
  // number is kept; the code of the second round must leave that number as it was, hence the same
  // expected value in both rounds.
  for (const typed of ['03001234567\t', `${codeOf(1)}\t`]) {
    await screen.click('Phone Number');
    await scan(program.page, [typed]);
    await expect.poll(() => screen.fieldValue('Phone Number')).toBe('03001234567');
  }
});

test('a scan takes the place of the code that stands in a field, and what is typed as fast joins it', async () => {
  const { program } = await openShop();
  await screen.open('/items/new');
  await screen.fill('Item Code', '');
  await typeByHand(program.page, 'RM');
  // Twice as fast as the "RM" before it, but still typing: the digits must join the letters. The
  // scan further down does the opposite and replaces "RM12" instead of being added to it.
  await typeByHand(program.page, '12\t', 45);
  await expect.poll(() => screen.fieldValue('Item Code')).toBe('RM12');
  await screen.click('Item Code');
  await scan(program.page, [codeOf(99)]);
  await expect.poll(() => screen.fieldValue('Item Code')).toBe(codeOf(99));
});

test('a quantity that is typed is no scan of the item with that code, though all its keys come at once', async () => {
  const { program } = await openShop();
  // An item whose code looks like a quantity. If the 12 typed below were taken as a scan, the bill
  // would hold one Item 2 and one Nut, 12 + 10 = 22, instead of 12 × 12 = 144.
  await program.request('ITEMS_SAVE', { itemName: 'Nut', itemCode: '12', salePricePerUnit: 10 }, null, null, []);
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await screen.click('Search item by name or code...');
  await typeByHand(program.page, 'Item 2\n');
  await typeByHand(program.page, '12\n', 1);
  await says('Total Rs. 144.00');
});

test('a bar code is found under a keyboard that writes other digits, and a quantity typed there is none', async () => {
  const { program } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  await program.request('ITEMS_SAVE', { itemName: 'Nut', itemCode: '12', salePricePerUnit: 10 }, null, null, []);
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  // Swaps each digit for the Persian one at the same place, so "12" becomes "۱۲". The characters
  // differ from those on the label, while the bar code itself is the same.
  const inPersian = (text: string) => text.replace(/\d/g, (digit) => '۰۱۲۳۴۵۶۷۸۹'[Number(digit)]!);
  await scan(program.page, [inPersian(codeOf(1))]);
  await says('Total Rs. 11.00');
  await screen.click('Search item by name or code...');
  await typeByHand(program.page, 'Item 2\n');
  await typeByHand(program.page, `${inPersian('12')}\n`, 1);
  // The scanned Item 1 gives 11, and the typed figure is the quantity of Item 2: 11 + 12 × 12 =
  // 155. Read as the code of the Nut it would give 33.
  await says('Total Rs. 155.00');
});

test('a code with capitals is found with CapsLock on, and under a keyboard that writes Urdu', async () => {
  const { program } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  const sari = { itemName: 'Sari', itemCode: 'SAR-3460', salePricePerUnit: 100 };
  await program.request('ITEMS_SAVE', sari, null, null, []);
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  // CapsLock turns the shifted capitals of the label into small letters. The second text is the
  // same label under the Urdu layout: ص, آ and ڑ sit on the keys of S, A and R. Both must find the
  // one Sari, for 2 × 100.
  await scan(program.page, ['sar-3460', 'صآڑ-۳۴۶۰']);
  await says('Total Rs. 200.00');
});

test('a label that is read under an Urdu keyboard is stored in its own letters, and found if it was stored otherwise', async () => {
  const { program } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE', TRACKING_SETTING.serialEnabled);
  const { page } = program;
  await program.request('ITEMS_SAVE', { itemName: 'Old', itemCode: 'صں-۲۔۵', salePricePerUnit: 100 }, null, null, []);
  // One serial number is stored in Urdu letters and one in Latin letters. Both are scanned in Urdu
  // below, so the comparison has to work whichever way a number was stored.
  await program.request('ITEMS_SAVE', { itemName: 'Phone', salePricePerUnit: 20 }, null, ['صں-۹', 'SN-8'], []);

  await screen.open('/items/new');
  await type('Pipe');
  await screen.fill('Item Code', '');
  await scan(page, ['صں-۱۔۵']);
  expect(await screen.fieldValue('Item Code')).toBe('SN-1.5');
  await saveForm();

  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await scan(page, ['صں-۲۔۵', 'صں-۱۔۵', 'صں-۲۔۵']);
  // The item "Old" is found twice by a code stored in Urdu, 2 × 100. "Pipe" was saved without a
  // price and adds nothing, which is why its line is looked for separately.
  await says('Total Rs. 200.00');
  await shows('[data-cell="item"][value="Pipe"]');
  await screen.click('Search item by name or code...');
  await type('Phone\n');
  await shows(`${DIALOG} input:focus`);
  await scan(page, ['صں-۹', 'صں-۸', 'صں-۷']);
  await says('SN-7 is not in stock', DIALOG);
  // SN-9 and SN-8 are in stock. SN-7 is reported as missing but still counts among the three.
  await says('3 selected', DIALOG);
});

test('a scan into an open list of accounts leaves the one that was chosen, and goes on in its quantity', async () => {
  const { program } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  for (const accountName of ['Punjab Bank', 'Habib Bank'])
    await program.request('BANK_ACCOUNT_SAVE', { accountName, openingBalance: 0, openingDate: '2020-01-01' });
  await program.request('ITEMS_SAVE', { itemName: 'Pipe', itemCode: 'PVC-1', salePricePerUnit: 100 }, null, null, []);
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  for (const [marked, account] of [
    ['', 'Cash'],
    ['Habib', 'Habib Bank'],
  ] as const) {
    await program.page.click('::-p-aria([name="Payment Type"][role="combobox"])');
    await shows('[role="option"]:focus');
    await type(marked);
    // The code begins with P, as Punjab Bank does, so its keys could move the mark in a list that
    // follows typed letters. The first round must keep Cash, and the second the Habib Bank that
    // was marked by typing.
    await scan(program.page, ['PVC-1']);
    await type('2');
    await expect.poll(() => screen.fieldValue('Payment Type')).toBe(account);
  }
  // Each of the two rounds adds two pipes at 100, so 4 × 100.
  await says('Total Rs. 400.00');
});

test('the scan of goods saves the new customer whose dialog is open, and is taken under it while he has no name', async () => {
  const { program } = await openShop();
  const { page } = program;
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await type('Rahim Stores\n');
  await shows(`${DIALOG} input:focus`);
  // Without a name the customer cannot be saved, so the first scan must go to the bill beneath and
  // leave the dialog open. Once the name is back, the next scan saves him and closes it.
  await screen.fill('Party / Business Name', '', DIALOG);
  await scan(page, [codeOf(2)]);
  await says('Total Rs. 12.00');
  await shows(`${DIALOG} input:focus`);
  await type('Rahim Stores');
  await scan(page, [codeOf(1)]);
  await typeByHand(page, '12\n');
  // The 12 belongs to the last scanned goods: 12 for Item 2 and 12 × 11 for Item 1 make 144.
  await says('Total Rs. 144.00');
  expect(await screen.fieldValue('Customer')).toBe('Rahim Stores');
  expect(program.inFile("SELECT count(*) FROM kb_names WHERE full_name LIKE 'Rahim%'")).toBe(1);
});

test('the label of a new batch leads on to its model, and that of the model to the quantity, and neither ends anything', async () => {
  const isScanned = (field: { field: string }) => ['batchNumber', 'modelNumber'].includes(field.field);
  const { program } = await openShop(...BATCH_FIELDS.filter(isScanned).map(({ enabledKey }) => enabledKey));
  await program.request('ITEMS_SAVE', { itemName: 'Amla', itemIstType: 1 }, null, null, []);
  await screen.open('/purchase/bills/new');
  await shows('main input:focus');
  await screen.click('Search item by name or code...');
  // Labels of different shapes: with letters and signs, long enough to pass for the code of goods,
  // and short with a leading zero that must not get lost.
  for (const labels of [
    ['LOT-9A/7', 'MX-2000'],
    ['8961000000778', '70001234'],
    ['0417', '0418'],
  ]) {
    await type('Amla\n');
    await shows(`${DIALOG} [data-code-field] input:focus`);
    // Both labels end with Enter. The first must lead from the batch to the model and the second
    // on to the quantity, where "50" is typed with no field chosen. An Enter that saved the dialog
    // would make the fields below impossible to read.
    await scan(program.page, labels);
    await type('50');
    const fields = ['Batch No.', 'Model No.', 'Qty'].map((name) => screen.fieldValue(name, DIALOG));
    expect(await Promise.all(fields)).toEqual([...labels, '50']);
    await screen.click('Save', DIALOG);
    await screen.closed();
    await screen.click('Search item by name or code...');
  }
});

test('the next goods have their lines under the dialog that an unknown label has opened, and do not save it', async () => {
  const { program } = await openShop();
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await scan(program.page, ['KX-55']);
  await shows(`${DIALOG} input[value="KX-55"]`);
  await scan(program.page, [codeOf(1), codeOf(2)]);
  await says('Total Rs. 23.00');
  await shows(`${DIALOG} input[value="KX-55"]`);
  // The dialog was only left open: no name that begins with KX has been stored by the Enter of the
  // later scans.
  expect(program.inFile("SELECT count(*) FROM kb_names WHERE full_name LIKE 'KX%'")).toBe(0);
});

test('a scan of its number picks a batch, with CapsLock on, too', async () => {
  const { program } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE', BATCH_FIELDS[1]!.enabledKey);
  const batches = ['AB-17', 'CD-18'].map((batchNumber) => ({ batchNumber, quantity: 3 }));
  const syrup = { itemName: 'Syrup', itemCode: 'SYR-1', salePricePerUnit: 100 };
  await program.request('ITEMS_SAVE', syrup, batches, null, []);
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await scan(program.page, ['syr-1']);
  await says('CD-18', DIALOG);
  // What is typed there may be the quantity, and names none of them. The next goods are sold all the same.
  await typeByHand(program.page, '2');
  await scan(program.page, [codeOf(1), codeOf(2)]);
  await says('name none of the batches', DIALOG);
  // Syrup keeps its line although its batch is unsettled: 100 + 11 + 12 = 123.
  await says('Total Rs. 123.00');
  // Without a batch, it is asked for again before the sale is saved.
  await screen.fill('Batch No.', '', DIALOG);
  await screen.fill('Qty', '1', DIALOG);
  await screen.click('Save', DIALOG);
  await screen.closed();
  await screen.press('Control+KeyS');
  await says('No serial number or batch is chosen for: Syrup', DIALOG);
  await screen.press('Enter');
  await says('CD-18', DIALOG);
  // The number comes in small letters, as CapsLock makes it, and is enough to pick the batch and
  // close the dialog without a further key.
  await scan(program.page, ['cd-18']);
  await screen.closed();
  await saveForm();
  // Each batch began with 3, and one Syrup was sold, so the batch with 2 left is the one that was
  // picked.
  const sold = 'SELECT ist_batch_number FROM kb_item_stock_tracking WHERE ist_current_quantity = 2';
  expect(program.inFile(sold)).toBe('CD-18');
});

test('goods that wait for their batch in the scan dialog outlast the next scans, and an unknown code is named', async () => {
  const { program } = await openShop(
    'BORVIK.ENABLEDEFAULTCASHSALE',
    'BORVIK.BARCODESCANNINGENABLED',
    'BORVIK.DIRECTBARCODESCANNINGMODEENABLED',
    BATCH_FIELDS[1]!.enabledKey,
  );
  const batches = ['A', 'B'].map((batchNumber) => ({ batchNumber, quantity: 3 }));
  const toy = { itemName: 'Toy', itemCode: 'TOY-1', salePricePerUnit: 100 };
  await program.request('ITEMS_SAVE', toy, batches, null, []);
  await screen.open('/sale/invoices/new');
  await shows(`${DIALOG} input:focus`);
  // The two Toys have to wait, since two batches could be meant. Neither the unknown code between
  // them nor the goods after them may push them out.
  await scan(program.page, ['TOY-1', codeOf(99), 'TOY-1', codeOf(1)]);
  await says(`No item has the code ${codeOf(99)}.`);
  await screen.press('Control+KeyS');
  await says('Select one entry of each list below first.');
  // One click for each Toy that waits. `click` takes the first usable button of that name, so the
  // second call finds what is still to be chosen.
  await screen.click('Select');
  await screen.click('Select');
  await says('Toy × 2', DIALOG);
  await scan(program.page, [codeOf(2)]);
  await screen.press('Control+KeyS');
  await screen.closed();
  // The dialog hands over all it gathered, before and after the choice: 2 × 100 + 11 + 12 = 223.
  await says('Total Rs. 223.00');
});
