import type { SettingsMap } from '../settings/utility-settings';
import { PRINT_SETTING_KEYS } from './print-setting-keys';

/** What a printed document depends on, as it is stored; null for a setting that is known to be unset. */
export type PrintSettings = Record<string, string | null>;

const UI_PREFIXES = ['print_', 'thermal_'];
const V8_PREFIXES = [
  'BORVIK.PRINT',
  'BORVIK.CUSTOMNAMEFOR',
  'BORVIK.TXNPDF',
  'BORVIK.THERMAL',
  'BORVIK.DEFAULTTHERMAL',
];
const PREFIXES = [...UI_PREFIXES, ...V8_PREFIXES];

export const isPrintRelevantSetting = (key: string): boolean =>
  PRINT_SETTING_KEYS.has(key) || PREFIXES.some((prefix) => key.startsWith(prefix));

/** Reads one setting; an unset one is nothing. */
export type PrintSettingReader = (key: string) => string | null | undefined;

export const getter =
  (settings: PrintSettings): PrintSettingReader =>
  (key) =>
    Object.hasOwn(settings, key) ? settings[key] : undefined;

/** A setting as text, empty while it is unset. */
export const raw = (get: PrintSettingReader, key: string): string => get(key) ?? '';

/** Only an unset setting takes the default; an empty one stays empty. */
export const v8Value = (get: PrintSettingReader, key: string, unset: string): string => get(key) ?? unset;

export const isOne = (get: PrintSettingReader, key: string): boolean => get(key) === '1';

export const notZero = (get: PrintSettingReader, key: string): boolean => !['', '0'].includes(raw(get, key));

/** The stored sizes of receipt rolls, by their width in millimetres. */
const ROLL_SIZES: Record<number, string> = { 58: '1', 80: '2', 104: '3' };

/** The settings for a receipt on another roll than the usual one. */
export function withRoll(settings: PrintSettings, widthMm: number | undefined): PrintSettings {
  const size = widthMm && ROLL_SIZES[widthMm];
  return size ? { ...settings, 'BORVIK.THERMALPRINTERPAGESIZE': size } : settings;
}

/** The print-relevant part of all settings. */
export const printSettingsFrom = (settings: SettingsMap): PrintSettings =>
  Object.fromEntries(
    Object.entries(settings).flatMap(([key, value]) =>
      isPrintRelevantSetting(key) ? [[key, value?.toString() ?? null]] : [],
    ),
  );
