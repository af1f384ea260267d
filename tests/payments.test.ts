import { accepted } from '@renderer/foundation/requests/failures';
import { todayYmd } from '@shared/format/days';
import { expect, test } from 'vitest';
import { screen } from './own-program';
import { typeByHand } from './scanner';
import { DIALOG, MENU } from './screen';
import { startTrading } from './trading';

const AMOUNT = 'Amount (Rs.)';
const EMPTY_PARTY = 'input[placeholder="Select party..."][value=""]:focus';
const listed = (field: string, texts: string[]) => expect.poll(() => screen.column(field)).toEqual(texts);

test('a customer pays three invoices with one cheque; the payment is edited, unlinked and deleted', async () => {
  const { enter } = await startTrading();
  for (const [place, amount] of [275.78, 255.18, 87.19].entries()) await enter('SALE_SAVE', `70${place}`, amount);
  await screen.open('/payments/receive');
  await screen.click('New Payment In', 'header');
  await screen.arrivesAt('/payments/receive/new');
  await screen.shows(EMPTY_PARTY);
  await screen.type('Party 1');
  await screen.press('Enter');
  await screen.press('Control+KeyS');
  await screen.says('This field is required.');
  await screen.fill(AMOUNT, '618.15');
  await screen.choose('Payment Mode', 'Cheque');
  await screen.press('Control+KeyS', 'Control+KeyS');
  await screen.says('Available to link: Rs. 618.15', DIALOG);
  await screen.click('Auto Link');
  await screen.click('Save', DIALOG);
  await screen.arrivesAt('/payments/receive');
  await listed('paymentMode', ['Cheque']);
  await screen.open('/sale/invoices');
  await listed('currentBalance', ['0.00', '0.00', '0.00']);
  await screen.says('Received Rs. 618.15 Unpaid Rs. 0.00');

  await screen.open('/payments/receive');
  await screen.rowMenu('Party 1', 'Edit Payment');
  await screen.fill(AMOUNT, '600');
  await screen.press('Control+KeyS');
  await screen.says('618.15 of this payment (amount plus discount) is already linked');
  await screen.fill(AMOUNT, '700');
  await screen.press('Control+KeyS');
  await screen.says('Available to link: Rs. 81.85', DIALOG);
  await screen.says('No unlinked invoices found for this party.');
  await screen.click('Cancel', DIALOG);

  await screen.rowMenu('700.00', 'View Receipt');
  await screen.says('Payment mode Cheque');
  await screen.says('Unallocated credit Rs. 81.85');
  await screen.click('Unlink…');
  await screen.click('Unlink 702', DIALOG);
  await screen.click('Unlink', DIALOG);
  await screen.says('Unallocated credit Rs. 169.04');
  await screen.click('Close', DIALOG);
  await screen.click('More page actions');
  await screen.click('Delete');
  await screen.click('Yes', DIALOG);
  await screen.says('No payments received');
  await screen.open('/sale/invoices');
  await screen.says('Unpaid Rs. 618.15');
});

test('a payment for a bill links itself, with its discount and never beyond what is open', async () => {
  const { enter } = await startTrading({ 'BORVIK.DISCOUNTINMONEYTXN': '1' });
  const billId = await enter('PURCHASE_SAVE', '701', 79.997);
  await screen.open('/purchase/bills');
  await screen.rowMenu('701', 'Make Payment');
  await screen.says('Payment for bill #701: Rs. 80.00 outstanding.');
  await screen.fill(AMOUNT, '100');
  await screen.fill('Discount (Rs.)', '5');
  await screen.press('Control+KeyS');
  await screen.says('Linked 80.00 to bill #701; 25.00 left unlinked.');
  await screen.arrivesAt('/payments/make');
  await screen.says('Total Rs. 100.00');

  await screen.open(`/purchase/bills/${billId}`);
  await screen.says('Linked Rs. 80.00 Balance Rs. 0.00');
  await screen.fill('Paid', '80');
  // The money that was paid before would count twice.
  await screen.says('Linked Rs. 80.00 Balance Rs. -80.00');

  await screen.open(`/payments/make/new?billId=${billId}`);
  await screen.says('This invoice is already fully paid.');
  await screen.press('Control+KeyS');
  await screen.says('This field is required.');
  await screen.says('This invoice is already fully paid.');
  await screen.open('/payments/make/99/edit');
  await screen.says('Payment record #99 not found.');
  await screen.shows('[data-shortcut="CTRL_S"]:disabled');
});

test('an amount typed at once counts, over the open one that an invoice proposes, and not as part of the name', async () => {
  const { program, enter, partyId } = await startTrading({ auto_link_payment: '1' });
  await enter('SALE_SAVE', '701', 900);
  await screen.open('/sale/invoices');
  await screen.rowMenu('701', 'Receive Payment');
  await typeByHand(program.page, '200');
  await screen.says('Rs. 900.00 outstanding');
  await screen.press('Control+KeyS');
  await screen.arrivesAt('/payments/receive');
  await listed('amount', ['200.00']);

  await screen.open(`/parties/${partyId}`);
  await screen.click('Add', 'header');
  await screen.click('Receive Payment', MENU);
  await typeByHand(program.page, '50');
  await screen.says('BAL: 700.00');
  await screen.press('Control+KeyS');
  await screen.arrivesAt('/payments/receive');
  await listed('partyName', ['Party 1', 'Party 1']);
  await screen.says('Total Rs. 250.00');

  await screen.rowMenu('200.00', 'Edit Payment');
  await typeByHand(program.page, '220');
  await screen.press('Control+KeyS');
  await screen.says('Available to link: Rs. 20.00', DIALOG);
});

test('automatic linking settles the oldest invoices, and asks only about a rest', async () => {
  const { enter, partyId } = await startTrading({ auto_link_payment: '1' });
  await enter('SALE_SAVE', '701', 100);
  await enter('SALE_SAVE', '702', 100);
  await screen.open(`/payments/receive/new?partyId=${partyId}`);
  await screen.says('BAL: 200.00');
  await screen.fill(AMOUNT, '150');
  await screen.press('Control+KeyN');
  await screen.says('Linked to 2 open invoices.');
  await screen.arrivesAt('/payments/receive/new');
  await screen.shows(EMPTY_PARTY);
  expect(await screen.fieldValue(AMOUNT)).toBe('');
  await screen.type('Party 1');
  await screen.press('Enter');
  await screen.says('BAL: 50.00');
  await screen.fill(AMOUNT, '90');
  await screen.press('Control+KeyS');
  await screen.says('Available to link: Rs. 40.00', DIALOG);
  await screen.press('Escape');
  await listed('refNumber', ['2', '1']);
});

test('payments and transfers can be typed one after the other, though each asks which bills it pays', async () => {
  const { program, enter } = await startTrading();
  await enter('SALE_SAVE', '701', 900);
  const entries: [route: string, typed: string[]][] = [
    ['/payments/receive/new', ['Party 1\t\t5', 'Party 2\t\t6', 'Party 1\n7']],
    ['/cash-bank/party-to-party-transfers?new=1', ['Party 1\tParty 2\t8', 'Party 1\tParty 2\n9']],
  ];
  for (const [route, typed] of entries) {
    await screen.open(route);
    await screen.shows('input[value=""]:focus');
    for (const text of typed) {
      await typeByHand(program.page, text);
      await screen.press('Control+KeyN');
      // Who turns to the next slip meanwhile does not look at the screen.
      await screen.says('Link Payment', DIALOG);
    }
  }
  const amounts = 'SELECT group_concat(DISTINCT txn_cash_amount) FROM kb_transactions WHERE txn_cash_amount > 0';
  expect(program.inFile(amounts)).toBe('5.0,6.0,7.0,8.0,9.0');
});

test('an expense on credit is settled by paying the supplier, and an invoice by a transfer from its customer', async () => {
  const { program, partyId, enter } = await startTrading();
  const { data: categoryId } = accepted(await program.request('EXPENSE_CATEGORY_SAVE', { name: 'Repairs' }));
  const expense = { date: todayYmd(), categoryId: categoryId!, partyId, amount: 0, balanceAmount: 700 };
  await program.request('EXPENSE_SAVE', expense);
  await screen.open(`/payments/make/new?partyId=${partyId}`);
  await screen.says('BAL: 700.00');
  await screen.fill(AMOUNT, '700');
  await screen.press('Control+KeyS');
  await screen.says('Expense', DIALOG);
  await screen.click('Auto Link');
  await screen.click('Save', DIALOG);
  await screen.arrivesAt('/payments/make');

  const invoiceId = await enter('SALE_SAVE', '701', 300);
  await screen.open('/cash-bank/party-to-party-transfers');
  await screen.click('New Transfer', 'header');
  await screen.fill('Received From (party who pays)', 'Party 1\n');
  await screen.fill('Paid To (party who receives)', 'Party 2\n');
  await screen.fill('Amount', '300');
  await screen.press('Control+KeyS');
  await screen.says('Link Payment: Party 1', DIALOG);
  await screen.click('Auto Link');
  await screen.click('Save', DIALOG);
  await screen.closed();
  for (const id of [1, invoiceId])
    expect(await program.request('TXN_LINKS_GET', id)).toMatchObject({ data: { currentBalance: 0 } });
});

test.skipIf(process.platform === 'win32')(
  'a payment that is typed before the core answers gets its party and its number',
  async () => {
    const { program } = await startTrading();
    // The form's code comes from the core too, so it has been opened once.
    await screen.open('/payments/receive/new');
    await screen.shows(EMPTY_PARTY);
    await screen.open('/payments/receive');
    await screen.says('No payments received');
    await program.page.evaluate(() => window.borvik.parties.save({ fullName: 'Newcomer', openingBalance: 0 }));
    await program.whileCoreIsBusy(async () => {
      await screen.open('/payments/receive/new');
      await screen.shows(EMPTY_PARTY);
      await screen.type('newcomer\n');
      await screen.fill(AMOUNT, '50');
      await screen.saysNoMore('New party');
      await screen.press('Control+KeyS');
    });
    await screen.says('Available to link: Rs. 50.00', DIALOG);
    expect(await program.page.evaluate(() => window.borvik.payments.getById(1))).toMatchObject({ refNumber: '1' });
    await screen.says('BAL:');
  },
);
