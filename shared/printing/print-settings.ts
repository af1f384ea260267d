import { Queries } from '../settings/keys';
import type { SettingsMap } from '../settings/stored-settings';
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

/** The stored sizes of receipt rolls, by their width in millimetres. */
const ROLL_SIZES: Record<number, string> = { 58: '1', 80: '2', 104: '3' };

/** The settings for a receipt on another roll than the usual one. */
export function withRoll(settings: PrintSettings, widthMm: number | undefined): PrintSettings {
  const size = widthMm && ROLL_SIZES[widthMm];
  return size ? { ...settings, [Queries.SETTING_THERMAL_PRINTER_PAGE_SIZE]: size } : settings;
}

/** The print-relevant part of all settings. */
export const printSettingsFrom = (settings: SettingsMap): PrintSettings =>
  Object.fromEntries(
    Object.entries(settings).flatMap(([key, value]) =>
      isPrintRelevantSetting(key) ? [[key, value?.toString() ?? null]] : [],
    ),
  );
