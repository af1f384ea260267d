/*
 * Returns the goods of a sale and of a purchase in two lots, and checks that a third return is
 * refused.
 */
import { todayYmd } from '@shared/format/days';
import { expect, test } from 'vitest';
import { openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';

test.each([
  ['/sale/invoices', 1, 'Everything on this invoice has come back already.'],
  ['/purchase/bills', 2, 'Everything on this bill has gone back already.'],
])('the goods of %s come back in lots, and once', async (list, txnType, allBack) => {
  const { storeOne, stored } = await openShop();
  const id = await storeOne(txnType, { refNumber: '701', date: todayYmd(), cashAmount: 200 });
  const openReturn = async () => {
    await screen.open(list);
    await screen.rowMenu('701', 'Convert to Return');
  };

  await openReturn();
  await screen.says('Total Rs. 1,000.00');
  // The whole document comes to 1,000.00, and 4 pieces to 400.00. The next return must therefore
  // offer only the remaining 600.00.
  await screen.fill('Qty', '4');
  await screen.says('Total Rs. 400.00');
  await saveForm();

  await openReturn();
  await screen.says('Total Rs. 600.00');
  await saveForm();
  // Of 1,000, 200 were paid at once and 800 stayed open. The returns of 400 and 600 come to more
  // than that, and the balance has to stop at 0.
  expect((await stored(id)).header).toMatchObject({ txn_current_balance: 0 });

  await openReturn();
  await screen.says(allBack);
  await screen.arrivesAt(list);
});
