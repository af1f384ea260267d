import { getter } from '../settings/stored-settings';
import type { InvoicePrintData } from './print-data';
import { optionsOf, printOptionsFromSettings } from './print-options';
import type { PrintSettings } from './print-settings';
import { asThemeId, type InvoiceTheme, themeEntry, themeFromSettings } from './themes';

/** One document to draw, and all that it is drawn by. */
export interface PrintJob {
  data: Partial<InvoicePrintData>;
  settings: PrintSettings;
  /** A theme's id or a layout's name. Without a known one the settings decide. */
  theme?: string | null;
}

export const jobTheme = ({ theme, settings }: PrintJob): InvoiceTheme =>
  themeEntry(asThemeId(theme) ?? themeFromSettings(getter(settings)))!;

/** The document ready to draw: a missing part prints empty, and the job's settings decide every switch. */
export function jobData({ data, settings }: PrintJob): InvoicePrintData {
  const copyNumber = Number(data.options?.copyNumber);
  return {
    ...data,
    firm: data.firm ?? { firmName: '' },
    party: data.party ?? { fullName: '' },
    transaction: data.transaction ?? {},
    lineItems: Array.isArray(data.lineItems) ? data.lineItems : [],
    options: {
      ...printOptionsFromSettings(settings),
      hideAmounts: Boolean(data.options?.hideAmounts),
      ...(copyNumber > 0 && { copyNumber }),
    },
  };
}

/** The copy that a numbered theme marks: the recipient's (1), the transporter's (2), the supplier's (3) or none (0). */
export function v8Copies(document: InvoicePrintData): number[] {
  const { copyNumber = 0 } = optionsOf(document);
  return [[1, 2, 3].includes(copyNumber) ? copyNumber : 0];
}
