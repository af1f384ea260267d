/*
 * Tries the rules of layers.mjs on small invented maps of imports; no source file is read. The
 * layer, package and folder tables are the real ones, so a change to them can call for a change
 * here.
 */
import { expect, test } from 'vitest';
import { circleFaults, importFault, lapsedRules, placeFault } from './layers.mjs';

test.each([
  ['renderer/src/main.tsx', '../../main/logger', false],
  ['renderer/src/main.tsx', '@shared/../main/logger', false],
  ['renderer/src/main.tsx', 'node:fs', false],
  ['renderer/src/parties/list.test.ts', '@main/logger', false],
  ['renderer/src/foundation/forms/forms.tsx', '../../shell/history', false],
  ['renderer/src/foundation/forms/forms.tsx', '../lists/selection', false],
  ['renderer/src/shell/app.tsx', '@renderer/parties/routes', true],
  ['shared/format/html.ts', '@desktop/types', false],
  ['main/db/data-source.ts', '@main/migrations', false],
  ['main/ipc/result.ts', '@main/testing/companies', false],
  ['main/db/data-source.test.ts', '@main/testing/companies', true],
  ['main/ipc/result.ts', '../logger', true],
  ['main/ipc/result.ts', 'exceljs', false],
  ['tests/items.test.ts', 'exceljs', false],
  ['tests/items.test.ts', '@main/logger', true],
  ['main/workbooks/write-sheet.ts', 'exceljs', true],
])('%s may import %s: %s', (file, specifier, allowed) => {
  expect(importFault(file, specifier) === undefined).toBe(allowed);
});

// A layer's name ends at the first slash or dot, so `logger.test.ts` belongs to `logger`.
test('a folder in no layer is refused', () => {
  expect(placeFault('main/helpers/dates.ts')).toContain('add it to scripts/layers.mjs');
  expect(placeFault('main/logger.test.ts')).toBeUndefined();
});

// `exceljs` is reported by its own name because the package is gone, `join-pdfs.ts` because its
// package remains but that file no longer imports it. A folder alone keeps the `locales` rule
// alive.
test('a rule for what is gone is refused', () => {
  const sources = new Map([['tests/pdf.ts', ['@cantoo/pdf-lib']]]);
  const lapsed = lapsedRules(sources, ['renderer/src/locales'], ['@cantoo/pdf-lib']).join();
  for (const name of ['main/logger,', 'exceljs,', 'desktop/documents/join-pdfs.ts'])
    expect(lapsed).toContain(name.replace(',', ''));
  expect(lapsed).not.toMatch(/tests.pdf|locales/);
});

/**
 * The names go under `shared/` because a file outside the top folders counts as a test, and its
 * imports would be ignored.
 */
const circlesIn = (files) => circleFaults(new Map(Object.entries(files).map(([name, to]) => [`shared/${name}`, to])));

// In the first case no two files import each other, yet `a/b/x.ts` leads from `shared/a/b/` to
// `shared/a/c/` and `a/c/y.ts` leads back, which makes one circle.
test.each([
  [
    'two deep folders, by different files',
    { 'a/b/x.ts': ['../c/x'], 'a/b/y.ts': [], 'a/c/x.ts': [], 'a/c/y.ts': ['../b/y'] },
    1,
  ],
  ['three folders', { 'a/index.ts': ['../b'], 'b/index.tsx': ['@shared/c/x'], 'c/x.ts': ['../a/'] }, 1],
  ['two files', { 'a/index.ts': ['./x'], 'a/x.ts': ['.'] }, 1],
  ['a file and a sub-folder', { 'x.ts': ['./a/x'], 'a/x.ts': [], 'a/y.ts': ['../x'] }, 1],
  [
    'one file above a sub-folder and one below it',
    { 'top.ts': ['./a/x'], 'a/x.ts': ['../low', 'zod'], 'low.ts': [] },
    0,
  ],
  [
    'a file that joins the folder of its name',
    { 'a.ts': ['./a/x'], 'a/x.ts': ['../b'], 'b.ts': [], 'b/x.ts': ['../a'] },
    0,
  ],
  ['a test that imports upwards', { 'a/x.ts': ['../b/x'], 'b/x.ts': [], 'b/x.test.ts': ['../a/x'] }, 0],
])('circles among %s', (_, files, count) => {
  expect(circlesIn(files)).toHaveLength(count);
});

// The import of `../c` is left out, since it leads to `shared/c.ts`, outside the circle.
test('a circle is told with the imports that form it', () => {
  const [fault] = circlesIn({ 'a/x.ts': ['../b/x', '../c'], 'b/x.ts': ['@shared/a/x'], 'c.ts': [] });
  expect(fault.split('\n  ')).toEqual([
    expect.stringContaining('shared/a/ -> shared/b/ -> shared/a/'),
    'shared/a/x.ts imports ../b/x',
    'shared/b/x.ts imports @shared/a/x',
  ]);
});
