import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { expect, test } from 'vitest';
import { openShop } from './invoice-shop';
import { screen } from './own-program';
import type { Program } from './program';
import { scan } from './scanner';

const { press, type, fill, fieldValue, says, saysNoMore, shows, open, choose } = screen;

const PARTY = 'input[placeholder="Full name or business name"]:focus';

async function fillDocument(): Promise<void> {
  await shows(PARTY);
  await type('Party 1');
  await press('Tab');
  await fill('Search item by name or code...', 'Item 10');
  await press('Enter');
  await shows('[data-cell="quantity"]:focus');
}

async function fillPayment(): Promise<void> {
  await shows('input[placeholder="Select party..."]:focus');
  await type('Party 1');
  await press('Enter');
  await fill('Amount (Rs.)', '100');
}

async function fillExpense(): Promise<void> {
  await fill('Expense Category', 'Rent');
  await fill('Total', '100');
}

const FORMS = [
  ['/sale/invoices/new', 'Invoice Date', fillDocument],
  ['/purchase/bills/new', 'Bill Date', fillDocument],
  ['/payments/receive/new', 'Payment Date', fillPayment],
  ['/expenses/new', 'Date', fillExpense],
] as const;

const INVALID = 'Enter a valid date';
const WRONG = [
  ['0503', '05/03/YYYY'],
  ['31022026', '31/02/2026'],
  ['12/25/2026', '12/25/2026'],
  ['', ''],
] as const;

test('no form saves an entry that is no day', async () => {
  const { stored } = await openShop();
  for (const [place, [route, label, fillForm]] of FORMS.entries()) {
    await open(route);
    await fillForm();
    for (const [typed, shown] of place === 0 ? WRONG : WRONG.slice(0, 1)) {
      await fill(label, typed);
      await press('Control+KeyS');
      await says(INVALID);
      expect(await fieldValue(label)).toBe(shown);
      // The focus is back in the field, and the next digit replaces the whole entry.
      await type('2');
      await saysNoMore(INVALID);
      expect(await fieldValue(label)).toBe('02/MM/YYYY');
    }
    await type('8022026');
    await press('Control+KeyS');
    await says('saved');
    expect((await stored(place + 1)).header?.txn_date).toBe('2026-02-28 00:00:00');
  }
});

test('eight digits after a click anywhere in the field are a date', async () => {
  const { page } = (await openShop()).program;
  await open('/print-center');
  const from = await page.waitForSelector('[role="group"]');
  for (const before of ['', '17082024']) {
    for (const place of [0.1, 0.4, 0.6]) {
      await fill('From', before);
      await press('Tab');
      const { x, y, width, height } = (await from!.boundingBox())!;
      await page.mouse.click(x + place * width, y + height / 2);
      await type('25022026');
      expect(await fieldValue('From')).toBe('25/02/2026');
    }
  }
  // Separators may be typed, too, and a further click selects one part.
  for (const typed of ['1/2/2026', '٠١٠٢٢٠٢٦']) {
    await fill('From', typed);
    expect(await fieldValue('From')).toBe('01/02/2026');
  }
  await page.locator('[role="group"] [aria-label="Month"]').click();
  await type('11');
  expect(await fieldValue('From')).toBe('01/11/2026');
  // So does one right after the click that has selected all of it, however soon the digits follow.
  for (const [part, count, date] of [
    ['Day', 1, '26/11/2026'],
    ['Month', 1, '26/12/2026'],
    ['Day', 2, '31/12/2026'],
  ] as const) {
    await press('Tab');
    const { x, y, width, height } = (await (await page.$(`[role="group"] [aria-label="${part}"]`))!.boundingBox())!;
    const click = () => page.mouse.click(x + width / 2, y + height / 2, { count });
    await click();
    if (count === 1) await click();
    await type(date.slice(part === 'Day' ? 0 : 3).slice(0, 2));
    expect(await fieldValue('From')).toBe(date);
  }
});

test('a date that is clicked and left by Enter stays, and a name that is typed there is goods', async () => {
  const { page } = (await openShop()).program;
  await open('/print-center');
  await fill('From', '25112026');
  await press('Tab');
  const [from] = await page.$$('[role="group"]');
  await from!.click();
  await type(' rice\n');
  expect(await fieldValue('From')).toBe('25/11/2026');

  await open('/purchase/bills/new');
  await shows(PARTY);
  await fill('Bill Date', '25112026');
  await press('Tab');
  await page.click('main [role="group"]');
  await press('Enter');
  await shows('[data-line="0"] [data-cell="item"]:focus');
  // Enter leads from the number of the bill to its date.
  await fill('Bill Number', '77');
  await press('Enter');
  await shows('[role="spinbutton"]:focus');
  await type('Item 1\n2\n');
  expect(await fieldValue('Qty')).toBe('2');
  expect(await fieldValue('Bill Date')).toBe('25/11/2026');
});

/** Sets the page's clock on; the user's next key is the first sign of the new day. */
async function sleep({ page }: Program, days: number): Promise<void> {
  await page.evaluate((ms) => {
    const Before = Date;
    window.Date = class extends Before {
      constructor(...given: []) {
        super(...((given.length > 0 ? given : [Date.now()]) as []));
      }
      static override now = () => Before.now() + ms;
    } as DateConstructor;
  }, days * 86_400_000);
}

const today = ({ page }: Program) => page.evaluate(() => new Date().toLocaleDateString('en-GB'));

test('a scan in the middle of a date leaves its digits alone', async () => {
  const { page } = (await openShop()).program;
  await open('/sale/invoices/new');
  for (const [typed, rest] of [
    ['25', '112026'],
    ['251120', '26'],
    ['25112026', ''],
  ] as const) {
    await fill('Invoice Date', typed);
    const before = await fieldValue('Invoice Date');
    await scan(page, ['8900000000001']);
    await expect.poll(() => fieldValue('Invoice Date')).toBe(before);
    await type(rest);
    expect(await fieldValue('Invoice Date')).toBe('25/11/2026');
  }
});

test('a form that is left open overnight saves today, and a day that was chosen is carried on', async () => {
  const { program, stored } = await openShop();
  for (const [place, [route, , fillForm]] of FORMS.entries()) {
    await open(route);
    await fillForm();
    await sleep(program, 1);
    await press('Control+KeyS');
    await says('saved');
    const day = (await stored(place + 1)).header?.txn_date.slice(0, 10);
    expect(day).toBe((await today(program)).split('/').reverse().join('-'));
  }

  await open('/sale/invoices/new');
  for (const chosen of [undefined, '05/03/2026']) {
    await fillDocument();
    if (chosen) await fill('Invoice Date', chosen);
    await press('Control+KeyN');
    await shows(PARTY);
    await sleep(program, 1);
    await press('Shift');
    await expect.poll(() => fieldValue('Invoice Date')).toBe(chosen ?? (await today(program)));
  }
});

test('a clock that is set back keeps no message before the later ones', async () => {
  const { program } = await openShop();
  await open('/payments/receive/new');
  await fillPayment();
  await press('Control+KeyN');
  await says('Payment saved');
  await sleep(program, -1);
  await open('/sale/invoices/new');
  await shows(PARTY);
  await type('Party 1');
  await press('Tab', 'Control+KeyS');
  await says('Please add at least one item');
});

test('reports, lists and the home screen go on with the calendar', async () => {
  const { program, storeOne } = await openShop();
  const sellToday = async (refNumber: string) =>
    storeOne(TxnTypeConstant.TXN_TYPE_SALE, { refNumber, date: (await today(program)).split('/').reverse().join('-') });
  const begin = async (days: number) => {
    await sleep(program, days);
    await press('Shift');
  };
  await sellToday('1');
  await open('/reports/sale?period=today');
  await says('Party 1', 'main');
  await begin(1);
  await says(await today(program), '[data-testid="report-period"]');
  await saysNoMore('Party 1', 'main');

  await sellToday('2');
  await open('/sale/invoices');
  await says('Party 1', 'main');
  await begin(31);
  await saysNoMore('Party 1', 'main');

  await sellToday('3');
  await open('/');
  await choose('Period', 'This month');
  await says('1 sale invoice');
  await begin(31);
  await says('0 sale invoices');
});

test('a whole date replaces the one just typed, whatever part of it a further click has selected', async () => {
  const { program } = await openShop();
  await open('/sale/invoices/new');
  for (const typed of ['17082025', '05112025']) {
    await program.page.click('::-p-aria([name="Invoice Date"][role="group"])');
    await type(typed);
  }
  expect(await fieldValue('Invoice Date')).toBe('05/11/2025');
});

test('the keyboard on the screen names no keys, and types a date all the same', async () => {
  const { page } = (await openShop()).program;
  await open('/sale/invoices/new');
  const session = await page.createCDPSession();
  const key = { key: 'Process', windowsVirtualKeyCode: 229 };
  for (const text of ['05112026', '5/11/2026']) {
    await fill('Invoice Date', '');
    for (const sign of text) {
      await session.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', ...key });
      await session.send('Input.insertText', { text: sign });
      await session.send('Input.dispatchKeyEvent', { type: 'keyUp', ...key });
    }
    expect(await fieldValue('Invoice Date')).toBe('05/11/2026');
  }
});

test('a date is stored as typed, though a finger goes from it right to "Save"', async () => {
  const { program, stored } = await openShop();
  await open('/sale/invoices/new');
  await fillDocument();
  await fill('Invoice Date', '5326');
  await program.page.tap('::-p-aria([name="Save"][role="button"])');
  await says('saved');
  expect((await stored(1)).header?.txn_date).toBe('2026-03-05 00:00:00');
});
