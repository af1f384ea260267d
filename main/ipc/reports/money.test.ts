import { addRow } from '@main/testing/documents';
import {
  ALI,
  addPaid,
  addShop,
  BANK,
  CASH,
  CHEQUE,
  chequeOf,
  condenseCheque,
  OTHER_BANK,
  RENT,
} from '@main/testing/money';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { registerCashBankIpcHandlers } from '../cash-bank';
import { registerPaymentIpcHandlers } from '../payments';
import { registerReportsIpcHandlers } from '.';

const company = openCompanyForTests();
const add = (table: string, row: Record<string, unknown>) => addRow(company(), table, row);
const stamp = (day: number) => `2024-03-${day} 00:00:00`;

function clear(chequeId: number, accountId: number, day: number): void {
  company().run(
    `UPDATE kb_cheque_status SET cheque_current_status = 1, transferred_To_Account = ?, cheque_transfer_date = ?
     WHERE cheque_id = ?`,
    accountId,
    stamp(day),
    chequeId,
  );
}

beforeAll(() => {
  registerReportsIpcHandlers();
  registerCashBankIpcHandlers();
  registerPaymentIpcHandlers();
});
beforeEach(() => {
  const db = company();
  const ofFirm = { txn_firm_id: 1 };
  addShop(db);
  db.run('UPDATE kb_paymentTypes SET paymentType_opening_balance = -200 WHERE paymentType_id = ?', BANK);
  add('kb_cash_adjustments', { cash_adj_type: 26, cash_adj_amount: -300, cash_adj_date: stamp(10) });
  addPaid(db, 1, 400, CASH, '2024-03-11', { ...ofFirm, txn_balance_amount: 600 });
  addPaid(db, 3, 100, BANK, '2024-03-12', { ...ofFirm, txn_discount_amount: 5 });
  const rent = addPaid(db, 7, 60, CHEQUE, '2024-03-13', { ...ofFirm, txn_name_id: null, txn_category_id: RENT });
  clear(chequeOf(db, rent), BANK, 14);
  clear(condenseCheque(db, addPaid(db, 2, 25, CHEQUE, '2024-02-01')), CASH, 15);
  const entry = { bank_adj_bank_id: BANK, bank_adj_amount: 50 };
  add('kb_bank_adjustments', { ...entry, bank_adj_type: 14, bank_adj_date: stamp(16) });
  add('kb_bank_adjustments', {
    ...entry,
    bank_adj_type: 25,
    bank_adj_date: stamp(17),
    bank_adj_to_bank_id: OTHER_BANK,
  });
  const loan = add('loan_accounts', {
    loan_account_name: 'Van',
    firm_id: 1,
    opening_date: '2024-01-01',
    opening_bal: 900,
    loan_created_date: stamp(10),
    loan_modified_date: stamp(10),
  });
  const row = {
    loan_account_id: loan,
    interest_amount: 0,
    payment_acc_id: CASH,
    loan_txn_created_date: stamp(20),
    loan_txn_modified_date: stamp(20),
  };
  add('loan_transactions', { ...row, loan_txn_type: 44, principal_amount: 900, txn_date: stamp(10) });
  add('loan_transactions', {
    ...row,
    loan_txn_type: 43,
    principal_amount: 10,
    interest_amount: 2,
    txn_date: '2024-03-18',
  });
  add('loan_transactions', {
    ...row,
    loan_txn_type: 45,
    principal_amount: 3,
    txn_date: '2024-03-19',
    txn_desc: 'Stamp',
    payment_acc_id: BANK,
  });
});

test('the day book lists every event, and money only where it enters or leaves the business', async () => {
  const { rows } = await ask('REPORT_DAYBOOK_GET', { toDate: '2024-03-19' });
  expect(rows.map((row) => [row.typeName, row.name, row.total, row.cashIn, row.cashOut])).toEqual([
    ['Sale', 'Ali', 1000, 400, null],
    ['Payment-In', 'Ali', 105, 100, null],
    ['Expense', 'Rent', 60, null, 60],
    ['Cheque Withdraw', 'Cheque to City Bank', 60, 0, 0],
    ['Cheque Withdraw', 'Cheque to Cash', 25, 0, 0],
    ['Cash Deposit', 'City Bank', 50, 0, 0],
    ['Bank To Bank', 'City Bank TO Farm Bank', 50, 0, 0],
    ['EMI Paid', '[Loan Acc] Van', 12, null, 12],
    ['Stamp', '[Loan Acc] Van', 3, null, 3],
  ]);
  const ofFirm = (await ask('REPORT_DAYBOOK_GET', { firmId: 1, fromDate: '2024-03-13' })).rows;
  expect(ofFirm.map(({ id }) => id)).toEqual(['txn-3', 'cheque-1', 'loan-2', 'loan-3']);
});

test('the cash flow runs from an opening cash below 0 to the cash in hand', async () => {
  const { data } = await ask('REPORT_CASHFLOW_GET', {});
  expect(data.transactions.map((row) => [row.typeName, row.cashIn, row.cashOut, row.running])).toEqual([
    ['Opening Cash in Hand', null, 300, -300],
    ['Sale', 400, null, 100],
    ['Cheque Withdraw', null, 25, 75],
    ['Cash Deposit', null, 50, 25],
    ['EMI Paid', null, 12, 13],
  ]);
  expect(data).toMatchObject({ openingBalance: 0, totalCashIn: 400, totalCashOut: 387, closingBalance: 13 });
  const till = await ask('CASH_IN_HAND_GET_TXNS', { sort: { field: 'amount', dir: 'asc' } });
  expect(till.rows[0]).toMatchObject({ typeLabel: 'Opening Cash in Hand', amount: 300, out: true });
  const ofFirm = (await ask('REPORT_CASHFLOW_GET', { firmId: 1, fromDate: '2024-03-11' })).data;
  expect(ofFirm).toMatchObject({
    openingBalance: 0,
    closingBalance: 0,
    transactions: [{ running: 400 }, { running: 388 }],
  });
});

test('the entries of a day stand in the order in which they were made, after what an account opens with', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 4, 2, 9) });
  const date = '2024-05-02';
  const later = () => vi.setSystemTime(Date.now() + 60_000);
  const pay = (amount: number) => ask('PAYMENT_RECEIVE_SAVE', { nameId: ALI, date, amount });
  const deposit = { type: 14, bankId: OTHER_BANK, date } as const;
  await pay(500);
  later();
  await pay(300);
  later();
  await ask('BANK_ADJUSTMENT_SAVE', { ...deposit, amount: 790 });
  later();
  await pay(20);
  await ask('BANK_ADJUSTMENT_UPDATE', { ...deposit, id: 3, amount: 800 });
  company().run(
    'UPDATE kb_paymentTypes SET paymentType_opening_balance = 1000, paymentType_opening_date = ? WHERE paymentType_id = ?',
    `${date} 00:00:00`,
    OTHER_BANK,
  );
  vi.useRealTimers();

  const flow = (await ask('REPORT_CASHFLOW_GET', { fromDate: date })).data;
  expect(flow.transactions.map(({ running }) => running - flow.openingBalance)).toEqual([500, 800, 0, 20]);
  const till = (await ask('CASH_IN_HAND_GET_TXNS', { pageSize: 4 })).rows;
  expect(till.map(({ amount }) => amount)).toEqual([20, 800, 300, 500]);
  expect((await ask('REPORT_DAYBOOK_GET', { fromDate: date })).rows.map(({ total }) => total)).toEqual([
    500, 300, 800, 20,
  ]);
  const statement = await ask('REPORT_BANK_STATEMENT_GET', { bankId: OTHER_BANK, fromDate: date });
  expect(statement.rows.map(({ balance }) => balance)).toEqual([50, 1050, 1850]);
  expect(statement.summary).toMatchObject({ openingBalance: 50, totalDeposit: 1800 });
});

test('a bank statement brings forward what lies before its period', async () => {
  const lines = async (filters: object) =>
    (await ask('REPORT_BANK_STATEMENT_GET', filters)).rows.map((row) => [
      row.details,
      row.deposit,
      row.withdrawal,
      row.balance,
    ]);
  expect(await lines({ bankId: BANK, toDate: '2024-03-12' })).toEqual([
    ['Opening Balance', null, 200, -200],
    ['[Payment-In] Ali', 100, null, -100],
  ]);
  expect(await lines({ bankId: BANK, fromDate: '2024-03-13' })).toEqual([
    ['Bank balance forward', null, null, -100],
    ['[Cheque Withdraw] Rent', null, 60, -160],
    ['[Cash Deposit] ', 50, null, -110],
    ['To Farm Bank', null, 50, -160],
    ['[Stamp] Van', null, 3, -163],
  ]);
  expect(await lines({ bankId: OTHER_BANK })).toEqual([['From City Bank', 50, null, 50]]);
  expect(await lines({ bankId: 99 })).toEqual([]);
});

test('all transactions come with the costs of loans, unless a filter asks for what those lack', async () => {
  const rows = async (filters: object) => (await ask('REPORT_CUSTOM_GET', filters)).rows;
  company().run('UPDATE kb_transactions SET txn_current_balance = 250, txn_due_date = ? WHERE txn_id = 1', stamp(20));
  expect(await rows({})).toMatchObject([
    { total: 1000, received: 750, balance: 250, dueDate: '2024-03-20' },
    { total: 105, received: 100, balance: null, overdueDays: 0 },
    { categoryName: 'Rent', received: 60, dueDate: '' },
    { categoryName: 'Interest Payment for [Van]', total: 2 },
    { categoryName: 'Charges on Loan for [Van]', total: 3 },
  ]);
  expect(await rows({ paymentStatus: -1 })).toMatchObject([{ id: 'txn-1' }]);
  expect(await rows({ transactionId: 7 })).toHaveLength(3);
});

test('an additional field finds transactions by text, day or month', async () => {
  const field = (udf_txn_type: number, udf_field_no: number, udf_field_name: string, udf_field_data_format = 0) =>
    add('kb_udf_fields', {
      udf_txn_type,
      udf_field_no,
      udf_field_name,
      udf_field_type: 3,
      udf_field_data_format,
      udf_field_data_type: udf_field_data_format && 1,
    });
  const value = (udf_value_field_id: number, udf_ref_id: number, udf_value: string) =>
    add('kb_udf_values', { udf_value_field_id, udf_ref_id, udf_value, udf_value_field_type: 3 });
  value(field(1, 2, ' Truck: No '), 1, 'XAB%CY');
  value(field(3, 2, 'Truck: No'), 2, 'other');
  value(field(1, 4, 'Made', 1), 1, '2024-03-05 10:00:00');
  value(field(3, 4, 'Made', 2), 2, '2024-03-28');
  field(1, 1, 'Unused');

  expect((await ask('REPORT_CUSTOM_UDF_FIELDS_GET')).data).toMatchObject([
    { value: '1:2:Truck: No', firmName: 'Shop', isDate: false },
    { value: '1:4:Made', isDate: true, monthOnly: false },
  ]);
  const found = async (udfField: string, udfValue: string) =>
    (await ask('REPORT_CUSTOM_GET', { udfField, udfValue })).rows.map(({ sortId }) => sortId);
  expect(await found('1:2:Truck: No', ' b%c')).toEqual([1]);
  expect(await found('1:4:Made', '2024-03-05')).toEqual([1, 2]);
  expect(await found('1:4:Made', '2024-03-06')).toEqual([2]);
  expect(await found('nonsense', 'x')).toEqual([]);
  expect(await found('nonsense', '  ')).toHaveLength(5);
});

test('the costs of loans follow the expenses in their list and by category', async () => {
  addPaid(company(), 7, 9, CASH, '2024-03-13', { txn_status: null });
  const listed = async (filters: object) => (await ask('REPORT_EXPENSE_GET', filters)).rows.map(({ id }) => id);
  expect(await listed({})).toEqual(['txn-3', 'loan-3', 'loan-2']);
  expect(await listed({ paymentTypeId: [BANK] })).toEqual(['loan-3']);
  expect(await listed({ expenseType: 1 })).toEqual(['txn-3']);
  expect(await listed({ expenseType: 2 })).toEqual([]);
  expect(await listed({ nameId: 0 })).toEqual([]);
  expect((await ask('REPORT_EXPENSE_GET', { paymentTypeId: [BANK] })).rows).toMatchObject([{ status: 'Paid' }]);
  const { rows } = await ask('REPORT_EXPENSE_CATEGORY_GET', {});
  expect(rows.map(({ id, categoryName, amount }) => [id, categoryName, amount])).toEqual([
    [`cat-${RENT}`, 'Rent', 60],
    ['uncategorized', '', 9],
    ['loan-interest-1', 'Interest Payment for [Van]', 2],
    ['loan-charges', 'Charges on Loan', 3],
  ]);
});
