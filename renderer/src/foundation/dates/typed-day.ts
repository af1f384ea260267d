/** A day and a month that begin with a higher digit have one digit only. */
const HIGHEST_TENS = [3, 1];
const YEAR = 2;
const YEAR_DIGITS = 4;

/**
 * The day, month and year that are typed so far, from the one that the typing began with. The last is still being
 * typed. Nothing is corrected: "12/25/2026" has the month 25.
 */
export function typedParts(typed: string, first = 0): string[] {
  const ended = typed.split(/\D/);
  const open = ended.pop()!;
  const cut = (oneDigitIsEnough: boolean) => {
    const parts = [...ended];
    let rest = open;
    for (let place = first + parts.length; place < YEAR; place++) {
      const digits = oneDigitIsEnough && Number(rest[0]) > HIGHEST_TENS[place]! ? 1 : 2;
      if (rest.length < digits) break;
      parts.push(rest.slice(0, digits));
      rest = rest.slice(digits);
    }
    parts.push(rest);
    return [...parts.slice(0, YEAR - first), parts.slice(YEAR - first).join('')].slice(0, parts.length);
  };
  // Who separates the parts says himself where each one ends.
  const parts = cut(ended.length === 0);
  return parts.at(-1)!.length > YEAR_DIGITS ? cut(false) : parts;
}

/** The full year that is meant by the digits of one; "24" is 2024. */
export const fullYear = (digits: string): string | undefined =>
  digits.length === 2 ? `20${digits}` : digits.length === YEAR_DIGITS ? digits : undefined;
