import { getPrinterSettings, installedPrinters, savePrinterSettings } from '@main/printing/printers';
import { defineArea } from '../area';
import { orAnswer } from '../result';

const area = defineArea({
  PRINTING_GET_PRINTERS: installedPrinters,
  PRINTER_SETTINGS_GET: () =>
    orAnswer(
      () => ({ success: true, data: getPrinterSettings() }),
      (message) => ({ success: false, message }),
    ),
  PRINTER_SETTINGS_SAVE: (printers = {}) => savePrinterSettings(printers),
});

export const IMPLEMENTED_PRINTING_CHANNELS = area.channels;
export const registerPrintingIpcHandlers = area.register;
