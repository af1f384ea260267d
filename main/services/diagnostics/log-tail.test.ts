/*
 * Checks the masking of log texts case by case, then the reading of a log that is missing or
 * larger than the limit.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { ownDataFolder } from '@main/testing/fake-desktop';
import { expect, test } from 'vitest';
import { LOG_TAIL_BYTES, readLogTail, redactLogText } from './log-tail';

const log = join(ownDataFolder(), 'some.log');

test.each([
  ['to a.b+c@mail.example.com, now', 'to [email], now'],
  ['123456 1234567 x1234567 +923001234567', '123456 [number] x1234567 +[number]'],
  ['{"userPasscode":"12 34","n":1}', '{"userPasscode":[hidden],"n":1}'],
  ['{"password":"a\\"b"}', '{"password":[hidden]}'],
  ["TOKEN = 'a b'; secret:\n  a@b.cd; passcode=12345678}", 'TOKEN = [hidden]; secret:\n  [hidden]; passcode=[hidden]}'],
])('%j is sent as %j', (text, masked) => {
  expect(redactLogText(text)).toBe(masked);
});

test('only the end of a long log is read, and one endless word does not hold it up', async () => {
  expect(await readLogTail(log)).toBe('(no log file)');
  // The file holds LOG_TAIL_BYTES + 1 bytes, so exactly the leading "a" must be cut off.
  const tail = `b${'c'.repeat(LOG_TAIL_BYTES - 1)}`;
  writeFileSync(log, `a${tail}`);
  // Comparing first keeps a failure from printing two texts of a megabyte each.
  expect((await readLogTail(log)) === tail).toBe(true);
});
