/*
 * Follows single reports through their own paths: from a total down to an invoice and back, along
 * a chart by keyboard, through print options and through details dialogs. Most tests begin with
 * `startAfterAYear`, which plays a shop's business into a fresh program. Expected figures are then
 * asked from the core with `program.request` and looked for on the screen, so the tests don't need
 * to know what the played year adds up to. Where a case doesn't arise from playing, it is written
 * into the file with `program.inFile` before the report is opened.
 */
import { accepted } from '@renderer/foundation/requests/failures';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import { DIALOG, MENU } from './screen';
import { playShopYearIn } from './shop-year';

const { address, arrivesAt, choose, click, closed, column, fill, open, press, says, saysNoMore, shows } = screen;

const CONTENT = '[data-testid="report-content"]';
const AUGUST = { fromDate: '2025-08-01', toDate: '2025-08-31' };
/**
 * The same month as `AUGUST`, in the form that addresses use. The two have to change together, or
 * the screen is compared with figures of another period.
 */
const IN_AUGUST = 'period=custom&from=2025-08-01&to=2025-08-31';

const answered = () => shows(`${CONTENT}[data-up-to-date="true"]`);
const money = (amount: number) =>
  amount.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/**
 * The business goes in behind the back of a page that is already open, so the page is loaded again
 * before any test reads from it. The wait for the navigation keeps the next step from coming too
 * early.
 */
async function startAfterAYear() {
  const program = await startProgram({ route: '/reports' });
  await playShopYearIn(program, { steps: 300 });
  await program.reload();
  await shows('nav');
  return program;
}

test('from profit and loss down to an invoice and back, the period is kept', async () => {
  const program = await startAfterAYear();
  const { page } = program;
  const [{ netProfit, saleAmount }] = accepted(await program.request('REPORT_PROFIT_LOSS_GET', AUGUST)).data;
  const { rows: sales } = accepted(await program.request('REPORT_SALE_GET', AUGUST));
  // The report can hold other types of documents too, so the first one of type 1 is looked up
  // instead of taking the first row.
  const invoice = sales.find(({ txnType }) => txnType === 1)!;
  const showsAugust = () => says(money(netProfit), '[data-testid="report-summary"]');

  await open('/reports/profit-and-loss');
  await click('All Time');
  await fill('From', '01082025', DIALOG);
  await fill('To', '31082025', DIALOG);
  await click('Done');
  await arrivesAt(`/reports/profit-and-loss?${IN_AUGUST}`);
  await showsAugust();

  // Opened again, the report remembers a period that its address does not name.
  await open('/reports');
  // The old report has to be gone first. Otherwise the next check could be met by the figures that
  // were still on the screen.
  await closed(CONTENT);
  await open('/reports/profit-and-loss');
  await showsAugust();
  // Waiting for the amount also makes sure that the link is there, as `page.click` doesn't wait
  // for an element to appear.
  await says(money(saleAmount), `${CONTENT} [role="link"]`);
  await page.click(`${CONTENT} [role="link"]`);
  await arrivesAt(`/reports/sale?${IN_AUGUST}`);
  await shows(`[data-id="${invoice.id}"]`);
  const copied = await address();
  const numbers = await column('number');
  expect(numbers).toEqual(sales.map(({ number }) => number));

  await page.click(`[data-id="${invoice.id}"] [data-field="date"]`);
  await arrivesAt(`/transactions/${invoice.id}/preview`);
  await closed(CONTENT);
  await press('Alt+ArrowLeft');
  await arrivesAt(copied);
  await click('‹ from Profit & Loss');
  await showsAugust();

  // After a reload nothing is left of the walk so far, so the copied address alone has to bring
  // back the same invoices in the same order.
  await program.reload();
  await shows('nav');
  await open(copied);
  await shows(`[data-id="${invoice.id}"]`);
  expect(await column('number')).toEqual(numbers);
});

test('the keys move along the sale chart, and Enter opens the days of that month', async () => {
  const { page } = await startAfterAYear();
  await open('/reports/sale-graph?from=2025-02-15&to=2025-04-15');
  await click('Monthly');
  await says('Apr-25', `${CONTENT} [role="img"]`);
  await page.focus(`${CONTENT} [role="img"] [tabindex="0"]`);
  // The range touches three months, February to April, so three steps to the right are enough to
  // end on the last one.
  await press('ArrowRight', 'ArrowRight', 'ArrowRight', 'Enter');
  // April is cut to the range of the chart: it ends on the 15th, as asked above, and not on the
  // 30th.
  await arrivesAt('/reports/sale?from=2025-04-01&to=2025-04-15');
});

test('loan accounts are added from the statement, and picked without changing its address', async () => {
  await startProgram({ route: '/reports/loan-statement' });
  await says('No loan accounts yet.');
  for (const [name, balance] of [
    ['Van', '5000'],
    ['Shop', '700'],
  ] as const) {
    await click('Add Loan A/C');
    await fill('Account Name', name, DIALOG);
    await fill('Current Balance', balance, DIALOG);
    await click('Save', DIALOG);
    await closed();
    await says(`Loan Account: ${name}`);
  }
  await choose('Loan Account', 'Van');
  await says('Loan Account: Van');
  await answered();
  expect(await column('balance')).toEqual(['Rs. 5,000.00']);
  // Another account was picked, but the address is still the one from the start.
  expect(await address()).toBe('/reports/loan-statement');
  await says('Balance Due Rs. 5,000.00', '[data-testid="report-summary"]');
  // The balance follows the period: for January 2020 nothing is due, not the 5,000.00 seen before.
  await open('/reports/loan-statement?period=custom&from=2020-01-01&to=2020-01-31');
  await says('Balance Due Rs. 0.00', '[data-testid="report-summary"]');
});

test('print options choose the columns of the documents, and a details dialog prints its own lines', async () => {
  const program = await startAfterAYear();
  // Clicks the print button and gives the HTML that the printer was asked to print. The answer is
  // replaced before the click, so the request can't slip past it, and each call waits for its own
  // printout. If nothing is printed, the promise stays open and the test runs into its time limit.
  // `within` tells apart the buttons of the page, the menu and the dialog.
  async function printout(within?: string) {
    const html = new Promise<string>((resolve) => {
      program.answers.printHtml = (parts: string[]) => {
        resolve(parts.join(''));
        return { printed: true };
      };
    });
    await click('Print Report', within);
    return html;
  }

  await open('/reports/party');
  await answered();
  await click('Print Options');
  await program.click('Print Balance', 'menuitemcheckbox');
  const list = await printout(MENU);
  // The party and the column may come in either order, and the `s` flag lets the dot run over line
  // breaks in the HTML.
  expect(list).toMatch(/Party 1.*Net Balance|Net Balance.*Party 1/s);
  expect(list).not.toMatch(/(Receivable|Payable) Balance/);
  await says('Rs.', '[data-testid="grid-totals"]');

  await closed(MENU);
  await program.page.click('[data-id] [data-field="partyName"]');
  await says('Beginning Balance', '[data-testid="report-summary"]');
  await click('Print Options');
  await program.click('Print Item Details', 'menuitemcheckbox');
  const statement = await printout(MENU);
  expect(statement).toMatch(/Description.*Item Details/s);
  expect(statement).not.toContain('Payment Type');

  await open('/reports/item-wise-discount?period=allTime');
  await shows('[data-id] [data-field="itemName"]');
  // Read before the dialog opens, to prove later that the dialog printed the lines of this very
  // item.
  const [itemName] = await column('itemName');
  await program.page.click('[data-id] [data-field="itemName"]');
  await shows(`${DIALOG} [data-id]`);
  const lines = await printout(DIALOG);
  for (const text of [itemName!, 'Total Sale Amt Before Disc.']) expect(lines).toContain(text);
});

test('the sale ageing offers a reminder only to who owes, and is the same after a look at an invoice', async () => {
  const program = await startAfterAYear();
  // As in old files.
  program.inFile(`UPDATE kb_transactions SET txn_name_id = NULL WHERE txn_id =
    (SELECT max(txn_id) FROM kb_transactions WHERE txn_type = ${Type.TXN_TYPE_SALE} AND txn_current_balance > 1)`);
  const { rows } = accepted(await program.request('REPORT_SALE_AGEING_GET', {}));
  // The sale that just lost its party has to appear under id 0 as "Cash" instead of dropping out
  // of the report.
  expect(rows).toContainEqual(expect.objectContaining({ id: 0, partyName: 'Cash' }));
  // Both kinds of party must be among the rows, those that owe and those that don't. Otherwise the
  // loop below would check only one side of the rule.
  expect(new Set(rows.map(({ partyBalance }) => partyBalance > 0)).size).toBe(2);
  await open('/reports/sale-ageing');
  for (const { id, partyBalance, invoices } of rows) {
    await shows(`[data-id="${id}"]`);
    await program.page.click(`[data-id="${id}"] [data-field="partyName"]`);
    // The text is read only once the dialog shows an invoice of this party. Before that, "Send
    // reminder" could be missing just because nothing had loaded.
    await shows(`${DIALOG} [data-id="${invoices[0]!.txnId}"]`);
    expect((await program.text()).includes('Send reminder')).toBe(partyBalance > 0);
    await click('Close', DIALOG);
    // The dialog has to be gone before the next round, whose text would otherwise include this
    // party's button.
    await closed();
  }

  const [{ id, invoices }] = rows as [(typeof rows)[0]];
  const invoice = `[data-id="${invoices[0]!.txnId}"]`;
  // Opens the invoice's preview and goes back in the history, then expects the invoice at the same
  // place. With `DIALOG` this means that the dialog itself has to be open again, not only the
  // report behind it.
  async function lookAtInvoice(within = '') {
    await shows(`${within} ${invoice}`);
    await program.page.click(`${within} ${invoice} [data-field="date"]`);
    await arrivesAt(`/transactions/${invoices[0]!.txnId}/preview`);
    await press('Alt+ArrowLeft');
    await shows(`${within} ${invoice}`);
  }
  await program.page.click(`[data-id="${id}"] [data-field="partyName"]`);
  await lookAtInvoice(DIALOG);
  await click('Close', DIALOG);
  await closed();
  await click('All outstanding invoices');
  await lookAtInvoice();

  // It is changed in the party's own form.
  const opening = program.inFile(`SELECT txn_id FROM kb_transactions WHERE txn_type = ${Type.TXN_TYPE_ROPENBALANCE}`);
  await open(`/transactions/${opening}/preview`);
  // Shows that the preview has loaded, so a missing "Edit" isn't merely a header that is still
  // being drawn.
  await says('Save PDF');
  await saysNoMore('Edit', 'header');
});
