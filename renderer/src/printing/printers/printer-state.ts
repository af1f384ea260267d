import { borvik } from '@renderer/bridge';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useSettingsSlice } from '@renderer/foundation/settings/snapshot';
import {
  type PrinterInfo,
  type PrinterSettings,
  type PrintKind,
  SETTING_DEFAULT_REGULAR_PRINTER,
  SETTING_DEFAULT_THERMAL_PRINTER,
} from '@shared/printing/print-target';
import { useState } from 'react';

export interface PrinterState {
  printers: readonly PrinterInfo[];
  /** Null when the default printers could not be read. */
  saved: PrinterSettings | null;
}

const NO_PRINTERS: PrinterState = { printers: [], saved: null };

/** Never fails: a print goes out without it, and the core finds the printer by itself. */
export async function loadPrinterState(): Promise<PrinterState> {
  const [printers, settings] = await Promise.all([
    borvik.db.PRINTING_GET_PRINTERS().catch(() => undefined),
    borvik.db.PRINTER_SETTINGS_GET().catch(() => undefined),
  ]);
  return {
    printers: Array.isArray(printers) ? printers : [],
    saved: settings && 'data' in settings ? settings.data : null,
  };
}

const isDefaultPrinter = (key: string) =>
  key === SETTING_DEFAULT_REGULAR_PRINTER || key === SETTING_DEFAULT_THERMAL_PRINTER;

/** Changes whenever a default printer is saved, here or in another window. */
const usePrinterSettingsVersion = (): string => useSettingsSlice(isDefaultPrinter);

/** The printers as they are now; `value` is absent until they were first read. */
export const usePrinterState = () => useLoaded(loadPrinterState, '', usePrinterSettingsVersion());

/** What a screen knows of printers, and where its next print shall go. */
export interface PrintTargetChoice {
  state: PrinterState;
  /** Absent for the default printer, empty for the print dialog. */
  picked: string | undefined;
  setPicked: (printer: string | undefined) => void;
  reload: () => Promise<unknown>;
}

export function usePrintTarget(kind: PrintKind): PrintTargetChoice {
  const { value: state = NO_PRINTERS, reload } = usePrinterState();
  const [choice, setChoice] = useState<{ kind: PrintKind; picked?: string }>({ kind });
  // A printer for sheets is no choice for a receipt.
  if (choice.kind !== kind) setChoice({ kind });
  return { state, picked: choice.picked, setPicked: (picked) => setChoice({ kind, picked }), reload };
}
