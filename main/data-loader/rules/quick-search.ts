export const quickSearchWords = (text: string): string[] => text.toUpperCase().split(/\s+/).filter(Boolean);

/** Whether every word stands in one of the fields, in any order and case. */
export function matchesQuickSearch(words: readonly string[], fields: readonly (string | number)[]): boolean {
  const text = fields.join('\n').toUpperCase();
  return words.every((word) => text.includes(word));
}
