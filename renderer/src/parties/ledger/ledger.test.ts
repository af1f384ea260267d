import type { PartyTxnRow } from '@shared/ipc/operations/parties';
import { expect, test } from 'vitest';
import { newTransactionActions, settleRoute } from './party-actions';
import { filterPartyTxns, type PartyTxnFilter } from './txn-filter';
import { partyTxnStatus, partyTxnStatusValue } from './txn-status';
import { outstandingNetLabel, partyOutstanding, partyTxnTotals } from './txn-totals';

const TODAY = new Date(2024, 3, 1, 0, 30);
const row = (txnId: number, txnTypeId: number, rest: Partial<PartyTxnRow> = {}) =>
  ({
    txnId,
    txnTypeId,
    txnDate: '2024-03-05',
    txnRefNo: '',
    txnPaymentStatus: 1,
    billToBill: true,
    paymentTerms: true,
    ...rest,
  }) as PartyTxnRow;

test.each<[number, Partial<PartyTxnRow>, string, number | null]>([
  [1, { txnDueDate: '2024-03-29 00:00:00' }, 'Overdue 3 Days', -1],
  [1, { txnDueDate: '2024-04-01' }, 'Unpaid', 1],
  [1, { txnDueDate: '2024-03-29', billToBill: false }, '', -1],
  [1, { txnDueDate: '2024-03-29', paymentTerms: false }, 'Unpaid', 1],
  [2, { txnDueDate: '2024-03-29', txnPaymentStatus: 3 }, 'Paid', 3],
  [3, { txnDueDate: '2024-03-29' }, 'Unused', 1],
  [32, { txnPaymentStatus: 3 }, 'Used', 3],
  [7, {}, '', 1],
  [1, { txnPaymentStatus: null }, '', null],
])('a row of type %i with %o reads "%s"', (type, fields, text, value) => {
  const shown = row(1, type, fields);
  expect([partyTxnStatus(shown, TODAY), partyTxnStatusValue(shown, TODAY)]).toEqual([text, value]);
});

const ROWS = [
  row(1, 1, { totalAmount: 1500, balanceAmount: 1000, txnCurrentBalance: 600, txnDueDate: '2024-03-20' }),
  row(2, 3, { totalAmount: 450, balanceAmount: 0, txnCurrentBalance: 50, txnDate: '2024-03-09' }),
  row(3, 2, { totalAmount: 200, balanceAmount: 200, txnCurrentBalance: 1e-9, txnPaymentStatus: 3 }),
  row(4, 27, { totalAmount: 1500, balanceAmount: 1500, txnCurrentBalance: 1500 }),
];

test.each<[Partial<PartyTxnFilter>, number[]]>([
  [{ search: ' 1500  SALE ' }, [1]],
  [{ fromDate: '2024-03-09', toDate: '2024-03-09' }, [2]],
  [{ types: [2, 27] }, [3, 4]],
  [{ statuses: [1] }, [2]],
  [{ statuses: [-1, 3] }, [1, 3]],
])('the filter %o leaves %j', (filter, ids) => {
  const shown = filterPartyTxns(ROWS, { search: '', types: [], statuses: [], ...filter }, false, TODAY);
  expect(shown.map(({ txnId }) => txnId)).toEqual(ids);
});

test('an estimate counts neither in the totals nor as open', () => {
  expect(partyTxnTotals(ROWS)).toEqual({ count: 3, totalAmount: 850, balance: 350 });
  expect(partyOutstanding(ROWS)).toMatchObject({
    rows: [{ group: 'receivable' }, { group: 'unusedReceived' }],
    net: 550,
  });
  expect([[], ROWS, [row(1, 1, { scoped: true })]].map(outstandingNetLabel)).toEqual([null, 'net', 'netVisible']);
});

test('the balance decides which payment is offered, and first', () => {
  expect([5, -5, 0.004].map((balance) => settleRoute(balance, 7)?.to)).toEqual([
    '/payments/receive/new?partyId=7',
    '/payments/make/new?partyId=7',
    undefined,
  ]);
  const rights = { sale: true, purchase: true, paymentIn: false, paymentOut: true };
  expect(newTransactionActions(-5, 7, rights).map(({ key }) => key)).toEqual(['purchase', 'make', 'sale']);
  expect(newTransactionActions(0, 7, rights).map(({ key }) => key)).toEqual(['sale', 'purchase', 'make']);
});
