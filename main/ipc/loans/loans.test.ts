import { logger } from '@main/logger';
import { getLoanAccountBalances } from '@main/repositories/loans/loan-accounts';
import { getLoanStatement } from '@main/repositories/loans/loan-statement';
import { addShop, BANK, CASH, CHEQUE } from '@main/testing/money';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import type { LoanAccountInput, LoanTxnInput } from '@shared/ipc/operations/loans';
import { LOAN_MESSAGES } from '@shared/loans/loan-limits';
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { registerLoanIpcHandlers } from '.';

const [ADJUSTMENT, EMI, CHARGE] = [42, 43, 45];
const [OPENING_ROW, ADJUSTMENT_ROW, EMI_ROW, CHARGE_ROW] = [1, 3, 4, 5];

beforeAll(registerLoanIpcHandlers);
const company = openCompanyForTests();

const changeAccount = (fields: Partial<LoanAccountInput>) =>
  ask('LOAN_ACCOUNT_SAVE', { accountId: 1, accountName: 'Van', ...fields });
const addAccount = (fields: Partial<LoanAccountInput>) =>
  ask('LOAN_ACCOUNT_SAVE', { accountName: 'New', openingBalance: 0, ...fields });
const saveRow = (fields: Partial<LoanTxnInput>) =>
  ask('LOAN_TRANSACTION_SAVE', {
    accountId: 1,
    txnType: EMI,
    amount: 10,
    date: '2024-03-01',
    paymentId: CASH,
    ...fields,
  });
const van = () => ask('LOAN_ACCOUNT_GET_BY_ID', 1);
const rows = async () =>
  (await ask('LOAN_TRANSACTIONS_GET', 1)).map((row) => [
    row.loan_txn_type,
    row.principal_amount,
    row.payment_acc_id,
    row.txn_date,
  ]);
const stored = () => [company().all('SELECT * FROM loan_accounts'), company().all('SELECT * FROM loan_transactions')];

/** A loan of 1000, of which 900 is owed. */
beforeEach(async () => {
  addShop(company());
  const opening = { openingBalance: 1000, openingBalanceDate: '2024-01-01', loanReceivedIn: BANK, processingFee: 50 };
  await addAccount({ accountName: ' Van ', lender: 'City', interestRate: 9.5, ...opening });
  await saveRow({ txnType: ADJUSTMENT, amount: 200, interestAmount: 7, date: '2024-02-01' });
  await saveRow({ amount: 300, interestAmount: 40 });
  await saveRow({ txnType: CHARGE, amount: 20, description: ' Stamp ', date: '2024-01-10' });
});

async function expectRefusal(request: () => Promise<unknown>, message: string, kind = 'VALIDATION'): Promise<void> {
  const before = stored();
  expect(await request()).toEqual({ ok: false, kind, message });
  expect(stored()).toEqual(before);
}

/** What a close of the books at the end of February leaves of the loan. */
function closeBooks(): void {
  company().db.exec(`DELETE FROM loan_transactions WHERE txn_date < '2024-03';
    INSERT INTO loan_transactions (loan_account_id, loan_txn_type, principal_amount, interest_amount, payment_acc_id,
      txn_date, loan_txn_created_date, loan_txn_modified_date) VALUES (1, 44, 1200, 0, 1, '2024-03-01 00:00:00', '', '')`);
}

describe('a loan account', () => {
  it('is listed by name with what is owed', async () => {
    expect(await addAccount({ accountName: 'shop' })).toEqual({ ok: true, data: 2 });
    expect(await ask('LOAN_ACCOUNT_GET_LIST')).toMatchObject([
      { accountName: 'shop', currentBalance: 0, loanReceivedIn: CASH, processingFee: null, interest_rate: '' },
      { accountName: 'Van', currentBalance: 900, loanReceivedIn: BANK, processingFee: 50, isCloseBook: false },
    ]);
  });

  it('keeps what a change leaves out, and its opening rows follow it', async () => {
    await changeAccount({ accountName: 'VAN', termDuration: 12 });
    expect(await van()).toMatchObject({ lender: 'City', interest_rate: 9.5, term_duration: 12, processingFee: 50 });
    await changeAccount({
      openingBalance: 100,
      openingBalanceDate: '2024-01-20',
      processingFee: '',
      interestRate: null,
    });
    expect((await rows()).slice(2)).toEqual([
      [40, 100, BANK, '2024-01-20'],
      [CHARGE, 20, CASH, '2024-01-10'],
    ]);
    await changeAccount({ processingFee: 500, processingFeePaidFrom: BANK });
    expect(await rows()).toContainEqual([41, 500, BANK, '2024-01-20']);
    expect(await van()).toMatchObject({ currentBalance: 0, interest_rate: '' });
  });

  it.each<[Partial<LoanAccountInput>, message: string, kind?: string]>([
    [{ accountName: ' ' }, 'Account Name: Cannot be empty'],
    [{ accountName: 'van ' }, LOAN_MESSAGES.nameNotUnique, 'CONFLICT'],
    [{ lender: 'x'.repeat(51) }, 'Lender Bank can have at most 50 characters.'],
    [{ openingBalance: undefined }, 'Opening Balance: Cannot be empty'],
    [{ openingBalance: -5 }, 'Opening Balance: Cannot be less than zero'],
    [{ processingFee: -5 }, 'Processing Fee: Cannot be less than zero'],
    [{ loanReceivedIn: CHEQUE }, 'Loan received In: pick Cash or a bank account.'],
    [{ processingFee: 5, processingFeePaidFrom: 99 }, 'Processing Fee Paid from: pick Cash or a bank account.'],
    [{ firmId: 99 }, 'The selected firm does not exist.'],
    [{ accountId: 99 }, 'This loan account no longer exists.', 'NOT_FOUND'],
  ])('with %j is not added', (fields, message, kind) => expectRefusal(() => addAccount(fields), message, kind));

  it.each<[Partial<LoanAccountInput>, string]>([
    [{ openingBalance: 99.99 }, LOAN_MESSAGES.openingBelowRepaid],
    [{ openingBalanceDate: '2024-02-01' }, LOAN_MESSAGES.openingDateAfterTxns],
    [{ openingBalanceDate: '2024-02-30' }, 'Enter a valid Opening Date.'],
    [{ loanReceivedIn: 0 }, 'Loan received In: pick Cash or a bank account.'],
  ])('is not changed to %j', (fields, message) => expectRefusal(() => changeAccount(fields), message));

  it('opens with its carry-forward once the books are closed, whatever a change asks for', async () => {
    closeBooks();
    const before = await rows();
    await changeAccount({ accountName: 'Lorry', openingBalance: 5, processingFee: 9, loanReceivedIn: CHEQUE });
    expect(await rows()).toEqual(before);
    const opening = { isCloseBook: true, openingBalance: 1200, opening_bal: 1200, openingDate: '2024-03-01' };
    expect(await van()).toMatchObject({ accountName: 'Lorry', currentBalance: 900, ...opening });
    await expectRefusal(() => saveRow({ date: '2024-02-29' }), LOAN_MESSAGES.emiBeforeStart);
  });

  it('keeps a name that differs from another one in a blank alone, as old files hold them', async () => {
    await addAccount({ accountName: 'Big van' });
    company().run("UPDATE loan_accounts SET loan_account_name = 'Big  van' WHERE loan_account_id = 1");
    await changeAccount({ accountName: 'Big  van', lender: 'City Bank' });
    expect(await van()).toMatchObject({ accountName: 'Big  van', lender: 'City Bank' });
    await expectRefusal(() => changeAccount({ accountName: 'BIG van' }), LOAN_MESSAGES.nameNotUnique, 'CONFLICT');
  });

  it('is deleted with all its rows', async () => {
    expect(await ask('LOAN_ACCOUNT_DELETE', 1)).toEqual({ ok: true });
    expect(stored()).toEqual([[], []]);
    await expectRefusal(() => ask('LOAN_ACCOUNT_DELETE', 1), 'This loan account no longer exists.', 'NOT_FOUND');
  });
});

describe('a loan row', () => {
  it('may repay all that is owed, counting what it repaid before', async () => {
    expect(await saveRow({ txnId: EMI_ROW, amount: 1200.004, paymentId: undefined })).toEqual({
      ok: true,
      data: EMI_ROW,
    });
    expect(await saveRow({ amount: 0, interestAmount: 50 })).toMatchObject({ ok: true });
    const interests = (await ask('LOAN_TRANSACTIONS_GET', 1)).map((row) => row.interest_amount);
    expect(interests).toEqual([50, 40, 0, 0, 0, 0]);
    await expectRefusal(
      () => saveRow({ txnId: ADJUSTMENT_ROW, txnType: ADJUSTMENT, amount: 199 }),
      LOAN_MESSAGES.adjNegative,
    );
    await expectRefusal(
      () => ask('LOAN_TRANSACTION_DELETE', ADJUSTMENT_ROW),
      'Loan transaction deletion failed: without it, more would be repaid than was borrowed. Delete the repayments first.',
    );
  });

  it.each<[Partial<LoanTxnInput>, message: string, kind?: string]>([
    [{ amount: 0 }, LOAN_MESSAGES.emiZero],
    [{ amount: 900.01, date: '2023-12-31' }, LOAN_MESSAGES.emiOverOutstanding],
    [{ paymentId: CHEQUE }, 'Paid from: pick Cash or a bank account.'],
    [{ txnType: ADJUSTMENT, date: '2023-12-31' }, LOAN_MESSAGES.adjBeforeStart],
    [{ txnType: ADJUSTMENT, amount: 0 }, LOAN_MESSAGES.adjZero],
    [{ txnType: CHARGE, description: ' ' }, LOAN_MESSAGES.chargeNameEmpty],
    [{ txnType: CHARGE, description: 'x'.repeat(21) }, 'The charge name can have at most 20 characters.'],
    [{ txnType: CHARGE, txnId: CHARGE_ROW, amount: 0 }, LOAN_MESSAGES.chargeZero],
    [{ txnType: 44 }, 'The Close Books carry-forward cannot be entered or changed by hand.'],
    [
      { txnId: OPENING_ROW },
      'The Opening Loan and the Processing Fee are entered and changed on the loan account (Edit Loan Account).',
    ],
    [{ txnId: CHARGE_ROW }, 'A loan transaction keeps its kind; delete it and enter the other kind instead.'],
    [{ txnId: EMI_ROW, accountId: 2 }, 'A loan transaction cannot move to another loan account.'],
    [{ txnId: 99 }, 'This loan transaction no longer exists.', 'NOT_FOUND'],
  ])('with %j is refused', (fields, message, kind) => expectRefusal(() => saveRow(fields), message, kind));

  it('that raised the loan by just what is owed can be deleted, but never the opening', async () => {
    await ask('LOAN_TRANSACTION_DELETE', EMI_ROW);
    await changeAccount({ openingBalance: 1200.6 });
    await saveRow({ txnId: ADJUSTMENT_ROW, txnType: ADJUSTMENT, amount: 500 });
    for (let month = 0; month < 3; month++) await saveRow({ amount: 400.2 });
    expect(await ask('LOAN_TRANSACTION_DELETE', ADJUSTMENT_ROW)).toEqual({ ok: true });
    await expectRefusal(
      () => ask('LOAN_TRANSACTION_DELETE', OPENING_ROW),
      'The Opening Loan and the Processing Fee are entered and changed on the loan account (Edit Loan Account).',
    );
  });
});

it.each([
  ['Error saving loan account: ', () => addAccount({}), 'Failed to save the loan account. Please try again.'],
  ['Error saving loan transaction: ', () => saveRow({}), 'Failed to save the loan transaction. Please try again.'],
  [
    'Error deleting loan transaction: ',
    () => ask('LOAN_TRANSACTION_DELETE', EMI_ROW),
    'Loan transaction deletion failed',
  ],
  ['Error deleting loan account: ', () => ask('LOAN_ACCOUNT_DELETE', 1), 'Loan account deletion failed'],
])('an error that gets past a write is answered, and logged as "%s"', async (lead, request, message) => {
  company().db.pragma('query_only = ON');
  const log = vi.spyOn(logger, 'error').mockImplementationOnce(() => {
    throw new Error('No log');
  });
  expect(await request()).toMatchObject({ ok: false, kind: 'DB_FAILURE', message });
  expect(log).toHaveBeenCalledWith(`${lead}No log`);
  log.mockRestore();
});

describe('the statement', () => {
  const lines = (options: Parameters<typeof getLoanStatement>[1]) =>
    getLoanStatement(company(), options).rows.map(({ typeName, amount, balance }) => [typeName, amount, balance]);

  it('runs from what was owed before the period to what is owed after it', () => {
    const period = { fromDate: '2024-01-10', toDate: new Date(2024, 1, 1, 12) };
    expect(lines(period)).toEqual([
      ['Stamp', 20, 1000],
      ['Loan Adjustment', 200, 1200],
    ]);
    expect(getLoanStatement(company(), period)).toMatchObject({
      loanAccountId: 1,
      accountOpeningBalance: 1000,
      periodStartBalance: 1000,
      periodEndBalance: 1200,
      balanceDue: 900,
      totalPrincipalPaid: 0,
    });
    expect(getLoanStatement(company())).toMatchObject({ totalPrincipalPaid: 300, totalInterestPaid: 40 });
    expect(getLoanStatement(company(), { firmId: 2 })).toMatchObject({ loanAccountId: null, accounts: [], rows: [] });
    expect(getLoanStatement(company(), { loanAccountId: 9 })).toMatchObject({
      loanAccountId: 9,
      balanceDue: 0,
      rows: [],
    });
  });

  it('counts a carry-forward on its day', () => {
    closeBooks();
    expect(lines({ fromDate: '2024-03-01', toDate: '2024-03-01' })).toEqual([
      ['Starting Balance', 1200, 1200],
      ['EMI Paid', 340, 900],
    ]);
    expect(getLoanAccountBalances(company(), '2024-02-29')).toEqual([{ accountId: 1, accountName: 'Van', balance: 0 }]);
    expect(getLoanAccountBalances(company(), '2024-03-01')).toMatchObject([{ balance: 900 }]);
  });
});
