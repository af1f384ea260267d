import { documentOf, lineOf } from '@main/testing/documents';
import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import { expect, test } from 'vitest';
import { answer, openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';

const { open, click, fill, fieldValue, shows } = screen;

test.each([
  ['', []],
  [', with payments linked to invoices', ['BORVIK.BILLTOBILLENABLED']],
])('a walk-in owes nothing and is owed nothing, unless somebody types otherwise%s', async (_, settings) => {
  const { program, store } = await openShop(...settings);
  const owed = async () =>
    (await answer(program.request('PARTIES_GET_LIST'))).find(({ name }) => name === CASH_SALE_PARTY)!.balance;
  const walkIn = { newPartyName: CASH_SALE_PARTY };
  const bill = await store(
    documentOf(undefined, [lineOf(1, 10, 12)], { ...walkIn, cashAmount: 120, balanceAmount: 0 }),
  );
  const estimate = await store(documentOf(undefined, [lineOf(1, 1, 70)], { ...walkIn, txnType: 27 }));

  for (const start of [
    `/sale/invoices/new?duplicateOf=${bill}`,
    `/sale/invoices/new?convertFrom=${estimate}`,
    `/sale/returns/new?invoiceId=${bill}`,
  ]) {
    await open(start);
    await shows('[data-line="0"] [data-cell="quantity"]');
    await saveForm();
    expect.soft(await owed(), start).toBe(0);
  }

  await open('/sale/returns/new');
  await click('Search item by name or code...');
  await screen.type('Item 2\n5');
  expect(await fieldValue('Paid Amount')).toBe('');
  await fill('Party', `${CASH_SALE_PARTY}\n`);
  expect(await fieldValue('Paid Amount')).toBe('60');
  await screen.screenshot('walk-in-return');
  await saveForm();
  expect(await owed()).toBe(0);
});
