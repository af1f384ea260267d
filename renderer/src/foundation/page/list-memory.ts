/** The query each list was last seen with, so that the way back to it leads to the same view; the latest list stands last. */
const lastQueries = new Map<string, string>();

export function rememberListUrl(path: string, query: string): void {
  lastQueries.delete(path);
  lastQueries.set(path, query === '' || query.startsWith('?') ? query : `?${query}`);
}

/** The list as it was last seen, unless that was another of its views than the given address asks for. */
export function listReturnHref(list: string): string {
  const [path = '', view] = list.split('?');
  const last = new URLSearchParams(lastQueries.get(path));
  const isSameView = [...new URLSearchParams(view)].every(([name, value]) => last.get(name) === value);
  return isSameView ? path + (lastQueries.get(path) ?? '') : list;
}

/** Given to a navigation that leads back to a page: a list there stands as it was left, and not at its top. */
export const WAY_BACK = { state: { isWayBack: true } };

/** The list as it was last seen if the user came from there, and as it opens by itself if he came from another list. */
export const listLeftHref = (list: string): string =>
  [...lastQueries.keys()].at(-1) === list.split('?')[0] ? listReturnHref(list) : list;
