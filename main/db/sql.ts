import { APOSTROPHES, withPlainApostrophes } from '@shared/format/as-seen';

/** A column as a number. Old files hold NULL and the empty text where one belongs. */
export const orZero = (column: string): string => `ifnull(${column} + 0, 0)`;

/** The day of a stored date, or the empty text. */
export const dayColumn = (column: string): string => `ifnull(substr(${column}, 1, 10), '')`;

/** The column as `withPlainApostrophes` makes the text that it is compared with. Without one there, none needs changing. */
export const plainApostrophes = (column: string, sought: string): string =>
  withPlainApostrophes(sought).includes("'")
    ? [...APOSTROPHES].reduce((text, sign) => `replace(${text}, '${sign}', '''')`, column)
    : column;
