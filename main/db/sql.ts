/** A column as a number. Old files hold NULL and the empty text where one belongs. */
export const orZero = (column: string): string => `ifnull(${column} + 0, 0)`;
