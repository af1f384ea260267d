/*
 * Checks how documents move between the lists of sales, purchases, orders, estimates and challans
 * when they are duplicated, converted, returned or deleted. Each test enters its documents by
 * request through `startTrading` and does the rest on the screen. `saveFrom` carries a row through
 * a form into the list where the result belongs, and `listed` waits until a column shows exactly
 * the expected texts in their order. The steps of a test build on one another, so a document made
 * early is counted again later.
 */
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { expect, test } from 'vitest';
import { screen } from './own-program';
import { DIALOG, MENU } from './screen';
import { startTrading } from './trading';

const GRID = '[role="grid"]';
const listed = (field: string, texts: string[]) => expect.poll(() => screen.column(field)).toEqual(texts);

/** Saves the form that a row's menu opens, once it has been filled from the row. */
async function saveFrom(row: string, entry: string, list: string) {
  await screen.rowMenu(row, entry);
  await screen.says('Add Row');
  // Saving before the form has taken over the row would save a blank document. The wait is for the
  // amount, so this helper fits just documents of 1,000.
  await screen.says('1,000.00');
  await screen.press('Control+KeyS');
  await screen.arrivesAt(list);
}

test.each([
  ['SALE_SAVE', '/sale/invoices', 'Invoice', '/sale/returns', 'No sale returns found'],
  ['PURCHASE_SAVE', '/purchase/bills', 'Bill', '/purchase/returns', 'No purchase returns found'],
])('%s: listed, duplicated, returned and deleted', async (request, list, word, returns, noReturns) => {
  const { program, enter } = await startTrading();
  await enter(request, '701', 1000);
  // Paid in full, 50 of 50, and dated outside the period that the list shows at first, so it stays
  // out of sight until all periods are shown.
  await enter(request, '', 50, { date: '2020-01-05', cashAmount: 50 });
  await screen.open(list);
  await listed('refNumber', ['701']);
  await screen.says('Unpaid Rs. 1,000.00');
  // The width in pixels by which the grid's content exceeds what is visible, so 0 means that
  // nothing has to be scrolled sideways.
  const hidden = () =>
    program.page.$eval('.MuiDataGrid-virtualScroller', ({ scrollWidth, clientWidth }) => scrollWidth - clientWidth);
  await program.page.setViewport({ width: 1024, height: 768 });
  // No more than the blank end of the last column.
  await expect.poll(hidden).toBeLessThanOrEqual(8);

  await saveFrom('701', `Duplicate ${word}`, list);
  await listed('totalAmount', ['1,000.00', '1,000.00']);
  await saveFrom('701', 'Convert to Return', returns);
  // The list of returns holds the new return alone; the original and its duplicate stay in the
  // other list.
  await listed('totalAmount', ['1,000.00']);
  await screen.rowMenu('Party 1', 'Delete');
  await screen.click('Yes', DIALOG);
  await screen.says(noReturns);

  await screen.open(list);
  await screen.rowMenu('701', `Delete ${word}`);
  await screen.says('#701?', DIALOG);
  await screen.click('Yes', DIALOG);
  await screen.saysNoMore('701', GRID);
  await screen.closed();

  // What is left in the shown period is the unpaid duplicate, so "Paid" finds nothing there but
  // the old document outside it.
  await screen.choose('Status', 'Paid');
  await screen.says('1 record is in another period');
  await screen.click('Show all periods');
  await listed('refNumber', [word === 'Bill' ? 'PUR-2' : 'INV-2']);
});

test('a saved document leads to its list as that opens, and the way back to the list as it was left', async () => {
  const { program, enter } = await startTrading();
  for (const number of ['701', '702']) await enter('SALE_SAVE', number, 1000);
  // Both numbers contain 70, so the search keeps both rows, and it takes the filter of the column
  // to leave 701 alone.
  const search = '/sale/invoices?q=70&period=all';
  await screen.open(search);
  await program.page.$eval('[data-field="refNumber"] [aria-haspopup="menu"]', (menu) => (menu as HTMLElement).click());
  await screen.click('Filter', MENU);
  await screen.fill('Value', '701');
  await listed('refNumber', ['701']);
  await screen.says('Total Rs. 1,000.00');
  await screen.press('Escape');

  await screen.click('New Sale Invoice');
  await screen.says('Add Row');
  await screen.press('Control+KeyW');
  // A total of 1,000 and not 2,000 tells that the column's filter came back too, which is not part
  // of the address.
  await screen.says('Total Rs. 1,000.00');
  await listed('refNumber', ['701']);
  expect(await screen.fieldValue('Search invoices by party or number…')).toBe('70');

  await screen.rowMenu('701', 'Edit Invoice');
  await screen.fill('Qty', '2');
  await screen.press('Control+KeyS');
  await screen.arrivesAt('/sale/invoices');
  // After a save the list opens afresh, without search or filter, so 702 is back beside 701, now 2
  // × 1,000.
  await listed('totalAmount', ['1,000.00', '2,000.00']);

  await screen.open('/payments/receive?period=all');
  await screen.click('New Payment In', 'header');
  await screen.says('Payment Date');
  await screen.press('Control+KeyW');
  await screen.arrivesAt('/payments/receive?period=all');
});

test('orders, estimates and challans are converted once, and open again when the invoice is deleted', async () => {
  const { program, enter } = await startTrading();
  // An advance of 300 on 1,000 leaves the balance of 700 expected below. The old date alone must
  // not make the order overdue, neither in the list nor on its own page.
  const old = { txnType: Type.TXN_TYPE_SALE_ORDER, cashAmount: 300, date: '2020-01-05' };
  const order = await enter('SALE_SAVE', '801', 1000, old);
  await enter('SALE_SAVE', '802', 1000, { txnType: Type.TXN_TYPE_PURCHASE_ORDER, cashAmount: 200 });
  const estimate = await enter('SALE_SAVE', '803', 1000, { txnType: Type.TXN_TYPE_ESTIMATE });
  await enter('SALE_SAVE', '804', 1000, { txnType: Type.TXN_TYPE_DELIVERY_CHALLAN });

  await screen.open('/orders');
  await screen.says('Advance Rs. 300.00 Balance Rs. 700.00');
  await listed('status', ['Open']);
  await screen.choose('Status', 'Overdue');
  await screen.says('Nothing with Status: Overdue');
  await screen.click('Remove this filter');
  await screen.open(`/orders/${order}`);
  await screen.says('Balance Rs. 700.00');
  await screen.saysNoMore('OVERDUE');
  await screen.open('/orders');
  await saveFrom('801', 'Convert to Sale Invoice', '/sale/invoices');
  await screen.open('/orders?q=801');
  await listed('status', ['Completed']);
  await screen.click('Purchase Orders (1)');
  await saveFrom('802', 'Convert to Purchase Bill', '/purchase/bills');
  await screen.rowMenu('Party 1', 'Delete Bill');
  await screen.click('Yes', DIALOG);
  await screen.says('No purchase bills found');
  await screen.open('/orders?type=purchase');
  // With its bill deleted, the purchase order has to be open again. The sale order 801 keeps its
  // invoice and stays completed.
  await screen.saysNoMore('Completed', await screen.row('802'));
  await screen.rowMenu('802', 'Delete Order');
  // The advance of 200 had been paid out, so deleting the order brings it back.
  await screen.says('Cash goes up by Rs. 200.00.', DIALOG);
  await screen.click('Yes', DIALOG);
  await screen.says('Purchase Orders (0)');

  await screen.open('/sale/estimates');
  await saveFrom('803', 'Convert to Sale Invoice', '/sale/invoices');
  await screen.open('/sale/estimates?dstatus=CONVERTED');
  await listed('refNumber', ['803']);
  await program.page.evaluate((id) => location.assign(`#/sale/estimates/${id}`), estimate);
  // The address of an estimate leads on to its preview, so the wait is for another address than
  // the one just set.
  await screen.arrivesAt(`/transactions/${estimate}/preview`);
  // Order 801 became the first sale invoice, so the one made from this estimate is the second.
  await screen.click('See sale invoice #2');
  await screen.says('Edit Sale 2');

  await screen.open('/sale/delivery-challan');
  await screen.rowMenu('804', 'Return Goods (Sale Return)');
  await listed('status', ['Converted']);
  await screen.open('/sale/returns');
  await listed('totalAmount', ['1,000.00']);
});

test.each([
  [Type.TXN_TYPE_SALE, '/sale/invoices', 'Delete Invoice', 'No sale invoices found'],
  [Type.TXN_TYPE_DELIVERY_CHALLAN, '/sale/delivery-challan', 'Delete Challan', 'No delivery challans found'],
])('with a transaction passcode, only the right one deletes type %d', async (txnType, list, entry, empty) => {
  const { program, enter } = await startTrading();
  await enter('SALE_SAVE', '701', 1000, { txnType });
  await program.request('TXN_PASSCODE_SET', { passcode: '4321' });
  await screen.open(list);
  // Ends with the question for the passcode open; the callers answer or cancel it.
  const ask = async () => {
    await screen.rowMenu('701', entry);
    await screen.click('Yes', DIALOG);
  };
  await ask();
  await screen.click('Cancel', DIALOG);
  await screen.closed();

  // Finds the row 701 again, which shows that cancelling has deleted nothing.
  await ask();
  await screen.fill('Enter Passcode', '1111');
  await screen.press('Enter');
  await screen.says('Passcode mismatch');
  await listed('refNumber', ['701']);
  // Whoever typed on without a look would answer a dialog that he has not seen.
  await new Promise((seen) => setTimeout(seen, 600));
  // There is no second `ask`, because the dialog stays open after a wrong passcode.
  await screen.fill('Enter Passcode', '4321');
  await screen.press('Enter');
  await screen.says(empty);
  await screen.closed();
});
