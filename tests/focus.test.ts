/*
 * Checks that keys and clicks reach what the user meant, even where the window is slower or faster
 * than the hand. The helpers send input stamped with chosen times through the browser's debugging
 * protocol, so a double press stays a double press however long the window needs in between. The
 * tests then look for harm done: a question answered unread, a form saved too early, a line
 * removed by accident, or typing lost or put in the wrong field. Several compare stored amounts,
 * since a misplaced key shows there even when the screen looks right.
 */
import { todayYmd } from '@shared/format/days';
import { expect, test } from 'vitest';
import { answer, openShop } from './invoice-shop';
import { screen } from './own-program';
import type { Program } from './program';
import { typeByHand } from './scanner';
import { DIALOG, HELD, MENU } from './screen';

const { press, type, click, fill, fieldValue, says, shows, closed, open } = screen;

/** Keeps the key down until it has repeated itself a few times. */
async function hold({ page }: Program, key: 'Enter' | 'Escape', until: () => Promise<unknown>): Promise<void> {
  // Pressing a key that has not been released makes Puppeteer send the next ones as repeats, as a
  // held key does. It is released after the loop.
  await page.keyboard.down(key);
  await until();
  await screen.settled();
  for (let times = 0; times < 5; times++) await page.keyboard.down(key);
  await page.keyboard.up(key);
}

/**
 * The 2 stands for Control in the browser's protocol. SAVE carries no text, so it cannot write an
 * "s" into a field.
 */
const SAVE = { key: 's', windowsVirtualKeyCode: 83, modifiers: 2 };
/**
 * The text is what makes the browser treat the key as a typed Enter and not merely as a key going
 * down.
 */
const ENTER = { key: 'Enter', windowsVirtualKeyCode: 13, text: '\r' };

/** Presses keys so many seconds after now, as their events tell it, however long the window takes in between. */
async function keysFromNow({ page }: Program) {
  const session = await page.createCDPSession();
  // Taken once and in seconds, as the protocol wants it. Every "after" counts from here and not
  // from the press before.
  const now = Date.now() / 1000;
  return async (
    key: { key: string; windowsVirtualKeyCode: number; text?: string; modifiers?: number },
    after: number,
  ) => {
    const press = { ...key, timestamp: now + after };
    await session.send('Input.dispatchKeyEvent', { ...press, type: 'keyDown' });
    // The text is taken out again, because letting a key go types nothing.
    await session.send('Input.dispatchKeyEvent', { ...press, type: 'keyUp', text: undefined });
  };
}

/** Presses a key twice, a moment apart, and in between waits until the window shows what the first press has done. */
async function pressTwice(
  program: Program,
  key: typeof SAVE | typeof ENTER,
  untilSeen: () => Promise<unknown>,
): Promise<void> {
  const pressAt = await keysFromNow(program);
  await pressAt(key, 0);
  await untilSeen();
  // Stamped 0.2 seconds after the first press, even if untilSeen took far longer.
  await pressAt(key, 0.2);
  await screen.settled();
}

test('a question is not answered by the key that led to it', async () => {
  const { program, storeOne, stored } = await openShop();
  await storeOne(1);
  await open('/sale/invoices?period=all');
  const waysToPress = [
    () => hold(program, 'Enter', () => shows(DIALOG)),
    // As the keys of an old keyboard bounce.
    () => pressTwice(program, ENTER, () => shows(`${DIALOG} button:focus`)),
  ];
  for (const pressEnter of waysToPress) {
    await click('Row Options Menu', await screen.row('Party 1'));
    await shows('[role="menu"]');
    // Typing in a menu moves to the entry that begins with these letters, so Enter then chooses
    // the deletion.
    await type('del');
    await pressEnter();
    await says('Delete', DIALOG);
    // The question is still open and the bill is still stored: the repeated Enter did not confirm
    // it.
    expect((await stored(1)).header).toBeTruthy();
    // Closes the question, so that the second way of pressing starts from the list again.
    await press('Escape');
    await closed();
  }

  // The desktop's own question.
  void program.page.close({ runBeforeUnload: true });
  await program.page.keyboard.down('Enter');
  await program.page.locator('::-p-aria(Yes)').wait();
  // The key that was down when the question appeared goes on repeating, and must not choose "Yes".
  for (let times = 0; times < 5; times++) await program.page.keyboard.down('Enter');
  await program.page.keyboard.up('Enter');
  expect(program.isRunning).toBe(true);
  // Answered by a real click, which keeps the window open.
  await program.click('No', 'button');
});

/** Clicks twice, a moment apart, however long the window takes; an unsteady hand comes down beside the first click. */
async function clickTwice(
  { page }: Program,
  { x, y }: { x: number; y: number },
  { beside = 0, untilSeen = screen.settled }: { beside?: number; untilSeen?: () => Promise<unknown> } = {},
): Promise<void> {
  const session = await page.createCDPSession();
  const at = Date.now() / 1000;
  for (const nth of [0, 1]) {
    // Between the two clicks the window gets time to show what the first one did; the stamp still
    // says 0.2 seconds.
    if (nth) await untilSeen();
    const place = { x, y: y + beside * nth, timestamp: at + 0.2 * nth };
    // A second click in the same place is sent with a count of 2, as in a double click. One that
    // lands beside it is sent as another single click, with a count of 1.
    for (const type of ['mousePressed', 'mouseReleased'] as const)
      await session.send('Input.dispatchMouseEvent', {
        ...place,
        type,
        button: 'left',
        clickCount: beside ? 1 : 1 + nth,
      });
  }
  await screen.settled();
}

test('the second click of a double click answers no question that the first one led to', async () => {
  const { program, storeOne, stored } = await openShop();
  await storeOne(1);
  await open('/sale/invoices?period=all');
  await click('Row Options Menu', await screen.row('Party 1'));
  await shows('[role="menu"]');
  await screen.settled();
  // The point is worked out while the menu is open. The second click then lands in the same place
  // on whatever has appeared there.
  const entry = await program.page.$('::-p-aria([name="Delete Invoice"][role="menuitem"])');
  await clickTwice(program, await entry!.clickablePoint(), { untilSeen: () => says('Delete', DIALOG) });
  await says('Delete', DIALOG);
  expect((await stored(1)).header).toBeTruthy();
  // A click by itself counts again.
  await program.page.mouse.click(5, 5);
  // That click was in the corner of the window, outside the dialog, and closes it.
  await closed();

  // Nor does it remove the line that has moved up.
  await open('/sale/invoices/new');
  await shows('input:focus');
  for (const item of ['Item 2', 'Item 3', 'Item 4', 'Item 5', 'Item 6']) {
    // The line that still shows a placeholder is the empty one at the end.
    await program.page.locator('[data-line]:has([placeholder]) input').click();
    await type(`${item}\n`);
  }
  // Measured once, since after each removal the next line moves up to this place.
  const bin = await (await program.page.$('[aria-label="Remove line"]'))!.clickablePoint();
  const countLines = () => program.page.$$eval('[data-cell="quantity"]', (cells) => cells.length);
  // Starts from five lines. A double click takes one, and so does one that lands 4 pixels lower.
  // Clicks 40 pixels apart are meant for two lines and take both, which leaves one.
  for (const [beside, left] of [
    [0, 4],
    [4, 3],
    // Two clicks on two bins.
    [40, 1],
  ] as const) {
    await clickTwice(program, bin, { beside });
    expect(await countLines()).toBe(left);
  }

  // Nor does it find fault with the next form.
  await open('/parties/new');
  await fill('Party / Business Name', 'Khan');
  const saveAndNew = await program.page.$('::-p-aria([name="Save & New"][role="button"])');
  await clickTwice(program, await saveAndNew!.clickablePoint(), { untilSeen: () => says('saved') });
  // A second click that counted would try to save the empty new form and mark its missing name.
  expect(await program.page.$$('[aria-invalid="true"]')).toHaveLength(0);
});

test('each click on a switch counts: "Cash" clicked by mistake and clicked back at once is back', async () => {
  const { program } = await openShop();
  await open('/sale/invoices/new');
  await shows('input:focus');
  await click('Discount, tax, charges and round off');
  for (const name of ['Cash sale', 'Round Off']) {
    const box = (await program.page.waitForSelector(`::-p-aria([name="${name}"])`))!;
    const isOn = () => box.evaluate((box) => box.matches(':checked'));
    const before = await isOn();
    // For "Round Off" the text is clicked and not the box, so the label is covered too.
    const shown = name === 'Round Off' ? (await program.page.$('::-p-text(Round Off)'))! : box;
    await clickTwice(program, await shown.clickablePoint());
    // Two quick clicks have to cancel out, and the single click after them has to change the
    // switch. The name is in the comparison so that a failure tells which switch it was.
    expect([name, await isOn()]).toEqual([name, before]);
    await click(name);
    expect([name, await isOn()]).toEqual([name, !before]);
  }
});

test('the accounts of a bill are listed clear of their field, where a quick click would count as the second one', async () => {
  const { program } = await openShop();
  await open('/sale/invoices/new');
  await shows('input:focus');
  // The last choice field on the form is the one for the account.
  const account = (await program.page.$$('main [role="combobox"]')).at(-1)!;
  await account.click(HELD);
  await shows('[role="listbox"]');
  await screen.settled();
  const list = await (await program.page.$('[role="listbox"]'))!.boundingBox();
  // The lower edge of the list may not pass the upper edge of the field, so a second click on the
  // field hits no entry of the list.
  expect(list!.y + list!.height).toBeLessThanOrEqual((await account.boundingBox())!.y);
});

test('who presses Save twice saves neither the bill behind a dialog nor the one in the next tab', async () => {
  // Without the preview, saving leads straight on, to another open tab or to the list.
  const { program, stored } = await openShop('BORVIK.DISABLEINVOICEPREVIEW');
  const begin = async (party: string, item: string) => {
    await shows('main input[placeholder="Full name or business name"]:focus');
    // The tab takes the party that was typed and moves on.
    await type(`${party}\t`);
    await click('Search item by name or code...');
    await type(`${item}\n`);
  };
  await open('/sale/invoices/new');
  // There is no item "Lamp", so a dialog opens to create it.
  await begin('Party 1', 'Lamp');
  await shows(DIALOG);
  // The first press saves the new item. The second comes when the dialog has closed and must not
  // save the bill behind it.
  await pressTwice(program, SAVE, closed);
  await fill('Price/Unit', '250');

  await press('Control+KeyT');
  await begin('Party 2', 'Item 2');
  // Saving the second tab brings the first one back to the front. Had the second press saved that
  // one as well, its quantity could no longer be changed below.
  await pressTwice(program, SAVE, () => expect.poll(() => fieldValue('Customer')).toBe('Party 1'));
  await fill('Qty', '3');
  await press('Control+KeyS');
  await screen.arrivesAt('/sale/invoices');
  const totals = [(await stored(1)).header, (await stored(2)).header].map((header) => header?.txn_balance_amount);
  // Party 2's bill was stored first, with one Item 2 for 12. The other follows with 3 × 250.
  expect(totals).toEqual([12, 750]);
});

test('a dialog that typing has opened is saved only after its typist has looked up', async () => {
  const { program } = await openShop();
  await open('/sale/invoices/new');
  await click('Search item by name or code...');
  await type('Lamp');
  const pressAt = await keysFromNow(program);
  // Opens the dialog. The keys after it are stamped as if the typist had not yet noticed.
  await pressAt(ENTER, 0);
  await shows(`${DIALOG} input:focus`);
  await pressAt({ key: 's', windowsVirtualKeyCode: 83, text: 's' }, 0.2);
  await pressAt(SAVE, 0.4);
  await screen.settled();
  // The "s" still went into the name, while Save at 0.4 seconds was ignored: the dialog is open
  // and unsaved.
  expect(await fieldValue('Item Name', DIALOG)).toBe('Lamps');
  // A full second after the Enter, Save counts.
  await pressAt(SAVE, 1);
  await closed();
  // Exactly one item, so the ignored press was not carried out later either.
  expect(program.inFile("SELECT count(*) FROM kb_items WHERE item_name = 'Lamps'")).toBe(1);
});

test('a click on the label of an empty field leaves the focus in it', async () => {
  const { program } = await openShop();
  for (const [route, name] of [
    ['/parties/new', 'Party / Business Name'],
    ['/payments/receive/new', 'Payment Date'],
  ] as const) {
    await open(route);
    await fill(name, '');
    await screen.settled();
    const labels = await program.page.$$('label');
    // A form may have several labels, so the right one is found by how its text begins.
    for (const label of labels) if ((await label.evaluate((l) => l.textContent))?.startsWith(name)) await label.click();
    await type('12');
    // Only the beginning is compared, since a date field fills up the rest with its own pattern.
    expect(await fieldValue(name)).toMatch(/^12/);
  }
});

test('a click on the "Rs." or the "%" in a field leads into it: a bill that was paid was saved as owed', async () => {
  const { program } = await openShop('BORVIK.DISCOUNTENABLED');
  await open('/sale/invoices/new');
  await click('Search item by name or code...');
  await type('Item 2\n');
  await click('Discount, tax, charges and round off');
  for (const [unit, name] of [
    ['%', 'Discount percent'],
    ['Rs.', 'Discount amount'],
    ['Rs.', 'Received'],
  ] as const) {
    const field = await program.page.waitForSelector(`::-p-aria([name="${name}"][role="textbox"])`);
    // The unit is searched for next to its own field, because "Rs." stands at more than one of
    // them.
    const beside = (await field!.evaluateHandle((input) => input.parentElement!)).asElement()!;
    await (await beside.$(`::-p-text(${unit})`))!.click();
    await type('5');
    expect([name, await fieldValue(name)]).toEqual([name, '5']);
  }
});

// A click on a plain text has to work like one on a label. The settings switch on the discount and
// the two extra charges, whose names stand beside their fields.
test('a click on the name beside a field leads into it: the freight was missing from the bill', async () => {
  const { program } = await openShop(
    'BORVIK.DISCOUNTENABLED',
    'BORVIK.ACENABLED',
    'BORVIK.AC1ENABLED',
    'BORVIK.AC2ENABLED',
  );
  await open('/sale/invoices/new');
  await click('Search item by name or code...');
  await type('Item 2\n');
  await click('Discount, tax, charges and round off');
  for (const [text, name] of [
    ['Discount', 'Discount percent'],
    ['Shipping', 'Shipping'],
    ['Packaging', 'Packaging'],
  ] as const) {
    // The last one beside an open list, which would keep the click to itself.
    if (text === 'Packaging') await program.page.click('::-p-xpath(//*[@role="combobox"][text()="Cash"])', HELD);
    // Compares the whole text, so "Discount" does not find the longer title of the section.
    await (await program.page.waitForSelector(`::-p-xpath(//*[text()="${text}"])`))!.click();
    await type('5');
    expect([name, await fieldValue(name)]).toEqual([name, '5']);
  }
});

// A blank presses the button that has the focus. If a Tab led from a field to a button, a text
// with a blank in it could set that button off.
test('who types on past a field presses no button that would change it', async () => {
  const { program } = await openShop('BORVIK.GSTENABLED', 'BORVIK.HSNSACENABLED');
  const typeAll = async (...texts: string[]) => {
    for (const text of texts) {
      // With the pace of a hand: a scanner's blanks press nothing anyway.
      await program.page.keyboard.type(text, { delay: 60 });
      await press('Tab');
    }
  };
  await open('/items/new');
  // Typed with one Tab after each, so each Tab has to lead to the next field. The blank in "84 71"
  // would press a button that stood in between.
  await typeAll('Wire', 'AB-1', '84 71');
  await press('Control+KeyS');
  // Polls, as the key press does not wait for the saving. The code has to be the one that was
  // typed.
  await expect.poll(() => program.inFile("SELECT item_code FROM kb_items WHERE item_name = 'Wire'")).toBe('AB-1');

  await open('/cash-bank/party-to-party-transfers?new=1');
  await shows(`${DIALOG} input:focus`);
  // The five texts go into both parties, the amount, the date and the description, the last of
  // which has blanks again.
  await typeAll('Party 1', 'Party 2', '50', '05122025', 'For the shelf');
  await press('Control+KeyS');
  await closed();
  expect(await program.request('PARTY_TO_PARTY_GET_LIST')).toMatchObject([
    { fromNameText: 'Party 1', toNameText: 'Party 2', amount: 50, description: 'For the shelf' },
  ]);
});

test('after a refused save the typing goes on where it was, or in what is missing', async () => {
  const { program } = await openShop();
  // Both names are already in use, so the save is refused.
  for (const [route, name, text] of [
    ['/items/new', 'Item Name', 'Item 1'],
    ['/parties/new', 'Party / Business Name', 'Party 1'],
  ] as const) {
    await open(route);
    await fill(name, text);
    await press('Control+KeyS');
    await says('already exist');
    // Nothing is clicked after the refusal: the letter has to arrive at the end of the same field,
    // not replace its text or go to the page.
    await press('Shift+KeyI');
    expect(await fieldValue(name)).toBe(`${text}I`);
  }

  await open('/sale/invoices/new');
  await shows('main input:focus');
  await type('Party 1\t');
  await press('Control+KeyS');
  await says('Please add at least one item to the invoice.');
  // The bill lacks an item, so the typing has to land in the item field. Enter takes the item, and
  // the 3 becomes its quantity.
  await typeByHand(program.page, 'Item 2\n3');
  await shows('[data-cell="quantity"][value="3"]');
});

test('who looks something up by mouse, or stays after all, types on where he was: a paid bill was saved as owed', async () => {
  const { program } = await openShop();
  await open('/sale/invoices/new');
  await click('Search item by name or code...');
  await type('Item 2\n');
  const received = await program.page.waitForSelector('::-p-aria([name="Received"][role="textbox"])');
  // The amounts differ from round to round, so one left over from the round before cannot pass for
  // the new one. Each must also replace the old amount and not be added to it.
  for (const [leave, amount] of [
    [() => click('Parties', 'nav'), '31'],
    [() => click('Global search'), '53'],
    [() => click('New').then(() => click('Sale Invoice', MENU)), '64'],
  ] as const) {
    await received!.click();
    await leave();
    await shows(DIALOG);
    // Staying after all gives the focus back to the field that was left, and the next typing
    // relies on that.
    await press('Escape');
    await closed();
    await type(amount);
    expect(await fieldValue('Received')).toBe(amount);
  }

  await click('Search item by name or code...');
  // Left half typed. After the search is closed, Enter has to take the item that this text had
  // found.
  await type('tem 15');
  await click('Global search');
  await shows(DIALOG);
  await press('Escape');
  await closed();
  await type('\n7\n');
  // 7 at 25 each; both the item and its quantity were typed after coming back.
  expect(await program.page.$eval('[data-line="1"]', (line) => line.textContent)).toContain('Rs. 175.00');
});

test('in a dialog that the navigation has opened a click leads to its field: all of it was typed into the first', async () => {
  await openShop();
  await click('Company: Big Traders. Click to edit.');
  await click('Update company');
  await click('Email address', DIALOG);
  await type('shop@traders');
  await click('Billing address', DIALOG);
  await type('Jaipur');
  // Both are compared together, because text that went into the wrong field would spoil one and
  // leave the other empty.
  expect([await fieldValue('Email address'), await fieldValue('Billing address')]).toEqual(['shop@traders', 'Jaipur']);
});

test('who types on at once after the key that opens a form types into that form', async () => {
  const { program, stored } = await openShop();
  // The second key is pressed with the first bill filled in: it saves that bill and opens the next
  // form.
  for (const keys of ['Alt+KeyS', 'Control+KeyN']) {
    await press(keys);
    // On the page, a capital letter leads to another screen.
    await type('Party 3');
    // Enter takes the marked suggestion, so the list has to show the party first.
    await says('Party 3', '[role="option"]');
    await press('Enter');
    expect(await fieldValue('Customer')).toBe('Party 3');
    await program.page.locator('[data-line] input').click();
    await type('Item 2\n');
  }
  // The first bill was saved by Control+N with one Item 2 for 12.
  expect((await stored(1)).header).toMatchObject({ txn_balance_amount: 12 });
});

test('a form opened for a party, a bill or an entry takes at once what is typed next for it', async () => {
  const { program, storeOne } = await openShop('BORVIK.DISABLEINVOICEPREVIEW');
  // Dated today, so that the lists show it without a change of their period.
  await storeOne(1, { date: todayYmd() });
  const { data: categoryId } = await answer(program.request('EXPENSE_CATEGORY_SAVE', { name: 'Power' }));
  await program.request('EXPENSE_SAVE', { date: todayYmd(), categoryId: categoryId!, amount: 700, balanceAmount: 0 });
  // Paid and owed together make the total of an entry, and ordering by id puts the entries in the
  // order of their creation.
  const inOrder = 'SELECT txn_cash_amount + txn_balance_amount AS total FROM kb_transactions ORDER BY txn_id';
  const totals = () => program.inFile(`SELECT group_concat(total) FROM (${inOrder})`);
  // Each row starts from what the rows above have stored and gives all totals after it. A new
  // entry adds one at the end: a return of 1 at 100, a copy with 3, then 4 of Item 2 for 48. The
  // last row edits an expense, so 700 turns into 750 in its place.
  for (const [list, row, entry, typed, stored] of [
    ['/sale/invoices', 'Party 1', 'Convert to Return', '1', '1000.0,700.0,100.0'],
    ['/sale/invoices', 'Party 1', 'Duplicate Invoice', '3', '1000.0,700.0,100.0,300.0'],
    ['/parties', 'Party 1', 'Create Sale Invoice', 'Item 2\n4', '1000.0,700.0,100.0,300.0,48.0'],
    ['/expenses?tab=all', 'Power', 'Duplicate', '800', '1000.0,700.0,100.0,300.0,48.0,800.0'],
    ['/expenses?tab=all', '700.00', 'Edit Expense', '750', '1000.0,750.0,100.0,300.0,48.0,800.0'],
  ] as const) {
    await open(list);
    await screen.rowMenu(row, entry);
    // Typed at once, with no click and no wait for the form, which has to put the focus where this
    // entry needs it.
    await typeByHand(program.page, typed);
    await press('Control+KeyS');
    // The Save button goes away with the form, and then the totals can be read.
    await closed('[data-shortcut="CTRL_S"]');
    expect(totals(), entry).toBe(stored);
  }
  // More than one party among these entries would give a list of ids, which would not equal the
  // single one.
  expect(program.inFile('SELECT group_concat(DISTINCT txn_name_id) FROM kb_transactions WHERE txn_type <> 7')).toBe(
    String(program.inFile("SELECT name_id FROM kb_names WHERE full_name = 'Party 1'")),
  );

  // The added DESC turns the order round, so the newest entry comes first.
  const last = () => program.inFile(`SELECT total FROM (${inOrder} DESC)`);
  // With a quantity of 30 the typing goes into the quantities, one line after the other: 28 + 25
  // hours at 400 make 21,200. With a quantity of 1 it goes into the price, and 950 is the new
  // total.
  for (const [itemNames, quantity, pricePerUnit, typed, stored] of [
    [['Hours', 'Late hours'], 30, 400, '28\n25', 53 * 400],
    [['Month'], 1, 900, '950', 950],
  ] as const) {
    const totalAmount = quantity * pricePerUnit;
    const lines = itemNames.map((itemName) => ({ itemId: 0, itemName, quantity, pricePerUnit, totalAmount }));
    const entry = { date: todayYmd(), categoryId: categoryId!, balanceAmount: 0, description: itemNames[0] };
    await answer(program.request('EXPENSE_SAVE', { ...entry, amount: totalAmount * lines.length, lines }));
    // These expenses were saved by request, so the list is left and opened again to show them.
    await open('/');
    await open('/expenses?tab=all');
    await screen.rowMenu(itemNames[0], 'Duplicate');
    await typeByHand(program.page, typed);
    await press('Control+KeyS');
    await closed('[data-shortcut="CTRL_S"]');
    expect(last(), itemNames[0]).toBe(stored);
  }
});

test('what is typed at once for the next form arrives, also after a question and after Save was pressed twice', async () => {
  const { program, storeOne } = await openShop();
  // Ends by pressing Control+N, which saves and asks for the next form, but does not wait for it.
  // What the caller types next may come before that form does.
  const typeBill = async () => {
    await shows('main input[placeholder="Full name or business name"]:focus');
    await type('Party 1');
    await press('Tab');
    await program.page.locator('[data-line] input').click();
    await type('Item 2\n');
    await press('Control+KeyN');
  };
  const typeOn = async (label: string) => {
    await type('Party 2');
    await says('Party 2', '[role="option"]');
    expect(await fieldValue(label)).toBe('Party 2');
    // Empties the field, so that the next round begins with a blank form.
    await press('Control+KeyA', 'Backspace');
  };
  await press('Alt+KeyS');
  // Once at full speed and once with the processor slowed down six times, which widens the gap
  // between the key and the new form.
  for (const slowness of [1, 6]) {
    await program.page.emulateCPUThrottling(slowness);
    await typeBill();
    // The second press meets a form that is just coming or still blank. It must not swallow the
    // typing that follows.
    await press('Control+KeyN');
    await typeOn('Customer');
  }
  // Takes the slowing down off again for the rest of the test.
  await program.page.emulateCPUThrottling(null);

  // A shop with fewer purchases is not asked.
  for (const refNumber of ['1', '2', '3']) await storeOne(2, { refNumber });
  await open('/parties');
  await press('Alt+KeyS');
  await typeBill();
  await says('is not sufficient to fulfil this sale. Item 2', DIALOG);
  // Agrees to the sale, and the next bill is typed without waiting for its form.
  await press('Enter');
  await typeOn('Customer');

  await open('/payments/receive/new');
  await shows('main input:focus');
  await type('Party 1\t');
  await fill('Amount (Rs.)', '5');
  await press('Control+KeyN');
  await says('Link Payment', DIALOG);
  // Declines the linking, after which the form for the next payment comes.
  await press('Escape');
  await typeOn('Party / Customer');
});

test('what is typed for a form that does not come neither answers the question in its place nor changes the old form', async () => {
  const { program } = await openShop();
  await screen.open('/sale/invoices/new');
  await shows('main input:focus');
  await type('Party 1');
  await press('Tab');
  // The address, the customer and the number together tell whether this is still the same bill,
  // unchanged.
  const seen = async () => [await screen.address(), await fieldValue('Customer'), await fieldValue('Invoice Number')];
  const before = await seen();
  // First the typing comes before the question has been seen, then after it. In both cases it must
  // not answer.
  for (const isRead of [false, true]) {
    await press('Alt+KeyS');
    if (isRead) await says('Discard Unsaved Changes?');
    // These keys would move through the buttons of the question and press one, if they were let
    // through.
    await typeByHand(program.page, 'party 2\n\t\t\n');
    await says('Discard Unsaved Changes?');
    await screen.settled();
    // Turns the question down, so the old bill stays and can be compared with how it was.
    await press('Escape');
    await screen.closed();
    expect(await seen()).toEqual(before);
  }
});

test('whoever discards a bill can type the next one at once', async () => {
  const { program } = await openShop();
  await open('/sale/invoices/new');
  await shows('main input:focus');
  await type('Party 1\n');
  await press('Escape');
  await says('Discard', DIALOG);
  // The next key comes before the old form has gone.
  await program.page.$$eval(`${DIALOG} button`, (buttons) => (buttons.at(-1) as HTMLElement).click());
  // Pressed at once after the discarding, while the old form may still be there. It has to open a
  // new bill, and must not ask about the discarded one again.
  await press('Alt+KeyS');
  await type('Karim');
  await closed();
  // The whole name has arrived, with no first letter lost and nothing left of "Party 1".
  expect(await fieldValue('Customer')).toBe('Karim');
});
