import { expect, test } from 'vitest';
import { validateChannelArgs } from './payload-check';

test('no request carries more than ten arguments; absent ones at the end do not count', () => {
  expect(validateChannelArgs('no such operation', Array(11).fill(1))).toEqual({
    ok: false,
    issues: [{ path: '', message: 'too many arguments (max 10)' }],
  });
  expect(validateChannelArgs('no such operation', [...Array(10).fill(1), undefined])).toEqual({ ok: true });
});
