/*
 * Checks where keystrokes, clicks and text without key events end up while documents are being
 * written. Most tests open a fresh shop with a few named goods, type without choosing fields, and
 * let the stored document or the focused field tell whether a stroke went astray. Pauses, pointer
 * positions and the order of strokes are what is being tested, so replacing them with direct
 * filling would empty the tests of meaning.
 */
import { todayYmd } from '@shared/format/days';
import { expect, test } from 'vitest';
import { answer } from './invoice-shop';
import { screen, startProgram } from './own-program';
import { DIALOG } from './screen';

const { press, type, click, says, shows, closed, open } = screen;

const CUSTOMER = 'input[placeholder="Full name or business name"]';

/** A new shop with these goods. */
async function shopWith(...goods: string[]) {
  // The shop starts without items, so the goods given here are its only ones and a search cannot
  // hit another.
  const program = await startProgram({ company: { parties: 3, items: 0, documents: 0, lines: 0 }, route: '/' });
  for (const itemName of goods)
    await answer(program.request('ITEMS_SAVE', { itemName, salePricePerUnit: 10 }, null, null, []));
  return program;
}

test('a name that is typed into the date of a bill holds its save until the day is typed anew', async () => {
  const program = await shopWith('3/4 Elbow');
  await open('/purchase/bills/new');
  await shows(`${CUSTOMER}:focus`);
  await type('Party 1\n');
  await click('Bill Number');
  // Enter leads from the bill number to the date, so the name of the item lands there. It begins
  // with 3/4, which could pass for a day and month.
  await type('A-802\n3/4 elbow\n');
  await shows('[data-line="0"] [data-cell="item"]:focus');
  await type('3/4 elbow\n10\n');
  await press('Control+KeyS');
  await says('Enter a valid date');
  // The refusal has to come before anything is stored.
  expect(await answer(program.request('PURCHASE_GET_LIST'))).toHaveLength(0);
  // Typed without a click: the refused save must have led to the date, and the new day must
  // replace the wrong text. It is read day first, as 5 December.
  await type('05122026');
  await press('Control+KeyS');
  await expect
    .poll(() => program.request('PURCHASE_GET_BY_ID', 1))
    .toMatchObject({
      header: { txn_ref_number_char: 'A-802', txn_date: expect.stringContaining('2026-12-05') },
      lineItems: [{ quantity: 10 }],
    });
});

test('Enter leads from any field of a sale’s head to its goods', async () => {
  const program = await shopWith('Salt');
  await open('/sale/invoices/new');
  await shows(`${CUSTOMER}:focus`);
  await click('Cash sale');
  await click('Billing Name (Optional)');
  // The first Enter jumps from the billing name to the goods, past the fields between, and the
  // date stays today's.
  await type('Ali\nsalt\n5\n');
  await press('Control+KeyS');
  await expect
    .poll(() => program.request('SALE_GET_BY_ID', 1))
    .toMatchObject({
      header: { txn_ref_number_char: '1', txn_display_name: 'Ali', txn_date: expect.stringContaining(todayYmd()) },
      lineItems: [{ quantity: 5 }],
    });
});

test('what a keyboard on the screen writes behind a customer just chosen, or just added, does not join his name', async () => {
  const program = await shopWith('Naan', 'Tea');
  const { page } = program;
  const keyboard = await page.createCDPSession();
  const write = async (text: string) => {
    // Inserts the text letter by letter without key events, so nothing that listens for keys can
    // be relied on.
    for (const key of text) await keyboard.send('Input.insertText', { text: key });
  };
  const take = async () => {
    await says('', '[role="option"][aria-selected="true"]');
    // The suggestion is taken with the pointer and not with Enter, and the focus has to move on by
    // itself for the next text.
    await page.click('[role="option"][aria-selected="true"]');
  };
  await open('/sale/invoices/new');
  await shows(`${CUSTOMER}:focus`);
  await write('Aslam');
  await take();
  await shows(`${DIALOG} input[value="Aslam"]`);
  await click('Save', DIALOG);
  await closed();
  await write('naan');
  await take();
  await write('4');
  // Goes back to replace the customer after a line is filled. The tea written next must open a
  // second line and not lengthen his name.
  await page.click(CUSTOMER);
  await write('Party 1');
  await take();
  await write('tea');
  await take();
  await write('2');
  await click('Save');
  await expect
    .poll(() => program.request('SALE_GET_BY_ID', 1))
    .toMatchObject({ lineItems: [{ quantity: 4 }, { quantity: 2 }] });
  expect((await answer(program.request('SALE_GET_LIST')))[0]?.partyName).toBe('Party 1');
});

test('the press that opens a drop-down neither chooses in it nor closes it, however long it is held and wherever it slips', async () => {
  const { page } = await shopWith('Naan');
  for (const [route, name, chosen] of [
    ['/settings', 'Country', 'Pakistan'],
    ['/sale/invoices/new', 'Payment Type', 'Cash'],
  ] as const) {
    await open(route);
    // Milliseconds held and pixels slipped. The vertical slip is double, so 6 ends 12 pixels lower
    // and -6 ends 12 higher, where an option may lie under the pointer.
    for (const [held, slip] of [
      [250, 0],
      [450, 6],
      [450, -6],
      [900, 12],
    ] as const) {
      // The position is measured next, so the page must have stopped moving.
      await screen.settled();
      const field = await page.waitForSelector(`::-p-aria([name="${name}"][role="combobox"])`);
      const { x, y } = await field!.clickablePoint();
      await page.mouse.move(x, y);
      await page.mouse.down();
      await new Promise((waited) => setTimeout(waited, held));
      await page.mouse.move(x + slip, y + 2 * slip);
      await page.mouse.up();
      await screen.settled();
      // The list is still open with the focus in it after the release. The check after Escape
      // shows that the value has not changed either.
      await says(chosen, '[role="listbox"]:focus-within');
      await press('Escape');
      await closed('[role="listbox"]');
      expect(await screen.fieldValue(name)).toBe(chosen);
    }
  }
});

test('who looks up and down a long bill, or beside a note, types on where he was', async () => {
  const { page } = await shopWith('Naan', 'Soap Lux');
  await open('/sale/invoices/new');
  await shows(`${CUSTOMER}:focus`);
  await type('Party 1\n');
  for (let line = 1; line <= 18; line++) await type('naan\n1\n');
  // Half a name, left open on purpose. The rest is typed after the scrolling and has to join it.
  await type('so');
  const lines = await page.evaluateHandle(() => document.querySelector('table')!.parentElement!);
  const { x, y, width } = (await lines.boundingBox())!;
  // Five pixels inside the right edge, where the scroll bar lies. A press near its top scrolls up,
  // which the poll below confirms.
  const bar = [x + width - 5, y + 30] as const;
  const scrolled = () => lines.evaluate(({ scrollTop }) => scrollTop);
  const before = await scrolled();
  await page.mouse.click(...bar, { delay: 100 });
  await expect.poll(scrolled).toBeLessThan(before);
  await type('ap lux\n7\n');
  // 18 lines of 1 and the last one of 7, so the divided name did find its item.
  await says('25', 'tfoot');

  await click('Description');
  await type('Own');
  await page.mouse.click(...bar, { delay: 100 });
  await page.mouse.wheel({ deltaY: -100 });
  await type(' frame');
  await shows('textarea:focus');
  expect(await page.$eval('textarea:focus', ({ value }) => value)).toBe('Own frame');
});

test('Ctrl with a letter is known on a keyboard that writes Arabic, and on one that has the letter elsewhere', async () => {
  const { page } = await startProgram({ company: { parties: 1, items: 0, documents: 0, lines: 0 }, route: '/' });
  const keyboard = await page.createCDPSession();
  const pressWithCtrl = async (key: string, code: string, letter: string) => {
    // Modifier 2 is Ctrl. The key is what the layout writes and the code is the place on the
    // board, so the two can disagree as on a foreign keyboard.
    const press = { key, code, windowsVirtualKeyCode: letter.charCodeAt(0), modifiers: 2 };
    await keyboard.send('Input.dispatchKeyEvent', { ...press, type: 'rawKeyDown' });
    await keyboard.send('Input.dispatchKeyEvent', { ...press, type: 'keyUp' });
  };
  await open('/payments/receive/new');
  await click('Amount (Rs.)');
  await type('12');
  // The key is no Latin letter, yet it must select all: the 5 then replaces the 12 and does not
  // follow it.
  await pressWithCtrl('ش', 'KeyA', 'A');
  await type('5');
  expect(await screen.fieldValue('Amount (Rs.)')).toBe('5');
  // The reverse case: the place is that of W, but the layout writes z. It has to undo and bring
  // back the 12, and no dialog may open.
  await pressWithCtrl('z', 'KeyW', 'Z');
  expect(await screen.fieldValue('Amount (Rs.)')).toBe('12');
  await closed(DIALOG);
});
