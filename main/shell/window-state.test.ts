/*
 * Covers how the window's saved state is read, fitted to the displays and written back. Parsing
 * and fitting are tested as pure functions with made-up displays; saving goes through a real file
 * in a data folder of its own, with a fake window. The tests that write begin by setting the
 * file's content, so they do not depend on one another.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fakeWindow, ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { afterEach, expect, test, vi } from 'vitest';
import { loadWindowState, parseWindowState, restoreBounds, saveColorMode, trackWindowState } from './window-state';

const file = join(ownDataFolder(), 'window-state.json');
/**
 * The two areas lie side by side: the second begins at x 1920, where the first ends.
 */
const display = { x: 0, y: 0, width: 1920, height: 1040 };
const second = { x: 1920, y: 0, width: 1280, height: 984 };
const place = (x: number | undefined, y: number | undefined, width: number, height: number) =>
  parseWindowState({ x, y, width, height });

// Puts the real clock back, since one test replaces it.
afterEach(() => vi.useRealTimers());

test('what the file does not say well is as in a first start', () => {
  const first = { x: undefined, y: undefined, width: 1280, height: 800, isMaximized: true, colorMode: 'light' };
  expect(parseWindowState({})).toEqual(first);
  // Numbers as text, a width of zero, a 1 in place of true and an unknown colour each fall back on
  // their own.
  expect(parseWindowState({ x: '1', y: null, width: 0, height: '800', isMaximized: 1, colorMode: 'red' })).toEqual(
    first,
  );
  expect(parseWindowState({ isMaximized: false, colorMode: 'system' })).toMatchObject({
    isMaximized: false,
    colorMode: 'system',
  });
});

// The edge cases turn on the 120 pixels of title bar that must be visible: at x 1801 a display
// 1920 wide shows 119, so the place is dropped, and at 1800 it shows exactly 120. The window at x
// 2000 is 1400 wide and is cut to the second display's 1280. Without a place, 2400 by 100 becomes
// 1920 by 480, cut to the display in one direction and raised to the least size in the other.
test.each([
  ['a place in reach stays', place(100, 50, 900, 700), [display], [100, 50, 900, 700]],
  ['a display that is gone', place(3000, 50, 900, 700), [display], [undefined, undefined, 900, 700]],
  ['a title bar above the top', place(100, -20, 900, 700), [display], [undefined, undefined, 900, 700]],
  ['less of the title bar than can be grabbed', place(1801, 50, 900, 700), [display], [undefined, undefined, 900, 700]],
  ['just enough of it', place(1800, 50, 900, 700), [display], [1800, 50, 900, 700]],
  ['a window larger than the display', place(-100, 0, 2400, 1600), [display], [-100, 0, 1920, 1040]],
  ['the second display', place(2000, 40, 1400, 900), [display, second], [2000, 40, 1280, 900]],
  ['a display smaller than the least size', place(0, 0, 800, 600), [{ ...display, width: 500 }], [0, 0, 500, 600]],
  ['no place yet', place(undefined, undefined, 2400, 100), [display], [undefined, undefined, 1920, 480]],
])('the window opens where it can be reached: %s', (_, saved, areas, [x, y, width, height]) => {
  expect(restoreBounds(saved, areas, areas[0])).toMatchObject({ x, y, width, height });
});

test('the place is saved when the window comes to rest, beside what else the file holds', async () => {
  vi.useFakeTimers();
  startFakeDesktop();
  writeFileSync(file, '{"colorMode": "dark", "other": 1}');
  const window = fakeWindow();
  const saveNow = trackWindowState(window);
  window.emit('bounds');
  await vi.advanceTimersByTimeAsync(400);
  window.emit('bounds');
  await vi.advanceTimersByTimeAsync(400);
  // 800 ms have passed since the first event but only 400 since the second, which started the
  // delay of 500 anew.
  expect(readFileSync(file, 'utf8')).not.toContain('width');
  await vi.advanceTimersByTimeAsync(200);
  const saved = { colorMode: 'dark', other: 1, x: 10, y: 20, width: 900, height: 700, isMaximized: false };
  // The exact text shows that the file's own keys stay, in their old places, with the new ones
  // after them.
  expect(readFileSync(file, 'utf8')).toBe(JSON.stringify(saved, null, '\t'));

  // The normal bounds stay as they were, so a maximized window keeps the size it will return to.
  window.current.maximized = true;
  await saveNow();
  expect(loadWindowState()).toMatchObject({ x: 10, width: 900, isMaximized: true, colorMode: 'dark' });
});

test('the colour mode is written only when it changes', () => {
  writeFileSync(file, '{"colorMode":"dark"}');
  saveColorMode('dark');
  // A rewrite would have indented the text, so the unchanged compact form proves that nothing was
  // written.
  expect(readFileSync(file, 'utf8')).toBe('{"colorMode":"dark"}');
  saveColorMode('light');
  expect(readFileSync(file, 'utf8')).toBe('{\n\t"colorMode": "light"\n}');
});
