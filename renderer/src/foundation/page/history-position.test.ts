/*
 * Checks how the window's place in its history is worked out, first as a pure function and then
 * through the shared store, and how lists remember their last query. Both keep module-level state,
 * so the steps within a test build on each other.
 */
import { expect, it } from 'vitest';
import {
  canGoBack,
  canGoForward,
  getHistoryPosition,
  type NavigationKind,
  nextHistoryPosition,
  resetHistory,
  trackHistory,
} from './history-position';
import { listLeftHref, listReturnHref, rememberListUrl } from './list-memory';

// Each letter is one entry's key. In 'xyx' at 1, both x are one step away and the earlier wins; in
// 'xyzx' at 2, the x at 3 is nearer than the one at 0. An unknown key on POP counts as a new
// entry: 'abc' at 1 drops c and becomes 'abn'.
it.each<[keys: string, index: number, kind: NavigationKind, to: string, nextKeys: string, nextIndex: number]>([
  ['abc', 2, 'POP', 'a', 'abc', 0],
  ['abc', 0, 'PUSH', 'd', 'ad', 1],
  ['abc', 1, 'REPLACE', 'd', 'adc', 1],
  ['abc', 1, 'PUSH', 'b', 'abc', 1],
  ['xyx', 1, 'POP', 'x', 'xyx', 0],
  ['xyzx', 2, 'POP', 'x', 'xyzx', 3],
  ['abc', 1, 'POP', 'n', 'abn', 2],
])('%s at %i, %s %s', (keys, index, kind, to, nextKeys, nextIndex) => {
  expect(nextHistoryPosition({ keys: [...keys], index }, kind, to)).toEqual({ keys: [...nextKeys], index: nextIndex });
});

it('knows whether there is a way back and forward', () => {
  resetHistory('first');
  trackHistory('PUSH', 'second');
  expect([canGoBack, canGoForward].map((can) => can(getHistoryPosition()))).toEqual([true, false]);
  trackHistory('POP', 'first');
  expect([canGoBack, canGoForward].map((can) => can(getHistoryPosition()))).toEqual([false, true]);
});

it('leads back to a list as it was left', () => {
  expect(listReturnHref('/parties')).toBe('/parties');
  rememberListUrl('/parties', 'q=ali');
  expect(listReturnHref('/parties')).toBe('/parties?q=ali');
  expect(listLeftHref('/parties')).toBe('/parties?q=ali');
  // Another list is now the latest one, so the way to the parties no longer carries their query.
  rememberListUrl('/items', 'q=tea');
  expect(listLeftHref('/parties')).toBe('/parties');
  rememberListUrl('/parties', '');
  expect(listReturnHref('/parties')).toBe('/parties');
});
