/** A field that was left empty. */
export const blank = (value: unknown): value is undefined | null | '' =>
  value === undefined || value === null || value === '';

/** A number or its text as a number. Null and the empty text are 0; what is absent or no number takes the default. */
export function toNum(value: unknown, byDefault = 0): number {
  const number = Number(value);
  return Number.isFinite(number) ? number : byDefault;
}

const GROUPED = /^[+-]?\d{1,3}(,\d{2,3})*,\d{3}(\.\d*)?$/;

/** A number's text as it is typed: without the blanks around it and the commas that it was copied with. */
export function ungrouped(text: string): string {
  const number = text.trim();
  return GROUPED.test(number) ? number.replaceAll(',', '') : number;
}

/** A figure that is missing, or no number, counts as 0. */
export const sumOf = <Row>(rows: readonly Row[], figureOf: (row: Row) => number | null | undefined): number =>
  rows.reduce((sum, row) => sum + toNum(figureOf(row)), 0);
