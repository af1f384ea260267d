import { resetHistory, trackHistory } from '@renderer/foundation/page/history-position';
import { expect, test, vi } from 'vitest';
import { showErrorNotice } from './error-notices';
import { goBackOr, historyKeyFor } from './history';
import { layoutModeOf } from './layout-mode';

const shown = vi.hoisted(() => vi.fn());
vi.mock('@renderer/foundation/page/toasts', () => ({ showToast: { error: shown } }));

test('a refusal that repeats itself is said once', () => {
  vi.useFakeTimers();
  const tell = (channel: string) => showErrorNotice({ code: 'PERMISSION_DENIED', channel, message: channel });
  for (const channel of ['A', 'A', 'B', 'A']) tell(channel);
  vi.advanceTimersByTime(1500);
  tell('A');
  expect(shown.mock.calls.map(([message]) => message)).toEqual(['A', 'B', 'A', 'A']);
  expect(shown).toHaveBeenCalledWith('A', 'Not allowed');
  vi.useRealTimers();
});

test('back leads to the page before, and from a report opened by itself to all reports', () => {
  const navigate = vi.fn();
  resetHistory('first');
  expect(goBackOr(navigate, '/reports')).toBe(false);
  expect(goBackOr(navigate, '/reports/sale')).toBe(true);
  trackHistory('PUSH', 'second');
  expect(goBackOr(navigate, '/reports/sale')).toBe(true);
  expect(navigate.mock.calls).toEqual([['/reports', { replace: true }], [-1]]);
});

test('Alt with an arrow goes through the history, but moves the cursor on a Mac', () => {
  const press = { key: 'ArrowLeft', altKey: true, ctrlKey: false, metaKey: false, shiftKey: false };
  expect(historyKeyFor(press, true, false)).toBe('back');
  expect(historyKeyFor(press, false, true)).toBe('back');
  expect(historyKeyFor(press, true, true)).toBeUndefined();
  expect(historyKeyFor({ ...press, shiftKey: true }, false, false)).toBeUndefined();
  expect(historyKeyFor({ ...press, key: 'ArrowRight' }, false, false)).toBe('forward');
});

test('the navigation gives way to the page', () => {
  expect([900, 899, 600, 599].map(layoutModeOf)).toEqual(['wide', 'compact', 'compact', 'narrow']);
});
