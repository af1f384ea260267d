import { getUtilitySettings } from '../settings/utility-settings';

/**
 * How many of the company's smallest amounts make one. At least hundredths: what a company shows without decimals is
 * still added and paid with them, for its stock and its older documents may have some.
 */
const centsInOne = (): number => 10 ** Math.max(getUtilitySettings().getAmountDecimal(), 2);

/** An amount in whole cents, or what is smallest in the company, in which amounts can be added and compared exactly. */
export const cents = (amount: number): number => Math.round(amount * centsInOne());

export const fromCents = (count: number): number => count / centsInOne() || 0;

/** An amount to the places in which the company counts. Never -0. */
export const roundToCents = (amount: number): number => fromCents(cents(amount));

/**
 * Without the dust that binary sums leave, which would put a settled balance on one side or the other. Five places are
 * the most that amounts are shown with. Never -0.
 */
export const withoutDust = (amount: number): number => Math.round(amount * 1e5) / 1e5 || 0;
