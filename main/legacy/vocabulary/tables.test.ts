import { expect, it } from 'vitest';
import { ChequeStatus } from './codes';
import { ErrorCode } from './status-messages';
import { StringConstants } from './ui-strings';

it('holds every name of the long tables', () => {
  const keys = Object.keys(ErrorCode);
  expect(keys).toHaveLength(410);
  expect(keys.filter((key) => key.endsWith('_SUCCESS'))).toHaveLength(110);
  expect(keys.filter((key) => key.endsWith('_FAILED'))).toHaveLength(123);
  expect(Object.keys(StringConstants)).toHaveLength(135);
});

it('never words a failure like a success', () => {
  const messages = Object.entries(ErrorCode);
  const successes = new Set(messages.filter(([key]) => /SUCCESS/.test(key)).map(([, message]) => message as string));
  expect(messages.filter(([key, message]) => /FAIL|_ERROR$/.test(key) && successes.has(message))).toEqual([]);
});

it('takes every cheque but an open one for closed', () => {
  expect([0, '0', 1, 2].map(ChequeStatus.getChequeStatusByValue)).toEqual([0, 0, 1, 1]);
});
