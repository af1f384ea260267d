/*
 * Plays one long story in a single shop: stock is imported, goods are bought, sold, paid for and
 * returned, rent is paid, users and a passcode are set up, the book is closed and a backup is
 * restored. Each step works on what the earlier ones left, so the order cannot be changed and an
 * altered amount carries through to the later figures. After each stage a screenshot is taken, and
 * the faults gathered from the page and the log must still be none.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { writeWorkbook } from '@main/testing/workbooks';
import dayjs from 'dayjs';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import { readPdf } from './pdf';
import type { Program } from './program';
import { DIALOG } from './screen';

const { press, type, click, fill, fieldValue, choose, row, rowMenu, says, saysNoMore, shows, closed } = screen;

const WINDOW = { width: 1366, height: 768 };
const NEW_PASSCODE = 'Passcode (at least 4 characters)';

/** Runs in the page. A text that the catalogues lack is shown as its key, such as "form.saved" or "saveFailed". */
function reportRawTexts(): void {
  // The first part has to match the whole text, so "saveFailed" and "form.saved" are caught but a
  // plain word such as "rice" is not. The other parts are found anywhere in a text.
  const raw = /^(\w+:)?[a-z]+([A-Z]\w*|\w*(\.[a-zA-Z]\w*)+)$|\{\{|\[object |\b(undefined|NaN)\b/;
  // Each text is reported once per document, however often the page changes.
  const reported = new Set<string>();
  const look = () => {
    const shown = [...document.querySelectorAll('body :not(script, style)')].flatMap((element) => [
      ...[...element.childNodes].map((node) => node.nodeValue),
      ...['aria-label', 'placeholder', 'title'].map((name) => element.getAttribute(name)),
    ]);
    for (const text of shown) {
      // Element nodes and absent attributes come as null and are passed over here.
      if (!text || !raw.test(text.trim()) || reported.has(text)) continue;
      reported.add(text);
      // Goes through the console, where watchForFaults listens for errors.
      console.error(`Raw text: ${text}`);
    }
  };
  // A changed attribute does not set this off by itself, but every change of nodes or text looks
  // through the attributes again.
  new MutationObserver(look).observe(document, { subtree: true, childList: true, characterData: true });
}

/** Answers a function that lists what the page and the core have complained of so far, refusals included. */
async function watchForFaults({ page, userData }: Program): Promise<() => string[]> {
  const inPage: string[] = [];
  page.on('console', (message) => void (message.type() === 'error' && inPage.push(message.text())));
  page.on('pageerror', (error) => void inPage.push(String(error)));
  // This serves the documents loaded later, as after the restore; the next line serves the one
  // that is already open.
  await page.evaluateOnNewDocument(reportRawTexts);
  await page.evaluate(reportRawTexts);
  // The log file is read anew at each call, so what the core has written since the last step is
  // included.
  const logged = () => readFileSync(join(userData, 'applicationLogs.log'), 'utf8').match(/ - (error|warn): .*/g) ?? [];
  return () => [...inPage, ...logged()];
}

async function tabTo({ page }: Program, selector: string): Promise<void> {
  // Presses nothing if the focus is already there, and fails after ten Tabs instead of going round
  // for ever.
  for (let tabs = 0; !(await page.$(`${selector}:focus`)); tabs++) {
    expect(tabs).toBeLessThan(10);
    await press('Tab');
    await shows('main');
  }
}

/** Fills a new document by keys, up to the amount that is paid. */
async function typeDocument(program: Program, party: string, lines: Record<string, number>, paid: number) {
  await shows('input[placeholder="Full name or business name"]:focus');
  await type(party);
  await tabTo(program, '[data-cell="item"]');
  for (const [item, quantity] of Object.entries(lines)) {
    await type(item);
    // Waits until the marked suggestion begins with what was typed; Enter before that could take
    // another item.
    await shows(`[role="option"][aria-selected="true"] [title^="${item}"]`);
    // The first Enter takes the item and leads to the quantity, the second one leads on to the
    // next line.
    await type(`\n${quantity}\n`);
  }
  await tabTo(program, '[aria-label="Discount, tax, charges and round off"]');
  await press('Tab');
  await type(String(paid));
}

async function changeUser(from: string, to: string, passcode: string): Promise<void> {
  await click('More actions menu');
  await click(`Sign out ${from}`);
  await choose('User', to);
  // The open list of users has to go before the passcode field is used.
  await closed('[role="option"]');
  await fill('Passcode', passcode);
  await press('Enter');
  await says('Home', 'header');
}

async function homeSays(...figures: string[]): Promise<void> {
  await click('Home', 'nav');
  for (const figure of figures) await says(figure, 'main');
}

test("a shop's first week", async () => {
  const program = await startProgram({ unhurried: true });
  await program.page.setViewport(WINDOW);
  const faults = await watchForFaults(program);
  const file = (name: string) => join(program.userData, name);
  // The list of faults is not emptied, so a step fails if anything at all has gone wrong up to it.
  const done = async (step: string) => {
    await screen.screenshot(`first-week-${step}`, WINDOW);
    expect(faults(), step).toEqual([]);
  };

  await click('Company: My Company. Click to edit.');
  await click('Update company');
  await fill('Company / firm name', 'Madina General Store');
  await fill('Billing address', '12 Mall Road, Lahore');
  await click('Save changes');
  await says('Madina General Store', 'nav');
  await done('named');

  await writeWorkbook(file('My stock.xlsx'), [
    ['Item name*', 'Sale price', 'Purchase price', 'Opening stock quantity'],
    ['Basmati Rice', 250, 200, 10],
    ['Cooking Oil', 520.5, 450, 0],
    ['Green Tea', 90, 60, 5],
  ]);
  // Set before the click that asks for a file, since this answers in place of the desktop's
  // dialog.
  program.answers.chooseFile = () => file('My stock.xlsx');
  await click('Utilities', 'nav');
  await click('Import Items (Excel)', 'nav');
  await click('Browse');
  await click('Check Items');
  await click('Import 3 Valid Items');
  await click('View items');
  // 10 × 200 of rice and 5 × 60 of tea. The oil has no stock yet.
  await says('Stock Value Rs. 2,300.00');
  await done('imported');

  await press('Alt+KeyP');
  // 40 × 200 and 20 × 450 make 17,000. The beginnings of the names are enough to find the items.
  await typeDocument(program, 'Karim Wholesale', { Basmati: 40, Cooking: 20 }, 2000);
  await press('Control+KeyS');
  await says('Total Rs. 17,000.00 Paid Rs. 2,000.00 Unpaid Rs. 15,000.00');
  await done('bought');

  await press('Alt+KeyS');
  // 12 × 250, 4 × 520.50 and 2 × 90 make 5,262, less the 1,000 paid.
  await typeDocument(program, 'Zara Khan', { Basmati: 12, Cooking: 4, Green: 2 }, 1000);
  await says('Balance Rs. 4,262.00');
  await done('sold');
  await press('Control+KeyS');
  await says('Invoice Preview #1');
  program.answers.chooseSavePath = () => file('Invoice 1.pdf');
  await click('Save PDF');
  await says('Invoice 1.pdf');
  expect((await readPdf(readFileSync(file('Invoice 1.pdf')))).pages).toHaveLength(1);
  // The "s" flag lets the dots run across line breaks, so the texts need only come in this order.
  expect(await program.page.$eval('iframe', (frame) => frame.contentDocument!.body.textContent)).toMatch(
    /Madina General Store.*Zara Khan.*Cooking Oil.*520\.50.*2,082\.00.*Balance.*4,262\.00/s,
  );
  await done('printed');

  await click('Back to Sale Invoices');
  await rowMenu('Zara Khan', 'Receive Payment');
  await says('BAL: 4,262.00');
  await fill('Amount (Rs.)', '2000');
  await done('paid');
  await click('Save');
  await says('Payment receipt Preview #1');

  await click('Sale', 'nav');
  await click('Sale Invoices', 'nav');
  await says('Unpaid Rs. 2,262.00');
  await rowMenu('Zara Khan', 'Convert to Return');
  // The bill had three lines. With the upper two removed the tea is left, and one of its two
  // packets comes back for 90.
  await click('Remove line');
  // Two quick clicks in one place would be one that was made twice.
  await new Promise((seen) => setTimeout(seen, 500));
  await click('Remove line');
  await fill('Qty', '1');
  // She still owes more than the tea, so it is taken off her debt.
  await says('Total Rs. 90.00');
  expect(await fieldValue('Paid Amount')).toBe('');
  await done('returned');
  await click('Save');
  await says('Credit note Preview #1');

  await click('Expenses', 'nav');
  await click('Add Expense');
  // The category that was open in the list.
  await expect.poll(() => fieldValue('Expense Category')).toBe('Petrol');
  await fill('Expense Category', 'Rent');
  await says('Rent', '[role="option"]');
  await fill('Search or type an item', 'Shop rent');
  await press('Enter');
  await fill('Price', '800', DIALOG);
  await click('Save', DIALOG);
  await says('Total Rs. 800.00');
  await click('Save');
  await says('Total : Rs. 800.00');
  await done('rent');

  // Earned: 12 × 50 on rice, 4 × 70.50 on oil, 30 on tea. Left: 38 × 200, 16 × 450 and 4 × 60.
  await click('Reports', 'nav');
  await click('Profit & Loss');
  // 5,262 sold less 90 returned. The gross profit is 600 + 282 + 30, and the rent of 800 takes it
  // down to 112.
  await says('Net Sales Rs. 5,172.00');
  await says('Closing Stock (+) Rs. 15,040.00');
  await says('Gross Profit Rs. 912.00');
  await says('Net Profit Rs. 112.00');
  await done('profit');
  // The till: 1,000 and 2,000 in; 2,000 and 800 out.
  const weekEnd = ['Sales Rs. 5,172.00', 'To Receive Rs. 2,172.00', 'To Pay Rs. 15,000.00', 'Cash in Hand Rs. 200.00'];
  // The same four figures are expected again after the restore. She owes 4,262 less 2,000 paid and
  // 90 returned, which is 2,172.
  await homeSays(...weekEnd);

  // The backup is made before the users, the second sale and the closing, so restoring it has to
  // undo their effect on the figures.
  program.answers.chooseSavePath = () => file('First week.zip');
  await click('Backup', 'nav');
  await click('Backup to computer', 'nav');
  await click('Back up now');
  await says('Backup created successfully');
  await done('backed-up');

  await click('Settings', 'nav');
  await click('Users & roles');
  await click('Turn on');
  await fill(NEW_PASSCODE, '1234');
  await fill('Confirm passcode', '1234');
  await click('Create administrator');
  await click('Add user');
  await fill('User name', 'Bilal');
  await fill(NEW_PASSCODE, '5555');
  await choose('Role', 'Sales');
  await click('Save user');
  await row('Bilal');
  await changeUser('admin', 'Bilal', '5555');
  // Waited for first: figures missing from a home screen that is still loading would prove
  // nothing.
  await says('Green Tea', 'main');
  for (const figure of ['Cash in Hand', 'To Pay', 'Stock Value']) await saysNoMore(figure, 'main');
  await done('salesman');
  await press('Alt+KeyS');
  // Two of rice for 500, paid in full. This raises the cash and lowers the stock, but leaves her
  // debt alone.
  await typeDocument(program, 'Zara Khan', { Basmati: 2 }, 500);
  await saysNoMore('New party');
  await press('Control+KeyS');
  await says('Invoice Preview #2');
  await done('salesman-sold');
  await changeUser('Bilal', 'admin', '1234');

  await click('Settings', 'nav');
  await click('Security');
  await click('Enable Application Passcode Protection');
  await fill('New passcode (4-64 characters)', 'tulip');
  await fill('Repeat new passcode', 'tulip');
  await press('Enter');
  await says('Remove passcode');
  await click('More actions menu');
  await click('Lock app');
  // The passcode is typed without a click, so the lock screen has to have put the focus in its
  // field.
  await shows('input[type="password"]:focus');
  await done('locked');
  await type('tulip\n');
  await saysNoMore('Borvik is locked');

  await click('Close Financial Year', 'nav');
  await fill('Closing date', dayjs().format('DDMMYYYY'));
  await click('Close book');
  await fill('Type CLOSE BOOK to confirm', 'CLOSE BOOK');
  await done('closing');
  await click('Confirm');
  await says('Book closed.');
  // Closing clears the sales but carries over debts, cash and stock. The cash is 200 + 500, and
  // the stock 15,040 less 2 × 200.
  await homeSays('Sales Rs. 0.00', 'To Receive Rs. 2,172.00', 'Cash in Hand Rs. 700.00', 'Stock Value Rs. 14,640.00');
  await done('closed');

  program.answers.chooseFile = () => file('First week.zip');
  await click('Restore Backup', 'nav');
  await click('Choose a backup file');
  // The click is handed over as a function, so the wait for the new page is tied to the click that
  // causes it.
  await program.loadsAnew(() => click('Choose file and restore'));
  // Back to the state of the backup: the salesman's 500 is gone from the cash and his rice is in
  // stock again.
  await homeSays(...weekEnd, 'Stock Value Rs. 15,040.00');
  await done('restored');
});
