/** A value as the company file holds it; nothing while the setting is unset. */
export type StoredSetting = string | number | null | undefined;

/** Stored settings by their keys. */
export type SettingsMap = Readonly<Record<string, StoredSetting>>;

/** Gives the stored value of a setting, wherever the settings come from. */
export type SettingReader = (key: string) => StoredSetting;

export const getter =
  (settings: SettingsMap): SettingReader =>
  (key) =>
    settings[key];

/** A setting as text. Only an unset one takes the default; an empty one stays empty. */
export const v8Value = (get: SettingReader, key: string, unset: string): string => String(get(key) ?? unset);

export const raw = (get: SettingReader, key: string): string => v8Value(get, key, '');

export const isOne = (get: SettingReader, key: string): boolean => String(get(key)) === '1';

/** For the settings that may also be stored as "2" or "3". */
export const notZero = (get: SettingReader, key: string): boolean => Boolean(get(key)) && get(key) !== '0';

/** Whatever is no number counts as 0. */
export function settingNumber(get: SettingReader, key: string): number {
  const number = Number(get(key));
  return Number.isFinite(number) ? number : 0;
}
