/** A column as a number. Old files hold NULL and the empty text where one belongs. */
export const orZero = (column: string): string => `ifnull(${column} + 0, 0)`;

/** The day of a stored date, or the empty text. */
export const dayColumn = (column: string): string => `ifnull(substr(${column}, 1, 10), '')`;
