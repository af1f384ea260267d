/*
 * Plays working days of users with different roles and checks what they can do, what they get to
 * read and what the activity log keeps. Cost and balance are set to rare figures, lookAround
 * gathers the text of the screens a user is offered, and HIDDEN searches that text for them.
 * keepRedMessages collects error messages on the page's window, where redMessages reads them at
 * the end. It has to be installed after the last reload, which would wipe it out.
 */
import type { Page } from 'puppeteer-core';
import { expect, test } from 'vitest';
import { answer } from './invoice-shop';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { DIALOG } from './screen';

const { arrivesAt, choose, click, closed, fill, open, press, says, saysNoMore, settled, shows, type } = screen;

/** What an item costs and what a party owes, in figures that stand nowhere else. */
const HIDDEN = /.{60}(4,?321|7,?6\d\d\b).{20}/;

/** Runs in the page. Keeps every red message, however soon it is gone again. */
function keepRedMessages(): void {
  const kept: string[] = [];
  Object.assign(window, { redMessages: kept });
  // Any change below the body leads to a new search of the document. A text is kept once, however
  // often it appears.
  new MutationObserver(() => {
    for (const message of document.querySelectorAll('[class*="MuiAlert-colorError"]'))
      if (!kept.includes(message.textContent)) kept.push(message.textContent);
  }).observe(document.body, { childList: true, subtree: true });
}

/** Runs in the page. Picks an entry and presses Ctrl+S sooner than a test's keys could follow. */
async function saveWhileListFades(entry: string): Promise<void> {
  [...document.querySelectorAll<HTMLElement>('[role="option"]')]
    .find((option) => option.textContent === entry)!
    .click();
  // One turn of the event loop lets the pick take effect while the list is still on its way out.
  await new Promise((done) => setTimeout(done));
  const save = { key: 's', keyCode: 83, ctrlKey: true, bubbles: true, cancelable: true };
  // Sent to the focused element, where a real key would arrive, and bubbling, so that listeners
  // further up hear it.
  document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', save));
}

/**
 * Given as text because the name exists only on the page's window, where TypeScript does not know
 * it.
 */
const redMessages = (page: Page) => page.evaluate('redMessages');

async function addUser(name: string, role: string) {
  await click('Add user');
  await fill('User name', name, DIALOG);
  await fill('Passcode (at least 4 characters)', '2222', DIALOG);
  await choose('Role', role, DIALOG);
  await click('Save user', DIALOG);
  await closed();
}

async function signIn(name: string) {
  await choose('User', name);
  await fill('Passcode', '2222');
  await press('Enter');
  await shows('nav');
}

async function signOut(name: string) {
  await click('More actions menu');
  await click(`Sign out ${name}`);
  await says('Choose your user');
}

/** Opens all that the menu and the list of reports offer, and answers what was read on the way. */
async function lookAround({ page }: Program, { reports = true } = {}): Promise<string> {
  const read: string[] = [];
  const look = async () => {
    await screen.stands();
    // The text of a half-loaded screen would lack the figures and pass for one that hides them.
    await closed('[aria-busy="true"], .MuiSkeleton-root');
    read.push(await page.evaluate(() => document.body.textContent));
  };
  const namesOf = (selector: string) => page.$$eval(selector, (all) => all.map((entry) => entry.ariaLabel!));
  // Entries with aria-expanded are groups that only unfold; the rest lead to a screen.
  const entry = 'nav li [role="button"]:not([aria-expanded])';
  // Reports counts as seen from the start, because its list is opened by address further down.
  const seen = new Set(['Reports']);
  const openNew = async () => {
    for (const name of (await namesOf(entry)).filter((name) => !seen.has(name))) {
      seen.add(name);
      await click(name, 'nav');
      await look();
    }
  };
  await openNew();
  for (const group of await namesOf('nav li [aria-expanded="false"]')) {
    await click(group, 'nav');
    await settled();
    // The unfolded group has added entries to the menu. Those already in seen are passed over.
    await openNew();
  }
  await open('/reports');
  await look();
  if (!reports) return read.join('\n');
  const offered = await namesOf('main li button[title]:enabled');
  // With an empty list the loop below would look at nothing and the test would still pass.
  expect(offered).not.toEqual([]);
  for (const name of offered) {
    await open('/reports');
    await click(name, 'main');
    // Without this wait the list of reports could be read in place of the report.
    await page.waitForFunction(() => location.hash.startsWith('#/reports/'));
    await look();
  }
  // The last one is put among the recent reports when it is left, which nobody can do who has signed out.
  await open('/');
  return read.join('\n');
}

/** Writes one "Item 1" to "Party 1", on credit. */
async function write(form: string, price?: string) {
  await open(form);
  await shows('main input:focus');
  await type('Party 1');
  await press('Tab');
  await click('Search item by name or code...');
  await type('Item 1');
  await press('Enter');
  await shows('[data-cell="quantity"]:focus');
  // Typed for the purchase only. With 12 as its price the bill carries a figure of its own and not
  // the 4321 that must stay hidden.
  if (price) await fill('Price/Unit', price);
  await press('Control+KeyS');
  await says('saved');
  // A message left standing could answer the wait for "saved" of the next document.
  await screen.closeToast();
}

test('each role lives a day without a refusal, sees no more than it may, and the owner reads who did what', async () => {
  const program = await startProgram({
    route: '/settings/users',
    company: { parties: 2, items: 2, documents: 0, lines: 0 },
  });
  const { page } = program;
  await page.evaluate(keepRedMessages);
  const [party] = await answer(program.request('PARTIES_GET_LIST'));
  // HIDDEN accepts 7600 to 7699, with or without the comma, so the balance is still recognized
  // after a small sale on credit.
  await page.evaluate((id) => window.borvik.parties.update(id, { openingBalance: 7654 }), party!.id);
  program.inFile('UPDATE kb_items SET item_purchase_unit_price = 4321');

  await click('Turn on');
  await fill('Administrator name', 'Olga');
  await fill('Passcode (at least 4 characters)', '2222');
  await fill('Confirm passcode', '2222');
  await press('Enter');
  await shows('nav');
  await open('/settings/users');
  for (const [name, role] of [
    ['Sita', 'Secondary Admin'],
    ['Sam', 'Sales'],
    ['Kim', 'Sales'],
  ] as const)
    await addUser(name, role);
  // Gives Sita an invoice to delete.
  await write('/sale/invoices/new');
  await signOut('Olga');

  await signIn('Sita');
  await open('/sale/invoices?period=all');
  await screen.rowMenu('Party 1', 'Delete Invoice');
  await click('Yes', DIALOG);
  await saysNoMore('Party 1', 'main');
  // Shows that the pattern does find the figures where they may be seen. Without this, the checks
  // that Sam and Kim do not see them would prove little.
  expect(await lookAround(program, { reports: false })).toMatch(HIDDEN);
  await signOut('Sita');

  await signIn('Sam');
  await write('/sale/invoices/new');
  expect(await lookAround(program)).not.toMatch(HIDDEN);
  await open(`/parties/${party!.id}`);
  await says('Profile', 'main');
  await saysNoMore('Statement', 'main');
  await signOut('Sam');

  // Sam and Kim share the role, so it is widened only after Sam's day. Kim may now buy and adjust
  // stock, yet must not learn cost or balance.
  for (const resource of ['PURCHASE', 'ITEM_STOCK'])
    program.inFile(`UPDATE urp_permissions SET permission_view = 1, permission_add = 1, permission_modify = 1
      WHERE permission_role_id = 3
        AND permission_resource_id = (SELECT resource_id FROM urp_resources WHERE resource_name = '${resource}')`);
  await signIn('Kim');
  await write('/purchase/bills/new', '12');
  await open('/items');
  await screen.rowMenu('Item 2', 'Adjust Stock');
  await fill('Quantity', '3', DIALOG);
  await press('Control+KeyS');
  await closed();
  expect(await lookAround(program)).not.toMatch(HIDDEN);
  await signOut('Kim');
  await signIn('Olga');
  await open('/settings/activity-log');
  await settled();
  const columns = await Promise.all(['userName', 'operation', 'activityCode'].map(screen.column));
  // Joins the three columns row by row. Signing in has no activity code, so trim removes the space
  // left at the end. The list shows the newest first, and reverse puts the day in order.
  const log = columns[0]!
    .map((_user, row) =>
      columns
        .map((column) => column[row])
        .join(' ')
        .trim(),
    )
    .reverse();
  // Sale 1 appears for Olga and again for Sam, because the number became free when Sita deleted
  // the first invoice.
  expect(log).toEqual([
    'Olga Signed in',
    'Olga Added Sale 1',
    'Olga Signed out',
    'Sita Signed in',
    'Sita Deleted Sale 1',
    'Sita Signed out',
    'Sam Signed in',
    'Sam Added Sale 1',
    'Sam Signed out',
    'Kim Signed in',
    'Kim Added Purchase 1',
    'Kim Added Stock adjustment Item 2',
    'Kim Signed out',
    'Olga Signed in',
  ]);
  // The page may keep quiet about a refusal, so the program's output is searched as well as the
  // red messages.
  expect(program.output).not.toMatch(/IPC .* denied/);
  expect(await redMessages(page)).toEqual([]);
});

test('a user needs a role and a name of his own, and who lowers himself gets his new menus at once', async () => {
  const program = await startProgram({ route: '/settings/users' });
  const { page } = program;
  await program.request('URP_TOGGLE', true);
  await program.request('URP_FIRST_ADMIN_CREATE', 'Olga', '2222');
  await program.reload();
  await shows('nav');
  await open('/settings/users');

  await click('Add user');
  // Differs from Olga only in its first letter and is still refused: capitals do not make a new
  // name.
  await fill('User name', 'olga', DIALOG);
  await fill('Passcode (at least 4 characters)', '2222', DIALOG);
  await press('Control+KeyS');
  await says('pick a role', DIALOG);
  await choose('Role', 'Primary Admin', DIALOG);
  await press('Control+KeyS');
  await says('There is already a user named olga.', DIALOG);
  await fill('User name', 'Sita', DIALOG);
  await press('Control+KeyS');
  await closed();

  // Installed after the refusals provoked above, which would otherwise be counted.
  await page.evaluate(keepRedMessages);
  // Sita is a Primary Admin by now, so one remains when Olga lowers herself.
  await screen.rowMenu('Olga', 'Edit user');
  await page.focus(`${DIALOG} [role="combobox"]`);
  await press('ArrowDown');
  await shows('[role="option"]');
  await page.evaluate(saveWhileListFades, 'Sales');
  await closed();
  await saysNoMore('Purchase', 'nav');
  // Olga was on the list of users, which her new role does not open, so she is led to another page
  // without a reload.
  await arrivesAt('/settings/general');
  expect(await redMessages(page)).toEqual([]);

  // A salesman could lock everybody out of deletions.
  await open('/settings/transactions');
  await shows('[id*="passcode"]:disabled');
  expect(await program.request('TXN_PASSCODE_SET', { passcode: '1234' })).toMatchObject({ error: 'PERMISSION_DENIED' });
  // The one message belongs to the request just sent. A second text would mean that the screen
  // itself had run into a refusal.
  await expect.poll(() => redMessages(page)).toHaveLength(1);
});
