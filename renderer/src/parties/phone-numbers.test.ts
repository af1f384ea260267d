import { whatsAppRecipient } from '@renderer/messaging/share-on-whatsapp';
import { texts } from '@renderer/texts/texts';
import { acceptPhoneInput } from '@shared/parties/contact-texts';
import { expect, it } from 'vitest';
import { toPartyOption } from './party-options';
import {
  duplicatePhoneParties,
  duplicatePhoneText,
  partiesWithPhone,
  phoneCheckNeeded,
  phoneKey,
} from './phone-numbers';

const SAME = ['+92 300-1234567', '0092 300 1234567', '923001234567', '3001234567', '(0300) 123 4567'];

it('knows a mobile number however it is written', () => {
  expect(new Set(SAME.map(phoneKey))).toEqual(new Set(['03001234567']));
  expect([phoneKey('123456'), phoneKey('123 4567'), phoneKey(null)]).toEqual(['', '1234567', '']);
  const options = SAME.map((phone, place) => toPartyOption({ id: place + 1, phone }));
  expect(partiesWithPhone(options, '03001234567', 2).map(({ id }) => id)).toEqual([1, 3, 4, 5]);
  expect(phoneCheckNeeded('edit', SAME[0]!, SAME[4]!)).toBe(false);
  expect(phoneCheckNeeded('create', SAME[0]!, SAME[4]!)).toBe(true);
});

it('takes what belongs to a phone number, key by key', () => {
  expect(['', '+', '+92 (300) 123-45.67', '1'.repeat(30)].every(acceptPhoneInput)).toBe(true);
  expect(['a', '03+', '1'.repeat(31)].some(acceptPhoneInput)).toBe(false);
});

it.each([
  [['A'], 'A already has this phone number.'],
  [['A', ' ', 'B'], 'A and B already have this phone number.'],
  [['A', 'B', 'C', 'D'], 'A, B, C, and 1 more already have this phone number.'],
])('of %j says "%s"', (names, text) => {
  expect(duplicatePhoneText(texts.getFixedT('en', 'parties'), duplicatePhoneParties(names)!)).toBe(text);
});

it.each([
  ['PK', '0300-1234567', '+923001234567'],
  ['PK', '0092 300 1234567', '+923001234567'],
  ['PK', '+44 20 7946 0958', '+44 20 7946 0958'],
  ['PK', '042 35761234', '042 35761234'],
  ['IN', '098765 43210', '919876543210'],
  ['IN', '+91 98765 43210', '919876543210'],
  // The last ten digits of a foreign number could be anybody's local number.
  ['IN', '+92 300 1234567', '+92 300 1234567'],
  ['IN', '00971501234567', '+971501234567'],
  ['IN', '0091 98765 43210', '919876543210'],
  ['IN', '', ''],
  ['AE', ' 050 1234567', '050 1234567'],
])('in %s a message to %s goes to %s', (country, phone, recipient) => {
  expect(whatsAppRecipient(phone, country)).toBe(recipient);
});
