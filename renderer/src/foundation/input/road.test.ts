/*
 * Sends keys down the real road, whose main steps are replaced by recorders, and checks who hears
 * them and in which order. One name at a time may take the key, which must silence the steps
 * behind it. The list of names heard is shared and emptied before each test.
 */
import { setAppLocked } from '@renderer/foundation/rights/lock-state';
import { beforeEach, expect, test, vi } from 'vitest';

/** Who has heard the last event, and who takes it. */
const { heard, taker, step } = vi.hoisted(() => {
  // Hoisted, since the mock factories below are moved above ordinary declarations and need the
  // recorder.
  const heard: string[] = [];
  const taker = { name: '' };
  const step = (name: string) => () => {
    heard.push(name);
    return name === taker.name;
  };
  return { heard, taker, step };
});
vi.mock('@renderer/foundation/page/toast-queue', () => ({ noteAct: step('toasts') }));
vi.mock('./awaited-form', () => ({
  // Silent when no form may open, which is how the lock shows in the list.
  keepForForm: (_: unknown, mayOpen: boolean) => mayOpen && step('awaited form')(),
  keepLetter: () => false,
  keepComposed: () => undefined,
  keepClick: step('awaited form'),
  awaitNextForm: step('awaited form'),
  awaitFormBehind: step('awaited form'),
  awaitNoForm: () => undefined,
}));
vi.mock('./beside', () => ({ closeBeside: step('lists'), holdOpening: () => undefined, noteInList: () => undefined }));
vi.mock('./scans/hear-keys', () => ({ takeScan: step('scans'), noteMouse: step('scans') }));
vi.mock('./scrolling', () => ({ noteScroll: () => undefined, takeScrollBar: () => false }));
vi.mock('./early-press', () => ({
  takeEarlyKey: step('early presses'),
  takeEarlyClick: step('early presses'),
  noteSaved: step('early presses'),
}));

const window = Object.assign(new EventTarget(), { document: new EventTarget() });
vi.stubGlobal('window', window);
vi.stubGlobal('document', window.document);

/**
 * Imported here because a static import would run before the stubs are in place.
 */
const { openRoad, setFrameKeys } = await import('./road');
openRoad();
setFrameKeys({ takeShortcut: step('shortcuts'), takeUnused: step('ways out') });

/** Sends a key past the window, and then past the document if nobody has taken it, as the browser does. */
function press(): boolean {
  const key = () => Object.assign(new Event('keydown', { cancelable: true }), { key: 'a' });
  // A key that is taken has its default prevented, so dispatchEvent answers false and the document
  // is left out.
  return window.dispatchEvent(key()) && window.document.dispatchEvent(key());
}

beforeEach(() => {
  heard.length = 0;
  taker.name = '';
});

const WAY = ['awaited form', 'scans', 'early presses', 'toasts', 'shortcuts', 'ways out'];

// Toasts are left out because that step only looks on and is not meant to take a key.
test.each(WAY.filter((name) => name !== 'toasts'))(
  'a key that is taken by "%s" is heard by nobody behind it',
  (name) => {
    taker.name = name;
    expect(press()).toBe(false);
    expect(heard).toEqual(WAY.slice(0, WAY.indexOf(name) + 1));
  },
);

test('a key that nobody takes reaches its control, and under the lock neither a scan nor a shortcut takes one', () => {
  expect(press()).toBe(true);
  expect(heard).toEqual(WAY);
  heard.length = 0;
  setAppLocked(true);
  expect(press()).toBe(true);
  expect(heard).toEqual(['early presses', 'toasts']);
});
