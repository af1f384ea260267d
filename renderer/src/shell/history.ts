import { borvik } from '@renderer/bridge';
import {
  canGoBack,
  canGoForward,
  endHistory,
  getHistoryPosition,
  type HistoryPosition,
  resetHistory,
  trackHistory,
} from '@renderer/foundation/page/history-position';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { useLayoutEffect } from 'react';
import { type NavigateFunction, useLocation, useNavigationType } from 'react-router';

/** The frame begins a history of its own; what was before it cannot be gone back to. */
export function useHistoryTracking() {
  const { key } = useLocation();
  const kind = useNavigationType();
  useLayoutEffect(() => {
    if (getHistoryPosition().keys.length > 0) trackHistory(kind, key);
    else resetHistory(key);
  }, [kind, key]);
  useLayoutEffect(() => endHistory, []);
}

/** Goes one step back, unless there is none; answers whether there was. */
export function goBack(navigate: NavigateFunction): boolean {
  if (!canGoBack(getHistoryPosition())) return false;
  requestLeave(() => navigate(-1));
  return true;
}

/** Where Back leads from a screen that was opened directly: from a report to all reports. */
const backFallbackFor = (path: string): string | undefined => (/^\/reports\/./.test(path) ? '/reports' : undefined);

export const canGoBackFrom = (position: HistoryPosition, path: string): boolean =>
  canGoBack(position) || backFallbackFor(path) !== undefined;

export function goBackOr(navigate: NavigateFunction, path: string): boolean {
  if (goBack(navigate)) return true;
  const fallback = backFallbackFor(path);
  if (!fallback) return false;
  requestLeave(() => navigate(fallback, { replace: true }));
  return true;
}

export function goForward(navigate: NavigateFunction): boolean {
  if (!canGoForward(getHistoryPosition())) return false;
  requestLeave(() => navigate(1));
  return true;
}

/** Loads the window anew at the same address. */
export const reloadApp = () => requestLeave(() => borvik.app.reload());

export const APP_MENU_RELOAD = { id: 'reload', labelKey: 'shell.reloadApp', shortcut: 'Mod+R', run: reloadApp };

type HistoryKey = Pick<KeyboardEvent, 'key' | 'altKey' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/** On a Mac, Alt with an arrow moves the cursor by a word while typing. */
export function historyKeyFor(press: HistoryKey, inTextEntry: boolean, isMac: boolean): 'back' | 'forward' | undefined {
  if (!press.altKey || press.ctrlKey || press.metaKey || press.shiftKey || (inTextEntry && isMac)) return;
  if (press.key === 'ArrowLeft') return 'back';
  if (press.key === 'ArrowRight') return 'forward';
}
