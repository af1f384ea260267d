/*
 * Types, pastes and clicks in the running program as a user would, and checks that what was
 * entered ends up in the right field and in the stored record, or is refused with a reason. Each
 * test starts a program of its own, all but the one about firms with the shop of `SHOP`. Keys go
 * to whatever has the focus, so the tests wait for a focused field or a text on the screen before
 * they type on. The outcome is read back with `program.request` or with SQL through
 * `program.inFile`. A read that directly follows the save is polled, because pressing the key does
 * not wait until the record is stored.
 */
import { Queries } from '@shared/settings/keys';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { DIALOG, HELD } from './screen';

const { press, type, paste, click, fill, fieldValue, says, saysNoMore, shows, closed } = screen;

const TOAST = '.MuiSnackbar-root';
/**
 * Without documents at the start, the first one that a test saves gets the id 1. The reads by id
 * 1, and the SQL without a WHERE clause, rely on that.
 */
const SHOP = { parties: 3, items: 30, documents: 0, lines: 0 };
const SEARCH = 'Search item by name or code...';

/** A new document with its party, ready for its first item. */
async function begin(route: string, settings?: Record<string, string>) {
  const program = await startProgram({ company: SHOP, settings, route });
  // Typing before the field has the focus would send the letters elsewhere.
  await shows('input[placeholder="Full name or business name"]:focus');
  await type('Party 1');
  await press('Tab');
  // The balance appears once the party is taken, so the caller goes on with a settled form.
  await says('BAL:');
  return program;
}

/** Presses Save, and waits until the item of the second line is asked for. */
async function saveAsksForItem(problem: string) {
  await press('Control+KeyS');
  await says('A line does not name an item yet.');
  // Lines count from 0, so this is the second one. The field must be marked and hold the focus,
  // since the callers type their correction without clicking first.
  await shows('[data-line="1"] [data-cell="item"][aria-invalid="true"]:focus');
  await says(problem, '[data-line="1"]');
}

test.each([
  ['/sale/invoices/new', 'SALE_GET_BY_ID'],
  ['/purchase/bills/new', 'PURCHASE_GET_BY_ID'],
] as const)('%s is not saved without the goods that were typed and not picked', async (route, read) => {
  const program = await begin(route);
  await click(SEARCH);
  // The first Enter takes item 2 and leads to its quantity, the second one leads to the next line.
  // "Umbrella" is left there without Enter, so nothing has picked or refused it before the save.
  await type('item 2\n1\nUmbrella');
  await saveAsksForItem('Not in the list.');

  // Tab goes on to the figures, and the line keeps them once its item is found.
  await press('Control+KeyA');
  await type('Parasol');
  await press('Tab');
  await type('3');
  // Two Tabs pass over the field between quantity and price: 3 becomes the quantity, 450 the
  // price.
  await press('Tab', 'Tab');
  await type('450');
  await saveAsksForItem('Not in the list.');
  await press('Control+KeyA');
  // The name is written out in other letter case and not picked from the list. The save itself has
  // to find the item, and must leave the 3 and the 450 of the line alone.
  await type('ITEM 12');
  await press('Control+KeyS');
  // `toMatchObject` also compares the length of an array, so a third line, or a lost one, would
  // fail here.
  await expect
    .poll(() => program.request(read, 1))
    .toMatchObject({ lineItems: [{ quantity: 1 }, { quantity: 3, priceperunit: 450 }] });
});

test('a name outlasts the dialog that was to add it, and one of an inactive item is told apart', async () => {
  const program = await begin('/sale/invoices/new');
  await program.request('ITEMS_SET_ACTIVE', { itemIds: [3], isActive: false });
  // The item was changed behind the screen's back. Leaving the form and opening it again starts it
  // afresh, with item 3 inactive.
  await screen.open('/');
  await screen.open('/sale/invoices/new');
  await shows('input[placeholder="Full name or business name"]:focus');
  await type('Nadia');
  await press('Tab');
  await says('New party: "Nadia" is created when you save');

  await click(SEARCH);
  // Unlike in the test above, Enter follows the unknown name and opens the dialog for a new item.
  // Escape gives that up, and the name must still stand in the line for the next save to complain
  // about.
  await type('item 2\n1\nUmbrella\n');
  await shows(`${DIALOG} input:focus`);
  await press('Escape');
  await closed();
  await saveAsksForItem('Not in the list.');
  await type('Parasol\n');
  await shows(`${DIALOG} input:focus`);
  await press('Escape');
  await closed();
  await program.page.click('[data-line="1"] [data-cell="item"]');
  await type('Parapluie');
  // The value is exactly the new word, not "ParasolParapluie": after the click, typing replaces
  // the name whose dialog was given up.
  expect(
    await program.page.$eval('[data-line="1"] [data-cell="item"]', (field) => (field as HTMLInputElement).value),
  ).toBe('Parapluie');

  await press('Control+KeyA');
  await type('item 3');
  await says('The item "item 3" is inactive.');
  // An inactive item still owns its name, so offering to add it would lead to a second item of the
  // same name.
  await saysNoMore('Add "item 3" as a new item');
  await saveAsksForItem('This item is inactive.');

  // A name typed over another item stands for itself, too; without it the item is there again.
  await press('Control+KeyA');
  await type('item 4');
  await press('Shift+Tab');
  await click('Item', '[data-line="0"]');
  await type('Lamp');
  await press('Control+KeyS');
  await shows('[data-line="0"] [aria-invalid="true"]:focus');
  // Emptying the field drops "Lamp" and brings back item 2, which the line held before. That is
  // why the same key sequence can end with a save that goes through.
  await press('Control+KeyA', 'Backspace', 'Control+KeyS');
  await expect
    .poll(() => program.request('SALE_GET_BY_ID', 1))
    .toMatchObject({ lineItems: [{ itemId: 2 }, { itemId: 4 }] });
});

test('the quick entry holds the save until its item is among the lines', async () => {
  const program = await begin('/sale/invoices/new', { [Queries.SETTING_QUICK_ENTRY_ENABLED]: '1' });
  await fill('Add Item', 'item 2');
  await press('Control+KeyS');
  await says('An item was typed but not added.');
  // The cursor is in the quantity, and Enter adds the item.
  await type('2\n');
  await fill('Add Item', 'Umbrella');
  await press('Control+KeyS');
  await says('Not in the list.', '[data-quick-entry]');
  await press('Control+KeyA', 'Backspace', 'Control+KeyS');
  // One line only. "Umbrella" was cleared from the entry before the save and must not have become
  // a second line.
  await expect.poll(() => program.request('SALE_GET_BY_ID', 1)).toMatchObject({ lineItems: [{ quantity: 2 }] });
});

test('an expense keeps the item whose dialog was given up, and Tab leads on to the figures without one', async () => {
  const program = await startProgram({ company: SHOP, route: '/expenses/new' });
  await shows('main input:focus');
  await type('Repairs');
  // Enter on an unknown name opens the dialog here too, but an expense line may keep a bare name.
  // After Escape "Umbrella" stays and is stored, whereas an invoice would refuse it.
  await fill('Item', 'Umbrella\n');
  await shows(`${DIALOG} input:focus`);
  await press('Escape');
  await closed();
  await fill('Price/Unit', '450');
  await program.page.click('[data-line="1"] input');
  // Each Tab leads to the next field of the line: "Paint" is the item, 2 the quantity, 99.5 the
  // price. No dialog may come between, or the figures would be typed into it.
  for (const text of ['Paint', '2', '99.5']) {
    await type(text);
    await press('Tab');
  }
  await press('Control+KeyS');
  await expect
    .poll(() => program.request('EXPENSE_GET_BY_ID', 1))
    .toMatchObject({
      lines: [{ itemName: 'Umbrella' }, { itemName: 'Paint', quantity: 2, pricePerUnit: 99.5 }],
    });
});

const PAYMENT = '/payments/receive/new';

test('after a refusal is mended, the success shows at once; and no refusal follows the user elsewhere', async () => {
  const { page } = await startProgram({
    company: SHOP,
    settings: { 'BORVIK.DISABLEINVOICEPREVIEW': '1' },
    route: '/sale/invoices/new',
  });
  await shows('input[placeholder="Full name or business name"]:focus');
  await press('Control+KeyS');
  await says('This field is required.', TOAST);
  await fill('Customer', 'Party 1\n');
  // The refusal has to go as soon as its field is filled, before another save is tried.
  await saysNoMore('This field is required.', TOAST);
  await press('Control+KeyS');
  await says('Please add at least one item', TOAST);
  await click(SEARCH);
  await type('item 2\n');
  // The refusal about the missing item is not waited out here. The success has to take its place,
  // and the measured time covers the key press, the save and the message.
  const start = Date.now();
  await press('Control+KeyS');
  await says('Sale saved', TOAST);
  expect(Date.now() - start).toBeLessThan(3000);
  await screen.arrivesAt('/sale/invoices');

  await screen.open('/sale/invoices/new');
  await press('Control+KeyS');
  await says('This field is required.', TOAST);
  await press('Alt+KeyP');
  await screen.arrivesAt('/purchase/bills/new');
  // Looked up once and without waiting, so a message that fades only after the arrival on the
  // other page fails the test.
  expect(await page.$(TOAST)).toBeNull();
});

test.each([
  ['/sale/invoices/new', 'Customer'],
  ['/purchase/bills/new', 'Party'],
  ['/expenses/new', 'Expense Category'],
  [PAYMENT, 'Party / Customer'],
  ['/cash-bank/party-to-party-transfers?new=1', 'Amount'],
  ['/cash-bank/loan-accounts?add=1', 'Account Name'],
])('%s is left without a question while it is empty; typed work stays on Enter', async (route, field) => {
  await startProgram({ company: SHOP, route });
  // Filling in nothing visits the field and leaves it empty. That alone must not count as work to
  // be lost, so Alt+N leads straight to the new party.
  await fill(field, '');
  await press('Alt+KeyN');
  await screen.arrivesAt('/parties/new');
  await screen.open(route);
  // Digits are accepted by the name fields and by the amount alike, so one text serves all the
  // routes.
  await fill(field, '12');
  await press('Tab', 'Alt+KeyN');
  await says('Discard', DIALOG);
  // Enter answers the question with staying. Were "Discard" the default button, a hasty Enter
  // would throw the work away.
  await press('Enter');
  expect(await fieldValue(field)).toBe('12');
});

test('a firm that stays says why', async () => {
  const program = await startProgram({ route: '/settings/firms' });
  await screen.rowMenu('My Company', 'Delete');
  await click('Yes', DIALOG);
  await says('This firm cannot be deleted because it is the only one.', TOAST);
  const firm = await program.request('FIRM_SAVE', { firmName: 'Branch' });
  // The new firm has the id 2, so there are two firms now and the first reason no longer applies.
  expect(firm).toMatchObject({ data: 2 });
  // The payment names no firm. The refusal below shows that it counts as a document of "My
  // Company".
  await program.request('PAYMENT_RECEIVE_SAVE', { newPartyName: 'Ali', date: '2024-03-05', amount: 7 });
  await screen.open('/');
  await screen.open('/settings/firms');
  await screen.rowMenu('My Company', 'Delete');
  await click('Yes', DIALOG);
  await says('because documents, loans or transfers are in its name.', TOAST);
});

test.each([
  ['/items/new', 'Item Code', 30],
  ['/parties/new', 'Party / Business Name', 200],
  ['/sale/invoices/new', 'Customer', 200],
  ['/expenses/new', 'Expense Category', 50],
  [PAYMENT, 'Receipt No.', 64],
])('%s does not cut what is too long for "%s", and waits with the save', async (route, field, most) => {
  await startProgram({ company: SHOP, route });
  // Gives exactly `most` digits, for limits up to 200, as ten digits are repeated 20 times. With
  // 30 the field receives 30 digits and an X, and the message must read "At most 30 characters;
  // these are 31."
  const text = '0123456789'.repeat(20).slice(0, most);
  await fill(field, `${text}X`);
  await says(`At most ${most} characters; these are ${most + 1}.`);
  await press('Control+KeyS');
  await says(`At most ${most} characters`);
  // The X at the very end shows that nothing was cut, and the unchanged address that the save did
  // not go through.
  expect(await fieldValue(field)).toBe(`${text}X`);
  expect(await screen.address()).toBe(route);
  // Removing the X brings the text down to the limit itself, which is still allowed.
  await press('End', 'Backspace');
  await saysNoMore('At most');
});

test('what nobody sees stays out of a copied text, and makes no other name', async () => {
  const program = await startProgram({
    company: SHOP,
    settings: { 'BORVIK.TINNUMBERENABLED': '1' },
    route: '/parties/new',
  });
  await shows('input:focus');
  // The pasted text carries marks for the writing direction and a no-break space, and the next
  // paste a line end. What remains must equal "Party 1", a party of the shop, or the same name
  // could be stored twice in a form that looks alike.
  await paste('\u202b Party\u00a0\u202c');
  await type(' ');
  await paste('1\r\n');
  await press('Control+KeyS');
  await says('Party name already exists');
  await press('End');
  // What shapes the letters of a word stays.
  await paste('\t\u200fعلی\u200cرضا\ufeff');
  await fill('Billing Address', '');
  // An address has several lines, so here the line breaks, even the empty line, must survive the
  // cleaning that a name gets.
  await paste('Shop 1\n\nLahore');
  await fill('NTN', '');
  await paste('\u200e1234567-8901234 ');
  await press('Control+KeyS');
  await screen.arrivesAt('/parties');
  // The highest id is the party just saved. Joining the columns with a bar lets one string check
  // all three fields, and shows a stray blank at either end of them.
  expect(
    program.inFile(
      "SELECT full_name || '|' || address || '|' || name_tin_number FROM kb_names WHERE name_id = (SELECT max(name_id) FROM kb_names)",
    ),
  ).toBe('Party 1 علی\u200cرضا|Shop 1\n\nLahore|1234567-8901234');
});

test('two phone numbers do not become one, and no time becomes another', async () => {
  const program = await startProgram({
    company: SHOP,
    settings: { 'BORVIK.TXNTIMEENABLED': '1' },
    route: '/parties/new',
  });
  await fill('Party / Business Name', 'Nadia');
  // Dropping the slash would run both numbers together into one that nobody has, so the entry is
  // refused instead.
  await fill('Phone Number', '0300-1234567/0321-7654321');
  await press('Control+KeyS');
  await says('Invalid phone number');
  // As it is copied from a message, and typed on an Arabic keyboard.
  await fill('Phone Number', '\u202a+92\u00a0300 ١٢٣٤٥٦٧\u202c');
  await press('Control+KeyS');
  await expect
    .poll(() => program.inFile("SELECT phone_number FROM kb_names WHERE full_name = 'Nadia'"))
    .toBe('+92 300 1234567');
  await screen.arrivesAt('/parties');

  await screen.open('/expenses/new');
  await shows('main input:focus');
  await type('Rent');
  await fill('Total', '100');
  // There is no hour 25 and no minute 61. The entry must be refused, not bent into some valid
  // time.
  await fill('Time', '2561');
  await press('Control+KeyS');
  await says('Enter a valid time');
  // Typed straight away: the refusal leaves the cursor in the time, and the new digits replace the
  // old ones. 905 is read as 9:05 and stored in seconds since midnight: (9 * 60 + 5) * 60 = 32700.
  await type('905');
  await press('Control+KeyS');
  await expect.poll(() => program.request('EXPENSE_GET_BY_ID', 1)).toMatchObject({ txnTime: (9 * 60 + 5) * 60 });
});

/** Presses the place of a field or a button, also while an open list covers the window. */
async function pressPlaceOf({ page }: Program, name: string, count = 1, onName = false) {
  await screen.settled();
  // This function runs in the page and cannot see the variables around it, so the name and the
  // flag are handed over as arguments.
  const read = (name: string, onName: boolean) => {
    // The first label that begins with the name wins, so "Amount" also finds "Amount (Rs.)". If
    // none does, reading its place throws and the test fails.
    const label = [...document.querySelectorAll('.MuiInputLabel-root, [data-saves]')].find(({ textContent }) =>
      textContent.startsWith(name),
    );
    // The parent of the label is the whole field, and with `onName` only the label itself is
    // measured. The point lies 20 pixels from the left edge at half the height: a field at 100,
    // 200 that is 40 high is pressed at 120, 220.
    const { x, y, height } = (onName ? label! : label!.parentElement!).getBoundingClientRect();
    return [x + 20, y + height / 2] as const;
  };
  const place = await page.evaluate(read, name, onName);
  // The mouse goes to a point and not to an element, so the press first meets whatever lies on
  // top, such as the backdrop of a list. `HELD` applies to a single press only; spreading `false`
  // adds nothing.
  await page.mouse.click(...place, { count, ...(count === 1 && HELD) });
}

test('letters choose in a drop-down, open or closed, and no list keeps a save or a click to itself', async () => {
  const program = await startProgram({ company: SHOP, route: PAYMENT });
  for (const accountName of ['HBL Main', 'HBL Shop', 'Meezan'])
    await program.request('BANK_ACCOUNT_SAVE', { accountName, openingBalance: 0, openingDate: '2020-01-01' });
  await screen.open('/');
  await screen.open(PAYMENT);
  await fill('Party / Customer', 'Party 1\n');
  await fill('Amount (Rs.)', '50');
  const account = 'div[role="combobox"]';
  const list = '[role="listbox"]';
  const chosen = () => fieldValue('Payment Mode');
  // Focused without a click, so the list stays closed while letters are typed.
  await program.page.focus(account);
  // Both HBL accounts share "hbl ", and only the "s" tells them apart. The blank therefore has to
  // count as part of the name and must not open the list, as it otherwise does on a drop-down.
  await type('hbl s');
  await shows(`${account}[aria-expanded="false"]:focus`);
  expect(await chosen()).toBe('HBL Shop');
  // A figure names no account, and "A" only begins the entry that adds one.
  await type('7a');
  expect(await chosen()).toBe('HBL Shop');

  await program.page.click(account, HELD);
  await shows(list);
  await type('hbl m\n');
  await closed(list);
  expect(await chosen()).toBe('HBL Main');

  await program.page.click(account, HELD);
  await shows(list);
  // No Enter follows. The press beside the list has to keep Meezan, close the list and put the
  // cursor into the amount, all at once.
  await type('m');
  await pressPlaceOf(program, 'Amount');
  await closed(list);
  expect(await chosen()).toBe('Meezan');
  await shows('input[inputmode="decimal"]:focus');

  // On its own field a press only closes the list.
  await program.page.click(account, HELD);
  await shows(list);
  await program.page.click(account, HELD);
  await closed(list);

  await press('ArrowDown');
  await shows(list);
  await type('hbl s');
  // The list is still open and its choice not confirmed. The save must take "HBL Shop" all the
  // same, not Meezan from before.
  await press('Control+KeyS');
  const bookedTo = `SELECT paymentType_name FROM kb_transactions JOIN kb_paymentTypes ON paymentType_id = txn_payment_type_id`;
  await expect.poll(() => program.inFile(bookedTo)).toBe('HBL Shop');
});

test('a click beside an open list leads into the field that it meets: what was typed there was lost', async () => {
  const program = await startProgram({ company: SHOP, route: PAYMENT });
  await fill('Party / Customer', 'Party 1\n');
  // Each row gives the field to press, the text to type there, what is typed into the open list
  // before, the number of presses, and whether the label itself is pressed.
  for (const [field, text, typedBefore, count, onName] of [
    ['Amount (Rs.)', '42', '', 1],
    ['Notes', 'Rest', 'xyz', 1],
    ['Amount (Rs.)', '61', '', 1, true],
    // The list still fades out under the second press.
    ['Amount (Rs.)', '73', 'che', 2],
  ] as const) {
    await program.page.click('div[role="combobox"]', HELD);
    await shows('[role="listbox"]');
    await type(typedBefore);
    await pressPlaceOf(program, field, count, onName);
    await type(text);
    await closed('[role="listbox"]');
    // The whole value is compared. The amount is entered three times, and a press that only placed
    // the cursor would give "4261" instead of "61".
    expect(await fieldValue(field)).toBe(text);
  }
  await press('Control+KeyS');
  await expect.poll(() => program.inFile('SELECT txn_cash_amount FROM kb_transactions')).toBe(73);
});

test('a click beside an open list also opens the next one, enters a date and saves: a withdrawal was booked as a deposit', async () => {
  const program = await startProgram({ company: SHOP, route: '/' });
  for (const accountName of ['HBL', 'Meezan'])
    await program.request('BANK_ACCOUNT_SAVE', { accountName, openingBalance: 900, openingDate: '2020-01-01' });
  await screen.open('/cash-bank/account-adjustment');
  // No list is closed between the steps, so each press meets the list that the step before left
  // open. The account is chosen twice, and the second choice, Meezan, has to replace HBL.
  for (const [field, text] of [
    ['Account', 'h'],
    ['Date', '27122025'],
    ['Account', 'm'],
    ['Adjustment type', 'w'],
    ['Amount (Rs.)', '500'],
  ] as const) {
    await pressPlaceOf(program, field);
    await type(text);
  }
  // Opens the list of accounts once more, so that Save is pressed with a list lying over the
  // window. The account must stay as it was.
  await pressPlaceOf(program, 'Account');
  await pressPlaceOf(program, 'Save');
  const booked = `SELECT paymentType_name || ' ' || bank_adj_type || ' ' || date(bank_adj_date) FROM kb_bank_adjustments
    JOIN kb_paymentTypes ON paymentType_id = bank_adj_bank_id`;
  await expect.poll(() => program.inFile(booked)).toBe('Meezan 15 2025-12-27');
});

test('a click beside a note leads into the field that it meets: a paid bill was saved as owed', async () => {
  const program = await begin('/sale/invoices/new');
  await fill(SEARCH, 'Item 2\n');
  // The note is opened twice. The second text continues the first one, while the amount received
  // is replaced, so 73 and "Own frame, at own risk" are stored.
  for (const [note, received] of [
    ['Own frame', '30'],
    [', at own risk', '73'],
  ] as const) {
    await click('Description');
    await type(note);
    await pressPlaceOf(program, 'Received');
    await type(received);
    // Checked in every round, since an amount typed into the note would otherwise show up only
    // after the save.
    await expect.poll(() => fieldValue('Received')).toBe(received);
  }
  await click('Description');
  await pressPlaceOf(program, 'Customer');
  await type('Party 2\n');
  expect(await fieldValue('Customer')).toBe('Party 2');
  await click('Description');
  await pressPlaceOf(program, 'Save');
  const paidFor = `SELECT txn_cash_amount || ' ' || txn_description FROM kb_transactions`;
  await expect.poll(() => program.inFile(paidFor)).toBe('73.0 Own frame, at own risk');
});

test('a press beside a panel closes it with its open list, and a press on its own button only closes it', async () => {
  const { page } = await startProgram({ company: SHOP, route: '/reports/sale' });
  // A closed panel may stay in the page, merely hidden, so hidden ones are left out.
  const shown = '.MuiPopover-root:not(.MuiModal-hidden)';
  await click('More filters');
  await page.click(`${shown} [role="combobox"]`, HELD);
  await shows('[role="listbox"]');
  // The place is measured once and pressed as a point, because the open panel lies over the
  // button. The first press closes the filters and opens the periods, the second only closes
  // these, and the third opens them again.
  const place = await (await page.$('[aria-label="Period: All Time"]'))!.clickablePoint();
  await page.mouse.click(place.x, place.y);
  await says('This Month', shown);
  await closed('[role="listbox"]');
  await page.mouse.click(place.x, place.y);
  await closed(shown);
  await page.mouse.click(place.x, place.y);
  await says('This Month', shown);
  // The page would move away from under it.
  await page.mouse.move(700, 600);
  await page.mouse.wheel({ deltaY: 100 });
  await closed(shown);
});

test('a click beside a note leads to the tab that it meets: the next order was typed over the first one', async () => {
  const program = await begin('/sale/invoices/new');
  await fill('Customer', 'Party 1\n');
  const [added, first] = ['[data-shortcut="CTRL_T"]', '[role="tab"]'];
  // The first round opens a second order, whose customer must be empty. The second one goes back
  // from there, with a note open again, and must find "Party 1" untouched.
  for (const [tab, customer] of [
    [added, ''],
    [first, 'Party 1'],
  ] as const) {
    await click('Description');
    await type('40, 32');
    const { x, y } = await (await program.page.$(tab))!.clickablePoint();
    await program.page.mouse.click(x, y);
    await expect.poll(() => fieldValue('Customer')).toBe(customer);
    if (tab === added) await fill('Customer', 'Party 2\n');
  }
});

test('a key that leads to another tab closes an open note: what was paid there was written into the note', async () => {
  const program = await begin('/sale/invoices/new');
  await click('Description');
  await type('Own frame');
  await press('Control+KeyT');
  await type('Party 2');
  await press('Tab');
  await fill(SEARCH, 'Item 2\n');
  await click('Received');
  await press('Control+Tab');
  await click('Description');
  await press('Control+Tab');
  // Nothing is clicked after the return to the second order. The cursor must be back in
  // "Received", where it was left, although a note was opened in the other tab meanwhile.
  await type('73');
  await press('Control+KeyS');
  // In SQL, joining text with NULL gives NULL, so a missing note is turned into an empty text. A
  // figure that had landed in the note would show up behind the party's name.
  const paidFor = `SELECT txn_cash_amount || ' ' || full_name || COALESCE(txn_description, '') FROM kb_transactions
    JOIN kb_names ON name_id = txn_name_id`;
  await expect.poll(() => program.inFile(paidFor)).toBe('73.0 Party 2');
});

test.each(['/sale/invoices/new', '/purchase/bills/new'])(
  '%s goes on with the quantity of goods that were half typed before another tab was opened: a blank turned a switch',
  async (route) => {
    const { page } = await begin(route);
    await click(SEARCH);
    await type('item 2\n1\nitem 3');
    await press('Control+KeyT');
    await shows('input[placeholder="Full name or business name"]:focus');
    await press('Control+Tab');
    // Coming back finishes the half-typed "item 3" and leads on to its quantity, so the 7 belongs
    // to the second line.
    await type('7');
    const quantities = await page.$$eval('[data-cell="quantity"]', (cells) =>
      cells.map((cell) => (cell as HTMLInputElement).value),
    );
    expect(quantities).toEqual(['1', '7']);
  },
);

test("a supplier's bill number takes the place of the proposed one when that is clicked, and is corrected by another click, also once it is stored", async () => {
  const program = await begin('/purchase/bills/new');
  await fill('Bill Number', '881');
  await fill(SEARCH, 'Item 2\n');
  await press('Control+KeyN');
  // The next bill proposes the number after 881. Only such a proposal is replaced by typing after
  // the first click.
  await expect.poll(() => fieldValue('Bill Number')).toBe('882');
  const label = '::-p-aria([name="Bill Number"][role="textbox"])';
  await program.page.click(label);
  await type('LH/5');
  // A click into the field to the right of the short text sets the cursor at its end. The number
  // is the user's own now, so the 5 is added to it and does not replace it.
  await program.page.click(label, { offset: { x: 100, y: 10 } });
  await type('5');
  expect(await fieldValue('Bill Number')).toBe('LH/55');
  await screen.open('/purchase/bills/1');
  await expect.poll(() => fieldValue('Bill Number')).toBe('881');
  // A stored number is no proposal, so even the first click only places the cursor: 881 becomes
  // 8815, not 5.
  await program.page.click(label, { offset: { x: 100, y: 10 } });
  await type('5');
  expect(await fieldValue('Bill Number')).toBe('8815');
});
