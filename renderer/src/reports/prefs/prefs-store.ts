import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { createStore } from '@renderer/foundation/state/store';
import { useSyncExternalStore } from 'react';
import { EMPTY_PREFS, parsePrefs, prefsKeyFor, type ReportPrefs } from './report-prefs';

/** Reports wait no longer than this for their remembered periods. */
const LONGEST_WAIT_MS = 1500;

type Change = (prefs: ReportPrefs) => ReportPrefs;

interface ReportPrefsState {
  key?: string;
  prefs: ReportPrefs;
  ready: boolean;
  /** The stored record was read. Only then may it be written, or it would be lost. */
  loaded: boolean;
  /** The changes made before that. */
  pending: readonly Change[];
}

const START: ReportPrefsState = { prefs: EMPTY_PREFS, ready: false, loaded: false, pending: [] };

const state = createStore(START);

function write(): void {
  const { key, prefs } = state.get();
  // Losing a pin is not worth a message.
  if (key) borvik.localStorage.setValue(key, JSON.stringify(prefs)).catch(() => undefined);
}

/** Makes a user of a company the one whose preferences count. */
export async function loadReportPrefs(userId: number | undefined, companyKey?: string): Promise<void> {
  const key = prefsKeyFor(userId, companyKey);
  if (key === state.get().key) return;
  state.set({ ...START, key });
  const isCurrent = () => state.get().key === key && !state.get().loaded;
  const goOnWithout = () => isCurrent() && state.set({ ...state.get(), ready: true });
  const timer = setTimeout(goOnWithout, LONGEST_WAIT_MS);
  try {
    const stored = parsePrefs(accepted(await borvik.localStorage.getValue(key)));
    if (!isCurrent()) return;
    const { pending } = state.get();
    const prefs = pending.reduce((before, change) => change(before), stored);
    state.set({ key, prefs, ready: true, loaded: true, pending: [] });
    if (pending.length > 0) write();
  } catch {
    goOnWithout();
  } finally {
    clearTimeout(timer);
  }
}

export function updateReportPrefs(change: Change): void {
  const before = state.get();
  const prefs = change(before.prefs);
  if (prefs === before.prefs) return;
  state.set({ ...before, prefs, pending: before.loaded ? [] : [...before.pending, change] });
  if (before.loaded) write();
}

export const useReportPrefs = (): ReportPrefs => state.use().prefs;

/** One value of the preferences, for a view that need not be redrawn when another changes. */
export const useReportPref = <Value>(pick: (prefs: ReportPrefs) => Value): Value =>
  useSyncExternalStore(state.watch, () => pick(state.get().prefs));

export const useReportPrefsReady = (): boolean => useSyncExternalStore(state.watch, () => state.get().ready);
