import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { expect, it } from 'vitest';
import { freePlace } from './file-dialogs';

it('a file that nobody was asked about lies beside those of its name', async () => {
  const folder = join(mkdtempSync(join(tmpdir(), 'borvik-downloads-')), 'new');
  const names = [];
  for (let count = 0; count < 3; count++) {
    const path = await freePlace(folder, 'Sale report.xlsx');
    writeFileSync(path, '');
    names.push(basename(path));
  }
  expect(names).toEqual(['Sale report.xlsx', 'Sale report (2).xlsx', 'Sale report (3).xlsx']);
});
