/*
 * Checks which tab is active after one closes and that stepping wraps at the end. Uids come from a
 * counter that keeps running between tests, so the cases name places and look the uids up.
 */
import { expect, test } from 'vitest';
import { type FormTabs, firstTab, stepTab, withNewTab, withoutTab } from './tabs';

/** Four tabs by their places, with one active. */
function four(active: number): FormTabs {
  const tabs = withNewTab(withNewTab(withNewTab(firstTab())));
  return { ...tabs, active: tabs.list[active]!.uid };
}

// The numbers are places in the list of four before closing. With place 3 closed, nothing has
// moved into it, so the last remaining tab, place 2, becomes active.
test.each([
  ['the active one in the middle leaves the one to its right', 1, 1, 2],
  ['the active last one leaves the one before it', 3, 3, 2],
  ['another one leaves the active one', 1, 3, 1],
])('closing %s', (_name, active, closed, left) => {
  const tabs = four(active);
  const rest = withoutTab(tabs, tabs.list[closed]!.uid);
  expect(rest.list).toHaveLength(3);
  expect(rest.active).toBe(tabs.list[left]!.uid);
});

test('stepping goes round', () => {
  const last = four(3);
  expect(stepTab(last, 1).active).toBe(last.list[0]!.uid);
  expect(stepTab(stepTab(last, 1), -1).active).toBe(last.active);
});
