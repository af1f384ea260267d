import type { BankLedgerRow, CashInHandRow } from '@shared/ipc/operations/cash-bank';
import { expect, test } from 'vitest';
import { cashRowActions, type LedgerRowAction, ledgerOpenAction, ledgerRowActions } from './ledger-actions';

/** What the owner, a salesman with every right and a user who may only look are offered. */
function offers(actionsOf: (user: ReturnType<typeof userOf>) => LedgerRowAction[]) {
  const users = [userOf(true, false), userOf(true, true), userOf(false, false)];
  return users.map((user) =>
    actionsOf(user)
      .map(({ key }) => key)
      .join(' '),
  );
}

function userOf(mayChange: boolean, salesman: boolean) {
  const rights = { view: true, add: mayChange, modify: mayChange, delete: mayChange };
  const may = () => mayChange;
  const txn = {
    billToBill: true,
    saleReturnOn: true,
    purchaseReturnOn: true,
    paymentOutViewable: true,
    salesman,
    canCall: may,
    canAdd: may,
    canModify: may,
    canDelete: may,
  };
  return { accountId: 3, bank: rights, cash: rights, loan: rights, may, salesman, txn };
}

test.each<[Partial<BankLedgerRow>, ...string[]]>([
  [{ kind: 'txn', type: 1, txnId: 9 }, 'edit view delete', 'edit view', 'view'],
  [{ kind: 'txn', type: 50, txnId: 9 }, 'view', 'view', 'view'],
  [{ kind: 'adjustment', type: 25, adjustmentId: 9 }, 'edit delete', 'edit', ''],
  [{ kind: 'cheque', type: 22, txnId: 9 }, 'view', 'view', 'view'],
  [{ kind: 'cheque', type: 22 }, '', '', ''],
  [{ kind: 'loan', type: 43, loanAccountId: 9 }, 'openLoan', 'openLoan', 'openLoan'],
  [{ kind: 'opening' }, 'editAccount', 'editAccount', ''],
])("a bank's row %o", (row, ...expected) => {
  expect(offers((user) => ledgerRowActions(row as BankLedgerRow, user))).toEqual(expected);
});

test.each<[Partial<CashInHandRow>, ...string[]]>([
  [{ kind: 'txn', type: 1, txnId: 9 }, 'edit duplicate view print delete', 'edit duplicate view print', 'view print'],
  [{ kind: 'txn', type: 7, txnId: 9 }, 'edit view print delete', 'edit view print', 'view print'],
  [{ kind: 'txn', type: 5, txnId: 9 }, '', '', ''],
  [{ kind: 'cashAdjustment', type: 20, adjustmentId: 9 }, 'edit delete', 'edit', ''],
  [
    { kind: 'bankAdjustment', type: 14, adjustmentId: 9, bankId: 3 },
    'edit openBank delete',
    'edit openBank',
    'openBank',
  ],
])('a row of cash %o', (row, ...expected) => {
  expect(offers((user) => cashRowActions(row as CashInHandRow, user))).toEqual(expected);
});

test('a leg of a party transfer is deleted by the id of the transfer, and the opening cash opens nothing', () => {
  const actionsOf = (row: Partial<CashInHandRow>) => cashRowActions(row as CashInHandRow, userOf(true, false));
  expect(actionsOf({ kind: 'txn', type: 51, txnId: 9, p2pTxnId: 2 }).at(-1)).toMatchObject({
    channel: 'PARTY_TO_PARTY_DELETE',
    id: 2,
  });
  const opening = actionsOf({ kind: 'cashAdjustment', type: 26, adjustmentId: 9 });
  expect(opening).toMatchObject([{ kind: 'locked' }]);
  expect(ledgerOpenAction(opening)).toBeUndefined();
});
