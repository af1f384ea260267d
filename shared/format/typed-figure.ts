import { withoutInvisibleSigns } from './invisible-signs';
import { getCurrencySymbol } from './my-double';

const PLAIN = /^(?:\d+\.?\d*|\.\d+)$/;
/** Groups of three digits, or of two before the last three. None begins a number with 0. */
const GROUPED = /^[1-9](?:\d{0,2}(?:,\d{3})+|\d?(?:,\d{2})+,\d{3})(?:\.\d*)?$/;
const CURRENCY = /^(?:\p{Sc}|rs\.?)\s*/iu;
const DIGIT = /\p{Nd}/u;

/** Every script has its ten digits in a row. */
function inWestern(digit: string): string {
  const code = digit.codePointAt(0)!;
  let before = 0;
  while (DIGIT.test(String.fromCodePoint(code - before - 1))) before++;
  return String(before % 10);
}

/** A text with its figures as Western keyboards write them: 3.5 for ٣٫٥. */
export const inWesternScript = (text: string): string =>
  withoutInvisibleSigns(text)
    .replace(/[^\P{Nd}\d]/gu, inWestern)
    .replace('٫', '.')
    .replaceAll('٬', ',')
    .replace('−', '-');

function withoutCurrency(text: string): string {
  const own = getCurrencySymbol();
  const number = own && text.startsWith(own) ? text.slice(own.length).trimStart() : text.replace(CURRENCY, '');
  // "Rs. 500/-", as it stands on bills.
  return number === text ? text : number.replace(/\/-$/, '');
}

/**
 * The digits of a text that plainly names a number, as a person types or copies one: 1250.50 for "Rs. 1,250.50". None
 * for any other text.
 */
export function typedFigure(text: string): string | undefined {
  const typed = text.trim();
  if (PLAIN.test(typed)) return typed;
  const [, sign, size = ''] = /^([+-]?)\s*(.*)$/s.exec(inWesternScript(typed).trim()) ?? [];
  const [, innerSign, number = ''] = /^([+-]?)(.*)$/s.exec(withoutCurrency(size)) ?? [];
  if ((sign && innerSign) || !(PLAIN.test(number) || GROUPED.test(number))) return undefined;
  return (sign === '-' || innerSign === '-' ? '-' : '') + number.replaceAll(',', '');
}
