export type Random = ReturnType<typeof seededRandom>;

/** Chance that is the same at every run with the same seed, so that what it finds can be found again. */
export function seededRandom(seed: number, decimals = 2) {
  let state = seed;
  let places = decimals;
  const below = (limit: number): number => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return Math.floor((state / 2 ** 32) * limit);
  };
  return {
    below,
    oneIn: (times: number): boolean => below(times) === 0,
    pick: <Value>(values: readonly Value[]): Value => values[below(values.length)] as Value,
    /** Above 0 and up to the given amount, to as many decimals. */
    amount: (most: number): number => (1 + below(Math.round(most * 10 ** places))) / 10 ** places,
    countIn(decimals: number): void {
      places = decimals;
    },
  };
}
