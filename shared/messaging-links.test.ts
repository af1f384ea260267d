import { expect, test } from 'vitest';
import { generateWhatsAppShareUrl, mailtoUri, shareMailtoUri, telUri } from './messaging-links';

test.each([
  [' +1 (202) 555-0143 ', 'tel:+12025550143'],
  ['0300.1234567', 'tel:03001234567'],
  ['123456', undefined],
  ['1234567890123456', undefined],
  ['0300 CALL 4567', undefined],
  ['+92+3001234567', undefined],
  [`1234567${' '.repeat(33)}8`, undefined],
  ['', undefined],
])('a phone number becomes a link or none: %j', (phone, link) => expect(telUri(phone)).toBe(link));

test.each([
  [' ali.khan+shop@example.com.pk ', 'mailto:ali.khan+shop@example.com.pk'],
  ['a#b@example.com', undefined],
  ['ali@example', undefined],
  ['ali@example.com?bcc=x@example.com', undefined],
  [`${'a'.repeat(250)}@example.com`, undefined],
])('an e-mail address becomes a link or none: %j', (email, link) => expect(mailtoUri(email)).toBe(link));

test('share links carry their text encoded and cut to length', () => {
  expect(generateWhatsAppShareUrl('+92 300 1234567', '')).toBe('https://wa.me/923001234567?text=');
  expect(generateWhatsAppShareUrl('', 'a & b\nc')).toBe('https://wa.me/?text=a%20%26%20b%0Ac');
  const link = new URL(shareMailtoUri('s'.repeat(300), `${'b'.repeat(1999)}😀`));
  expect(link.searchParams.get('subject')).toHaveLength(200);
  expect(link.searchParams.get('body')).toBe('b'.repeat(1999));
});
