/** By character code, whatever the language. */
export const compareTexts = (one: string, other: string): number => Number(one > other) - Number(one < other);

/** Of names, whatever their case, as the core's SQL orders them by `name_key`. */
export const compareNames = (one: string, other: string): number =>
  compareTexts(one.toLowerCase(), other.toLowerCase());
