/*
 * Drives the date fields of the program's forms by keyboard, mouse and touch, and compares the
 * text that a field shows with the day that is stored. The tests begin with a shop from
 * `openShop`, whose transactions are numbered from 1 as they are saved, so the order of the saves
 * decides which id is read back. `FORMS` ties a route to the label of its date and to the function
 * that fills in the rest. Where time has to pass, `sleep` moves the clock inside the page, and
 * `today` reads the day from that same clock.
 */
import { txnRoutes } from '@renderer/foundation/transactions/txn-routes';
import { shiftDay } from '@shared/format/days';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { expect, test } from 'vitest';
import { openShop } from './invoice-shop';
import { screen } from './own-program';
import type { Program } from './program';
import { scan } from './scanner';

const { press, type, fill, fieldValue, says, saysNoMore, shows, closed, open, choose } = screen;

/**
 * Ends in `:focus`, so waiting for it also proves that the form is ready for typing.
 */
const PARTY = 'input[placeholder="Full name or business name"]:focus';

/**
 * Leaves the date alone, so the caller decides what it holds. `type` names no field and writes
 * where the focus is, hence the wait before it.
 */
async function fillDocument(): Promise<void> {
  await shows(PARTY);
  await type('Party 1');
  await press('Tab');
  await fill('Search item by name or code...', 'Item 10');
  await press('Enter');
  // The focus in the quantity shows that the item has reached its row. A save pressed earlier
  // could find a document without items.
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

/**
 * The order matters: in a new shop the form at index 0 stores transaction 1, the next one
 * transaction 2, and so on. The tests read their results back by `place + 1`.
 */
const FORMS = [
  ['/sale/invoices/new', 'Invoice Date', fillDocument],
  ['/purchase/bills/new', 'Bill Date', fillDocument],
  ['/payments/receive/new', 'Payment Date', fillPayment],
  ['/expenses/new', 'Date', fillExpense],
] as const;

const INVALID = 'Enter a valid date';
/**
 * Pairs of what is typed and what the field shows after the refused save. An impossible day stays
 * as it was typed, 31/02/2026, rather than rolling over into March. A year holds four digits, so
 * the fifth digit of 20266 begins it anew and leaves 0006.
 */
const WRONG = [
  ['0503', '05/03/YYYY'],
  ['31022026', '31/02/2026'],
  ['05/12/20266', '05/12/0006'],
  ['', ''],
] as const;

test('no form saves an entry that is no day', async () => {
  const { stored } = await openShop();
  for (const [place, [route, label, fillForm]] of FORMS.entries()) {
    await open(route);
    await fillForm();
    // The first form goes through the whole table; the others take just its first row, a date
    // without a year.
    for (const [typed, shown] of place === 0 ? WRONG : WRONG.slice(0, 1)) {
      await fill(label, typed);
      await press('Control+KeyS');
      await says(INVALID);
      expect(await fieldValue(label)).toBe(shown);
      // The focus is back in the field, at the day.
      await type('28022026');
      // Checked before the next save, so typing a valid day has to be enough to clear the message.
      await saysNoMore(INVALID);
    }
    await press('Control+KeyS');
    await says('saved');
    // Finding the entry under `place + 1` also shows that the refused saves before it stored
    // nothing.
    expect((await stored(place + 1)).header?.txn_date).toBe('2026-02-28 00:00:00');
  }
});

// These zones are UTC+14 and UTC-11. At 25 hours apart they never share a calendar day, so
// whatever day the core is in, at least one of the two runs has a page with a different one.
test.each(['Pacific/Kiritimati', 'Pacific/Pago_Pago'])(
  'a document, its correction and its paper keep the day of the form, though the core knows another time zone than %s',
  async (zone) => {
    const { program, stored } = await openShop();
    await program.page.emulateTimezone(zone);
    // The page starts anew, so that whatever it works out from the clock at its start is in the
    // emulated zone too.
    await program.reload();
    const forms = [
      ...FORMS,
      ['/sale/returns/new', 'Date', fillDocument],
      ['/purchase/returns/new', 'Date', fillDocument],
      ['/orders/new?type=sale', 'Order Date', fillDocument],
    ] as const;
    for (const [place, [route, label, fillForm]] of forms.entries()) {
      const txnId = place + 1;
      // Reads the field before it saves, as the form may have moved on afterwards. The answer lets
      // the caller find the edit route by type and compare a second save with the first.
      const save = async () => {
        const shown = await fieldValue(label);
        await press('Control+KeyS');
        await program.rests();
        const header = (await stored(txnId)).header!;
        // Turns 05/03/2026 into 2026-03-05 and adds midnight, as text. Going through a `Date` here
        // could shift the day by the very zone that is being tested.
        const day = `${shown.split('/').reverse().join('-')} 00:00:00`;
        expect(header).toMatchObject({ txn_date: day, txn_due_date: day });
        return { shown, type: header.txn_type };
      };
      await open(route);
      await fillForm();
      const { shown, type } = await save();
      await open(txnRoutes(type).edit(txnId));
      await program.rests();
      // Nothing is changed between the two saves, so a day that slips in loading or storing shows
      // up here. Midnight UTC of 5 March, for example, is still 4 March in Pago Pago.
      expect(await save()).toEqual({ shown, type });
    }

    await open('/transactions/1/preview?print=1');
    await says('Sent to the printer.');
    const paper = program.calls.find(({ name }) => name === 'printHtml');
    // Transaction 1 is the sale invoice, saved with the date that its form proposed. The paper
    // writes that day with dashes, and `today` asks the page, so the expected day is that of the
    // emulated zone.
    expect(paper?.args[0]).toContain(`Date: ${(await today(program)).replaceAll('/', '-')}`);
    // Called without a zone, it ends the emulation.
    await program.page.emulateTimezone();
  },
);

test('a date is typed from the part that was clicked or entered on, and the parts that are not typed stay', async () => {
  const { page } = (await openShop()).program;
  await open('/sale/invoices/new');
  const from = await page.waitForSelector('[role="group"]');
  // The rows build on one another in a single field, so their order is fixed: 01/02/2026 becomes
  // 01/11/2026 by a month, then 26/11/2026 by a day. Typed into the month, 92025 gives September
  // at once, since no month begins with 9, and the rest flows into the year. Eight digits replace
  // the whole date from whichever part they start in.
  for (const [part, typed, shown] of [
    ['', '25022026', '25/02/2026'],
    ['', '1.3.25', '01/03/0025'],
    ['', '٠١٠٢٢٠٢٦', '01/02/2026'],
    ['Month', '11', '01/11/2026'],
    ['Day', '26', '26/11/2026'],
    ['', '3/12', '03/12/2026'],
    ['', '0410', '04/10/2026'],
    ['', '/', '04/10/2026'],
    ['Month', '92025', '04/09/2025'],
    ['Year', '17082024', '17/08/2024'],
    ['Month', '17082023', '17/08/2023'],
  ] as const) {
    if (part) await (await from!.$(`[aria-label="${part}"]`))!.click();
    else await page.focus('[role="spinbutton"]');
    await type(typed);
    // Read before the Tab, while the field is still being typed in; that is why 1.3.25 shows the
    // year 0025. A soft check lets the remaining rows run after a mismatch.
    expect.soft(await fieldValue('Invoice Date'), typed).toBe(shown);
    await press('Tab');
  }
  expect(await fieldValue('Invoice Date')).toBe('17/08/2023');
  await fill('Invoice Date', '');
  await press('Tab');
  // Clicks the field as a whole and not one of its parts; in an empty field typing then has to
  // start with the day.
  await from!.click();
  await type('5/3/2026');
  expect(await fieldValue('Invoice Date')).toBe('05/03/2026');
  // As on a drop-down, and not another day.
  await press('Alt+ArrowDown');
  // The calendar must really have opened, or the unchanged date below would prove nothing about
  // the key.
  await shows('.MuiPickerPopper-root');
  await press('Escape');
  expect(await fieldValue('Invoice Date')).toBe('05/03/2026');
});

test('a year that is looked up in the calendar counts only with a day that is picked there', async () => {
  const { page } = (await openShop()).program;
  await open('/sale/invoices/new');
  await fill('Invoice Date', '05032026');
  // The first round looks up 2024 and leaves with Escape, so the date must fall back to 2026. The
  // second picks the 7th, which takes its year from the calendar and its month from the field. The
  // unchanged date of round one is the start of round two.
  for (const [day, shown] of [
    ['', '05/03/2026'],
    ['7', '07/03/2024'],
  ] as const) {
    await press('Alt+ArrowDown');
    // Pressing this heading switches the calendar from days to years.
    await page.locator('[aria-label^="calendar view is open"]').click();
    await page.locator('::-p-aria([name="2024"][role="radio"])').click();
    if (day) await page.locator(`::-p-aria([name="${day}"][role="gridcell"])`).click();
    else await press('Escape');
    await closed('.MuiPickerPopper-root');
    expect(await fieldValue('Invoice Date')).toBe(shown);
  }
});

test('a name that is typed into a date holds the save until the date is typed anew: it was the 3rd of April', async () => {
  const { stored } = await openShop();
  await open('/payments/receive/new');
  await fillPayment();
  await fill('Payment Date', '27122025');
  // Leaves the date and comes back to it, so that the next text starts a new entry instead of
  // continuing the year.
  await press('Tab', 'Shift+Tab');
  // The beginning, 3/4, would by itself be a day. The letters after it must make the entry invalid
  // instead of being dropped.
  await type('3/4 elbow 10');
  await says(INVALID);
  // Neither leaving the field, nor returning, nor trying to save may turn the rejected text into a
  // date.
  for (const way of ['Tab', 'Shift+Tab', 'Control+KeyS']) {
    await press(way);
    await says(INVALID);
  }
  await shows('[role="spinbutton"][aria-label="Day"]:focus');
  await type('28/12');
  await saysNoMore(INVALID);
  await press('Control+KeyS');
  await says('saved');
  // Compares month and day alone, since 28/12 was typed without a year.
  expect((await stored(1)).header?.txn_date).toMatch(/-12-28 00:00:00$/);
});

/** Sets the page's clock on, and may press Save before the window has looked at it. */
async function sleep({ page }: Program, days: number, andSave = false): Promise<void> {
  // Runs inside the page, where nothing of this module exists, so the shift and the flag come in
  // as arguments.
  const setOn = (ms: number, andSave: boolean) => {
    // May already be a clock set on by an earlier call, so shifts add up: two calls with one day
    // each put the page two days ahead. A reload brings the real clock back.
    const Before = Date;
    window.Date = class extends Before {
      /**
       * A date built from given values stays as it is. Without any, the shifted time goes to
       * `super` as a value, so a replaced clock underneath does not add its own shift a second
       * time.
       */
      constructor(...given: []) {
        super(...((given.length > 0 ? given : [Date.now()]) as []));
      }
      static override now = () => Before.now() + ms;
    } as DateConstructor;
    const save = new KeyboardEvent('keydown', { key: 's', keyCode: 83, ctrlKey: true, bubbles: true });
    // Sent in the same evaluation as the change of clock, so no timer of the page can run in
    // between.
    if (andSave) document.activeElement!.dispatchEvent(save);
  };
  await page.evaluate(setOn, days * 86_400_000, andSave);
}

/**
 * The British form, such as 05/03/2026, is also how the date fields show a day, so the two compare
 * as plain text.
 */
const today = ({ page }: Program) => page.evaluate(() => new Date().toLocaleDateString('en-GB'));

test('a scan in a date leaves it alone', async () => {
  const { page } = (await openShop()).program;
  await open('/sale/invoices/new');
  await fill('Invoice Date', '25112026');
  // The code is all digits, keys that a date field takes as well.
  await scan(page, ['8900000000001']);
  await expect.poll(() => fieldValue('Invoice Date')).toBe('25/11/2026');
});

test('a form left open overnight saves the day that it shows, and a day that was chosen is carried on', async () => {
  const { program, stored } = await openShop();
  for (const [place, [route, label, fillForm]] of FORMS.entries()) {
    await open(route);
    await fillForm();
    await sleep(program, 1);
    const shown = await today(program);
    // An untouched date follows the clock to the new day, but not at once, hence the polling.
    await expect.poll(() => fieldValue(label)).toBe(shown);
    // Here the save comes before the window notices the second night, so the stored day must be
    // the one read into `shown` and not the one after it.
    await sleep(program, 1, true);
    await says('saved');
    expect((await stored(place + 1)).header?.txn_date.slice(0, 10)).toBe(shown.split('/').reverse().join('-'));
    // The window looks at the clock once a second, and two days never begin within one.
    await program.page.evaluate(() => new Promise((done) => setTimeout(done, 1000)));
  }

  await open('/sale/invoices/new');
  // The undefined round leaves the date untouched and expects it to move with the clock; the other
  // expects 05/03/2026 to outlast both the new form and the night. The second round fills the form
  // that the first one left open.
  for (const chosen of [undefined, '05/03/2026']) {
    await fillDocument();
    if (chosen) await fill('Invoice Date', chosen);
    await press('Control+KeyN');
    await shows(PARTY);
    await sleep(program, 1);
    await expect.poll(() => fieldValue('Invoice Date')).toBe(chosen ?? (await today(program)));
  }
});

test('a clock that is set back keeps no message before the later ones', async () => {
  const { program } = await openShop();
  await open('/payments/receive/new');
  await fillPayment();
  await press('Control+KeyN');
  await says('Payment saved');
  // Puts the next message a day earlier than "Payment saved" by the clock. It must appear all the
  // same.
  await sleep(program, -1);
  await open('/sale/invoices/new');
  await shows(PARTY);
  await type('Party 1');
  await press('Tab', 'Control+KeyS');
  await says('Please add at least one item');
});

test('reports, lists and the home screen go on with the calendar', async () => {
  const { program, storeOne } = await openShop();
  // Takes its date from the page's clock, so a sale stored after a `sleep` falls on the shifted
  // day.
  const sellToday = async (refNumber: string) =>
    storeOne(TxnTypeConstant.TXN_TYPE_SALE, { refNumber, date: (await today(program)).split('/').reverse().join('-') });
  await sellToday('1');
  await open('/reports/sale?period=today');
  await says('Party 1', 'main');
  await sleep(program, 1);
  await says(await today(program), '[data-testid="report-period"]');
  await saysNoMore('Party 1', 'main');

  await sellToday('2');
  await open('/sale/invoices');
  await says('Party 1', 'main');
  // No month is longer than 31 days, so this step leaves the current month whatever day the test
  // runs on.
  await sleep(program, 31);
  await saysNoMore('Party 1', 'main');

  await sellToday('3');
  await open('/');
  await choose('Period', 'This month');
  await says('1 sale invoice');
  await sleep(program, 31);
  await says('0 sale invoices');
});

test('what is due today is overdue tomorrow on a screen that stays open', async () => {
  const { program, partyId, storeOne } = await openShop(
    Queries.SETTING_BILL_TO_BILL_ENABLED,
    Queries.SETTING_PAYMENT_TERM_ENABLED,
  );
  const date = '2026-03-05';
  const dueDate = (await today(program)).split('/').reverse().join('-');
  await storeOne(TxnTypeConstant.TXN_TYPE_SALE, { date, dueDate });
  await storeOne(TxnTypeConstant.TXN_TYPE_PURCHASE, { date, dueDate });
  // Due a day later than the other two, because an order counts as overdue on its due day itself,
  // whereas invoices and bills do so from the day after. One night therefore tips all three.
  await storeOne(TxnTypeConstant.TXN_TYPE_SALE_ORDER, { date, dueDate: shiftDay(dueDate, 1) });
  for (const [route, word, place] of [
    ['/sale/invoices?period=all', 'Overdue', '[role="row"]'],
    ['/purchase/bills?period=all', 'Overdue', '[role="row"]'],
    ['/orders', 'Overdue', '[role="row"]'],
    [`/parties/${partyId}`, 'Overdue 1 Days', '[role="row"]'],
    ['/sale/invoices/1/edit', 'OVERDUE 1 DAYS', 'main'],
  ] as const) {
    await open(route);
    await program.rests();
    // Asked once the screen is at rest, so the word is missing because nothing is overdue yet and
    // not because the list is still loading.
    await saysNoMore(word, place);
    await sleep(program, 1);
    await says(word, place);
    // Its clock is right again.
    await program.reload();
  }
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
  // Code 229 is what browsers report for a key that an input method is handling. It tells nothing
  // about the sign, so the field has to take the date from the inserted text.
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
  // Read as 5, 3 and 26: no two-digit day begins with 5 and no month with 3, so both parts are
  // complete after one digit.
  await fill('Invoice Date', '5326');
  // No Tab comes first, so the short year 26 has to become 2026 on the way to the save.
  await program.page.tap('::-p-aria([name="Save"][role="button"])');
  await says('saved');
  expect((await stored(1)).header?.txn_date).toBe('2026-03-05 00:00:00');
});
