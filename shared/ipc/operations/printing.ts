import type { ReportOutputReply } from '../../reports/report-document';
import type { Payload } from '../schemas';

/** What the core answers to every print and every PDF. */
export interface PrintReply extends ReportOutputReply {
  /** The printer that was chosen by its name. */
  printer?: string;
  /** The wanted printer, when it is not installed. */
  missingPrinter?: string;
}

export interface PrinterInfo {
  name: string;
  isDefault: boolean;
}

/** The printers that documents go to when none is named; empty when none is saved. */
export interface PrinterSettings {
  regularPrinter: string;
  thermalPrinter: string;
}

interface Failure {
  success: false;
  message: string;
}

export interface PrintingOperations {
  PRINTING_GET_PRINTERS(): PrinterInfo[];
  PRINTER_SETTINGS_GET(): { success: true; data: PrinterSettings } | Failure;
  PRINTER_SETTINGS_SAVE(
    printers?: Payload<'PRINTER_SETTINGS_SAVE'>,
  ): { success: true; message: string; data: PrinterSettings } | Failure;
}
