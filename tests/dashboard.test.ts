/*
 * Drives the start page of a running program and checks its tiles against figures worked out here
 * from the answers to report requests. The second test enters a year of trade, compares net sales,
 * purchases, stock value and balances, then moves the period to a month without trade and follows
 * a tile to its report. The program keeps its state from step to step, so their order matters.
 */
import { formatCurrency } from '@shared/format/currency';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import { playShopYearIn } from './shop-year';

const { click, choose, press, says, saysNoMore, shows, closed } = screen;

const figure = (amount: number) => formatCurrency(amount, '').trim();
const tile = (href: string) => `section > a[data-to="${href}"]`;
const sum = (amounts: number[]) => amounts.reduce((sum, amount) => sum + amount, 0);

test('a new company gets its empty notes, and a way to its first sale', async () => {
  await startProgram({ route: '/' });
  await says('No pending customer receivables.');
  await says('0 sale invoices');
  await click('Record a sale');
  await screen.arrivesAt('/sale/invoices/new');
});

test('the figures of a year are those of the reports, and follow the period', async () => {
  const program = await startProgram({ route: '/' });
  await playShopYearIn(program, { steps: 200 });
  await click('Refresh');
  await shows('.MuiBarChart-element');

  type Row = { txnType: number; totalAmount: number };
  const netOf = async (report: 'REPORT_SALE_GET' | 'REPORT_PURCHASE_GET', returnType: number) => {
    const { rows } = (await program.request(report, {})) as unknown as { rows: Row[] };
    // Without a return among the rows the subtraction below would go untested.
    expect(rows.some(({ txnType }) => txnType === returnType)).toBe(true);
    // A sale of 100 and a return of 30 give 70; taking the absolute amount first makes the sign
    // used in the report irrelevant.
    return sum(rows.map(({ txnType, totalAmount }) => (txnType === returnType ? -1 : 1) * Math.abs(totalAmount)));
  };
  await says(figure(await netOf('REPORT_SALE_GET', 21)), tile('/reports/sale?period=allTime'));
  await says(figure(await netOf('REPORT_PURCHASE_GET', 23)), tile('/reports/purchase?period=allTime'));

  const { rows: stock } = (await program.request('REPORT_STOCK_SUMMARY_GET', {})) as unknown as {
    rows: { stockValue: number }[];
  };
  await says(figure(sum(stock.map(({ stockValue }) => stockValue))), tile('/reports/stock-summary'));

  const balances = ((await program.request('GET_NAMES_LIST')) as { amount: number }[]).map(({ amount }) => amount);
  await says(figure(sum(balances.filter((amount) => amount > 0))), tile('/parties?balance=receive'));
  // Balances of 50, 30 and -20 give 80 to receive and, with the sign turned, 20 to pay.
  await says(figure(-sum(balances.filter((amount) => amount < 0))), tile('/parties?balance=pay'));
  await saysNoMore('Delivery', '[aria-label="Low stock"]');

  // The year lies in the past.
  await choose('Period', 'Last month');
  await says('0 sale invoices');
  await says('No expense categories recorded for this period.');
  await shows('.MuiBarChart-element');
  await program.page.click('section > a[data-to^="/reports/sale?from="]');
  await shows('[data-testid="report-period"]');
  expect(await screen.address()).toMatch(/^\/reports\/sale\?from=\d{4}-\d\d-01&to=/);
  await press('Alt+ArrowLeft');
  // Going back must bring the chosen period with it: for the whole time the count would not be 0.
  await says('0 sale invoices');

  await program.request('SETTINGS_SAVE', [{ key: 'low_stock_alert_enabled', value: '0' }]);
  await program.reload();
  // Waited for first, so that the missing low-stock card cannot be put down to a page still
  // loading.
  await says('Expiring in 30 days');
  await closed('[aria-label="Low stock"]');
});
