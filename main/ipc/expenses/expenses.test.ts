import {
  EXPENSE_CATEGORY,
  ExpenseIncomeCategoryRepository,
} from '@main/repositories/expense-income-categories/categories';
import { EXPENSE } from '@main/repositories/expenses/kinds';
import { deleteExpenseIncome } from '@main/repositories/expenses/write-entries';
import { ask, signInAs } from '@main/testing/open-company';
import { ASHA, BILAL, openShopForTests, RICE } from '@main/testing/shop';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { registerExpenseIncomeCategoryHandlers } from '../expense-income-categories';
import { registerIncomesIpcHandlers } from '../incomes';
import { registerPaymentIpcHandlers } from '../payments';
import { registerExpensesIpcHandlers } from '.';
import { updateEntry } from './entry-requests';

beforeAll(() => {
  registerExpensesIpcHandlers();
  registerIncomesIpcHandlers();
  registerExpenseIncomeCategoryHandlers();
  registerPaymentIpcHandlers();
});
const { company, add, column, save: saveSale, balances } = openShopForTests();

const UPKEEP = 301;
const SCRAP = 302;
beforeEach(() => {
  company().run('DELETE FROM kb_names WHERE name_type <> 1');
  add('kb_names', { name_id: UPKEEP, full_name: 'Upkeep', name_type: 2, name_expense_type: '1' });
  add('kb_names', { name_id: SCRAP, full_name: 'Scrap', name_type: 3 });
});

type Entry = Partial<ExpenseSavePayload>;
const spend = (more: Entry = {}) =>
  ask('EXPENSE_SAVE', { date: '2024-05-10', categoryId: UPKEEP, amount: 100, ...more });
const earn = (more: Entry = {}) => ask('INCOME_SAVE', { date: '2024-05-10', categoryId: SCRAP, amount: 100, ...more });
const idOf = async (saved: Promise<object>): Promise<number> => Reflect.get(await saved, 'data');
const read = async (txnId: number) => (await ask('EXPENSE_GET_BY_ID', txnId))!;
const line = (itemName: string, totalAmount: number, more = {}) => ({
  ...{ itemId: 0, itemName, quantity: 1, pricePerUnit: totalAmount, totalAmount },
  ...more,
});

describe('a new expense', () => {
  it.each<[Entry, string]>([
    [{ balanceAmount: 50 }, 'Pick a party to leave a balance on the expense.'],
    [{ lines: [line('Tea', 100), line(' ', 0)] }, 'Please enter item name (line 2 of the expense).'],
    [{ lines: [line('', 100, { itemId: RICE })] }, 'An item on the expense is not an expense item.'],
    [{ lines: [line('Tea', 99.98)] }, 'The expense amount does not match its item lines.'],
    [{ lines: [line('Tea', 100)], taxId: 999 }, 'The tax rate no longer exists.'],
  ])('is refused whole for %j', async (entry, message) => {
    expect(await spend(entry)).toEqual({ ok: false, kind: 'VALIDATION', message });
    expect([await ask('EXPENSE_GET_LIST'), await ask('EXPENSE_ITEM_GET_LIST')]).toEqual([[], []]);
  });

  it('creates each typed item once, and teaches known ones their price', async () => {
    await earn({ lines: [line('Tea', 100)] });
    const first = await idOf(spend({ lines: [line('TEA', 60), line(' tea ', 39.99)] }));
    expect(await ask('EXPENSE_ITEM_GET_LIST')).toMatchObject([
      { itemName: 'TEA', purchasePrice: 39.99, txnIds: [first] },
    ]);
    const second = await idOf(spend({ lines: [line('Tea', 100, { pricePerUnit: 90, taxAmount: 10 })] }));
    expect(await ask('EXPENSE_ITEM_GET_LIST')).toMatchObject([
      { purchasePrice: 90, amount: expect.closeTo(199.99), txnIds: [first, second] },
    ]);
    expect(await ask('INCOME_ITEM_GET_LIST')).toMatchObject([{ itemName: 'Tea', purchasePrice: 0 }]);
    for (const name of ["Driver's lunch", 'Driver’s lunch']) await idOf(spend({ lines: [line(name, 100)] }));
    expect(await ask('EXPENSE_ITEM_GET_LIST')).toHaveLength(2);
  });

  it('prints the names of its items', async () => {
    const txnId = await idOf(spend({ lines: [line('Tea', 100)] }));
    expect((await ask('SALE_GET_BY_ID', txnId)).items).toMatchObject([{ itemName: 'Tea' }]);
  });

  it('has no footer without lines, and no reference when paid in cash', async () => {
    const txnId = await idOf(spend({ discountAmount: 5, taxId: 999, roundOffAmount: 1, paymentReference: '7' }));
    expect(await read(txnId)).toMatchObject({
      discountAmount: 0,
      taxId: null,
      roundOffAmount: 0,
      paymentReference: '',
      firmId: 1,
    });
  });
});

describe('an edit', () => {
  it('keeps lines, footer, texts and picture unless they are sent', async () => {
    const taxId = add('kb_tax_code', { tax_code_name: 'Ten', tax_rate: 10 });
    const kept = {
      discountAmount: 20,
      taxAmount: 10,
      taxId,
      refNumber: 'E1',
      paymentReference: '7',
      txnTime: 60,
      firmId: 2,
      image: 'data:image/jpeg;base64,AAAA',
    };
    const txnId = await idOf(spend({ ...kept, paymentTypeId: 2, lines: [line('Tea', 50), line('Fuel', 60)] }));
    expect(await spend({ txnId, paymentTypeId: 2 })).toEqual({ ok: true });
    expect(await read(txnId)).toMatchObject({ ...kept, taxPercent: 10, lines: [{ lineItemId: 1 }, { lineItemId: 2 }] });
    expect(await spend({ txnId, amount: 90 })).toMatchObject({
      message: expect.stringContaining('was entered with items'),
    });

    await spend({ txnId, lines: [line('Oil', 70, { lineItemId: 2 }), line('Gas', 40, { lineItemId: 2 })] });
    expect((await read(txnId)).lines).toMatchObject([
      { lineItemId: 2, itemName: 'Oil' },
      { lineItemId: 3, itemName: 'Gas' },
    ]);

    expect(await spend({ txnId, lines: [], amount: 0 })).toMatchObject({
      message: expect.stringContaining('has no item lines'),
    });
    await spend({ txnId, lines: [], amount: 0, amountTyped: true, image: null });
    expect(await read(txnId)).toMatchObject({ lines: [], discountAmount: 0, taxId: null, taxPercent: 0, image: null });
  });

  it('moves the balance to another party, unless it is linked', async () => {
    const txnId = await idOf(spend({ amount: 0, balanceAmount: 100, partyId: BILAL }));
    await spend({ txnId, amount: 0, partyId: ASHA });
    expect(balances()).toEqual([-100, 0]);
    await saveSale({ links: [{ txnId, amount: 60 }] });
    expect(await spend({ txnId, balanceAmount: 59.99, partyId: ASHA })).toMatchObject({
      message: ErrorCode.ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_CASHIN,
    });
    expect(await spend({ txnId, partyId: BILAL })).toMatchObject({
      message: expect.stringContaining('party of a linked'),
    });
    await spend({ txnId, balanceAmount: 60, partyId: ASHA });
    expect(await ask('EXPENSE_GET_LIST')).toMatchObject([{ partyName: 'Asha', currentBalance: 0, paymentStatus: 3 }]);
  });

  it('takes its payment along to another firm', async () => {
    const txnId = await idOf(spend({ amount: 0, balanceAmount: 100, partyId: ASHA }));
    const { txnId: paymentId } = await ask('PAYMENT_MAKE_SAVE', { nameId: ASHA, date: '2024-05-10', amount: 100 });
    await ask('PAYMENT_LINK_INVOICES', { paymentId, links: [{ invoiceId: txnId, amount: 100 }] });
    await spend({ txnId, amount: 0, partyId: ASHA, firmId: 2 });
    expect(await ask('PAYMENT_MAKE_GET_LIST')).toMatchObject([{ firmId: 2 }]);
  });
});

it('other income has no party, balance or number, and is no expense', async () => {
  const older = add('kb_transactions', {
    txn_type: 29,
    txn_category_id: SCRAP,
    txn_date: '2024-05-10 18:00:00',
    txn_cash_amount: 5,
  });
  const txnId = await idOf(earn({ balanceAmount: 50, partyId: ASHA, refNumber: 'I1' }));
  expect(await ask('INCOME_GET_LIST')).toMatchObject([
    { txnId, categoryName: 'Scrap', partyId: null, balanceAmount: 0, paymentStatus: 3, refNumber: '' },
    { txnId: older, categoryName: 'Scrap' },
  ]);
  expect(await ask('INCOME_CATEGORY_GET_LIST')).toEqual([
    { nameId: SCRAP, fullName: 'Scrap', expenseType: null, amount: 105, balance: 0 },
  ]);
  expect(await read(txnId)).toBeNull();
  for (const answer of [await spend({ txnId }), await ask('EXPENSE_DELETE', txnId)])
    expect(answer).toEqual({ ok: false, kind: 'NOT_FOUND', message: 'This expense no longer exists.' });
});

it('the writes refuse an update without an id, and records of any other kind', () => {
  expect(updateEntry(EXPENSE, { date: '2024-05-10', categoryId: UPKEEP, amount: 100 })).toMatchObject({
    message: 'Expense id is required to update an expense.',
  });
  expect(() => deleteExpenseIncome(company(), { ...EXPENSE, txnType: 1 }, 1)).toThrow(
    'Not an expense or other income.',
  );
  expect(() =>
    ExpenseIncomeCategoryRepository.deleteCategory(company(), { ...EXPENSE_CATEGORY, nameType: 1 }, ASHA),
  ).toThrow('Not an expense or income category.');
});

it('a salesman has only his own expenses, and what he does is noted', async () => {
  const foreign = await idOf(spend({ lines: [line('Tea', 100)] }));
  await earn();
  signInAs(company(), SALESMAN_ROLE_ID);
  const own = await idOf(spend({ amount: 7, balanceAmount: 3, partyId: ASHA }));
  expect(await ask('EXPENSE_GET_LIST')).toMatchObject([{ txnId: own }]);
  expect(await ask('EXPENSE_CATEGORY_GET_LIST')).toMatchObject([{ amount: 10, balance: 3 }]);
  expect(await ask('EXPENSE_ITEM_GET_LIST')).toMatchObject([{ amount: 0, txnIds: [] }]);
  expect(await ask('INCOME_GET_LIST')).toHaveLength(1);
  expect([await read(foreign), await spend({ txnId: foreign })]).toMatchObject([null, { kind: 'NOT_FOUND' }]);
  await ask('EXPENSE_DELETE', own);
  expect(column("SELECT activity_operation || ' ' || activity_resource FROM urp_activity")).toEqual([
    'action_add 11',
    'action_delete 11',
  ]);
});

it('the costs of loans stand beside the categories, which may not take their names', async () => {
  expect(await ask('EXPENSE_LOAN_ROWS_GET')).toEqual([]);
  const [van, bike] = ['Van', 'bike'].map((loan_account_name) =>
    add('loan_accounts', {
      loan_account_name,
      firm_id: 1,
      opening_bal: 0,
      opening_date: '',
      loan_created_date: '',
      loan_modified_date: '',
    }),
  );
  for (const [loan_account_id, loan_txn_type, principal_amount, interest_amount] of [
    [van, 41, 500, 0],
    [van, 41, 300, 0],
    [van, 43, 900, 40],
    [bike, 45, 2.004, 0],
  ]) {
    const stamps = { txn_date: '', loan_txn_created_date: '', loan_txn_modified_date: '' };
    add('loan_transactions', {
      loan_account_id,
      loan_txn_type,
      principal_amount,
      interest_amount,
      payment_acc_id: 1,
      ...stamps,
    });
  }
  expect((await ask('EXPENSE_LOAN_ROWS_GET')).map(({ name, amount }) => [name, amount])).toEqual([
    ['Interest Payment for [bike]', 0],
    ['Interest Payment for [Van]', 40],
    ['Processing Fee for Loans', 500],
    ['Charges on Loan', 2],
  ]);
  expect(await ask('EXPENSE_CATEGORY_SAVE', 'interest payment for [VAN]')).toMatchObject({ kind: 'CONFLICT' });
  expect(await ask('INCOME_CATEGORY_SAVE', 'Processing Fee for Loans')).toMatchObject({ ok: true });
});

describe('a category', () => {
  it('is indirect unless told otherwise, keeps its type when renamed, and shares its name with no other', async () => {
    await ask('EXPENSE_CATEGORY_SAVE', ' rent ');
    expect(await ask('EXPENSE_CATEGORY_SAVE', { nameId: UPKEEP, name: 'UPKEEP' })).toEqual({ ok: true, data: UPKEEP });
    expect(await ask('EXPENSE_CATEGORY_GET_LIST')).toMatchObject([
      { fullName: 'rent', expenseType: '2' },
      { fullName: 'UPKEEP', expenseType: '1' },
    ]);
    expect(await ask('EXPENSE_GET_CATEGORIES')).toMatchObject([{ fullName: 'rent' }, { fullName: 'UPKEEP' }]);
    for (const [category, message] of [
      [{ nameId: UPKEEP, name: 'Rent ' }, ErrorCode.ERROR_EXPENSE_NAME_EXISTS],
      [{ nameId: ASHA, name: 'Tolls' }, 'This expense category no longer exists.'],
      [' ', ErrorCode.ERROR_EXPENSE_EMPTY],
    ] as const)
      expect(await ask('EXPENSE_CATEGORY_SAVE', category)).toMatchObject({ ok: false, message });
  });

  it('is deleted only when nothing is booked on it, not even in a closed book', async () => {
    await earn();
    add('kb_closed_link_txn_table', { txn_links_closed_txn_category_id: UPKEEP });
    expect(await ask('INCOME_CATEGORY_DELETE', SCRAP)).toMatchObject({ message: ErrorCode.ERROR_INCOME_DELETE_FAILED });
    expect(await ask('EXPENSE_CATEGORY_DELETE', UPKEEP)).toMatchObject({
      message: ErrorCode.ERROR_EXPENSE_DELETE_FAILED,
    });
    company().run('DELETE FROM kb_closed_link_txn_table');
    expect(await ask('EXPENSE_CATEGORY_DELETE', UPKEEP)).toEqual({ ok: true });
    expect(await ask('EXPENSE_CATEGORY_GET_LIST')).toEqual([]);
  });
});
