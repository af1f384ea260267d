import {
  getBankBalanceForAllBanks,
  getCashInHandAmount,
  getOpeningBankBalance,
} from '@main/repositories/cash-bank/balances';
import { getCashInHandRows } from '@main/repositories/cash-bank/cash-ledger';
import { pageCashInHand } from '@main/repositories/cash-bank/cash-paging';
import {
  addPaid,
  addShop,
  BANK,
  CASH,
  CHEQUE,
  COMMISSION,
  chequeOf,
  condenseCheque,
  OTHER_BANK,
  RENT,
} from '@main/testing/money';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import type { CashInHandQuery } from '@shared/ipc/operations/cash-bank';
import { beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { registerChequeIpcHandlers } from '../cheques';
import { registerLoanIpcHandlers } from '../loans';
import { registerCashBankIpcHandlers } from '.';

beforeAll(() => {
  registerCashBankIpcHandlers();
  registerChequeIpcHandlers();
  registerLoanIpcHandlers();
});
const company = openCompanyForTests();
beforeEach(() => addShop(company()));

const closeCheque = (chequeId: number, transferredToAccount: number, transferDate: string) =>
  ask('CHEQUE_UPDATE_STATUS', { chequeId, chequeCurrentStatus: 1, transferredToAccount, transferDate });
const cashRows = async (query?: CashInHandQuery) => (await ask('CASH_IN_HAND_GET_TXNS', query)).rows;

/** Cash and the two banks, each of which must come to the same through its ledger. */
async function balances(): Promise<number[]> {
  const cash = await ask('CASH_IN_HAND_GET');
  const rows = await cashRows({ pageSize: 0 });
  expect(rows.reduce((sum, { amount, out }) => sum + (out ? -amount : amount), 0)).toBe(cash);
  const banks = await ask('BANK_ACCOUNT_GET_LIST');
  for (const { id, currentBalance } of banks) {
    expect((await ask('BANK_TRANSACTIONS_GET_LIST', id))[0]?.runningBalance ?? 0).toBe(currentBalance);
  }
  return [cash, ...banks.map(({ currentBalance }) => currentBalance)];
}

describe('balances and ledgers agree', () => {
  it.each([...[1, 3, 23, 29].map((type) => [type, 100]), ...[2, 4, 7, 21].map((type) => [type, -100])])(
    'type %i moves %i, by cheque only once that is closed, also after a close of the books',
    async (type, moved) => {
      for (const account of [CASH, BANK]) addPaid(company(), type, 100, account);
      const txnIds = [1, 2, 3, 4].map(() => addPaid(company(), type, 100, CHEQUE));
      const chequeIds = txnIds.map((txnId, at) => (at < 2 ? chequeOf : condenseCheque)(company(), txnId));
      expect(await balances()).toEqual([moved, moved, 0]);

      for (const [at, chequeId] of chequeIds.entries())
        await closeCheque(chequeId, at % 2 ? CASH : OTHER_BANK, '2024-03-20');
      expect(await balances()).toEqual([3 * moved, moved, 2 * moved]);
      expect(getCashInHandAmount(company(), '2024-03-19')).toBe(moved);
      expect(getCashInHandAmount(company(), '2024-03-20')).toBe(3 * moved);
      expect(getBankBalanceForAllBanks(company(), '2024-03-19').get(OTHER_BANK)).toBe(0);

      for (const chequeId of chequeIds) await ask('CHEQUE_UPDATE_STATUS', { chequeId, chequeCurrentStatus: 0 });
      expect(await balances()).toEqual([moved, moved, 0]);
    },
  );

  it('an advance counts until its order is completed, but never for a close of the books', async () => {
    for (const account of [CASH, BANK]) {
      addPaid(company(), 24, 100, account, '2024-03-10', { txn_status: null });
      addPaid(company(), 28, 30, account);
      addPaid(company(), 24, 999, account, '2024-03-10', { txn_status: 4 });
    }
    expect(await balances()).toEqual([70, 70, 0]);
    expect(getCashInHandAmount(company(), null, true)).toBe(0);
    expect(getBankBalanceForAllBanks(company(), null, true).get(BANK)).toBe(0);
  });

  it('bank entries move cash and banks', async () => {
    for (const [type, amount] of [
      [14, 1000],
      [15, 200],
      [17, 30],
      [18, 4],
    ] as const) {
      await ask('BANK_ADJUSTMENT_SAVE', { bankId: BANK, type, amount, date: '2024-03-01' });
    }
    const transfer = { fromBankId: BANK, toBankId: OTHER_BANK, amount: 500, date: '2024-03-02', description: 'rent' };
    await ask('BANK_TRANSFER_CREATE', transfer);
    expect(await balances()).toEqual([-800, 326, 500]);
    expect([...getBankBalanceForAllBanks(company(), '2024-03-01').values()]).toEqual([826, 0]);
    expect((await ask('BANK_TRANSACTIONS_GET_LIST', BANK))[0]?.name).toBe('To: Farm Bank ( rent )');
    expect(await ask('BANK_TRANSACTIONS_GET_LIST', OTHER_BANK)).toMatchObject([
      { id: 'adj-5', typeLabel: 'Bank transfer (in)', name: 'From: City Bank ( rent )', fromBankId: BANK },
    ]);
  });

  it.each([
    [CASH, [4230, 0, 0]],
    [BANK, [0, 4230, 0]],
  ])('a loan moves the account %i that pays it', async (paymentId, expected) => {
    const opening = { openingBalance: 5000, openingBalanceDate: '2024-01-01', processingFee: 100 };
    const accounts = { loanReceivedIn: paymentId, processingFeePaidFrom: paymentId };
    await ask('LOAN_ACCOUNT_SAVE', { accountName: 'Van', ...opening, ...accounts });
    for (const [txnType, amount] of [
      [42, 400],
      [43, 1000],
      [45, 20],
    ] as const) {
      const row = { txnType, amount, interestAmount: 50, description: 'Stamp' };
      await ask('LOAN_TRANSACTION_SAVE', { accountId: 1, date: '2024-02-01', paymentId, ...row });
    }
    expect(await balances()).toEqual(expected);
    await ask('LOAN_ACCOUNT_DELETE', 1);
    expect(await balances()).toEqual([0, 0, 0]);
  });

  it('of what a close of the books writes, only the opening cash is cash', async () => {
    await ask('LOAN_ACCOUNT_SAVE', { accountName: 'Van', openingBalance: 5000 });
    company().db.exec(`UPDATE loan_transactions SET loan_txn_type = 44;
      INSERT INTO kb_cash_adjustments (cash_adj_type, cash_adj_amount, cash_adj_date) VALUES (26, -70, '2024-04-01 00:00:00')`);
    for (const type of [31, 32]) addPaid(company(), type, 300, CASH);
    expect(await balances()).toEqual([-70, 0, 0]);
    expect(await cashRows()).toMatchObject([{ typeLabel: 'Opening Cash in Hand' }]);
  });
});

it('an opening balance counts from its day on', () => {
  company().run('UPDATE kb_paymentTypes SET paymentType_opening_balance = 500');
  addPaid(company(), 1, 20, OTHER_BANK, '2023-12-01');
  expect(getBankBalanceForAllBanks(company(), '2023-12-31')).toEqual(new Map([[OTHER_BANK, 20]]));
  expect([...getBankBalanceForAllBanks(company(), new Date(2024, 0, 1, 12)).values()]).toEqual([500, 520]);
  expect(getOpeningBankBalance(company(), null, '2023-12-31')).toBe(0);
  expect(getOpeningBankBalance(company(), '2024-01-01', '2024-01-01')).toBe(1000);
});

it('the rows of a bank are named, ordered and summed', async () => {
  const db = company();
  db.run('UPDATE kb_paymentTypes SET paymentType_opening_balance = 0.1');
  addPaid(db, 3, 0.2, BANK, '2024-03-01', { txn_name_id: null, txn_payment_reference: 'UTR 9' });
  await ask('BANK_ADJUSTMENT_SAVE', { bankId: BANK, type: 14, amount: 10, date: '2024-03-02' });
  const rent = { txn_category_id: RENT, txn_ref_number_char: '7', txn_invoice_prefix: 'E-' };
  addPaid(db, 7, 1, BANK, '2024-03-02', { ...rent, txn_date_created: '9999-01-01 00:00:00' });
  addPaid(db, 29, 1, BANK, '2024-03-03', { txn_name_id: COMMISSION, txn_invoice_prefix: 'I-' });
  addPaid(db, 50, 9, BANK);
  await closeCheque(chequeOf(db, addPaid(db, 1, 5, CHEQUE)), BANK, '2024-03-11');
  await closeCheque(condenseCheque(db, addPaid(db, 2, 3, CHEQUE)), BANK, '2024-03-12');

  const rows = await ask('BANK_TRANSACTIONS_GET_LIST', BANK);
  expect(
    rows.map((row) => [row.id, row.typeLabel, row.name, row.partyName, row.refNumber, row.runningBalance]),
  ).toEqual([
    ['closedcheque-2', 'Cheque (Purchase)', 'Ali', '', '', 12.3],
    ['cheque-5', 'Cheque (Sale)', 'Ali', 'Ali', '', 15.3],
    ['txn-3', 'Other Income', 'Commission', '', '', 10.3],
    ['txn-2', 'Expense', 'Ali (Rent)', 'Ali', 'E-7', 9.3],
    ['adj-1', 'Cash deposited', '', '', '', 10.3],
    ['txn-1', 'Payment-In', 'UTR 9', '', '', 0.3],
    ['opening', 'Opening balance', 'Opening Balance', '', '', 0.1],
  ]);
  expect(rows[0]).toMatchObject({ date: '2024-03-12', description: 'Closed books' });
  expect(rows[0]).not.toHaveProperty('txnId');
});

describe('the cash ledger', () => {
  it('names its rows', async () => {
    const db = company();
    const expense = { txn_category_id: RENT, txn_name_id: null };
    addPaid(db, 7, 1, CASH, '2024-03-06', { ...expense, txn_description: 'fuel' });
    addPaid(db, 7, 1, CASH, '2024-03-05', expense);
    const legs = [50, 51].map((type) =>
      addPaid(db, type, 300, CASH, '2024-03-04', { txn_date_modified: '2024-03-04' }),
    );
    db.run(
      'INSERT INTO party_to_party_transfer (p_txn_id, p_received_txn_id, p_paid_txn_id) VALUES (8, ?, ?)',
      ...legs,
    );
    await closeCheque(
      chequeOf(db, addPaid(db, 7, 2, CHEQUE, '2024-03-01', { txn_category_id: RENT })),
      CASH,
      '2024-03-03',
    );
    await ask('BANK_ADJUSTMENT_SAVE', { bankId: BANK, type: 14, amount: 10, date: '2024-03-02' });
    expect(await cashRows()).toMatchObject([
      { name: 'fuel (Rent)', out: true },
      { name: 'Rent' },
      { typeLabel: 'Party to Party [Paid]', p2pTxnId: 8, out: true },
      { typeLabel: 'Party to Party [Received]', p2pTxnId: 8, out: false },
      { id: 'cheque-1', type: 22, subType: 7, typeLabel: 'Cheque Withdraw', name: 'Ali (Rent)', txnId: 5, out: true },
      { id: 'bankAdjustment-1', name: 'City Bank', bankId: BANK, hasImage: false, out: true },
    ]);
  });

  it('is searched, filtered and sorted, and shows what was written since', async () => {
    addPaid(company(), 1, 1500, CASH, '2024-02-01');
    addPaid(company(), 2, 12.5, CASH, '2024-02-02');
    const ids = async (query: CashInHandQuery) => (await cashRows(query)).map(({ id }) => id);
    expect(await ids({ search: '1500' })).toEqual(['txn-1']);
    await ask('CASH_ADJUSTMENT_SAVE', { type: 19, amount: 1500, date: '2024-02-03', description: 'Found' });
    const [sale, purchase, found] = ['txn-1', 'txn-2', 'cashAdjustment-1'];
    const cases: [CashInHandQuery, string[]][] = [
      [{ search: ' CASH  1500 ' }, [found]],
      [{ search: '01/02/2024' }, [sale]],
      [{ types: [2, 19] }, [found, purchase]],
      [{ kinds: ['cashAdjustment'], pageSize: 0 }, [found]],
      [{ sort: { field: 'date', dir: 'asc' } }, [sale, purchase, found]],
      [{ sort: { field: 'amount', dir: 'desc' } }, [found, sale, purchase]],
      [{ sort: { field: 'name', dir: 'desc' } }, [found, purchase, sale]],
      [{ sort: { field: 'type', dir: 'desc' } }, [sale, purchase, found]],
    ];
    for (const [query, expected] of cases) expect(await ids(query), JSON.stringify(query)).toEqual(expected);
  });

  it('gives the same pages whether it reads the newest rows or all of them', async () => {
    for (let at = 0; at < 60; at++) {
      const day = `2024-03-${10 + ((at * 7) % 13)}`;
      if (at % 5 === 0) await ask('CASH_ADJUSTMENT_SAVE', { type: 19, amount: 1, date: day });
      else addPaid(company(), 1 + (at % 4), 1, CASH, day, { txn_date_modified: `${day} 0${at % 2}:00:00` });
    }
    for (const pageSize of [1, 7, 48, 100]) {
      for (let page = 0; page <= 60 / pageSize + 1; page++) {
        const query = { page, pageSize };
        expect(await ask('CASH_IN_HAND_GET_TXNS', query)).toEqual(pageCashInHand(getCashInHandRows(company()), query));
      }
    }
    expect(await ask('CASH_IN_HAND_GET_TXNS', { page: 9, pageSize: 25 })).toMatchObject({ page: 2, total: 60 });
  });
});

describe('a cash adjustment', () => {
  const adjustment = { type: 19, amount: 50, date: '2024-03-05' } as const;
  const update = (adjId: number) =>
    ask('CASH_ADJUSTMENT_UPDATE', { adjId, adjType: 20, adjAmount: 8, adjDate: '2024-03-06 14:30' });

  it('is added, changed in both ways and deleted', async () => {
    const stored = { ...adjustment, id: 1, date: '2024-03-05 00:00:00', description: '' };
    expect(await ask('CASH_ADJUSTMENT_SAVE', adjustment)).toEqual({ success: true, id: 1, adjustment: stored });
    await ask('CASH_ADJUSTMENT_SAVE', { ...adjustment, id: 1, description: 'Tea' });
    expect(await update(1)).toBe(0);
    expect(await cashRows()).toMatchObject([{ amount: 8, out: true, date: '2024-03-06', description: 'Tea' }]);
    expect([await ask('CASH_ADJUSTMENT_DELETE', 1), await ask('CASH_ADJUSTMENT_DELETE', 1), await update(1)]).toEqual([
      0, 1, 1,
    ]);
  });

  it.each([
    [{ date: '2024-03-05 10:00' }, 'VALIDATION_ERROR', 'Date must be in YYYY-MM-DD format.'],
    [{ date: '2024-02-30' }, 'DB_ERROR', 'Invalid time value'],
    [{ id: 999 }, 'NOT_FOUND', 'Adjustment with ID 999 not found.'],
  ])('with %j is refused', async (fields, code, message) => {
    const answer = await ask('CASH_ADJUSTMENT_SAVE', { ...adjustment, ...fields });
    expect(answer).toEqual({ success: false, error: { code, message } });
  });

  it('is not reported as saved when the file did not keep it', async () => {
    company().run('CREATE TRIGGER lose AFTER INSERT ON kb_cash_adjustments BEGIN DELETE FROM kb_cash_adjustments; END');
    expect(await ask('CASH_ADJUSTMENT_SAVE', adjustment)).toEqual({
      success: false,
      error: { code: 'PERSISTENCE_ERROR', message: 'Adjustment was not found after save.' },
    });
  });

  it('cannot touch the opening cash', async () => {
    company().run('INSERT INTO kb_cash_adjustments (cash_adj_type, cash_adj_amount) VALUES (26, 70)');
    const message = 'The opening cash in hand is carried forward by Close Books and cannot be edited or deleted.';
    const saved = await ask('CASH_ADJUSTMENT_SAVE', { ...adjustment, id: 1 });
    expect(saved).toEqual({ success: false, error: { code: 'VALIDATION', message } });
    expect(await update(1)).toEqual({ ok: false, kind: 'VALIDATION', message });
    expect(await ask('CASH_ADJUSTMENT_DELETE', 1)).toEqual({ ok: false, kind: 'VALIDATION', message });
    expect(await ask('CASH_IN_HAND_GET')).toBe(70);
  });
});
