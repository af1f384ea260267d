import { refuseClosedCheque, syncChequeRecord } from '@main/repositories/cheques/cheque-records';
import { getOpenChequeStatus } from '@main/repositories/cheques/cheque-register';
import { condenseCheques } from '@main/repositories/close-book/cheques';
import { closingAt } from '@main/repositories/close-book/closing';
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
import { CHEQUE_ALREADY_CLOSED, CHEQUE_BLOCK_MESSAGE, CHEQUE_INTO_CHEQUE_ACCOUNT } from '@shared/cheques/cheque-rules';
import type { ChequeStatusUpdate } from '@shared/ipc/operations/cheques';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { registerChequeIpcHandlers } from '.';

const DONE = ErrorCode.ERROR_CHEQUE_STATUS_UPDATE_SUCCESS;
const FAILED = ErrorCode.ERROR_CHEQUE_STATUS_UPDATE_FAILED;
const TOO_EARLY =
  'A cheque cannot be deposited or withdrawn before its transaction date (10/03/2024). Pick 10/03/2024 or a later date.';

beforeAll(registerChequeIpcHandlers);
const company = openCompanyForTests();
beforeEach(() => addShop(company()));

const byCheque = (type: number, day?: string, columns?: Record<string, unknown>) =>
  addPaid(company(), type, 100, CHEQUE, day, columns);
const close = (chequeId: number, fields: Partial<ChequeStatusUpdate> = {}) =>
  ask('CHEQUE_UPDATE_STATUS', {
    chequeId,
    chequeCurrentStatus: 1,
    transferredToAccount: BANK,
    transferDate: '2024-03-10',
    ...fields,
  });
const chequeIds = () =>
  company()
    .all<{ id: number }>('SELECT cheque_id AS id FROM kb_cheque_status')
    .map(({ id }) => id);

it('a cheque follows its transaction while it is open, and holds it once it is closed', async () => {
  const txnId = byCheque(1);
  const savedAs = (accountId: number, amount: number) => {
    company().run('UPDATE kb_transactions SET txn_payment_type_id = ?, txn_cash_amount = ?', accountId, amount);
    syncChequeRecord(company(), txnId);
    return chequeIds();
  };
  expect([savedAs(CHEQUE, 5), savedAs(CASH, 5), savedAs(CHEQUE, 5), savedAs(CHEQUE, 0), savedAs(CHEQUE, 5)]).toEqual([
    [1],
    [],
    [2],
    [],
    [3],
  ]);
  refuseClosedCheque(company(), txnId, 'edit');
  await close(3);
  expect(() => refuseClosedCheque(company(), txnId, 'edit')).toThrow(ErrorCode.ERROR_TRANSACTION_CANT_EDIT_CLOSE_CHQUE);
  expect(savedAs(CASH, 5)).toEqual([3]);
});

it('of two closes at once the first holds, until the cheque is opened again', async () => {
  byCheque(1);
  const first = close(1, { transferDate: '2024-05-10T15:30', chequeCloseDescription: 'Slip 4' });
  expect(await Promise.all([first, close(1, { transferredToAccount: OTHER_BANK })])).toEqual([
    DONE,
    CHEQUE_ALREADY_CLOSED,
  ]);
  expect(await ask('CHEQUE_GET_LIST')).toMatchObject([
    { status: 1, accountId: BANK, accountName: 'City Bank', transferDate: '2024-05-10 00:00:00', closeDesc: 'Slip 4' },
  ]);
  expect(await close(1, { chequeCurrentStatus: 0 })).toBe(DONE);
  expect(await ask('CHEQUE_GET_LIST')).toMatchObject([
    { status: 0, accountId: null, accountName: null, closeDesc: '' },
  ]);
});

it.each<[type: number, Partial<ChequeStatusUpdate>, string]>([
  [1, { chequeId: 99 }, FAILED],
  [1, { chequeId: 99, chequeCurrentStatus: 0 }, FAILED],
  [1, { transferredToAccount: 0 }, ErrorCode.ERROR_CHEQUE_CLOSE_ACCOUNT_EMPTY],
  [1, { transferredToAccount: CHEQUE }, CHEQUE_INTO_CHEQUE_ACCOUNT],
  [1, { transferredToAccount: 99 }, FAILED],
  [1, { transferDate: '2024-04-31' }, FAILED],
  [1, { transferDate: '2024-03-09' }, TOO_EARLY],
  [24, {}, CHEQUE_BLOCK_MESSAGE.saleOrder],
  [28, {}, CHEQUE_BLOCK_MESSAGE.purchaseOrder],
])('a cheque of type %i stays open with %j', async (type, fields, answer) => {
  byCheque(type);
  expect(await close(1, fields)).toBe(answer);
  expect(await ask('CHEQUE_GET_LIST')).toMatchObject([{ status: 0 }]);
});

it('a cheque that outlived a close of the books keeps the day of its transaction', async () => {
  const chequeId = condenseCheque(company(), byCheque(1));
  expect([await close(chequeId, { transferDate: '2024-03-09' }), await close(chequeId)]).toEqual([TOO_EARLY, DONE]);
});

it('the register names its cheques, the newest first', async () => {
  byCheque(7, '2024-03-09', { txn_category_id: RENT, txn_payment_reference: '0042', txn_time: 60 });
  byCheque(7, '2024-03-08', { txn_category_id: RENT, txn_name_id: null });
  byCheque(29, '2024-03-07', { txn_name_id: COMMISSION });
  byCheque(28, '2024-03-06');
  condenseCheque(company(), byCheque(7, '2024-03-05', { txn_category_id: RENT }));
  byCheque(24, '2024-03-04', { txn_status: 4 });
  condenseCheque(company(), byCheque(27));
  company().run('UPDATE kb_cheque_status SET cheque_current_status = NULL WHERE cheque_id = 1');
  expect(await ask('CHEQUE_GET_LIST')).toMatchObject([
    { name: 'Ali (Rent)', dialogName: 'Ali', refNumber: '0042', txnTime: 60, amount: 100, status: 0, block: null },
    { name: 'Rent', dialogName: 'Rent', txnId: 2, closedTxnRefId: null },
    { name: 'Commission', direction: 'deposit' },
    { name: 'Ali', direction: 'withdraw', block: 'purchaseOrder' },
    { name: 'Ali', txnId: null, txnTime: null, closedTxnRefId: 1 },
  ]);
});

it('a cheque counts as open from its day until the day before it is closed', async () => {
  await close(chequeOf(company(), byCheque(1)), { transferDate: '2024-03-12' });
  condenseCheque(company(), byCheque(2));
  for (const type of [24, 27, 30]) byCheque(type, '2024-03-11');
  const openAt = (day?: string) => getOpenChequeStatus(company(), day).flat();
  expect(openAt('2024-03-09')).toEqual([0, 0, 0, 0]);
  expect(openAt('2024-03-11')).toEqual([2, 200, 1, 100]);
  expect([openAt('2024-03-12'), openAt()]).toEqual(Array(2).fill([1, 100, 1, 100]));
});

it('a close of the books deletes the cheques that are done with, and what was kept for them alone', async () => {
  const db = company();
  await close(chequeOf(db, byCheque(1)));
  await close(condenseCheque(db, byCheque(1)));
  for (const type of [24, 27, 30]) byCheque(type, '2024-03-10', { txn_status: 4 });
  const closedLater = condenseCheque(db, byCheque(1));
  await close(closedLater, { transferDate: '2024-03-11' });
  const open = [24, 27].map((type) => chequeOf(db, byCheque(type)));
  const later = chequeOf(db, byCheque(1, '2024-03-11'));
  await close(later, { transferDate: '2024-03-11' });
  db.db.exec(`INSERT INTO kb_closed_link_txn_table (closed_link_txn_id) VALUES (9);
    INSERT INTO kb_txn_links (txn_links_closed_txn_ref_id) VALUES (9), (NULL)`);

  condenseCheques(db, closingAt('2024-03-10'));
  expect(chequeIds().sort()).toEqual([closedLater, ...open, later].sort());
  expect(db.all('SELECT closed_link_txn_id AS id FROM kb_closed_link_txn_table')).toEqual([{ id: 2 }, { id: 9 }]);
});
