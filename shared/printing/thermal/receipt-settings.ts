import type { PrintSettingReader } from '../print-settings';
import { printNumber } from '../print-text';
import { thermalColumns, thermalEscPos, thermalPageSize, thermalTextSize } from '../thermal-paper';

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

export const TEXT_PRINTING = 0;

export const thermalPrintingType = (get: PrintSettingReader): number =>
  printNumber(get('BORVIK.THERMALPRINTERNATIVELANG'));

export function v8ThermalSettings(get: PrintSettingReader): ThermalSettings {
  const copies = printNumber(get('BORVIK.THERMALPRINTERCOPYCOUNT'));
  const extraLines = Math.trunc(printNumber(get('BORVIK.THERMALPRINTEREXTRAFOOTERLINES')));
  return {
    pageSize: thermalPageSize(get),
    columns: thermalColumns(get),
    textSize: thermalTextSize(get),
    escPos: thermalEscPos(get),
    copies: copies > 1 && copies < 10 ? Math.trunc(copies) : 1,
    extraFooterLines: Math.min(MOST_EXTRA_LINES, Math.max(0, extraLines)),
    theme: Number(get('BORVIK.TXNTHERMALTHEME')) === 2 ? 2 : 1,
    printingType: thermalPrintingType(get),
  };
}
