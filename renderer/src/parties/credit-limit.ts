const HALF_A_CENT = 0.005;

/** Whether a document would lift what its party owes over the party's limit; 0 is no limit. */
export function creditLimitExceeded(limit: number, balance: number, due: number): boolean {
  return limit > 0 && Math.max(balance, 0) + Math.max(due, 0) > limit + HALF_A_CENT;
}
