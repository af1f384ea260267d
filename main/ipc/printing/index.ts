import { getPrinterSettings, installedPrinters, savePrinterSettings } from '@main/printing/printers';
import { errorText } from '@main/support/error-text';
import { defineArea } from '../area';

const area = defineArea({
  PRINTING_GET_PRINTERS: installedPrinters,
  PRINTER_SETTINGS_GET() {
    try {
      return { success: true, data: getPrinterSettings() };
    } catch (error) {
      return { success: false, message: errorText(error) };
    }
  },
  PRINTER_SETTINGS_SAVE: (printers = {}) => savePrinterSettings(printers),
});

export const IMPLEMENTED_PRINTING_CHANNELS = area.channels;
export const registerPrintingIpcHandlers = area.register;
