import { logger } from '@main/logger';
import { getRequiredDataSource } from './data-source';

/** Rebuilds the settings that every formatter reads from the open company; a failed read keeps those in force. */
export function refreshUtilitySettingsFromDb(): void {
  try {
    getRequiredDataSource().all<{ setting_key: string; setting_value: string | null }>(
      "SELECT setting_key, setting_value FROM kb_settings WHERE setting_key NOT LIKE 'BORVIK.ITEMWHOLESALE.%'",
    );
  } catch (error) {
    const text = error instanceof Error ? error.message : String(error);
    logger.warn(`Could not load utility settings; keeping previous values: ${text}`);
  }
}
