import { expect, test } from 'vitest';
import { buildShadows, buildTheme } from './theme';
import { leadingInset, mixWithWhite, modeColors, shadow, trailingInset } from './tokens';

test('dark mode has surfaces and steps of its own', () => {
  const { palette } = buildTheme('dark');
  expect([palette.DataGrid.bg, palette.tokens.sale, palette.primary[900], palette.primary[50]]).toEqual([
    '#25282f',
    '#60a5fa',
    '#e8f4ff',
    '#1e293b',
  ]);
  expect(modeColors('system')).toBe(modeColors('light'));
});

test('menus and dialogs share the 25 levels of shadow', () => {
  const levels = buildShadows('light');
  expect([levels.length, levels[8], levels[9]]).toEqual([25, shadow.light.menu, shadow.light.dialog]);
});

test.each([
  ['#1a1d24', 0.05, '#25282f'],
  ['#1a1d24', 0, '#1a1d24'],
  ['#1a1d24', 1, '#ffffff'],
])('%s mixed with white by %s is %s', (color, proportion, mixed) => {
  expect(mixWithWhite(color, proportion)).toBe(mixed);
});

test('a title bar leaves room for the buttons of the system', () => {
  expect([leadingInset('mac', false), leadingInset('mac', true), leadingInset('windows', false)]).toEqual([
    '76px',
    '8px',
    '8px',
  ]);
  expect(trailingInset('mac')).toBe('8px');
});
