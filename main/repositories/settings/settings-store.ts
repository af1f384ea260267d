import { DatabaseLifecycleError, type DataSource, getDataSource } from '@main/db/data-source';
import { fileTrouble } from '@main/db/file-trouble';
import { logger } from '@main/logger';
import type { StoredSettingRow } from '@shared/ipc/operations/settings';
import { type FeatureName, featureKeys, isFeatureOn } from '@shared/settings/feature-switches';
import type { SettingReader, SettingsMap } from '@shared/settings/stored-settings';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { notifySettingsChanged } from './setting-changes';

/** A setting as it is written; switches are "1" or "0". */
export interface SettingPair {
  key: string;
  value?: string | number | boolean | null;
}

/** Every setting but those that belong to single items and parties, which may be many. */
export const getAllSettings = (db: DataSource): StoredSettingRow[] =>
  db.all<StoredSettingRow>(
    `SELECT setting_key AS settingKey, setting_value AS settingValue FROM kb_settings
     WHERE setting_key NOT LIKE 'BORVIK.ITEMWHOLESALE.%'
       AND setting_key NOT LIKE 'PARTY.CODE.%' AND setting_key NOT LIKE 'PARTY.CREDITLIMIT.%'
     ORDER BY setting_key`,
  );

/** The stored value, or null when there is none. */
export const getSettingByKey = (db: DataSource, key: string): string | null =>
  db.get<{ value: string | null }>('SELECT setting_value AS value FROM kb_settings WHERE setting_key = ?', key)
    ?.value ?? null;

/** For the rules that both sides share, such as `isOne`. */
export const settingsOf =
  (db: DataSource): SettingReader =>
  (key) =>
    getSettingByKey(db, key);

/** The stored values of these settings; those without a row are left out. */
export const readSettings = (db: DataSource, ...keys: string[]): SettingsMap =>
  Object.fromEntries(
    db
      .all<StoredSettingRow>(
        `SELECT setting_key AS settingKey, setting_value AS settingValue FROM kb_settings
         WHERE setting_key IN (SELECT value FROM json_each(?))`,
        JSON.stringify(keys),
      )
      .map(({ settingKey, settingValue }) => [settingKey, settingValue]),
  );

export const isSwitchedOn = (db: DataSource, feature: FeatureName): boolean =>
  isFeatureOn(readSettings(db, ...featureKeys(feature)), feature);

/** The prefix is a pattern: letter case does not count, and "_" stands for any character. */
export const getSettingsByPrefix = (db: DataSource, prefix: string): StoredSettingRow[] =>
  db.all<StoredSettingRow>(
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
 * Writes settings within the caller's transaction. They are put in force and announced to the windows when it commits,
 * provided that this is the open company.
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
  if (db === getDataSource()) db.afterCommit(() => notifySettingsChanged(settings.map(({ key }) => key)));
}

/** Writes all of the settings or none, and answers a status text. Fails when there is no company. */
function save(db: DataSource | undefined, settings: readonly SettingPair[], logAs: string): string {
  try {
    if (!db) throw new DatabaseLifecycleError();
    db.transaction(() => writeSettings(db, settings));
    return ErrorCode.ERROR_SETTING_SAVE_SUCCESS;
  } catch (error) {
    logger.error(logAs);
    logger.error(error);
    return fileTrouble(error) ?? ErrorCode.ERROR_SETTING_SAVE_FAILED;
  }
}

export const saveMultipleSettings = (db: DataSource | undefined, settings: readonly SettingPair[]): string =>
  save(db, settings, 'Error in saveMultipleSettings');

export const updateSetting = (db: DataSource, setting: SettingPair): string =>
  save(db, [setting], 'Error in updateSetting');
