import { getSettingsSnapshot, useSettingsSlice } from '@renderer/foundation/settings/snapshot';
import { type PrintOptions, printOptionsFromSettings } from '@shared/printing/print-options';
import { isPrintRelevantSetting, type PrintSettings, printSettingsFrom } from '@shared/printing/print-settings';
import { type PrintKind, printerModeFromSettings } from '@shared/printing/print-target';
import { getter } from '@shared/settings/stored-settings';
import { useMemo, useState } from 'react';

/** What travels with a print request. */
export const currentPrintSettings = (): PrintSettings => printSettingsFrom(getSettingsSnapshot());

export const currentPrintOptions = (): PrintOptions => printOptionsFromSettings(getSettingsSnapshot());

/** A new record only when a setting changes that shows on paper. */
export function usePrintSettings(): PrintSettings {
  const slice = useSettingsSlice(isPrintRelevantSetting);
  return useMemo(() => Object.fromEntries(JSON.parse(slice)), [slice]);
}

/** The kind of printer that a screen prints on: the user's own choice, until the settings name another kind. */
export function usePrintMode(settings: PrintSettings, first?: PrintKind): [PrintKind, (mode: PrintKind) => void] {
  const saved = printerModeFromSettings(getter(settings));
  const [chosen, setChosen] = useState({ saved, mode: first ?? saved });
  if (chosen.saved !== saved) setChosen({ saved, mode: saved });
  return [chosen.mode, (mode) => setChosen({ saved, mode })];
}
