/** Anything shorter is not accepted as a phone number. */
export const SHORTEST_PHONE = 5;
const PHONE_INPUT = /^\+?[\d.,() -]{0,30}$/;

/** Whether a phone field may hold the text while it is typed. */
export const acceptPhoneInput = (text: string): boolean => PHONE_INPUT.test(text);

/** One "@", and a dot somewhere after it. */
const EMAIL = /^[^@]+@[^@]+\.[^@]+$/;

export const isEmail = (text: string): boolean => EMAIL.test(text);
