import { lineOf } from '@main/testing/documents';
import { shownFigures } from '@main/testing/shop-year';
import type { Send } from '@main/testing/shop-year/shop';
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import { expect, test } from 'vitest';
import { answer, openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';

const { press, type, fill, fieldValue, says, shows, open, choose, arrivesAt } = screen;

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

async function addFor300() {
  await fill('Search item by name or code...', 'Item 10');
  await press('Enter');
  await shows('[data-cell="quantity"]:focus');
  await type('15');
}

test('what a walk-in customer adds to his paid bill comes in where he pays it, and the rest stays', async () => {
  const { program, storeOne, stored, figures } = await openShopWithUpi();
  const walkIn = { nameId: undefined, newPartyName: CASH_SALE_PARTY };
  const id = await storeOne(1, { ...walkIn, lineItems: [lineOf(1, 1, 647)], cashAmount: 647 });
  const edit = async () => {
    await open('/');
    await open(`/sale/invoices/${id}/edit`);
    await shows('[data-line="0"] [data-cell="quantity"]');
  };
  const isPaid = async () => {
    expect((await stored(id)).header).toMatchObject({ txn_current_balance: 0, txn_payment_status: 3 });
    return figures();
  };

  await edit();
  await addFor300();
  expect(await fieldValue('Received')).toBe('947');
  await choose('Payment Type', 'UPI');
  await saveForm();
  expect(await isPaid()).toEqual({ till: 647, upi: 300, owed: [] });

  await edit();
  expect(await fieldValue('Received')).toBe('647');
  await saveForm();
  expect(await isPaid()).toEqual({ till: 647, upi: 300, owed: [] });

  await edit();
  await addFor300();
  await saveForm();
  expect(await isPaid()).toEqual({ till: 947, upi: 300, owed: [] });

  // He brings back more than that, and gets it from the till.
  await edit();
  await fill('Price/Unit', '47');
  await saveForm();
  expect(await isPaid()).toEqual({ till: 347, upi: 300, owed: [] });

  await edit();
  await choose('Payment Type', 'UPI');
  await saveForm();
  expect(await isPaid()).toEqual({ till: 0, upi: 647, owed: [] });

  await program.request('SALE_DELETE', id);
  expect(await figures()).toEqual({ till: 0, upi: 0, owed: [] });
});

test('the rest of an expense, and of a refund, goes out where it is paid', async () => {
  const { program, partyId, storeOne, figures } = await openShopWithUpi();
  const { data: categoryId } = (await program.request('EXPENSE_CATEGORY_SAVE', { name: 'Repairs' })) as {
    data: number;
  };
  const expense = { date: '2024-05-10', categoryId, partyId, amount: 20_000, balanceAmount: 40_000 };
  const { data: id } = (await program.request('EXPENSE_SAVE', expense)) as { data: number };
  await open(`/expenses/${id}`);
  await choose('Payment Type', 'UPI');
  await fill('Paid', '70000');
  await press('Control+KeyS');
  await says('The paid amount cannot be more than the total.');
  await fill('Paid', '60000');
  await press('Control+KeyS');
  await arrivesAt('/expenses');
  expect(await figures()).toEqual({ till: -20_000, upi: -40_000, owed: [] });
  expect(await answer(program.request('EXPENSE_GET_BY_ID', id))).toMatchObject({ amount: 20_000, currentBalance: 0 });
  await program.request('EXPENSE_DELETE', id);
  expect(await figures()).toEqual({ till: 0, upi: -40_000, owed: [40_000] });

  const note = await storeOne(21, { cashAmount: 400 });
  await open(`/sale/returns/${note}/edit`);
  await choose('Payment Type', 'UPI');
  await fill('Paid Amount', '1000');
  await saveForm();
  expect(await figures()).toEqual({ till: -400, upi: -40_600, owed: [40_000] });
});
