import { setDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { OIL, openBooksForTests, RICE } from '@main/testing/books';
import { ALI, addPaid, CASH, CHEQUE, COMMISSION, condenseCheque, RENT } from '@main/testing/money';
import { ask, signInAs } from '@main/testing/open-company';
import { shiftDay } from '@shared/format/days';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { expect, test, vi } from 'vitest';
import { installIpcPermissionGuard } from '../guard/guard';
import { IMPLEMENTED_DASHBOARD_CHANNELS } from '.';

const { company, add, document } = openBooksForTests();

test('sales and purchases are net of returns, and the chart shows the six latest months with trade', async () => {
  for (const month of ['01', '02', '03', '04', '06', '07', '09']) document(1, `2024-${month}-10`, [[RICE, 1, 1000]]);
  document(21, '2024-09-30', [[RICE, 1, 200]]);
  document(2, '2024-09-01', [[RICE, 1, 500]]);
  document(23, '2024-09-02', [[RICE, 1, 100]]);
  addPaid(company(), 3, 50, CASH, '2024-10-01');
  // All of August's goods came back.
  for (const [type, amount] of [
    [1, 527],
    [21, 158.1],
    [21, 368.9],
  ] as const)
    document(type, '2024-08-31', [[RICE, 1, amount]]);

  const { graphData, ...sales } = await ask('GET_SALE_DETAILS', '2024-09-01', '2024-09-30');
  expect(sales).toEqual({ totalSaleAmount: 800, salesCount: 2, saleInvoiceCount: 1 });
  expect(graphData.map(({ month }) => month.slice(0, 3)).join(' ')).toBe('Mar Apr Jun Jul Aug Sep');
  expect(graphData.at(-2)).toMatchObject({ sales: 0 });
  expect(graphData.at(-1)).toEqual({ month: 'Sep 2024', sales: 800, purchases: 400, expenses: 0 });
  expect(await ask('GET_PURCHASE_AMOUNT')).toEqual({ totalAmount: 400, userCount: 2, purchaseBillCount: 1 });
});

test('the cards count balances, categories, open orders and cheques', async () => {
  const db = company();
  db.run('UPDATE kb_names SET amount = -30 WHERE name_id IN (?, ?)', ALI, RENT);
  add('kb_names', { full_name: '', amount: -70 });
  expect(await ask('GET_PAYABLE_AMOUNT')).toEqual({
    totalAmount: 100,
    userCount: 2,
    partyList: [
      { name: 'Vendor', balance: 70 },
      { name: 'Ali', balance: 30 },
    ],
  });
  expect((await ask('GET_RECEIVABLE_AMOUNT')).userCount).toBe(0);

  addPaid(db, 7, 10, CHEQUE, '2024-03-10', { txn_category_id: RENT });
  addPaid(db, 7, 5, CASH);
  addPaid(db, 29, 8, CASH, '2024-03-10', { txn_name_id: COMMISSION });
  expect((await ask('GET_EXPENSE_DETAILS')).categories).toEqual([
    { name: 'General Expense', amount: 5 },
    { name: 'Rent', amount: 10 },
  ]);
  expect(await ask('GET_OTHER_INCOME_AMOUNT')).toEqual({
    totalAmount: 8,
    categories: [{ name: 'Commission', amount: 8 }],
  });
  expect(await ask('GET_CASH_IN_HAND_AMOUNT')).toBe(3);

  addPaid(db, 1, 600, CHEQUE, '2024-03-10', { txn_balance_amount: 400 });
  condenseCheque(db, addPaid(db, 3, 50, CHEQUE));
  expect(await ask('GET_OPEN_CHEQUE_DETAILS')).toEqual([
    [2, 650],
    [1, 10],
  ]);

  for (const txn_status of [2, 4, null]) document(28, '2024-03-10', [[RICE, 1, 90]], { txn_status });
  expect(await ask('GET_OPEN_ORDER_DETAILS', 'purchaseOrders')).toEqual({ count: 1, amount: 90 });
});

test('stock is warned of when it expires within thirty days or falls to a minimum', async () => {
  for (const days of [31, 30, -400, null]) {
    const ist_expiry_date = days === null ? null : `${shiftDay(new Date(), days)} 00:00:00`;
    add('kb_item_stock_tracking', { ist_item_id: RICE, ist_expiry_date, ist_current_quantity: Math.abs(days ?? 1) });
  }
  expect(await ask('GET_EXPIRING_STOCK_DETAILS')).toMatchObject([{ quantity: 400 }, { name: 'Rice', quantity: 30 }]);
  company().run('UPDATE kb_items SET item_min_stock_quantity = 2, item_stock_quantity = 2 WHERE item_id = ?', OIL);
  expect(await ask('GET_CAN_DISPLAY_LOW_STOCKS')).toMatchObject([{ id: OIL, minStockAlert: 2 }]);
});

test('a figure that cannot be read is a failure, and no zero', async () => {
  const logged = vi.spyOn(logger, 'error').mockImplementation(() => {});
  setDataSource(undefined);
  for (const name of IMPLEMENTED_DASHBOARD_CHANNELS) {
    await expect(ask(name)).rejects.toThrow('Database not initialized');
    expect(logged).toHaveBeenCalledWith(expect.stringContaining(`Failed to query ${name}: `));
  }
});

test('a salesman is told of his own orders alone, and not what was ordered from suppliers', async () => {
  vi.spyOn(logger, 'warn').mockImplementation(() => {});
  installIpcPermissionGuard();
  const created_by = signInAs(company(), SALESMAN_ROLE_ID);
  document(24, '2024-03-10', [[RICE, 1, 90]], { txn_status: 2, created_by });
  document(24, '2024-03-10', [[RICE, 1, 500]], { txn_status: 2 });
  expect(await ask('GET_OPEN_ORDER_DETAILS', 'saleOrders')).toEqual({ count: 1, amount: 90 });
  expect(await ask('GET_OPEN_ORDER_DETAILS', 'purchaseOrders')).toMatchObject({ error: 'PERMISSION_DENIED' });
});
