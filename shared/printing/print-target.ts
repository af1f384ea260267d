import { Queries } from '../settings/keys';
import { raw, type SettingReader } from '../settings/stored-settings';

export const SETTING_DEFAULT_REGULAR_PRINTER = 'BORVIK.DEFAULTREGULARPRINTERNAME';
/** Despite its key, this setting holds a printer name. */
export const SETTING_DEFAULT_THERMAL_PRINTER = Queries.SETTING_DEFAULT_THERMAL_PRINTER_ADDRESS;

export interface PrinterInfo {
  name: string;
  isDefault: boolean;
}

/** The printers that documents go to when none is named; empty when none is saved. */
export interface PrinterSettings {
  regularPrinter: string;
  thermalPrinter: string;
}

/** Sheets, or the roll of a receipt printer. */
export type PrintKind = 'regular' | 'thermal';

/** The kind of printer that the print screens start with. */
export function printerModeFromSettings(get: SettingReader): PrintKind {
  const older = raw(get, Queries.SETTING_DEFAULT_PRINTER).trim();
  return (older ? older === '2' : raw(get, 'printer_type').startsWith('thermal')) ? 'thermal' : 'regular';
}

/** Where a document goes. Without a printer the user is asked. */
export interface PrinterTarget {
  printer?: string;
  /** The wanted printer, when it is not installed. */
  missing?: string;
}

export const savedPrinterFor = (kind: PrintKind, saved: PrinterSettings): string =>
  (kind === 'thermal' ? saved.thermalPrinter : saved.regularPrinter).trim();

export const isInstalled = (printer: string, installed: readonly PrinterInfo[]): boolean =>
  installed.some(({ name }) => name === printer);

/** Without a wanted printer, or when it is not installed, the user is asked. */
export function resolvePrintTarget(wanted: string | null, installed: readonly PrinterInfo[]): PrinterTarget {
  const printer = wanted?.trim();
  if (!printer) return {};
  return isInstalled(printer, installed) ? { printer } : { missing: printer };
}
