/*
 * Tests the form values of a transfer on one stored row: what its links lock, which amounts are
 * refused, and what an edit sends.
 */
import type { P2PTransferRow } from '@shared/ipc/operations/party-transfers';
import { expect, test } from 'vitest';
import {
  p2pTransferFormError,
  partyTransferPayload,
  partyTransferValues,
  transferLocks,
} from './party-transfer-values';

/**
 * Only the received side is linked, with 300 of the 450, so the two sides lock differently. The
 * date has a time, which the payload leaves off.
 */
const ROW = {
  fromNameId: 6,
  fromNameText: 'Ali',
  toNameId: 7,
  toNameText: 'Bano',
  amount: 450,
  date: '2024-03-05 00:00:00',
  firmId: 2,
  receivedLinked: 300,
  paidLinked: 0,
} as P2PTransferRow;

test('what is linked holds its party and the least amount', () => {
  const locks = transferLocks(ROW);
  expect(locks).toMatchObject({ from: true, to: false, any: true });
  const errorAt = (amount: string) => p2pTransferFormError({ ...partyTransferValues(ROW), amount }, locks.leastAmount);
  // The linked amount itself passes and one cent less does not. Empty text fails earlier, as it is
  // no amount above zero.
  expect(['300', '299.99', ''].map(errorAt)).toEqual([
    null,
    'Amount cannot be less than linked amount',
    'Please enter a valid amount',
  ]);
});

test('an edit keeps its day and firm, and names the picture only when that was changed', () => {
  const values = partyTransferValues(ROW);
  const kept = { p2pTxnId: 1, fromNameId: 6, toNameId: 7, amount: 450, date: '2024-03-05', description: '', firmId: 2 };
  // toStrictEqual also tells a missing key from an undefined one, so this proves that image is
  // left out. The default firm 1 does not replace the stored 2.
  expect(partyTransferPayload(values, 1, 1)).toStrictEqual(kept);
  expect(partyTransferPayload({ ...values, image: null }, 1, 1)).toStrictEqual({ ...kept, image: null });
});
