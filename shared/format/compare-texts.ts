/** By character code, whatever the language. */
export const compareTexts = (one: string, other: string): number => Number(one > other) - Number(one < other);
