/** What a piece came to. The same goods may stand on two lines of one bill, and only one of them with a discount. */
export interface Terms {
  price: number;
  discountPercent: number;
  taxId: number;
}

export const isAtSamePrice = (one: Terms, other: Terms): boolean => Math.abs(one.price - other.price) < 1e-4;

export const isOnSameTerms = (one: Terms, other: Terms): boolean =>
  isAtSamePrice(one, other) && one.discountPercent === other.discountPercent && one.taxId === other.taxId;

/**
 * Finds where goods that were returned had come from. An item may stand on several lines, at several prices, so each
 * return goes first to what is most like it: the tests come in that order. Answers how much of each line went back.
 */
export function matchReturned<Line extends { quantity: number }, Return extends { quantity: number }>(
  lines: readonly Line[],
  returns: readonly Return[],
  tests: readonly ((line: Line, goods: Return) => boolean)[],
): Map<Line, number> {
  const returned = new Map<Line, number>();
  const rests = new Map(returns.map((goods) => [goods, goods.quantity]));
  for (const isOwn of tests) {
    for (const [goods, rest] of rests) {
      let unmatched = rest;
      for (const line of lines) {
        if (unmatched <= 0) break;
        if (!isOwn(line, goods)) continue;
        const before = returned.get(line) ?? 0;
        const taken = Math.min(unmatched, Math.max(line.quantity - before, 0));
        returned.set(line, before + taken);
        unmatched -= taken;
      }
      rests.set(goods, unmatched);
    }
  }
  return returned;
}
