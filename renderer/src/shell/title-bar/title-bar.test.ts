import { expect, test, vi } from 'vitest';
import { titleBarThemeFor } from '../chrome/title-bar-theme';
import { hasMoreRoom, MAX_COLLAPSE, nextCollapseLevel } from './collapse';

vi.mock('@renderer/theme/color-mode', () => ({}));

test('the bar gives up room step by step and begins anew when there is more of it', () => {
  expect(nextCollapseLevel(0, true, false)).toBe(1);
  expect(nextCollapseLevel(2, false, false)).toBe(2);
  expect(nextCollapseLevel(MAX_COLLAPSE, true, false)).toBe(MAX_COLLAPSE);
  expect(nextCollapseLevel(3, true, true)).toBe(0);

  const before = { width: 800, slots: 300 };
  expect(hasMoreRoom({ ...before, width: 801 }, before)).toBe(false);
  expect(hasMoreRoom({ ...before, width: 802 }, before)).toBe(true);
  expect(hasMoreRoom({ ...before, slots: 290 }, before)).toBe(true);
  // The slots shrink because the bar does.
  expect(hasMoreRoom({ width: 700, slots: 200 }, before)).toBe(false);
});

test('the system’s buttons take the colours of what is drawn below them', () => {
  const palette = { background: { paper: '#ffffff', default: '#f5f6f8' }, text: { secondary: '#5b6779' } } as never;
  const colors = (owner: Parameters<typeof titleBarThemeFor>[0]) => titleBarThemeFor(owner, palette, 'system')?.color;
  expect(colors({ kind: 'shell' })).toBe('#ffffff');
  expect(colors({ kind: 'strip', tone: 'canvas' })).toBe('#f5f6f8');
  expect(colors({ kind: 'strip', tone: 'dark' })).toBe('#212934');
  const seeThrough = { background: { paper: 'rgba(0, 0, 0, 0.5)' }, text: { secondary: '#5b6779' } } as never;
  expect(titleBarThemeFor({ kind: 'shell' }, seeThrough, 'light')).toBeUndefined();
});
