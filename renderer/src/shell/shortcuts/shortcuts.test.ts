import { expect, test, vi } from 'vitest';
import { APP_SHORTCUT_BINDINGS, type Availability } from './bindings';
import { formatShortcut } from './key-names';
import { formShortcutFor, type KeyPress, resolveAppShortcut } from './keys';
import { activityRows, runnableRows } from './shortcut-columns';

vi.stubGlobal('navigator', { platform: 'Linux x86_64', userAgent: '' });

const all: Availability = { featureOn: () => true, canCall: () => true, isIndia: () => true };

/** A press such as "Ctrl+Alt+S", with the code that a browser gives to letters and digits on every keyboard. */
function press(combo: string): KeyPress {
  const held = combo.split('+');
  const key = held.pop()!;
  const has = (name: string) => held.includes(name);
  return {
    key,
    keyCode: key.length === 1 ? key.charCodeAt(0) : 0,
    altKey: has('Alt'),
    ctrlKey: has('Ctrl'),
    metaKey: has('Meta'),
    shiftKey: has('Shift'),
  };
}

test.each([
  ['Alt+S', '/sale/invoices/new', '/sale/invoices/new'],
  ['Shift+P', '/parties', undefined],
  ['Shift+1', '/settings/general', undefined],
  ['Ctrl+Alt+S', undefined, undefined],
  ['Alt+Shift+S', undefined, undefined],
  // Number pads have the codes of small letters: this is 1.
  ['Alt+a', undefined, undefined],
])('%s opens %s, and %s while typing', (combo, route, whileTyping) => {
  const opened = (typing: boolean) => {
    const target = resolveAppShortcut(press(combo), all, typing);
    return target?.kind === 'route' ? target.route : undefined;
  };
  expect([opened(false), opened(true)]).toEqual([route, whileTyping]);
});

test('what the user may not open, no key opens and no row lists', () => {
  const few: Availability = {
    featureOn: (name) => name !== 'order_form_enabled',
    canCall: (operation) => operation !== 'SALE_GET_LIST',
    isIndia: () => false,
  };
  for (const combo of ['Alt+F', 'Alt+S', 'Shift+4'])
    expect(resolveAppShortcut(press(combo), few, false)).toBeUndefined();
  const rows = [...runnableRows('Alt', few), ...runnableRows('Shift', few)];
  expect(rows).toHaveLength(Object.keys(APP_SHORTCUT_BINDINGS).length - 6);
  expect(rows.map(({ label }) => label)).not.toContain('Sale Order');
});

test.each([
  ['Escape', 'CTRL_W'],
  ['Shift+Escape', undefined],
  ['Ctrl+Tab', 'CTRL_TAB'],
  ['Ctrl+Shift+Tab', 'CTRL_SHIFT_TAB'],
  ['Meta+Tab', undefined],
  ['Meta+Enter', 'CTRL_ENTER'],
  ['Ctrl+S', 'CTRL_S'],
  ['Meta+W', 'CTRL_W'],
  ['Ctrl+Shift+S', undefined],
  ['Ctrl+A', undefined],
])('%s presses the control %s', (combo, id) => {
  expect(formShortcutFor(press(combo))).toBe(id);
});

test('the keys of forms are listed by the names that the keyboard has', () => {
  const rows = activityRows(false, 'Close');
  expect(rows.map(({ label, combo }) => `${label}: ${formatShortcut(combo, 'mac')}`)).toEqual([
    'Save: ⌘S',
    'Save & New: ⌘N',
    'Save & Print: ⌘P',
    'Save & Preview: ⌘R',
    'Open New Tab: ⌘T',
    'Close: ⌘W',
    'Open Next Tab: ⌃Tab',
    'Open Previous Tab: ⌃⇧Tab',
  ]);
  expect(formatShortcut('Mod+K')).toBe('Ctrl+K');
});
