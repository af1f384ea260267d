/*
 * Gathers the stored printer settings into one object that the receipt is laid out by. Paper and
 * text values come from the shared paper functions, while copies, footer lines and theme are
 * brought into range here, so later code can use them without checking again.
 */
import { Queries } from '../../settings/keys';
import { type SettingReader, settingNumber } from '../../settings/stored-settings';
import { THERMAL, thermalColumns, thermalEscPos, thermalPageSize, thermalTextSize } from '../thermal-paper';

const MOST_EXTRA_LINES = 50;

export interface ThermalSettings {
  /** One of `THERMAL_SIZES`. */
  pageSize: number;
  /** The characters of one line. */
  columns: number;
  /** 0 is small, 1 medium. */
  textSize: 0 | 1;
  /** The firm's name and the headings may be large or bold. */
  escPos: boolean;
  copies: number;
  extraFooterLines: number;
  theme: 1 | 2;
  /** The rows are the same for every type. */
  printingType: number;
}

export const thermalPrintingType = (get: SettingReader): number =>
  settingNumber(get, Queries.SETTING_THERMAL_PRINTER_NATIVE_LANG);

function thermalCopies(get: SettingReader): number {
  const copies = settingNumber(get, Queries.SETTING_THERMAL_PRINTER_COPY_COUNT);
  // A count outside the range falls back to 1 and is not cut to the nearest limit: 10 gives 1,
  // while 9.5 gives 9.
  return copies > 1 && copies < 10 ? Math.trunc(copies) : 1;
}

function thermalExtraLines(get: SettingReader): number {
  const lines = Math.trunc(settingNumber(get, Queries.SETTING_THERMAL_PRINTER_EXTRA_FOOTER_LINES));
  // Unlike the copies, this is clamped: -3 gives 0 and 80 gives 50.
  return Math.min(MOST_EXTRA_LINES, Math.max(0, lines));
}

/**
 * Any stored value other than theme 2 means theme 1.
 */
const thermalTheme = (get: SettingReader): 1 | 2 =>
  settingNumber(get, Queries.SETTING_THERMAL_PRINTER_THEME) === THERMAL.THEME_2 ? THERMAL.THEME_2 : 1;

export function v8ThermalSettings(get: SettingReader): ThermalSettings {
  return {
    pageSize: thermalPageSize(get),
    columns: thermalColumns(get),
    textSize: thermalTextSize(get),
    escPos: thermalEscPos(get),
    copies: thermalCopies(get),
    extraFooterLines: thermalExtraLines(get),
    theme: thermalTheme(get),
    printingType: thermalPrintingType(get),
  };
}
