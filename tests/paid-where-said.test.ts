import { lineOf } from '@main/testing/documents';
import { shownFigures } from '@main/testing/shop-year';
import type { Send } from '@main/testing/shop-year/shop';
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import { expect, test } from 'vitest';
import { answer, openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';
import { DIALOG } from './screen';

const { press, fill, fieldValue, says, open, choose, click, rowMenu, arrivesAt } = screen;

/** A shop with the account "UPI", and what till, account and parties hold. */
async function openShopWithUpi() {
  const shop = await openShop();
  const { program } = shop;
  await program.request('BANK_ACCOUNT_SAVE', { accountName: 'UPI', openingBalance: 0, openingDate: '2020-01-01' });
  const upi = (await answer(program.request('BANK_ACCOUNT_GET_LIST')))[0]!.id;
  const figures = async () => {
    const { accounts, parties } = await shownFigures({ send: program.request.bind(program) as Send });
    return { till: accounts[1] ?? 0, upi: accounts[upi] ?? 0, owed: Object.values(parties) };
  };
  return { ...shop, figures };
}

test('what is typed as paid for a stored expense, bill or refund stands in the account that its form says', async () => {
  const { program, partyId, storeOne, figures } = await openShopWithUpi();
  const category = (await program.request('EXPENSE_CATEGORY_SAVE', { name: 'Repairs' })) as { data: number };
  const expense = { date: '2024-05-10', categoryId: category.data, partyId, amount: 400, balanceAmount: 600 };
  const { data: id } = (await program.request('EXPENSE_SAVE', expense)) as { data: number };
  await open(`/expenses/${id}`);
  await choose('Payment Type', 'UPI');
  await fill('Paid', '1100');
  await press('Control+KeyS');
  await says('The paid amount cannot be more than the total.');
  await fill('Paid', '1000');
  await press('Control+KeyS');
  await arrivesAt('/expenses');
  expect(await figures()).toEqual({ till: 0, upi: -1000, owed: [] });
  await program.request('EXPENSE_DELETE', id);
  expect(await figures()).toEqual({ till: 0, upi: 0, owed: [] });

  const bill = await storeOne(1, { cashAmount: 400 });
  await open(`/sale/invoices/${bill}/edit`);
  await choose('Payment Type', 'UPI');
  await fill('Received', '1000');
  await saveForm();
  expect(await figures()).toEqual({ till: 0, upi: 1000, owed: [] });

  const note = await storeOne(21, { cashAmount: 400 });
  await open(`/sale/returns/${note}/edit`);
  await choose('Payment Type', 'UPI');
  await fill('Paid Amount', '1000');
  await saveForm();
  expect(await figures()).toEqual({ till: 0, upi: 0, owed: [] });
});

test("a walk-in customer's bill is deleted with the payment for it, which the question names", async () => {
  const { program, storeOne, figures } = await openShopWithUpi();
  const walkIn = { nameId: undefined, newPartyName: CASH_SALE_PARTY, lineItems: [lineOf(1, 1, 647)] };
  const bill = await storeOne(1, { ...walkIn, cashAmount: 347 });
  const payment = { newPartyName: CASH_SALE_PARTY, date: '2024-05-11', amount: 500 };
  const { txnId: paymentId } = await answer(program.request('PAYMENT_RECEIVE_SAVE', payment));
  await program.request('PAYMENT_LINK_INVOICES', { paymentId, links: [{ invoiceId: bill, amount: 300 }] });

  await open(`/sale/invoices/${bill}/edit`);
  expect(await fieldValue('Received')).toBe('347');
  await saveForm();
  expect(await figures()).toEqual({ till: 847, upi: 0, owed: [-200] });

  await open('/cash-bank/cash-in-hand');
  await rowMenu('347.00', 'Delete');
  await says('The whole bill of Rs. 647.00 is deleted. The Rs. 300.00 that was paid', DIALOG);
  await click('Cancel', DIALOG);

  await open('/sale/invoices?period=all');
  await rowMenu(CASH_SALE_PARTY, 'Delete Invoice');
  await says('The Rs. 300.00 that was paid for it separately is deleted as well.', DIALOG);
  await click('Yes', DIALOG);
  await says('No sale invoices found');
  expect(await figures()).toEqual({ till: 200, upi: 0, owed: [-200] });
});
