import type { PrinterInfo, PrinterSettings } from '../ipc/operations/printing';

/** Sheets, or the roll of a receipt printer. */
export type PrintKind = 'regular' | 'thermal';

/** Where a document goes. Without a printer the user is asked. */
export interface PrintTarget {
  printer?: string;
  /** The wanted printer, when it is not installed. */
  missing?: string;
}

export const savedPrinterFor = (kind: PrintKind, saved: PrinterSettings): string =>
  kind === 'thermal' ? saved.thermalPrinter : saved.regularPrinter;

/** Without a wanted printer, or when it is not installed, the user is asked. */
export function resolvePrintTarget(wanted: string | null, installed: readonly PrinterInfo[]): PrintTarget {
  const printer = wanted?.trim();
  if (!printer) return {};
  return installed.some(({ name }) => name === printer) ? { printer } : { missing: printer };
}
