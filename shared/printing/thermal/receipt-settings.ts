import type { PrintSettingReader } from '../print-settings';
import { printNumber } from '../print-text';
import { thermalEscPos, thermalPaperOf } from '../thermal-paper';

const MOST_EXTRA_LINES = 50;

export interface ThermalSettings {
  /** The characters of one line. */
  columns: number;
  /** The firm's name and the headings may be large or bold. */
  escPos: boolean;
  copies: number;
  extraFooterLines: number;
  theme: 1 | 2;
}

export function v8ThermalSettings(get: PrintSettingReader): ThermalSettings {
  const copies = printNumber(get('BORVIK.THERMALPRINTERCOPYCOUNT'));
  const extraLines = Math.trunc(printNumber(get('BORVIK.THERMALPRINTEREXTRAFOOTERLINES')));
  return {
    columns: thermalPaperOf(get).columns,
    escPos: thermalEscPos(get),
    copies: copies > 1 && copies < 10 ? Math.trunc(copies) : 1,
    extraFooterLines: Math.min(MOST_EXTRA_LINES, Math.max(0, extraLines)),
    theme: Number(get('BORVIK.TXNTHERMALTHEME')) === 2 ? 2 : 1,
  };
}
