import { getRequiredDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { getAllSettings } from '@main/repositories/settings/settings-store';
import { isPrintRelevantSetting, type PrintSettings } from '@shared/printing/print-settings';

function storedSettings(): [key: string, value: string | null][] {
  try {
    return getAllSettings(getRequiredDataSource()).map(({ settingKey, settingValue }) => [settingKey, settingValue]);
  } catch (error) {
    // A document prints with every default rather than not at all.
    logger.error(error);
    return [];
  }
}

const isRecord = (sent: unknown): sent is Record<string, unknown> =>
  typeof sent === 'object' && sent !== null && !Array.isArray(sent);

/** The print settings for a request: those sent with it, or else the company's. */
export function printSettingsOf(sent?: unknown): PrintSettings {
  const entries = isRecord(sent) ? Object.entries(sent) : storedSettings();
  const isSetting = (entry: [string, unknown]): entry is [string, string | null] =>
    isPrintRelevantSetting(entry[0]) && (typeof entry[1] === 'string' || entry[1] === null);
  return Object.fromEntries(entries.filter(isSetting));
}
