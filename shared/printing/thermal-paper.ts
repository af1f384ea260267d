import { Queries } from '../settings/keys';
import { isOne, raw, type SettingReader, settingNumber } from '../settings/stored-settings';

export interface ThermalPaper {
  sizeId: number;
  /** The characters of one line. */
  columns: number;
  widthMm: number;
}

/** The stored codes of the rolls, the text sizes, the usual printing type and the second theme. */
export const THERMAL = {
  INCH_2: 1,
  INCH_3: 2,
  INCH_4: 3,
  CUSTOM: 4,
  CUSTOM_DEFAULT_CHARS: 48,
  SMALL: 0,
  MEDIUM: 1,
  TEXT_PRINTING: 0,
  THEME_2: 2,
} as const;

export const THERMAL_SIZES = [THERMAL.INCH_2, THERMAL.INCH_3, THERMAL.INCH_4, THERMAL.CUSTOM];

/** More than any printer sets on a line. The count is saved as typed, and every row is filled up to it. */
export const MOST_CUSTOM_COLUMNS = 300;

const LEGACY_THERMAL = new Map<string, number>([
  ['58mm', THERMAL.INCH_2],
  ['80mm', THERMAL.INCH_3],
  ['100mm', THERMAL.INCH_4],
]);

export function thermalPageSize(get: SettingReader): number {
  const size = THERMAL_SIZES.find((id) => id === settingNumber(get, Queries.SETTING_THERMAL_PRINTER_PAGE_SIZE));
  return size ?? LEGACY_THERMAL.get(raw(get, 'thermal_paper_width')) ?? THERMAL.INCH_3;
}

function thermalCustomChars(get: SettingReader): number {
  const count = Math.trunc(settingNumber(get, Queries.SETTING_THERMAL_PRINTER_CUSTOMIZE_CHARACTER_COUNT));
  return count > 15 ? Math.min(count, MOST_CUSTOM_COLUMNS) : THERMAL.CUSTOM_DEFAULT_CHARS;
}

export const thermalEscPos = (get: SettingReader): boolean =>
  isOne(get, Queries.SETTING_USE_ESC_POS_CODES_IN_THERMAL_PRINTER);

/** Only a printer that takes codes can be told to print small. */
export const thermalTextSize = (get: SettingReader): 0 | 1 =>
  !thermalEscPos(get) || settingNumber(get, Queries.SETTING_THERMAL_PRINTER_TEXT_SIZE) === THERMAL.MEDIUM
    ? THERMAL.MEDIUM
    : THERMAL.SMALL;

/** The characters that fit on a line. */
export function thermalColumns(get: SettingReader): number {
  const sizeId = thermalPageSize(get);
  if (sizeId === THERMAL.INCH_2) return thermalTextSize(get) === THERMAL.MEDIUM ? 32 : 42;
  if (sizeId === THERMAL.CUSTOM) return thermalCustomChars(get);
  return sizeId === THERMAL.INCH_4 ? 64 : 48;
}

const ROLL_MM: Readonly<Record<number, number>> = {
  [THERMAL.INCH_2]: 58,
  [THERMAL.INCH_3]: 80,
  [THERMAL.INCH_4]: 104,
};

/** The roll of the receipt printer. A custom one is as wide as its characters need. */
export function thermalPaperOf(get: SettingReader): ThermalPaper {
  const sizeId = thermalPageSize(get);
  const columns = thermalColumns(get);
  return { sizeId, columns, widthMm: ROLL_MM[sizeId] ?? Math.round((columns * 58) / 32) };
}
