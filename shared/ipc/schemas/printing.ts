import { z } from 'zod';
import { args, ignoredArgs } from './argument-list';
import { idOrZero, looseObj, optDate, printSettings, printThemeId, text, whole } from './common';

const printerName = text(300).nullish();
const settings = printSettings.optional();
const theme = printThemeId.nullish();

/** One invoice with the settings it is drawn by. */
const invoiceDoc = { invoiceData: looseObj, settings, theme };

const invoiceDocRender = z.object({
  ...invoiceDoc,
  mode: z.enum(['regular', 'thermal']).optional(),
  // Where the file goes is asked in the core's own dialog, never sent.
  outputPath: z.undefined().optional(),
});

const bulkPrint = z.object({
  invoices: z.array(looseObj).min(1).max(500),
  settings,
  theme: printThemeId.optional(),
  printerName,
});

const LABEL_PRINTER_FORMATS = 2;

const barcodeLabelsPrint = z
  .strictObject({
    labels: z
      .array(
        z.strictObject({
          code: text(1, 15),
          header: text(300).optional(),
          line1: text(300).optional(),
          line2: text(300).optional(),
        }),
      )
      .min(1)
      .max(5000),
    format: whole(1, 4),
    type: z.enum(['regular', 'label']),
    printerName,
  })
  .refine(({ type, format }) => type === 'regular' || format <= LABEL_PRINTER_FORMATS, 'A label printer has 2 formats');

/** The width of the paper roll in millimetres. */
const rollWidth = z.literal([58, 80, 104]);
const receipt = z.object({ invoiceData: looseObj, settings, paperWidthMm: rollWidth.optional() });

const printCentreRequest = z.object({
  fromDate: optDate,
  toDate: optDate,
  txnType: whole(0, 1000).nullish(),
  nameId: idOrZero.nullish(),
  firmId: idOrZero.nullish(),
});

export const printingSchemas = {
  PRINT_INVOICE_HTML: args(invoiceDocRender),
  PRINT_INVOICE_PDF: args(invoiceDocRender),
  PRINT_INVOICE_OPEN_PDF: args(z.object({ ...invoiceDoc, fileName: text(120).nullish() })),
  GET_PRINT_CENTER_TRANSACTIONS: args(printCentreRequest.optional()),
  PRINTING_GET_PRINTERS: ignoredArgs,
  PRINT_THERMAL_RECEIPT: args(receipt.extend({ printerName })),
  THERMAL_RECEIPT_TEXT: args(receipt),
  PRINT_CENTER_PRINT: args(bulkPrint),
  PRINT_CENTER_SAVE_PDF: args(bulkPrint),
  PRINTER_SETTINGS_GET: ignoredArgs,
  PRINTER_SETTINGS_SAVE: args(z.object({ regularPrinter: text(300).optional(), thermalPrinter: text(300).optional() })),
  PRINT_INVOICE_DOCUMENT: args(z.object({ ...invoiceDoc, printerName })),
  PRINT_BARCODE_LABELS: args(barcodeLabelsPrint),
};
