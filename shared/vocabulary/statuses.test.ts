/*
 * Checks the words shown for a payment status and the status derived from amounts.
 */
import { expect, it } from 'vitest';
import { TxnPaymentStatusConstants } from './statuses';

it.each([
  [3, 1, 'Unused'],
  [1, 1, 'Unpaid'],
  [31, 3, 'Used'],
  [1, '3', 'Paid'],
  [1, 2, 'Partial'],
  [1, -1, 'Partial'],
  [1, undefined, 'Partial'],
])('words for type %s with payment status %s', (type, status, word) => {
  expect(TxnPaymentStatusConstants.getPaymentStatusForUI(type, status)).toBe(word);
});

// Differences below 0.000001 are ignored, and paid is tested first, so 0 open of 0 is 3, not 1.
it.each([
  [100, 100, 1],
  [100.0000005, 100, 1],
  [50, 100, 2],
  [150, 100, 2],
  [0.0000009, 100, 3],
  [-5, 100, 3],
  [0, 0, 3],
])('%s open of %s is payment status %s', (open, total, status) => {
  expect(TxnPaymentStatusConstants.getPaymentStatusBasedOnAmount(open, total)).toBe(status);
});
