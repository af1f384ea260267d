/** Anything shorter is not accepted as a phone number. */
export const SHORTEST_PHONE = 5;
const PHONE_INPUT = /^\+?[\d.,() -]{0,30}$/;

/** Whether a phone field may hold the text while it is typed. */
export const acceptPhoneInput = (text: string): boolean => PHONE_INPUT.test(text);

/** What people write between the digits of a phone number. */
export const PHONE_SIGNS = [' ', '\u00a0', '-', '(', ')', '.', ',', '+'];

/** A phone number without those signs. The stroke between two numbers stays. */
export const closedUpPhone = (phone: string): string =>
  [...phone.trim()].filter((sign) => !PHONE_SIGNS.includes(sign)).join('');

/** Whether the search is a part of the phone number, whatever signs are written in either. */
export function isInPhone(phone: string | null | undefined, search: string): boolean {
  const digits = closedUpPhone(search);
  return /^\d+$/.test(digits) && closedUpPhone(phone ?? '').includes(digits);
}

/** One "@", and a dot somewhere after it. */
const EMAIL = /^[^@]+@[^@]+\.[^@]+$/;

export const isEmail = (text: string): boolean => EMAIL.test(text);
