/** An amount in whole cents, in which amounts can be added and compared exactly. */
export const cents = (amount: number): number => Math.round(amount * 100);

/** An amount to two places. Never -0. */
export const roundToCents = (amount: number): number => cents(amount) / 100 || 0;

/**
 * Without the dust that binary sums leave, which would put a settled balance on one side or the other. Five places are
 * the most that amounts are shown with. Never -0.
 */
export const withoutDust = (amount: number): number => Math.round(amount * 1e5) / 1e5 || 0;
