/** The query each list was last seen with, so that the way back to it leads to the same view. */
const lastQueries = new Map<string, string>();

export function rememberListUrl(path: string, query: string): void {
  lastQueries.set(path, query === '' || query.startsWith('?') ? query : `?${query}`);
}

export function listReturnHref(path: string): string {
  return path + (lastQueries.get(path) ?? '');
}
