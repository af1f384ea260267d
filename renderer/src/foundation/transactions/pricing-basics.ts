import { getUtilitySettings } from '@shared/settings/utility-settings';

/** By how much a quantity may fall short of the wholesale minimum, as binary sums do. */
export const EPS = 1e-9;

/** The two prices between which a line changes with its quantity; all in the item's base unit. */
export interface WholesaleTiers {
  normal: number;
  wholesale: number;
  minQty: number;
  /** Only when the item's discount is an amount per unit. */
  discountPerUnit?: number;
}

export const exclusiveRate = (rate: number, taxRate: number, taxInclusive: boolean): number =>
  taxInclusive && taxRate > 0 ? (rate * 100) / (taxRate + 100) : rate;

/** A finite number as it is; anything else is 0, a number's text too. `toNum` reads texts. */
export const num = (value: unknown): number => (typeof value === 'number' && Number.isFinite(value) ? value : 0);

/** The places of what is finer than an amount. */
export const fineDecimals = (): number => Math.max(4, getUtilitySettings().getAmountDecimal());

export function round4(value: number): number {
  const factor = 10 ** fineDecimals();
  return Math.round((value + Number.EPSILON) * factor) / factor;
}

/** The change of a line whose price the user has set: it no longer follows the wholesale quantity, or the customer. */
export const manualPrice = <Patch extends object>(patch: Patch) => ({
  ...patch,
  unpriced: false,
  wholesaleTiers: null,
  wholesaleApplied: false,
  offered: undefined,
});

/** The change of a line whose discount the user has set: it still changes its price, but keeps that discount. */
export function typedDiscount<Patch extends object>(
  line: { wholesaleTiers?: WholesaleTiers | null },
  patch: Patch,
): Patch & { wholesaleTiers?: WholesaleTiers } {
  if (!line.wholesaleTiers) return patch;
  const { discountPerUnit = 0, ...wholesaleTiers } = line.wholesaleTiers;
  return discountPerUnit > 0 ? { ...patch, wholesaleTiers } : patch;
}
