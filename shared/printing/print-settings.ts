import { PRINT_SETTING_KEYS } from './print-setting-keys';

/** What a printed document depends on, as it is stored; null for a setting that is known to be unset. */
export type PrintSettings = Record<string, string | null>;

const PREFIXES = [
  'print_',
  'thermal_',
  'BORVIK.PRINT',
  'BORVIK.CUSTOMNAMEFOR',
  'BORVIK.TXNPDF',
  'BORVIK.THERMAL',
  'BORVIK.DEFAULTTHERMAL',
];

export const isPrintRelevantSetting = (key: string): boolean =>
  PRINT_SETTING_KEYS.has(key) || PREFIXES.some((prefix) => key.startsWith(prefix));

/** Reads one setting; an unset one is nothing. */
export type PrintSettingReader = (key: string) => string | null | undefined;

export const getter =
  (settings: PrintSettings): PrintSettingReader =>
  (key) =>
    Object.hasOwn(settings, key) ? settings[key] : undefined;

/** The stored sizes of receipt rolls, by their width in millimetres. */
const ROLL_SIZES: Record<number, string> = { 58: '1', 80: '2', 104: '3' };

/** The settings for a receipt on another roll than the usual one. */
export function withRoll(settings: PrintSettings, widthMm: number | undefined): PrintSettings {
  const size = widthMm && ROLL_SIZES[widthMm];
  return size ? { ...settings, 'BORVIK.THERMALPRINTERPAGESIZE': size } : settings;
}
