import { todayYmd } from '@shared/format/days';
import { expect, test } from 'vitest';
import { answer } from './invoice-shop';
import { screen, startProgram } from './own-program';
import { DIALOG } from './screen';

const { press, type, click, says, shows, closed, open } = screen;

const CUSTOMER = 'input[placeholder="Full name or business name"]';

/** A new shop with these goods. */
async function shopWith(...goods: string[]) {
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
  await type('A-802\n3/4 elbow\n');
  await shows('[data-line="0"] [data-cell="item"]:focus');
  await type('3/4 elbow\n10\n');
  await press('Control+KeyS');
  await says('Enter a valid date');
  expect(await answer(program.request('PURCHASE_GET_LIST'))).toHaveLength(0);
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
    for (const key of text) await keyboard.send('Input.insertText', { text: key });
  };
  const take = async () => {
    await says('', '[role="option"][aria-selected="true"]');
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

test('Ctrl with a letter is known on a keyboard that writes Arabic, and on one that has the letter elsewhere', async () => {
  const { page } = await startProgram({ company: { parties: 1, items: 0, documents: 0, lines: 0 }, route: '/' });
  const keyboard = await page.createCDPSession();
  const pressWithCtrl = async (key: string, code: string, letter: string) => {
    const press = { key, code, windowsVirtualKeyCode: letter.charCodeAt(0), modifiers: 2 };
    await keyboard.send('Input.dispatchKeyEvent', { ...press, type: 'rawKeyDown' });
    await keyboard.send('Input.dispatchKeyEvent', { ...press, type: 'keyUp' });
  };
  await open('/payments/receive/new');
  await click('Amount (Rs.)');
  await type('12');
  await pressWithCtrl('ش', 'KeyA', 'A');
  await type('5');
  expect(await screen.fieldValue('Amount (Rs.)')).toBe('5');
  await pressWithCtrl('z', 'KeyW', 'Z');
  expect(await screen.fieldValue('Amount (Rs.)')).toBe('12');
  await closed(DIALOG);
});
