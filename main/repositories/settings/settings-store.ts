import { type DataSource, getRequiredDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import type { SettingsMap } from '@shared/settings/utility-settings';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { notifySettingsChanged } from './setting-changes';

export interface SettingRow {
  settingKey: string;
  settingValue: string | null;
}

/** A setting as it is written; switches are "1" or "0". */
export interface SettingPair {
  key: string;
  value?: string | number | boolean | null;
}

/** Every setting but those that belong to single items and parties, which may be many. */
export const getAllSettings = (): SettingRow[] =>
  getRequiredDataSource().all<SettingRow>(
    `SELECT setting_key AS settingKey, setting_value AS settingValue FROM kb_settings
     WHERE setting_key NOT LIKE 'BORVIK.ITEMWHOLESALE.%'
       AND setting_key NOT LIKE 'PARTY.CODE.%' AND setting_key NOT LIKE 'PARTY.CREDITLIMIT.%'
     ORDER BY setting_key`,
  );

/** The stored value, or null when there is none. */
export const getSettingByKey = (key: string): string | null =>
  getRequiredDataSource().get<{ value: string | null }>(
    'SELECT setting_value AS value FROM kb_settings WHERE setting_key = ?',
    key,
  )?.value ?? null;

/** The stored values of these settings; those without a row are left out. */
export const readSettings = (...keys: string[]): SettingsMap =>
  Object.fromEntries(
    getRequiredDataSource()
      .all<SettingRow>(
        `SELECT setting_key AS settingKey, setting_value AS settingValue FROM kb_settings
         WHERE setting_key IN (SELECT value FROM json_each(?))`,
        JSON.stringify(keys),
      )
      .map(({ settingKey, settingValue }) => [settingKey, settingValue]),
  );

/** The prefix is a pattern: letter case does not count, and "_" stands for any character. */
export const getSettingsByPrefix = (prefix: string): SettingRow[] =>
  getRequiredDataSource().all<SettingRow>(
    `SELECT setting_key AS settingKey, setting_value AS settingValue FROM kb_settings
     WHERE setting_key LIKE ? ORDER BY setting_key`,
    `${prefix}%`,
  );

/** The text that a value is stored as. */
export function settingText(value: SettingPair['value']): string | null {
  if (value === undefined || value === null) return null;
  return typeof value === 'boolean' ? String(Number(value)) : String(value);
}

/**
 * Writes settings within the caller's transaction. Once that is through, the caller announces their keys with
 * `notifySettingsChanged`.
 */
export function writeSettings(db: DataSource, settings: readonly SettingPair[]): void {
  for (const { key, value } of settings) {
    db.run(
      `INSERT INTO kb_settings (setting_key, setting_value) VALUES (?, ?)
       ON CONFLICT (setting_key) DO UPDATE SET setting_value = excluded.setting_value`,
      key,
      settingText(value),
    );
  }
}

/** Writes all of the settings or none, and announces them. Answers the status text that says which. */
export async function saveMultipleSettings(settings: readonly SettingPair[]): Promise<string> {
  try {
    const db = getRequiredDataSource();
    db.transaction(() => writeSettings(db, settings));
  } catch (error) {
    logger.error('Error in saveMultipleSettings');
    logger.error(error);
    return ErrorCode.ERROR_SETTING_SAVE_FAILED;
  }
  await notifySettingsChanged(settings.map(({ key }) => key));
  return ErrorCode.ERROR_SETTING_SAVE_SUCCESS;
}

/** Without an open company it raises, where `saveMultipleSettings` answers that nothing was saved. */
export async function updateSetting(setting: SettingPair): Promise<string> {
  getRequiredDataSource();
  return saveMultipleSettings([setting]);
}
