import { inWesternScript } from '../format/typed-figure';

/** Anything shorter is not accepted as a phone number. */
export const SHORTEST_PHONE = 5;
const PHONE_INPUT = /^\+?[\d.,() -]{0,30}$/;

/** Whether a phone field may hold the text while it is typed. */
export const acceptPhoneInput = (text: string): boolean => PHONE_INPUT.test(text);

/**
 * A phone number as a keyboard writes it. Chats and address books copy theirs with signs that nobody sees, and with
 * blanks and hyphens that break no line.
 */
export const typedPhone = (text: string): string =>
  inWesternScript(text)
    .replace(/\s/g, ' ')
    .replace(/\p{Pd}/gu, '-');

/** What people write between the digits of a phone number. */
export const PHONE_SIGNS = [' ', '\u00a0', '-', '(', ')', '.', ',', '+'];

/** A phone number without those signs, and those that a chat copies with it. The stroke between two numbers stays. */
export const closedUpPhone = (phone: string): string =>
  [...typedPhone(phone).trim()].filter((sign) => !PHONE_SIGNS.includes(sign)).join('');

/**
 * What a phone number has to hold to be found. The zero that somebody types before it was lost in a workbook, or has
 * given way to the country's code.
 */
export const soughtInPhone = (search: string): string => closedUpPhone(search).replace(/^0(?=\d{4,}$)/, '');

/** Whether the search is the stored number with the code of its country before it, as chats show it. */
function isWithCountry(stored: string, search: string): boolean {
  const local = stored.replace(/^0/, '');
  const [, digits = ''] = /^(?:\+|00)(\d+)$/.exec(inWesternScript(search).replace(/[^\d+]/g, '')) ?? [];
  return local.length >= 7 && digits.endsWith(local) && digits.length - local.length <= 3;
}

/** Whether the search is a part of the phone number, whatever signs are written in either. */
export function isInPhone(phone: string | null | undefined, search: string): boolean {
  const digits = soughtInPhone(search);
  if (!/^\d+$/.test(digits)) return false;
  const stored = closedUpPhone(phone ?? '');
  return stored.includes(digits) || isWithCountry(stored, search);
}

/** One "@", and a dot somewhere after it. */
const EMAIL = /^[^@]+@[^@]+\.[^@]+$/;

export const isEmail = (text: string): boolean => EMAIL.test(text);
