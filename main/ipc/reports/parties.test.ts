import { addRow } from '@main/testing/documents';
import { ALI, addPaid, addShop, BANK, CASH } from '@main/testing/money';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import { shiftDay, ymd } from '@shared/format/days';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { registerReportsIpcHandlers } from '.';

const company = openCompanyForTests();
beforeAll(registerReportsIpcHandlers);
beforeEach(() => {
  addShop(company());
  addRow(company(), 'kb_firms', { firm_id: 2, firm_name: 'Branch' });
});

const add = (type: number, paid: number, unpaid: number, day: string, more = {}) =>
  addPaid(company(), type, paid, CASH, day, { txn_balance_amount: unpaid, txn_firm_id: 1, ...more });

test('a statement shows one running balance in two views', async () => {
  // What was entered belongs to every firm; what a close of the books has written, to its own.
  add(6, 0, 40, '2024-01-01', { txn_firm_id: 2, txn_ref_number_char: '1' });
  add(5, 0, 999, '2024-01-01', { txn_firm_id: 2, txn_date_created: null });
  add(1, 30, 70, '2024-03-01', { txn_payment_type_id: BANK, txn_payment_reference: 'T9', txn_ref_number_char: '7' });
  add(3, 50, 0, '2024-03-01', { txn_discount_amount: 5 });
  add(24, 10, 90, '2024-03-02');
  add(24, 10, 90, '2024-03-02', { txn_status: 4 });
  add(1, 0, 999, '2024-03-03', { txn_firm_id: 2 });

  const ledger = await ask('REPORT_PARTY_STATEMENT_GET', { partyId: ALI, firmId: 1, viewMode: 'accounting' });
  expect(ledger.rows).toMatchObject([
    { credit: 40, runningBalance: -40, refNo: '', description: 'Payable opening balance' },
    { debit: 70, runningBalance: 30, refNo: '7', paymentType: 'City Bank (T9)', total: null },
    { credit: 55, debit: null, runningBalance: -25 },
  ]);
  expect(ledger.summary).toMatchObject({ totalSale: 100, totalMoneyIn: 80, totalDebit: 70, totalCredit: 95 });

  const own = await ask('REPORT_PARTY_STATEMENT_GET', { nameId: ALI, firmId: 1, fromDate: '2024-03-01' });
  expect(own.rows).toMatchObject([
    { id: -1, txnType: 8, txnDate: '2024-03-01', total: null, txnBalance: 40, payableBalance: 40 },
    { total: 100, received: 30, txnBalance: 70, receivableBalance: 30, payableBalance: null, debit: null },
    { total: 55, received: 50, txnBalance: null, payableBalance: 25 },
    { txnType: 24, total: 100, received: 10, txnBalance: 90, payableBalance: 25 },
  ]);
  expect(own.summary).toMatchObject({ openingBalance: -40, closingBalance: -25 });
  expect((await ask('REPORT_CUSTOM_GET', { firmId: 1, txnType: 6 })).rows).toMatchObject([{ total: 40 }]);
});

test('the linked amounts that a close of the books leaves are no part of the beginning balance', async () => {
  add(6, 0, 100, '2024-04-01');
  add(32, 100, 0, '2024-04-01');
  add(31, 7, 0, '2024-04-01');
  add(1, 0, 100, '2024-04-05');
  const { rows } = await ask('REPORT_PARTY_STATEMENT_GET', { nameId: ALI, fromDate: '2024-04-10' });
  expect(rows).toMatchObject([{ txnType: 9, receivableBalance: 0 }]);
});

test('the list of parties is narrowed by side, and a balance of dust is none', async () => {
  company().db.exec('DELETE FROM kb_names WHERE name_type = 1');
  for (const [full_name, amount] of Object.entries({ cherry: -5, Banana: -1e-7, apple: 3 })) {
    addRow(company(), 'kb_names', { full_name, amount, name_type: 1 });
  }
  const listed = async (filters: object) =>
    (await ask('REPORT_PARTY_GET', filters)).rows.flatMap(({ partyName, amount }) => [partyName, amount]);
  expect(await listed({})).toEqual(['apple', 3, 'Banana', 0, 'cherry', -5]);
  expect(await listed({ balanceType: 1 })).toEqual(['apple', 3, 'Banana', 0]);
  expect(await listed({ balanceType: 2 })).toEqual(['cherry', -5]);
  expect(await listed({ showZeroBalance: false, toDate: '2024-01-01' })).toEqual([]);
});

test('open sales fall into slabs by their days past due', async () => {
  const toDate = '2024-06-30';
  for (const days of [-3, 0, 1, 30, 31, 45, 46, 60, 61]) {
    add(1, 0, 10, '2024-03-01', { txn_current_balance: 10, txn_due_date: `${shiftDay(toDate, -days)} 00:00:00` });
  }
  add(1, 0, 10, toDate, { txn_current_balance: 4, txn_name_id: null });
  add(1, 0, 10, '2024-07-01', { txn_current_balance: 10 });
  company().run('UPDATE kb_names SET amount = 70 WHERE name_id = ?', ALI);
  expect((await ask('REPORT_SALE_AGEING_GET', { toDate })).rows).toMatchObject([
    { currentAmount: 20, bucket1_30: 20, bucket31_45: 20, bucket46_60: 20, bucketOver60: 10, unusedPayment: 20 },
    { id: 0, partyName: 'Cash', totalPending: 4, invoices: [{ invoiceNo: '10', dueDays: 0, bucket: 'current' }] },
  ]);
});

test('the last activity is the latest dealing within the firm', async () => {
  const day = shiftDay(ymd(new Date()), -30);
  add(1, 5, 5, day);
  add(3, 8, 0, day);
  add(7, 99, 0, ymd(new Date()));
  const ofAli = async (filters: object) =>
    (await ask('REPORT_PARTY_LAST_ACTIVITY_GET', filters)).rows.filter(({ partyId }) => partyId === ALI);
  expect(await ofAli({ minIdleDays: 30 })).toMatchObject([
    { lastTxnDate: day, lastTxnType: 3, lastTxnAmount: 8, lastSaleAmount: 10 },
  ]);
  expect(await ofAli({ minIdleDays: 31 })).toEqual([]);
  expect(await ofAli({ firmId: 2 })).toEqual([]);
  expect(await ofAli({ firmId: 2, includeNoActivity: true, minIdleDays: 99 })).toMatchObject([
    { lastTxnDate: '', lastTxnAmount: null, lastSaleDate: null },
  ]);
});
