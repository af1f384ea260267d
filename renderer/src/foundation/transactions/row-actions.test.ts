import { expect, test } from 'vitest';
import { type ActionRow, type PartyTxnActionContext, partyTxnActions } from './row-actions';
import { partyTxnDateText } from './row-texts';

const CONTEXT: PartyTxnActionContext = {
  billToBill: true,
  saleReturnOn: true,
  purchaseReturnOn: true,
  paymentOutViewable: true,
  salesman: false,
  canCall: () => true,
  canAdd: () => true,
  canModify: () => true,
  canDelete: () => true,
};
const actionsOf = (txnTypeId: number, row: Partial<ActionRow> = {}, context: Partial<PartyTxnActionContext> = {}) =>
  partyTxnActions({ txnId: 7, txnTypeId, ...row }, { ...CONTEXT, ...context });

test.each<[number, Partial<ActionRow>, Partial<PartyTxnActionContext>, string]>([
  [1, {}, {}, 'open delete duplicate preview print convert payment'],
  [1, { txnPaymentStatus: 3 }, { salesman: true, saleReturnOn: false }, 'open duplicate preview print history'],
  [1, {}, { partyDetail: true }, 'open delete duplicate openPdf preview print previewChallan convert payment'],
  [
    2,
    {},
    { paymentOutViewable: false, canCall: () => false, canAdd: (type) => type !== 2 },
    'open preview print convert',
  ],
  [1, {}, { canAdd: () => false }, 'open delete preview print'],
  [21, { txnPaymentStatus: 2 }, { billToBill: false }, 'open delete preview print'],
  [21, {}, { canDelete: () => false }, 'open preview print'],
  [21, { txnPaymentStatus: 2 }, { partyDetail: true }, 'open delete duplicate openPdf preview print payment history'],
  [27, {}, { saleReturnOn: false }, 'open delete preview print convert'],
  [5, {}, {}, 'editParty'],
  [50, {}, {}, 'open'],
  [8, {}, { partyDetail: true }, ''],
])('type %i with %o and %o offers: %s', (type, row, context, keys) => {
  expect(
    actionsOf(type, row, context)
      .map(({ key }) => key)
      .join(' '),
  ).toBe(keys);
});

test('an action carries what it acts on', () => {
  const partyDetail = { partyDetail: true };
  expect(actionsOf(51, { p2pTxnId: 3 })[1]).toMatchObject({ channel: 'PARTY_TO_PARTY_DELETE', id: 3 });
  expect(actionsOf(2).at(-1)).toMatchObject({ to: '/payments/make/new?billId=7' });
  expect(actionsOf(24, {}, partyDetail)[2]).toMatchObject({ to: '/orders/new?type=sale&duplicateOf=7' });
  const opening = (txnCurrentBalance: number) => actionsOf(5, { balanceAmount: 1000, txnCurrentBalance }, partyDetail);
  expect([opening(600)[1], opening(999.996)[1]]).toMatchObject([{ linked: true }, { linked: false }]);
});

test.each([
  [1, 34_200, true, '05/03/2024, 09:30 AM'],
  [1, 34_200, false, '05/03/2024'],
  [1, null, true, '05/03/2024'],
  [50, 34_200, true, '05/03/2024'],
])('type %i at %s with times %s is dated %s', (txnTypeId, txnTime, timeOn, text) => {
  expect(partyTxnDateText({ txnDate: '2024-03-05', txnTime, txnTypeId }, timeOn)).toBe(text);
});
