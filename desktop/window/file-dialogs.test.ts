/*
 * Checks how file names are picked without asking the user, against real files in temporary
 * folders.
 */
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { expect, it } from 'vitest';
import { freePlace, withEnding } from './file-dialogs';

it('a file that nobody was asked about lies beside those of its name', async () => {
  const folder = join(mkdtempSync(join(tmpdir(), 'borvik-downloads-')), 'new');
  const names = [];
  for (let count = 0; count < 3; count++) {
    const path = await freePlace(folder, 'Sale report.xlsx');
    // freePlace only looks for a free name and reserves nothing, so the file must exist before the
    // next round.
    writeFileSync(path, '');
    names.push(basename(path));
  }
  expect(names).toEqual(['Sale report.xlsx', 'Sale report (2).xlsx', 'Sale report (3).xlsx']);
});

it('a name typed without its ending gets it, and replaces no file for that', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'borvik-documents-'));
  writeFileSync(join(folder, 'March.xlsx'), '');
  const saved = async (typed: string) =>
    basename(await withEnding(join(folder, typed), { title: '', proposedName: 'Sale report.xlsx' }));
  // "Sales 1.4" gets the ending although .4 looks like one, since only .xlsx counts here. "March"
  // would become March.xlsx, which is taken, so it gets the number 2.
  expect(await Promise.all(['April', 'Sales 1.4', 'April.XLSX', 'March.xlsx', 'March'].map(saved))).toEqual([
    'April.xlsx',
    'Sales 1.4.xlsx',
    'April.XLSX',
    'March.xlsx',
    'March (2).xlsx',
  ]);
});
