import { typedFigure } from './typed-figure';

/** A field that was left empty. */
export const blank = (value: unknown): value is undefined | null | '' =>
  value === undefined || value === null || value === '';

/** A number or its text as a number. Null and the empty text are 0; what is absent or no number takes the default. */
export function toNum(value: unknown, byDefault = 0): number {
  const number = Number(value);
  return Number.isFinite(number) ? number : byDefault;
}

/** The bare digits of a text that names a number, and any other text as it is, without the blanks around it. */
export const ungrouped = (text: string): string => typedFigure(text) ?? text.trim();

/** A figure that is missing, or no number, counts as 0. */
export const sumOf = <Row>(rows: readonly Row[], figureOf: (row: Row) => number | null | undefined): number =>
  rows.reduce((sum, row) => sum + toNum(figureOf(row)), 0);
