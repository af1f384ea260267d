import type { DataSource } from '@main/db/data-source';
import { roundOffToDecimal } from '@shared/format/my-double';
import { createUtilitySettings, UTILITY_SETTING_KEYS } from '@shared/settings/utility-settings';
import { readSettings } from './settings-store';

/** Rounds to the places that the company has set. Halves go upward, and the result is never -0. */
export function reportRounding(db: DataSource): Record<'roundAmount' | 'roundQuantity', (value: number) => number> {
  const { amountDecimal, quantityDecimal } = UTILITY_SETTING_KEYS;
  const settings = createUtilitySettings(readSettings(db, amountDecimal, quantityDecimal));
  const roundingTo = (places: number) => (value: number) => roundOffToDecimal(value, places) || 0;
  return {
    roundAmount: roundingTo(settings.getAmountDecimal()),
    roundQuantity: roundingTo(settings.getQuantityDecimal()),
  };
}
