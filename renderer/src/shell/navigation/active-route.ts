const NO_MATCH = -1;

/** How well an entry's route fits the window's address: the longer the better, or -1. */
function navMatchScore(route: string, path: string, query: string): number {
  const [base = '', wanted] = route.split('?');
  const current = path.length > 1 ? path.replace(/\/+$/, '') : path;
  const within = current === base || (base !== '/' && current.startsWith(`${base}/`));
  if (!within) return NO_MATCH;
  if (wanted === undefined) return base.length;

  const given = new URLSearchParams(query);
  // The orders are those of sales unless the address says otherwise.
  if (!given.get('type')) given.set('type', 'sale');
  const fits = [...new URLSearchParams(wanted)].every(([name, value]) => given.get(name) === value);
  return fits ? base.length + 1 : NO_MATCH;
}

/** The entry that the current address belongs to; of two that fit as well, the first. */
export function activeNavRoute(routes: readonly string[], path: string, query: string): string | undefined {
  let best: string | undefined;
  let bestScore = NO_MATCH;
  for (const route of routes) {
    const score = navMatchScore(route, path, query);
    if (score > bestScore) {
      best = route;
      bestScore = score;
    }
  }
  return best;
}
