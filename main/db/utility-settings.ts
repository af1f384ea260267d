import { logger } from '@main/logger';
import { errorText } from '@main/services/error-text';
import {
  createUtilitySettings,
  setUtilitySettingsProvider,
  UTILITY_SETTING_KEYS,
} from '@shared/settings/utility-settings';
import { getRequiredDataSource } from './data-source';

const keys = Object.values(UTILITY_SETTING_KEYS);

/** Rebuilds the settings that every formatter reads from the open company; a failed read keeps those in force. */
export function refreshUtilitySettingsFromDb(): void {
  try {
    // Only these rows: prices of single items and codes of parties are settings too, and may be many.
    const rows = getRequiredDataSource().all<{ setting_key: string; setting_value: string | null }>(
      `SELECT setting_key, setting_value FROM kb_settings WHERE setting_key IN (${keys.map(() => '?')})`,
      ...keys,
    );
    setUtilitySettingsProvider(
      createUtilitySettings(Object.fromEntries(rows.map((row) => [row.setting_key, row.setting_value]))),
    );
  } catch (error) {
    logger.warn(`Could not load utility settings; keeping previous values: ${errorText(error)}`);
  }
}
