import { isOne, type PrintSettingReader, raw } from './print-settings';

export interface ThermalPaper {
  sizeId: number;
  /** The characters of one line. */
  columns: number;
  widthMm: number;
}

export const THERMAL_SIZE_SETTING = 'BORVIK.THERMALPRINTERPAGESIZE';

export const THERMAL_SIZES = { twoInch: 1, threeInch: 2, fourInch: 3, custom: 4 } as const;
export const DEFAULT_CUSTOM_COLUMNS = 48;

/** More than any printer sets on a line. The count is saved as typed, and every row is filled up to it. */
const MOST_CUSTOM_COLUMNS = 300;

const LEGACY_THERMAL = new Map<string, number>([
  ['58mm', THERMAL_SIZES.twoInch],
  ['80mm', THERMAL_SIZES.threeInch],
  ['100mm', THERMAL_SIZES.fourInch],
]);

export function thermalPageSize(get: PrintSettingReader): number {
  const size = Object.values(THERMAL_SIZES).find((id) => id === Number(raw(get, THERMAL_SIZE_SETTING)));
  return size ?? LEGACY_THERMAL.get(raw(get, 'thermal_paper_width')) ?? THERMAL_SIZES.threeInch;
}

export function thermalCustomChars(get: PrintSettingReader): number {
  const count = Math.trunc(Number(raw(get, 'BORVIK.THERMALPRINTERCUSTOMIZECHARACTERCOUNT')));
  return Number.isFinite(count) && count > 15 ? Math.min(count, MOST_CUSTOM_COLUMNS) : DEFAULT_CUSTOM_COLUMNS;
}

export const thermalEscPos = (get: PrintSettingReader): boolean => isOne(get, 'BORVIK.USEESCPOSCODESINTHERMALPRINTER');

/** 1 is medium, 0 small, which only a printer that takes codes can be told. */
export const thermalTextSize = (get: PrintSettingReader): 0 | 1 =>
  !thermalEscPos(get) || Number(raw(get, 'BORVIK.THERMALPRINTERTEXTSIZE')) === 1 ? 1 : 0;

/** The characters that fit on a line. */
export function thermalColumns(get: PrintSettingReader): number {
  const sizeId = thermalPageSize(get);
  if (sizeId === THERMAL_SIZES.twoInch) return thermalTextSize(get) === 1 ? 32 : 42;
  if (sizeId === THERMAL_SIZES.custom) return thermalCustomChars(get);
  return sizeId === THERMAL_SIZES.fourInch ? 64 : 48;
}

const ROLL_MM: Readonly<Record<number, number>> = {
  [THERMAL_SIZES.twoInch]: 58,
  [THERMAL_SIZES.threeInch]: 80,
  [THERMAL_SIZES.fourInch]: 104,
};

/** The roll of the receipt printer. A custom one is as wide as its characters need. */
export function thermalPaperOf(get: PrintSettingReader): ThermalPaper {
  const sizeId = thermalPageSize(get);
  const columns = thermalColumns(get);
  return { sizeId, columns, widthMm: ROLL_MM[sizeId] ?? Math.round((columns * 58) / 32) };
}
