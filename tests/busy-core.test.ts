/*
 * Drives the whole program through its window and checks that keys, clicks and typing are neither
 * lost nor misdirected while the core cannot answer. The usual course is to open a screen, act
 * within `whileCoreIsBusy` and look at the window or the stored data once the core is free again.
 * Screens are often visited beforehand, because their code comes from the core as well and would
 * otherwise be what the test waits for. `saveNextTab` and `watchFirstLine` are sent into the page
 * and can use nothing from this scope except their arguments.
 */
import { BATCH_FIELDS, TRACKING_SETTING } from '@shared/items/tracking';
import { describe, expect, test } from 'vitest';
import { openShop } from './invoice-shop';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { typeByHand } from './scanner';
import { DIALOG, MENU } from './screen';
import { startTrading } from './trading';

const { open, press, type, click, fill, fieldValue, says, shows, closed, address, arrivesAt, rowMenu } = screen;

const NUMBER = 'Invoice Number';
const CUSTOMER = 'input[placeholder="Full name or business name"]';

/** Runs in the page. Saves once more as soon as the next tab has come to light, which takes a slow computer a while. */
function saveNextTab(how: 'key' | 'mouse', drawingMs: number): Promise<void> {
  // Finds the first Save button that can be seen. The check includes the `visibility` style, so
  // buttons that are in the document but hidden that way do not count.
  const shown = () =>
    [...document.querySelectorAll('[data-shortcut="CTRL_S"]')].find((button) =>
      button.checkVisibility({ visibilityProperty: true }),
    );
  // Taken before the save, so that the next tab is recognised by a button that is not this one.
  const before = shown();
  const place = { clientX: 0, clientY: 0 };
  // No hand comes down on the same point again.
  const remember = ({ clientX, clientY }: MouseEvent) =>
    void Object.assign(place, { clientX: clientX + 4, clientY: clientY + 4 });
  // Listens in the capture phase, which sees the press even if an element below stops it. A press
  // at 100, 200 makes the repeated one come at 104, 204.
  window.addEventListener('mousedown', remember, true);
  const save = (button: Element) => {
    // The event starts at the button and bubbles, so listeners further up, including those on the
    // window, get it.
    const ctrlS = { key: 's', keyCode: 83, ctrlKey: true, bubbles: true };
    if (how === 'key') return button.dispatchEvent(new KeyboardEvent('keydown', ctrlS));
    for (const type of ['mousedown', 'click'])
      button.dispatchEvent(new MouseEvent(type, { detail: 1, bubbles: true, ...place }));
  };
  return new Promise((done) => {
    const look = () => {
      const next = shown();
      // No button, or still the old one, means that the next tab is not there yet, so it looks
      // again in the next frame.
      if (!next || next === before) return void requestAnimationFrame(look);
      // Blocks the page's only thread on purpose, as slow drawing would: with 700 nothing else
      // runs in the page for 0.7 seconds, and the second save follows at once.
      for (const since = performance.now(); performance.now() - since < drawingMs; );
      save(next);
      done();
    };
    look();
  });
}

/** Runs in the page. Notes in `window.tops` each height at which the first line of a bill is seen. */
function watchFirstLine(): void {
  // A set, so a line that stays in place adds the same height again and the size remains 1.
  const tops = new Set<number>();
  Object.assign(window, { tops });
  const look = () => {
    const line = document.querySelector('[data-line="0"]');
    if (line?.checkVisibility({ visibilityProperty: true })) tops.add(line.getBoundingClientRect().top);
    // Runs on in every frame until the page goes, so it also catches a shift that lasts for a
    // moment.
    requestAnimationFrame(look);
  };
  look();
}

/**
 * Proves that the next invoice is open, has the focus and takes a whole name. A menu opened by a
 * stray Alt would take the keys instead.
 */
async function typesNextInvoice({ page }: Program) {
  await arrivesAt('/sale/invoices/new');
  await shows(`${CUSTOMER}:focus`);
  await typeByHand(page, 'Party 2');
  await shows(`${CUSTOMER}[value="Party 2"]`);
}

/**
 * Creates the party Ali and visits the routes in order, which loads their code; the last one stays
 * on the screen.
 */
async function startShop(...routes: string[]) {
  const program = await startProgram({ route: '/' });
  await program.page.evaluate(() => window.borvik.parties.save({ fullName: 'Ali', openingBalance: 0 }));
  for (const route of routes) await open(route);
  return program;
}

describe.skipIf(process.platform === 'win32')('while the core is busy', () => {
  test('who goes on from a list that is still being read is not called back by it', async () => {
    const reminders = '/parties/payment-reminder';
    const program = await startProgram({ route: reminders });
    // The list was opened once and left, so its code is there and the second visit waits for its
    // data alone.
    await open('/');
    await program.whileCoreIsBusy(async () => {
      await open(`${reminders}?partyId=1`);
      await click('Reports', 'nav');
    });
    await arrivesAt('/reports');
    // The address is read again after everything has come to rest, because a late answer to the
    // list could still lead back.
    await program.rests();
    expect(await address()).toBe('/reports');
  });

  test('who leaves during a save finds what was refused, and otherwise gets where he wants', async () => {
    const { program } = await startTrading();
    // A form's code comes from the core too, so each has been opened once.
    await open('/parties/new');
    await open('/sale/invoices/new');
    await shows(`${CUSTOMER}:focus`);
    await type('Party 1\t');
    await fill('Search item by name or code...', 'Item 1\n');
    await shows('[data-cell="quantity"]:focus');
    // The number is proposed by the core. Waiting for it keeps the proposal from arriving after
    // the 5 that is typed next.
    await expect.poll(() => fieldValue(NUMBER)).toBe('1');
    await fill(NUMBER, '5');
    // Makes the database itself refuse every new transaction, so the save fails at its very end,
    // when the user has already left.
    program.inFile("CREATE TRIGGER refuse BEFORE INSERT ON kb_transactions BEGIN SELECT raise(ABORT, 'no'); END");
    // Save and the way out are pressed before the core can answer. The refusal then has to bring
    // back the form with the number 5 still in it.
    for (const leave of ['Alt+KeyN', 'Control+KeyW']) {
      await program.whileCoreIsBusy(() => press('Control+KeyS', leave));
      await says('Failed to save');
      expect(await fieldValue(NUMBER)).toBe('5');
      // The message has to go, or the second round would find the one from the first.
      await screen.closeToast();
      await closed('.MuiSnackbar-root');
    }

    // With the trigger gone, the same two keys must save and lead to the new party. The single
    // record numbered 7 also shows that the refused attempts left nothing behind.
    program.inFile('DROP TRIGGER refuse');
    await fill(NUMBER, '7');
    await program.whileCoreIsBusy(() => press('Control+KeyS', 'Alt+KeyN'));
    await says('saved');
    await arrivesAt('/parties/new');
    expect(await program.request('SALE_GET_LIST')).toMatchObject([{ refNumber: '7' }]);
  });

  test('who presses Save again because nothing seems to happen does not save the next tab', async () => {
    const { program } = await startTrading();
    await open('/sale/invoices/new');
    // Two rounds save one tab each, and the third tab is there to come to light after the second
    // save.
    for (const tab of [1, 2, 3]) {
      if (tab > 1) await press('Control+KeyT');
      await shows(`${CUSTOMER}:focus`);
      await type('Party 1\t');
      await fill('Search item by name or code...', 'Item 1\n');
      await shows('[data-cell="quantity"]:focus');
    }
    // `entries` counts from 0, so one invoice is expected after the round with the key and two
    // after the round with the mouse. One more would mean that the repeated save hit the next tab.
    for (const [saved, how] of (['key', 'mouse'] as const).entries()) {
      // Started before the save and awaited after it, because it has to note the present Save
      // button first.
      const again = program.page.evaluate(saveNextTab, how, 700);
      await program.whileCoreIsBusy(async () => {
        await (how === 'key' ? press('Control+KeyS') : click('Save'));
        // Longer than between two clicks.
        await new Promise((done) => setTimeout(done, 600));
      });
      await again;
      await screen.settled();
      expect(await program.request('SALE_GET_LIST')).toHaveLength(saved + 1);
    }
  });

  test('what is typed ahead arrives also when the computer has slept since the page was loaded', async () => {
    const program = await startShop('/parties/new', '/');
    // Moves the page's start back by an hour. Times reckoned from it then lag an hour behind the
    // clock, as they do when the computer has slept.
    await program.page.evaluate(() =>
      Object.defineProperty(performance, 'timeOrigin', { value: performance.timeOrigin - 3_600_000 }),
    );
    // The second name shows that the first round has not put things right merely for once.
    for (const name of ['Zara', 'Omar']) {
      await program.whileCoreIsBusy(async () => {
        await press('Alt+KeyN');
        await type(name);
        await press('Control+KeyS');
      });
      await says(name, 'main [data-id]');
    }
  });

  test('what is typed ahead arrives however long its form takes', async () => {
    const program = await startShop('/');
    await program.whileCoreIsBusy(async () => {
      await press('Alt+KeyN');
      await type('Zara');
      await program.page.evaluate(() => {
        // Bound, because the browser refuses `performance.now` without its object. From here on
        // the page believes that 20 more seconds have passed, so a time limit on waiting keys
        // would drop the name.
        const early = performance.now.bind(performance);
        performance.now = () => early() + 20_000;
      });
      await screen.settled();
      await press('Control+KeyS');
    });
    await says('Zara', 'main [data-id]');
  });

  test('a quantity that is typed while its new item is being saved counts whole', async () => {
    const { program } = await startTrading();
    await open('/sale/invoices/new');
    await shows(`${CUSTOMER}:focus`);
    for (const [line, how] of ['key', 'mouse'].entries()) {
      await program.page.click(`[data-line="${line}"] [data-cell="item"]`);
      // No item has this name, so Enter opens the dialog for a new one.
      await type(`Dinner by ${how}\n`);
      await shows(`${DIALOG} input:focus`);
      await program.whileCoreIsBusy(async () => {
        await (how === 'key' ? press('Control+KeyS') : click('Save', DIALOG));
        // Typed by hand while the save is under way. If the first digits went astray, the quantity
        // would be 50 or 0 instead of 250.
        await typeByHand(program.page, '250');
      });
      await shows(`[data-line="${line}"] [data-cell="quantity"][value="250"]`);
    }
  });

  test('a batch or serial number that is typed before those in stock are known is looked for among them', async () => {
    // Turns on one of the batch fields and the serial numbers, without which the dialogs below
    // would not ask.
    const { program } = await openShop(BATCH_FIELDS[1]!.enabledKey, TRACKING_SETTING.serialEnabled);
    const batches = ['HO1', 'HO2'].map((batchNumber) => ({ batchNumber, quantity: 5 }));
    await program.request('ITEMS_SAVE', { itemName: 'Amla' }, batches, null, []);
    await program.request('ITEMS_SAVE', { itemName: 'Phone' }, null, ['S1', 'S2', 'S3'], []);
    await open('/sale/invoices/new');
    await shows(`${CUSTOMER}:focus`);
    await type('Party 1\t');
    for (const [line, itemName] of ['Amla', 'Phone'].entries()) {
      await program.page.click(`[data-line="${line}"] [data-cell="item"]`);
      await type(`${itemName}\n`);
      await says(itemName, DIALOG);
      // The batch dialog is confirmed with its first choice, the serial dialog without any number;
      // both are opened again below.
      await click(line === 0 ? 'Select' : 'Save', DIALOG);
      await closed();
    }

    // Opens the dialog of a line, replaces what stands in its field and confirms, all before the
    // core can say what is in stock.
    const typeEarly = (line: number, button: string, typed: string) =>
      program.whileCoreIsBusy(async () => {
        await click(button, `[data-line="${line}"]`);
        await shows(`${DIALOG} input:focus`);
        await press('Control+KeyA');
        await typeByHand(program.page, typed);
        await press('Control+KeyS');
        await screen.settled();
      });
    // No batch is called 6, so the dialog must stay open and say so instead of closing with a
    // wrong batch.
    await typeEarly(0, 'HO1', '6');
    await says('name none of the batches', DIALOG);
    await press('Control+KeyA');
    await typeByHand(program.page, 'ho2\n');
    await closed();
    // The line holds HO2 by now; the small letters have to find HO1 all the same.
    await typeEarly(0, 'HO2', 'ho1');
    await closed();
    await says('HO1', '[data-line="0"]');

    // A line break separates two serial numbers, and both are found despite their small letters.
    await typeEarly(1, 'Select', 's1\ns2');
    await closed();
    await says('2 selected', '[data-line="1"]');
    // S9 is reported but stays in the list. With s1, s2 and the s3 typed next, that makes four,
    // although just three are in stock.
    await typeEarly(1, '2 selected', 'S9');
    await says('S9 is not in stock', DIALOG);
    await typeByHand(program.page, 's3\n');
    await says('4 selected', DIALOG);
  });

  test('a click into a form comes behind what was typed ahead for it', async () => {
    const { program } = await openShop();
    await open('/sale/invoices/new');
    await open('/');
    await press('Alt+KeyS');
    // Not awaited, so that the click below falls into the middle of the typing.
    const typed = typeByHand(program.page, 'Party 2\nItem 2\n5\nItem 3\n7\n');
    // The first letter shows that the form has begun to take the keys.
    await program.page.waitForSelector(`${CUSTOMER}[value^="P"]`);
    await program.page.click('::-p-aria([name="Received"][role="textbox"])');
    await typed;
    await type('60');
    await click('Save');
    await says('saved');
    // Quantities of 5 and 7 prove that the click did not draw later keys into the amount, and the
    // 60 below proves that it took effect after them.
    expect(program.inFile('SELECT group_concat(CAST(quantity AS INT)) FROM kb_lineitems')).toBe('5,7');
    expect(program.inFile('SELECT txn_cash_amount FROM kb_transactions')).toBe(60);
  });

  test('a name that is typed right after a click on "Save & New" counts whole', async () => {
    const { program } = await startTrading();
    await open('/sale/invoices/new');
    // The first round takes "Save & New" from the menu; the second finds it on the button itself.
    for (const within of [MENU, 'main']) {
      await shows(`${CUSTOMER}:focus`);
      await type('Party 1\t');
      await fill('Search item by name or code...', 'Item 1\n');
      await shows('[data-cell="quantity"]:focus');
      // The variant used last is on the button.
      if (within === MENU) await click('More save actions');
      await program.whileCoreIsBusy(async () => {
        await click('Save & New', within);
        await typeByHand(program.page, 'Party 2');
      });
      await shows(`${CUSTOMER}[value="Party 2"]`);
      // Empties the name again, so that the second round can start with its own customer.
      await press('Control+KeyA', 'Backspace');
    }
  });

  test('what is typed where a refused "Save & New" has led to stays there', async () => {
    const { program } = await startTrading();
    await open('/sale/invoices/new');
    await shows(`${CUSTOMER}:focus`);
    await type('Party 1\t');
    // No item is called Umbrella, so the save is refused in the window, without an answer from the
    // core.
    await fill('Search item by name or code...', 'Umbrella');
    // Another part of the window reads something at the same time.
    await program.page.evaluate(() =>
      document.addEventListener('click', () => void window.borvik.db.TAX_CODES_GET_LIST()),
    );
    await program.whileCoreIsBusy(async () => {
      await press('Control+KeyN');
      await says('A line does not name an item yet.');
      // The refusal has led to the item field. Its text is replaced while the core is still busy,
      // and nothing that arrives later may undo that.
      await press('Control+KeyA');
      await typeByHand(program.page, 'Item 1');
    });
    await screen.settled();
    expect(await fieldValue('Item')).toBe('Item 1');
  });

  test('a dialog stays until its save has ended', async () => {
    const { program } = await startTrading();
    await open('/parties');
    await click('New Party', 'header');
    await shows(`${DIALOG} input:focus`);
    await type('Party 1');
    // Escape comes before the core has answered. If it closed the dialog, the refusal of the name
    // would have nowhere to appear.
    await program.whileCoreIsBusy(() => press('Control+KeyS', 'Escape'));
    await says('Party name already exists', DIALOG);
  });

  test('what is typed holds over what the core proposes late, and a new record waits for what it has to get', async () => {
    const { program, enter } = await startTrading({
      party_numbering_enabled: '1',
      'BORVIK.ITEMUNITENABLED': '1',
      'BORVIK.ITEMDEFAULTUNITACTIVE': '1',
      'BORVIK.ITEMDEFAULTUNITPRIMARYUNITID': '2',
    });
    const invoiceId = await enter('SALE_SAVE', '701', 100);
    // Visited in advance, so that further down the forms wait for their data and not for their
    // code.
    for (const form of ['/payments/receive/new', '/parties/new', '/items/new', '/sale/invoices']) await open(form);
    await program.whileCoreIsBusy(async () => {
      // The form would propose the amount and the receipt number by itself. Here 40 and A-5 are
      // typed first and have to outlast the 100 that arrives later as outstanding.
      await open(`/payments/receive/new?invoiceId=${invoiceId}`);
      await fill('Amount (Rs.)', '40');
      await fill('Receipt No.', 'A-5');
    });
    await says('Rs. 100.00 outstanding');
    await says('BAL:');
    expect([await fieldValue('Amount (Rs.)'), await fieldValue('Receipt No.')]).toEqual(['40', 'A-5']);

    await program.whileCoreIsBusy(async () => {
      await open('/parties/new');
      await shows('main input[required]:focus');
      await type('Khan');
      // Saved before the party's code can be known. The save has to wait for it, as the P0001
      // checked below shows.
      await press('Control+KeyS');
    });
    await arrivesAt('/parties');
    await program.whileCoreIsBusy(async () => {
      await open('/items/new');
      await shows('main input[required]:focus');
      await type('Soap');
      // The same holds for the item, which must get the default unit 2 although it was saved
      // before the settings could be read.
      await press('Control+KeyS');
    });
    await says('Item added successfully.');
    expect(Object.values(await program.request('PARTY_EXTRA_GET_ALL'))).toMatchObject([{ code: 'P0001' }]);
    expect(await program.request('ITEMS_GET_LIST')).toContainEqual(
      expect.objectContaining({ itemName: 'Soap', baseUnitId: 2 }),
    );
  });

  test('who leaves a record that is still being deleted stays where he has gone', async () => {
    // The code of a screen comes from the core too.
    const program = await startShop('/parties/new', '/parties', '/parties/6');
    await click('More page actions', 'header');
    await click('Delete', MENU);
    await says('Delete', DIALOG);
    await program.whileCoreIsBusy(async () => {
      await press('Enter');
      // The dialog closes at once, while the deletion itself still waits for the core; the user
      // leaves in between.
      await closed();
      await open('/parties/new');
      await fill('Party / Business Name', 'Khan');
    });
    await says('deleted');
    await screen.settled();
    // Once a record is deleted, its screen would lead away. That must not happen to somebody who
    // is already elsewhere.
    expect(await address()).toBe('/parties/new');
    expect(await fieldValue('Party / Business Name')).toBe('Khan');
  });

  test('no key answers the question before a delete that comes while the user types', async () => {
    const program = await startShop('/parties');
    await program.whileCoreIsBusy(async () => {
      // The question needs the core, so it comes up after the new party's dialog has been opened
      // and typed into.
      await rowMenu('Ali', 'Delete Party');
      await click('New Party', 'header');
      await type('Khan');
    });
    await says('This cannot be undone.', DIALOG);
    // Keys meant for the text must not confirm a deletion. After Escape the name is still there in
    // the dialog below.
    await press('Space', 'Enter');
    await screen.settled();
    await says('This cannot be undone.', DIALOG);
    await press('Escape');
    expect(await fieldValue('Party / Business Name', DIALOG)).toBe('Khan');
  });

  test('two deletes are done one after the other', async () => {
    const program = await startProgram({ route: '/cash-bank/cash-in-hand' });
    // Type 19 is an increase of cash, so both rows appear in the list of cash in hand.
    for (const description of ['First', 'Second'])
      await program.request('CASH_ADJUSTMENT_SAVE', { type: 19, amount: 50, date: '2024-01-01', description });
    await click('Refresh');
    await says('First');
    await program.whileCoreIsBusy(async () => {
      await rowMenu('First', 'Delete');
      await click('Delete', DIALOG);
      await closed();
      // The second deletion is confirmed while the first still waits. Neither may replace the
      // other, so the list ends up empty.
      await rowMenu('Second', 'Delete');
      await click('Delete', DIALOG);
      await closed();
    });
    await says('No cash transactions found');
  });

  test('what is typed after Save stays in the profile of a party whose number has changed', async () => {
    const program = await startShop('/parties/6?tab=profile');
    await fill('Phone Number', '03001234567');
    await program.whileCoreIsBusy(async () => {
      await press('Control+KeyS');
      // Typed after Save and therefore not part of it. When the saved party is read again, the
      // address has to stay in the field.
      await fill('Billing Address', 'Mall Road');
    });
    await says('Phone: 03001234567');
    await screen.settled();
    expect(await fieldValue('Billing Address')).toBe('Mall Road');
  });

  test('a permission that is ticked after Save stays ticked', async () => {
    const program = await startProgram({ route: '/settings/users/roles' });
    await screen.choose('Role', 'Secondary Admin');
    await click('View: all of Profile');
    await program.whileCoreIsBusy(async () => {
      await press('Control+KeyS');
      // Ticked after Save was pressed, so it has to remain as the one change not yet saved.
      await click('View: all of Online store');
    });
    await says('Permissions saved.');
    await screen.settled();
    await says('1 change not saved');
  });

  test('a list shows neither rows nor figures that it would have to take back', async () => {
    const { program, enter } = await startTrading();
    const lists = ['/sale/invoices', '/parties', '/orders?type=sale', '/cash-bank/bank-accounts', '/reports/sale'];
    // Collects the cells of the rows and any figures in the text, such as "Rs. 5", "(3)" or " of
    // 10". `match` gives null if there are none, hence the empty list.
    const shown = () =>
      program.page.$eval('div:has(> main)', (screen) => [
        ...[...screen.querySelectorAll('[data-id] [data-field]')].map(({ textContent }) => textContent),
        ...(screen.textContent.match(/Rs\. \d|\(\d+\)| of -?\d/g) ?? []),
      ]);
    // Visited before the invoice is entered, so whatever a list has kept from that visit is out of
    // date.
    for (const route of lists) await open(route);
    await enter('SALE_SAVE', '701', 100);
    for (const route of lists) {
      await open('/shortcuts');
      await program.whileCoreIsBusy(async () => {
        await open(route);
        // While the core is busy the list must show nothing, since old rows or a zero would have
        // to be taken back.
        expect(await shown()).toEqual([]);
      });
      await expect.poll(async () => (await shown()).length).toBeGreaterThan(0);
    }
  });

  test('a record is typed into only once it is there', async () => {
    const program = await startProgram({ route: '/cash-bank/bank-accounts/new' });
    const openingDate = '2024-01-01';
    await program.request('BANK_ACCOUNT_SAVE', { accountName: 'City Bank', openingBalance: 0, openingDate });
    await program.whileCoreIsBusy(async () => {
      await open('/cash-bank/bank-accounts/edit/3');
      await says('Edit Bank Account');
      // No field may exist before the record has been read, as its arrival would overwrite what
      // was typed.
      expect(await program.page.$$('main input')).toHaveLength(0);
    });
    expect(await fieldValue('Account Display Name')).toBe('City Bank');
  });

  test('an invoice is typed into only once it is there', async () => {
    const { program, enter } = await startTrading();
    const address = `/sale/invoices/${await enter('SALE_SAVE', '701', 100)}/edit`;
    // Opened once and left again, so that the second visit finds the form's code in place and
    // waits for the invoice alone.
    await open(address);
    await expect.poll(() => fieldValue(NUMBER)).toBe('701');
    await open('/parties');
    await program.whileCoreIsBusy(async () => {
      await open(address);
      await says('Edit Sale');
      // Fields may already be in the document here, so those that can be seen are counted.
      expect(
        await program.page.$$eval(
          'main input',
          (inputs) => inputs.filter((input) => input.checkVisibility({ visibilityProperty: true })).length,
        ),
      ).toBe(0);
    });
    await expect.poll(() => fieldValue(NUMBER)).toBe('701');
  });

  test('the lines of an invoice stay where they have appeared', async () => {
    const { program, enter } = await startTrading();
    const txnId = await enter('SALE_SAVE', '701', 100);
    // Written past the program, straight into the only transaction there is. The payment terms
    // then appear in the form and could push the lines down.
    program.inFile('UPDATE kb_transactions SET txn_payment_term_id = 2');
    // Started before the invoice is opened, so that the first height seen is noted too.
    await program.page.evaluate(watchFirstLine);
    await open(`/sale/invoices/${txnId}/edit`);
    await says('Payment Terms');
    await program.rests();
    expect(await program.page.evaluate('tops.size')).toBe(1);
  });

  test('the next party or item is typed while the last is still being saved', async () => {
    const program = await startShop('/parties/new');
    await fill('Party / Business Name', 'Khan');
    await program.whileCoreIsBusy(async () => {
      // Saves Khan and clears the form. What is typed from here on belongs to the next party,
      // which the late end of the save must not touch.
      await press('Control+KeyN');
      await click('Phone Number');
      await type('03001234567');
    });
    await says('saved');
    await screen.settled();
    await shows('input[value="03001234567"]:focus');
    expect([await fieldValue('Party / Business Name'), await fieldValue('Phone Number')]).toEqual(['', '03001234567']);

    await open('/items/new');
    await fill('Item Name', 'Soap');
    await program.whileCoreIsBusy(async () => {
      await press('Control+KeyN');
      await fill('Item Name', 'Salt');
    });
    await says('Item added successfully.');
    await screen.settled();
    expect(await fieldValue('Item Name')).toBe('Salt');
    // Exactly one item: Salt is still being typed and must not have been saved along with Soap.
    expect(await program.request('ITEMS_GET_LIST')).toMatchObject([{ itemName: 'Soap' }]);
  });

  test('an Alt that comes up while its letter still waits opens no menu over the next invoice', async () => {
    const { program } = await startTrading();
    await open('/sale/invoices/new');
    await open('/');
    await program.whileCoreIsBusy(async () => {
      // Alt is released while its letter still waits for the core. If the release were seen alone,
      // it would open a menu, which would take the next name.
      await press('Alt+KeyS');
      await typeByHand(program.page, 'Party 1\t\t\tItem 1\n2\n');
      await press('Control+KeyS', 'Alt+KeyS');
    });
    await typesNextInvoice(program);
  });

  test('nor does one that went down before the screen in between was on its way', async () => {
    const { program } = await startTrading();
    const { keyboard } = program.page;
    await open('/');
    // Held down before the core is busy and let go after the letter, so its two halves fall on
    // either side of the change of screen.
    await keyboard.down('Alt');
    await program.whileCoreIsBusy(async () => {
      // As a saved form leads to its list, whose code is not here yet.
      await program.page.$eval('nav [aria-label="Expenses"]', (entry) => (entry as HTMLElement).click());
      await keyboard.press('KeyS');
      await keyboard.up('Alt');
    });
    await typesNextInvoice(program);
  });

  test('the next payment can be typed at once, though the last one asks which bills it pays', async () => {
    const { program } = await startTrading();
    await open('/payments/make/new');
    await shows('main input:focus');
    for (const amount of [6, 7, 8]) {
      // Each round saves the payment typed before and types the next: the first saves 5 and types
      // 6, the last saves 7 and types 8.
      await program.whileCoreIsBusy(async () => {
        if (amount === 6) await typeByHand(program.page, 'Party 1\t\t5');
        await press('Control+KeyS', 'Alt+KeyO');
        await typeByHand(program.page, `Party 2\t\t${amount}`);
      });
    }
    // Saves the 8. The question about bills may come now, and all four payments are stored in the
    // order in which they were typed.
    await press('Control+KeyS');
    await says('Link Payment', DIALOG);
    expect(program.inFile('SELECT group_concat(txn_cash_amount) FROM kb_transactions')).toBe('5.0,6.0,7.0,8.0');
  });

  test("a new customer's name stays, though the user's rights are not known yet", async () => {
    const program = await startProgram({ route: '/' });
    await program.request('URP_TOGGLE', true);
    await program.request('URP_FIRST_ADMIN_CREATE', 'Owner', 'first');
    // A second user, so that the window can change hands and has to ask for the rights anew.
    await program.request('URP_USER_SAVE', { userName: 'Sam', passcode: '2222', userRoleId: 3 });
    await program.reload();
    await shows('nav');
    await open('/sale/invoices/new');
    await click('More actions menu');
    await click('Sign out Owner');
    await screen.choose('User', 'Sam');
    await closed('[role="option"]');
    await fill('Passcode', '2222');
    await press('Enter');
    await says('Home', 'header');
    await screen.settled();
    // The form is opened and the name typed while nothing more can be learned about Sam's rights.
    await program.whileCoreIsBusy(async () => {
      await open('/sale/invoices/new');
      await shows(`${CUSTOMER}:focus`);
      await type('Khan');
      // Leaving the field is the moment at which a name that belongs to no party could be thrown
      // away.
      await press('Tab');
    });
    await says('"Khan"');
    expect(await program.page.$eval(CUSTOMER, (input) => (input as HTMLInputElement).value)).toBe('Khan');
  });
});
