import { ledgerNetEffect, ledgerSign } from '@shared/parties/ledger';
import { expect, it } from 'vitest';
import {
  canRemindParty,
  drCr,
  isOpenPartyBalance,
  partyBalanceBucket,
  partyBalanceView,
  unsignedAmount,
} from './balance';

it.each([
  [1234.5, 1234.5, 'toReceive', 'receive', true],
  [-1234.5, -1234.5, 'toPay', 'pay', true],
  [0.004, 0, 'settled', 'settled', false],
  [0.005, 0.01, 'toReceive', 'receive', true],
  // Halves round up, so half a cent to pay shows as zero but still counts as open.
  [-0.005, 0, 'settled', 'settled', true],
  [null, 0, 'settled', 'settled', false],
  ['abc', 0, 'settled', 'settled', false],
])('a balance of %s reads as %s', (balance, amount, labelKey, bucket, isOpen) => {
  expect(partyBalanceView(balance)).toMatchObject({ amount, unsigned: Math.abs(amount), labelKey });
  expect(partyBalanceBucket(balance)).toBe(bucket);
  expect(isOpenPartyBalance(balance)).toBe(isOpen);
  expect(canRemindParty(balance, true)).toBe(bucket === 'receive');
});

it('writes balances without their sign', () => {
  expect([unsignedAmount(-1234.5), unsignedAmount(1234.5)]).toEqual(['1,234.50', '1,234.50']);
  expect(['-12.5', 0, '', 'n/a'].map(drCr)).toEqual(['Rs. 12.50 (Cr)', 'Rs. 0.00 (Dr)', '', 'n/a']);
});

it.each([
  ['sale', 1, 1, 400],
  ['purchase return', 23, 1, 400],
  ['payment in', 3, -1, -1000],
  ['sale return', 21, -1, -400],
  ['opening balance to receive', 5, 1, 1000],
  ['estimate', 27, 0, 0],
])('a %s of 1000 with 400 unpaid', (_name, type, sign, effect) => {
  expect([ledgerSign(String(type)), ledgerNetEffect(type, 1000, 400)]).toEqual([sign, effect]);
});
