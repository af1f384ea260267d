import { join } from 'node:path';
import { readWorkbook } from '@main/testing/workbooks';
import type { PartySavePayload } from '@shared/ipc/schemas/parties';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import { typeByHand } from './scanner';
import { DIALOG } from './screen';

const { press, type, click, fill, says, saysNoMore, shows, closed, column, row, rowMenu } = screen;

const ALI = {
  fullName: 'Ali Traders',
  phoneNumber: '0300 1234567',
  openingBalance: 1500.5,
  balanceType: 'receive',
} as const;
const BANO = { fullName: 'Bano Cloth House', openingBalance: 20, balanceType: 'receive' } as const;
const SEARCH = 'Search parties by name, phone, email or tax number...';
const DISCARD = 'Current changes will be discarded.';

/** The party list of a company in which "Party 1" to "Party 3" have documents, with these parties added. */
async function listWith(...parties: PartySavePayload[]) {
  const program = await startProgram({ company: { parties: 3, items: 2, documents: 30, lines: 30 }, route: '/' });
  for (const party of parties) await program.page.evaluate((party) => window.borvik.parties.save(party), party);
  await screen.open('/parties');
  await says(`1–${3 + parties.length}`);
  return program;
}

async function addParty(name: string) {
  await click('New Party', 'header');
  await shows(`${DIALOG} input:focus`);
  await type(name);
}

test('Enter and Tab alone add one party after another', async () => {
  const { page } = await listWith();
  await page.focus('header .MuiButton-contained');
  await press('Enter');
  await shows(DIALOG);
  await type('Ali Traders');
  await press('Tab');
  await type('0300 1234567');
  await press('Tab');
  await type('1500.50');
  // Past the date, the side of the balance, "More details" and Cancel.
  await press('Tab', 'Tab', 'Tab', 'Tab', 'Tab', 'Enter');
  await says('Party "Ali Traders" saved successfully!');
  await shows('input[value=""]:focus');
  await type('Bano Cloth House');
  await press('Tab');
  await type('+92 300 1234567');
  await press('Enter');
  await says('Ali Traders already has this phone number.');
  // A second Enter at once would be taken for a key that bounces.
  await press('Space');
  await closed();
  await says('1–5');
  expect(await column('name')).toEqual(['Ali Traders', 'Bano Cloth House', 'Party 1', 'Party 2', 'Party 3']);
});

test('no key loses a half-typed party without a question', async () => {
  await listWith();
  await addParty('Hamid');
  for (const key of ['Alt+KeyP', 'Escape']) {
    await press(key);
    await says(DISCARD);
    await press('Escape');
    await saysNoMore(DISCARD);
  }
  await type(' & Sons');
  await shows(`${DIALOG} input[value="Hamid & Sons"]`);
  await press('Escape');
  await says(DISCARD);
  await press('Tab', 'Enter');
  await closed();
});

test('a party is changed, but takes no name that another one has', async () => {
  await listWith(ALI, BANO);
  await rowMenu('Bano Cloth House', 'Edit Party');
  await fill('Party / Business Name', ' ali traders');
  await press('Enter');
  await says('Party name already exists');
  await fill('Party / Business Name', 'Bano & Daughters');
  await press('Enter');
  await closed();
  await says('Bano & Daughters');
  // The same dialog starts empty for a new party.
  await addParty('New');
  expect(await screen.fieldValue('Party / Business Name')).toBe('New');
});

test('the list is searched, sorted, written to a workbook and seen in either look', async () => {
  const program = await listWith(ALI, BANO);
  const file = join(program.userData, 'parties.xlsx');
  program.answers.chooseSavePath = () => file;
  for (const look of ['dark', 'light'] as const) await screen.screenshot('parties', { look });
  await program.page.locator('[role="columnheader"][data-field="name"]').click();
  await fill(SEARCH, 'TRADERS');
  await says('1 match');
  await click('Clear');
  await says('1–5');
  await click('Export to Excel');
  await says('5 row(s) exported.');
  const names = (await readWorkbook(file)).rows.map(([name]) => name);
  expect(names.slice(-5)).toEqual(['Party 3', 'Party 2', 'Party 1', 'Bano Cloth House', 'Ali Traders']);
});

test('the user is reminded of who owes money on a day of his choice', async () => {
  const { page } = await listWith(ALI);
  await rowMenu('Ali Traders', 'Payment Reminder');
  await shows(`${DIALOG} textarea`);
  expect(await screen.fieldValue('Reminder Message')).toContain(
    'Dear Ali Traders, your outstanding balance is Rs.1,500.50.',
  );
  await screen.fill('Reminder Message', '');
  await page.hover(`${DIALOG} span:has(> :disabled)`);
  await says('There is no message to send.', '[role="tooltip"]');
  await press('Escape');
  await click('Discard');
  await closed();
  await click('Set Reminder', await row('Ali Traders'));
  await page.locator(`${DIALOG} [type="checkbox"]:enabled`).click();
  await press('Tab');
  await typeByHand(page, '31122030\n');
  await closed();
  await says('Remind on 31/12/2030');

  await page.setViewport({ width: 1000, height: 700 });
  await screen.open('/parties?balance=receive');
  await shows('[data-id] [data-field="remind"]');
  const cut = await page.$eval('[data-id] [data-field="remind"]', (cell) => cell.scrollWidth - cell.clientWidth);
  expect(cut).toBe(0);
});

test('parties with documents stay when several are deleted', async () => {
  await listWith(ALI, BANO);
  await click('Select all rows');
  await click('Delete', '[role="toolbar"]');
  await click('Yes');
  await says('2 deleted.');
  await says('3 could not be deleted:');
});

test('the day that is saved is the day that is shown, whichever key saves', async () => {
  const { page } = await listWith();
  const cases: [typed: string, key: string, stored: string][] = [
    ['150824', 'Control+KeyS', '2024-08-15'],
    ['160823', 'Enter', '2023-08-16'],
    // An entry that is no day is refused, and the next one takes its place.
    ['31022024', 'Control+KeyS', '2022-05-11'],
    ['1508202', 'Enter', '2022-05-11'],
  ];
  for (const [typed, key, stored] of cases) {
    // At the pace of a hand, for a scanner ends its digits by Enter, too.
    const save = (day: string) => (key === 'Enter' ? typeByHand(page, `${day}\n`) : type(day).then(() => press(key)));
    await addParty(typed);
    await fill('Opening Balance', '5');
    await fill('As Of Date', '10052022');
    await press('Tab');
    await page.locator(`${DIALOG} [role="spinbutton"]`).click();
    await save(typed);
    if (stored === '2022-05-11') {
      await says('Enter a valid date', DIALOG);
      await save('11052022');
    }
    await closed();
    const id = Number(/\d+/.exec(await row(typed)));
    const party = await page.evaluate((id) => window.borvik.parties.getById(id), id);
    expect.soft(party, `${typed}, ${key}`).toHaveProperty('openingBalanceDate', stored);
  }
});

test('a tick outlives the search that hides its row', async () => {
  await listWith(ALI, BANO);
  await click('Select row', await row('Ali Traders'));
  await fill(SEARCH, 'bano');
  await says('1 ticked party is hidden');
  await click('Clear');
  await shows(`${await row('Ali Traders')}[aria-selected="true"]`);
});

test('the tooltip of a row’s button lets the click through to the row below', async () => {
  const { page } = await listWith(ALI, BANO);
  await screen.open('/parties/payment-reminder');
  await page.hover(`${await row('Ali Traders')} [aria-label="Set Reminder"]`);
  await shows('[role="tooltip"]');
  await screen.settled();
  const { x, y, width, height } = (await (await page.$('.MuiTooltip-tooltip'))!.boundingBox())!;
  const reached = await page.evaluate(
    (x, y) => document.elementFromPoint(x, y)?.closest('[role="tooltip"], [role="grid"]')?.role,
    x + width / 2,
    y + height / 2,
  );
  expect(reached).toBe('grid');
});

test('groups are named one after another, and the ticked parties move into one', async () => {
  await listWith(ALI);
  await screen.open('/parties/groups');
  await click('Turn on');
  await click('New Party Group', 'header');
  await fill('Party Group Name', 'Retail');
  await click('Save & New', DIALOG);
  await shows(`${DIALOG} input[value=""]:focus`);
  await type('Wholesale');
  await press('Enter');
  await closed();
  await expect.poll(() => column('name')).toEqual(expect.arrayContaining(['Retail', 'Wholesale']));

  await screen.open('/parties');
  await click('Select row', await row('Ali Traders'));
  await click('Move to Group', '[role="toolbar"]');
  await screen.choose('Party Group', 'Wholesale', DIALOG);
  await click('Move', DIALOG);
  await says('1 party moved to Wholesale');
  await says('Wholesale', await row('Ali Traders'));

  await screen.open('/parties/groups');
  await rowMenu('Retail', 'Delete group');
  await says('Do you want to delete the group "Retail"?');
  await click('Yes', DIALOG);
  await says('Group deleted successfully.');
  await rowMenu('Wholesale', 'Delete group');
  await says('The group "Wholesale" has 1 party.');
  await click('Move and Delete', DIALOG);
  await says('1 party moved to General and the group deleted.');
  await expect.poll(() => column('name')).toEqual(['General']);
});
