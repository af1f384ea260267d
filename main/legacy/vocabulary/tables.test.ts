import * as messages from '@shared/vocabulary/status-messages';
import * as strings from '@shared/vocabulary/ui-strings';
import { expect, it } from 'vitest';
import { ChequeStatus } from './codes';
import { ErrorCode } from './status-messages';
import { StringConstants } from './ui-strings';

it("keeps today's texts as they are", () => {
  expect(ErrorCode).toMatchObject(messages.ErrorCode);
  expect(StringConstants).toMatchObject(strings.StringConstants);
});

it('never words a failure like a success', () => {
  const messages = Object.entries(ErrorCode);
  const successes = new Set(messages.filter(([key]) => /SUCCESS/.test(key)).map(([, message]) => message as string));
  expect(messages.filter(([key, message]) => /FAIL|_ERROR$/.test(key) && successes.has(message))).toEqual([]);
});

it('takes every cheque but an open one for closed', () => {
  expect([0, '0', 1, 2].map(ChequeStatus.getChequeStatusByValue)).toEqual([0, 0, 1, 1]);
});

it.each([
  ['phoneRegex', ['', '+', `+${'1'.repeat(30)}`, '(0300) 12-34'], ['1'.repeat(31), '++1', '12a']],
  ['emailRegex', ['a.b@mail.example.com'], ['a@b', 'a+b@c.com', 'a b@c.com']],
] as const)('%s', (name, accepted, refused) => {
  for (const text of accepted) expect(text).toMatch(StringConstants[name]);
  for (const text of refused) expect(text).not.toMatch(StringConstants[name]);
});
