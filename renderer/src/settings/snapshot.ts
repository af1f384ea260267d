import { createStore } from '../foundation/store';

/** The open company's settings as last read: key to stored value, replaced as a whole and never changed in place. */
export type SettingsSnapshot = Readonly<Record<string, string | null>>;

const snapshot = createStore<SettingsSnapshot>({});

export const getSettingsSnapshot = snapshot.get;
export const setSettingsSnapshot = snapshot.set;
export const watchSettingsSnapshot = snapshot.watch;

/** The stored value, or nothing when the company has none. */
export const settingValue = (key: string): string | undefined => snapshot.get()[key] ?? undefined;
