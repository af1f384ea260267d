import { createStore } from '@renderer/foundation/state/store';
import { type FeatureName, isFeatureOn } from '@shared/settings/feature-switches';
import { useSyncExternalStore } from 'react';

/** The open company's settings as last read: key to stored value, replaced as a whole and never changed in place. */
export type SettingsSnapshot = Readonly<Record<string, string | null>>;

const snapshot = createStore<SettingsSnapshot>({});

export const getSettingsSnapshot = snapshot.get;
export const setSettingsSnapshot = snapshot.set;
export const subscribeSettingsSnapshot = snapshot.watch;

/** The stored value, or nothing when the company has none. */
export const settingValue = (key: string): string | undefined => snapshot.get()[key] ?? undefined;

export const featureOn = (name: FeatureName): boolean => isFeatureOn(snapshot.get(), name);

/** A setting's value for a view, which is redrawn only when that value changes. */
export const useSettingsSnapshot = snapshot.use;
export const useSettingValue = (key: string): string | undefined =>
  useSyncExternalStore(subscribeSettingsSnapshot, () => settingValue(key));
export const useFeature = (name: FeatureName): boolean =>
  useSyncExternalStore(subscribeSettingsSnapshot, () => featureOn(name));

type KeyFilter = (key: string) => boolean;

let lastSlice: { of: SettingsSnapshot; filter: KeyFilter; text: string } | undefined;

/** The matching settings as one text, so that a change can be found by comparing texts. */
export function sliceOf(filter: KeyFilter): string {
  const of = snapshot.get();
  if (lastSlice?.of !== of || lastSlice.filter !== filter) {
    const keys = Object.keys(of).filter(filter).sort();
    lastSlice = { of, filter, text: JSON.stringify(keys.map((key) => [key, of[key]])) };
  }
  return lastSlice.text;
}

/** For views that depend on many settings. The filter is defined once, outside the view. */
export const useSettingsSlice = (filter: KeyFilter): string =>
  useSyncExternalStore(subscribeSettingsSnapshot, () => sliceOf(filter));
