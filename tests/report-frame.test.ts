/*
 * Checks what reports and lists have in common: one set of rows on screen, on paper and in the
 * workbook, filters that live in the address, and a way back to the same row, order and page. Most
 * tests start a program with the small `company`, wait with `answered` until the content is marked
 * as up to date, and only then read whole columns of the grid. Expected values come from the core
 * or from an earlier look at the same screen. `reopen` loads the page afresh, which tells what is
 * kept by the address or the program from what only the page remembered.
 */
import { join } from 'node:path';
import { readWorkbook } from '@main/testing/workbooks';
import Database from 'better-sqlite3';
import { expect, test } from 'vitest';
import { makeBigCompany } from '../bench/big-company';
import { screen, startProgram } from './own-program';
import { newDataFolder, type Program } from './program';
import { DIALOG, MENU } from './screen';

const { arrivesAt, choose, click, closed, column, fill, open, press, says, saysNoMore, shows, type } = screen;

/**
 * Tests below lean on these counts. Twelve parties, for example, give both "Party 1" and "Party
 * 12", where one name is the beginning of the other.
 */
const company = { parties: 12, items: 10, documents: 60, lines: 120 };

/**
 * Rows of the previous question can still be on the screen while the next answer is under way.
 * Columns read without this wait could belong to the old filters.
 */
const answered = () => shows('[data-testid="report-content"][data-up-to-date="true"]');
/**
 * "Rs. 1,234.50" becomes 1234.5. A missing text becomes NaN, which equals no amount, so a lost
 * cell fails the comparison instead of passing as 0.
 */
const amountOf = (text: string | null) => Number(text?.replace(/Rs\.|,|\s/g, ''));

async function reopen(program: Program, route: string) {
  await program.reload();
  await shows('nav');
  await open(route);
}

test('screen, printout and workbook hold the same rows and totals', async () => {
  const userData = newDataFolder();
  const workbookPath = join(userData, 'Day book.xlsx');
  let printed = '';
  const program = await startProgram({
    userData,
    company,
    route: '/reports/daybook',
    answers: {
      chooseSavePath: () => workbookPath,
      // Takes the place of the printer: the parts are joined and kept, so the test can read what
      // would have gone to paper.
      printHtml: (parts: string[]) => {
        printed = parts.join('');
        return { printed: true };
      },
    },
  });
  await says('Nothing for Today');
  await click('Change period');
  // The digits go in as day, month and year, and the address below holds the same day as
  // 2021-04-01.
  await fill('From', '01042021', DIALOG);
  await fill('To', '31032022', DIALOG);
  await click('Done');
  await arrivesAt('/reports/daybook?period=custom&from=2021-04-01&to=2022-03-31');
  await answered();

  // The core is asked for the same period directly, and its rows become the measure for the
  // screen, the workbook and the printout.
  const { rows } = (await program.request('REPORT_DAYBOOK_GET', { fromDate: '2021-04-01', toDate: '2022-03-31' })) as {
    rows: { name: string; total: number; cashIn: number | null }[];
  };
  const byDay = rows.map(({ name, total }) => [name, total] as const);
  // A row that brought in no money has null here and counts as 0.
  const moneyIn = rows.reduce((sum, { cashIn }) => sum + (cashIn ?? 0), 0);
  const moneyInText = moneyIn.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 });
  expect(rows).toHaveLength(12);
  const shown = async () => {
    const totals = await column('total');
    return (await column('name')).map((name, row) => [name, amountOf(totals[row]!)]);
  };
  expect(await shown()).toEqual(byDay);
  await click('Total');
  // `toSorted` leaves `byDay` alone and keeps rows of equal total in their earlier order, so the
  // grid has to keep that order for equal totals as well.
  const expected = byDay.toSorted(([, one], [, other]) => one - other);
  await expect.poll(shown).toEqual(expected);
  await says(moneyInText, '[data-testid="grid-totals"]');
  await saysNoMore('Total Money In', '[data-testid="report-summary"]');

  await click('Export Excel');
  await says('Report exported to');
  const { rows: lines } = await readWorkbook(workbookPath);
  // The sheet has other lines besides the data, so only those with a party in the second cell are
  // taken. They are compared with the sorted rows: the export has to follow the order on the
  // screen, not the order of the core's answer.
  expect(lines.filter((cells) => /^Party \d/.test(String(cells[1]))).map((cells) => [cells[1], cells[4]])).toEqual(
    expected,
  );
  // Sums of fractions can differ in the last binary digits, so the total is compared to two
  // decimals.
  expect(lines.find((cells) => cells[0] === 'Total')![5]).toBeCloseTo(moneyIn);

  await click('Print Report');
  await says('Sent to the printer.');
  // The pattern collects every party name in the printout, so a name printed twice, left out or
  // out of order fails.
  expect(printed.match(/Party \d+/g)).toEqual(expected.map(([name]) => name));
  for (const text of ['Big Traders', 'From 01/04/2021 to 31/03/2022', 'Total Money In', moneyInText])
    expect(printed).toContain(text);
});

test('filters live in the address, and no document is made of rows that belong to other filters', async () => {
  const program = await startProgram({ company, route: '/reports/sale' });
  await answered();
  // While the core can't answer, the new filter is already chosen but its rows are not there yet.
  // An export now would put the old rows under the new filter, so the button has to be disabled.
  await program.whileCoreIsBusy(async () => {
    await choose('Party', 'Party 3');
    await shows('[aria-label="Export Excel"][disabled]');
  });
  await answered();
  expect(new Set(await column('party'))).toEqual(new Set(['Party 3']));
  const narrowed = await screen.address();
  await click('Chart');
  await expect.poll(() => screen.fieldValue('Party')).toBe('Party 3');
  await click('Table');
  // After the chart the address names the period as well, in front of the filters that were there.
  // Everything behind the question mark has to be unchanged.
  await arrivesAt(`${narrowed.replace('?', '?period=allTime&')}`);

  await click('Clear filters');
  await click('Filter rows');
  await type('9000000011');
  await arrivesAt('/reports/sale?search=9000000011');
  await answered();
  expect(new Set(await column('party'))).toEqual(new Set(['Party 11']));
  await press('Escape');
  await arrivesAt('/reports/sale');
  await shows('[aria-label="Filter rows"]:focus');

  // The filters were cleared in between and the page is loaded anew, so the party can only come
  // back from the address.
  await reopen(program, narrowed);
  await answered();
  await expect.poll(() => screen.fieldValue('Party')).toBe('Party 3');
  await program.page.click('[data-id] [data-field="party"]');
  await expect.poll(screen.address).toMatch(/^\/transactions\/\d+\/preview$/);
  await shows('iframe');
  await press('Alt+ArrowLeft');
  await arrivesAt(narrowed);
});

test('a typed name is picked also while the chosen one holds it', async () => {
  await startProgram({ company, route: '/reports/sale' });
  // The second round is the hard one: "Party 1" is typed while "Party 12" is still chosen, and the
  // typed name is the beginning of the chosen one.
  for (const party of ['Party 12', 'Party 1']) {
    // Typed over the name that is there, which stays chosen until then.
    await click('Party');
    await press('Control+KeyA');
    await type(party);
    // Enter picks from the list, so the option has to be there before the key is pressed.
    await says(party, '[role="option"]');
    await press('Enter');
    await closed('[role="option"]');
    expect(await screen.fieldValue('Party')).toBe(party);
  }
});

test('the way back from an invoice leads to its row, also on another page of another size', async () => {
  const books = { ...company, documents: 186, lines: 300 };
  const { page } = await startProgram({ company: books, route: '/sale/invoices?period=all' });
  // Gives the id of the row that holds the focus, also when a cell or a link inside the row has
  // it, and undefined when the focus is outside the rows.
  const focused = () => page.evaluate(() => document.activeElement?.closest<HTMLElement>('[data-id]')?.dataset.id);
  await choose('Rows per page:', '50');
  await click('Go to next page');
  // Only the beginning of the total is given, so the check doesn't depend on how many of the
  // documents are sale invoices.
  await says('51–100 of 1');
  await page.focus('[role="row"][data-id] [role="gridcell"]');
  const first = await focused();
  await press('Control+End', 'Home', 'ArrowRight');
  // The row to come back to must not be the first one. Otherwise a list that simply focuses its
  // first row would pass the last check.
  await expect.poll(focused).not.toBe(first);
  const left = await focused();
  await press('Enter');
  await shows('iframe');
  await click('Back to Sale Invoices');
  // Pages count from 0 in the address, so `page=1` is the second. The address doesn't name the
  // page size, yet rows 51–100 have to come back, so the size must be remembered elsewhere.
  await arrivesAt('/sale/invoices?period=all&page=1');
  await says('51–100 of 1');
  await expect.poll(focused).toBe(left);
});

test('the way back from a row leads to the same order and page', async () => {
  const { page } = await startProgram({ company: { ...company, documents: 130 }, route: '/reports/custom' });
  const amounts = async () => (await column('total')).map(amountOf);
  await answered();
  await click('Total');
  await click('Go to next page');
  // 130 documents fill one page of 100 and leave 30 for the second, the page that the way back
  // must find again.
  await says('101–130 of 130');
  const shown = await amounts();
  expect(shown).toEqual(shown.toSorted((one, other) => one - other));

  await page.click('[data-id] [data-field="date"]');
  await shows('iframe');
  await press('Alt+ArrowLeft');
  await says('101–130 of 130');
  expect(await amounts()).toEqual(shown);
});

test('periods, pins and recent reports outlive a restart, and links name the remembered period', async () => {
  const program = await startProgram({ company, route: '/reports/sale' });
  await click('Period: All Time');
  await click('Last FY', MENU);
  await click('Back to Reports');
  await click('Pin Day Book');
  await click('Sale Last FY');
  await arrivesAt('/reports/sale?period=lastFy');

  // This address names no period, so "Last FY" has to come from what the program remembers. The
  // link to the chart then writes it into the address.
  await reopen(program, '/reports/sale');
  await says('Last FY', '[data-testid="report-period"]');
  await click('Chart');
  await arrivesAt('/reports/sale?period=lastFy&view=chart');

  await press('Shift+KeyR');
  await says('Pinned Day Book Recent', DIALOG);
  await press('Escape');
  await closed();
  await shows('[data-reports-menu-trigger]:focus');
  await press('Shift+KeyR');
  await shows(`${DIALOG} input:focus`);
  await press('ArrowDown');
  await says('Day Book', '[role="menuitem"]:focus');
  // From the first entry ArrowUp leads back to the input, where the typed letters are needed.
  // Enter then opens the match without another arrow key.
  await press('ArrowUp');
  await type('all tr');
  await press('Enter');
  await arrivesAt('/reports/custom');
  await closed();
});

test('an address with an additional field is never asked without it', async () => {
  const userData = newDataFolder();
  const file = join(userData, 'borvik.sqlite');
  await makeBigCompany(file, company);
  // Field 90 is number 2 of firm 1 and is called "Truck", which the address below names as
  // `1:2:Truck` in encoded form. Only transaction 5 has a value, "LX-7", so the search for "lx"
  // must leave exactly one row. The connection is closed before the program starts on the same
  // file.
  new Database(file)
    .exec(`INSERT INTO kb_udf_fields (udf_field_id, udf_firm_id, udf_field_no, udf_field_name, udf_field_type) VALUES (90, 1, 2, 'Truck', 3);
           INSERT INTO kb_udf_values (udf_value_field_id, udf_ref_id, udf_value, udf_value_field_type) VALUES (90, 5, 'LX-7', 3)`)
    .close();
  await startProgram({ userData, route: '/reports/custom?udfField=1%3A2%3ATruck&udfValue=lx' });
  await shows('[data-id]');
  expect(await column('party')).toHaveLength(1);
  await open('/reports/custom?firmId=1&txn=TXN_TYPE_SALE_RETURN');
  await says('Sale Return / Credit Note', 'h1');
  await says('Total Amount');
});

test('a salesman is offered only the reports that he may open', async () => {
  const program = await startProgram({ company, route: '/' });
  await program.request('URP_TOGGLE', true);
  await program.request('URP_FIRST_ADMIN_CREATE', 'Owner', 'first');
  await program.request('URP_USER_SAVE', { userName: 'Sam', passcode: '2222', userRoleId: 3 });
  await program.request('URP_LOGIN', 2, '2222');
  // The page was drawn before Sam logged in, so it is loaded again to be drawn for him.
  await reopen(program, '/reports');
  await says('Sale Order Items');
  await saysNoMore('Balance Sheet');
  await saysNoMore('Party Statement');

  // Leaving a report out of the list isn't enough, as its address can still be opened by hand.
  // That has to end in a failure, not in figures.
  await open('/reports/purchase');
  await says('Failed to Load Report');
});
