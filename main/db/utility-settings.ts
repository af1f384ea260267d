import { logger } from '@main/logger';
import { createUtilitySettings, setUtilitySettingsProvider } from '@shared/settings/utility-settings';
import { getRequiredDataSource } from './data-source';

/** Rebuilds the settings that every formatter reads from the open company; a failed read keeps those in force. */
export function refreshUtilitySettingsFromDb(): void {
  try {
    // The wholesale prices of single items are kept as settings too, and may be many.
    const rows = getRequiredDataSource().all<{ setting_key: string; setting_value: string | null }>(
      "SELECT setting_key, setting_value FROM kb_settings WHERE setting_key NOT LIKE 'BORVIK.ITEMWHOLESALE.%'",
    );
    setUtilitySettingsProvider(
      createUtilitySettings(Object.fromEntries(rows.map((row) => [row.setting_key, row.setting_value]))),
    );
  } catch (error) {
    const text = error instanceof Error ? error.message : String(error);
    logger.warn(`Could not load utility settings; keeping previous values: ${text}`);
  }
}
