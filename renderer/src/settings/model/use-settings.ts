import { getter, type SettingReader } from '@shared/settings/stored-settings';
import { createContext, use, useSyncExternalStore } from 'react';
import type { PageState } from './page-state';
import { countryCodeOf, isFeature, type PageValues, type SwitchKey } from './page-values';
import type { SettingsModel } from './settings-model';

export const SettingsModelContext = createContext<SettingsModel | null>(null);

export const useSettingsModel = (): SettingsModel => use(SettingsModelContext)!;

/** A part of the page's state; the view is redrawn only when that part changes. */
export function usePageState<Part>(partOf: (state: PageState) => Part): Part {
  const { watch, get } = useSettingsModel();
  return useSyncExternalStore(watch, () => partOf(get()));
}

export const usePageValues = (): PageValues => usePageState(({ values }) => values);

export const usePageValue = (key: string): string | undefined => usePageState(({ values }) => values[key]);

export const useSwitch = (key: SwitchKey): boolean => usePageState(({ values }) => isFeature(values, key));

/** What one of the printouts' own rules makes of the page's values. */
export const usePrintValue = <Value>(rule: (get: SettingReader) => Value): Value =>
  usePageState(({ values }) => rule(getter(values)));

export const useCountryCode = (): string => usePageState(({ values }) => countryCodeOf(values));
