/** Two parties may not have names of the same key. An empty key is no name. */
export const partyNameKey = (name: unknown): string =>
  String(name ?? '')
    .trim()
    .toLowerCase();
