import type { DataSource } from '@main/db/data-source';
import { roundOffToDecimal } from '@shared/format/my-double';
import { createUtilitySettings, UTILITY_SETTING_KEYS } from '@shared/settings/utility-settings';
import { readSettings } from './settings-store';

/** What is shown is rounded to the company's places; what is added keeps its cents, or a balance sheet would not. */
const LEAST_AMOUNT_PLACES = 2;

/** The decimal places that the company has set, as its file holds them now. */
export function reportDecimals(db: DataSource): Record<'amount' | 'quantity', number> {
  const { amountDecimal, quantityDecimal } = UTILITY_SETTING_KEYS;
  const settings = createUtilitySettings(readSettings(db, amountDecimal, quantityDecimal));
  return { amount: settings.getAmountDecimal(), quantity: settings.getQuantityDecimal() };
}

/** Halves go upward, and the result is never -0. */
export const roundingTo = (places: number) => (value: number) => roundOffToDecimal(value, places) || 0;

/** Rounds to the places in which the company counts. */
export function reportRounding(db: DataSource): Record<'roundAmount' | 'roundQuantity', (value: number) => number> {
  const { amount, quantity } = reportDecimals(db);
  return { roundAmount: roundingTo(Math.max(amount, LEAST_AMOUNT_PLACES)), roundQuantity: roundingTo(quantity) };
}
