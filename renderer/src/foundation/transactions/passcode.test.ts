import { expect, test } from 'vitest';
import { fourChars, isCompletePasscode, runWithTxnPasscode } from './passcode';

const refusal = (code: string) => ({ ok: false, kind: 'PASSCODE_REQUIRED', code, message: 'Said in words.' });
const CONFLICT = { ok: false, kind: 'CONFLICT' };

test.each([
  { name: 'no passcode is set', replies: [true], typed: [], errors: [], result: true },
  { name: 'the user gives up', replies: [refusal('LOCKED')], typed: [null], errors: [null], result: null },
  {
    name: 'two are wrong, and then the request itself is refused',
    replies: [refusal('NEEDED'), refusal('MISMATCH'), refusal(''), CONFLICT],
    typed: ['1111', '2222', '3333'],
    errors: [null, 'MISMATCH', 'Said in words.'],
    result: CONFLICT,
  },
])('a protected request when $name', async ({ replies, typed, errors, result }) => {
  const sent: unknown[] = [];
  const shown: unknown[] = [];
  const reply = await runWithTxnPasscode(
    async (passcode) => replies[sent.push(passcode) - 1],
    async (error) => typed[shown.push(error) - 1]!,
  );
  expect({ reply, sent, shown }).toEqual({ reply: result, sent: [undefined, ...typed.filter(Boolean)], shown: errors });
});

test('a passcode is counted in characters, whatever their width', () => {
  expect(['123', '1234', '12345', '😀😀😀😀'].map(isCompletePasscode)).toEqual([false, true, false, true]);
  expect(fourChars('1😀3456')).toBe('1😀34');
});
