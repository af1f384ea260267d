/** By character code, whatever the language. */
export const compareTexts = (one: string, other: string): number => Number(one > other) - Number(one < other);

/** Of names, whatever their case, as the core's SQL orders them by `name_key`. */
export const compareNames = (one: string, other: string): number =>
  compareTexts(one.toLowerCase(), other.toLowerCase());

type RefNumber = string | null | undefined;

const byNumberInText = new Intl.Collator(undefined, { numeric: true }).compare;
const numberIn = (text: RefNumber) => (text?.trim() ? Number(text) : Number.NaN);

/** Of document numbers: 2 before 10, and "INV-2" before "INV-10"; bare numbers come first. */
export function compareRefNumbers(first: RefNumber, second: RefNumber): number {
  const [one, other] = [numberIn(first), numberIn(second)];
  if (Number.isFinite(one)) return Number.isFinite(other) ? one - other : -1;
  return Number.isFinite(other) ? 1 : byNumberInText(first ?? '', second ?? '');
}
