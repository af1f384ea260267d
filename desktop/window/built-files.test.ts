/*
 * Checks which request paths builtFile answers from a temporary folder and which it refuses.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { builtFile } from './built-files';

it('answers what lies in the folder of the page, and nothing beside it', async () => {
  const root = mkdtempSync(join(tmpdir(), 'borvik-built-'));
  mkdirSync(join(root, 'page/assets'), { recursive: true });
  // Each file contains its own name, so the body shows which one was read.
  for (const name of ['secret', 'page/index.html', 'page/assets/_a-1.js']) writeFileSync(join(root, name), name);
  const read = async (path: string) => String((await builtFile(join(root, 'page'), path)).body);
  expect(await read('/')).toBe('page/index.html');
  expect(await read('//assets/_a-1.js')).toBe('page/assets/_a-1.js');
  // The first four fail the name check; assets passes it, but a folder cannot be read as a file.
  for (const path of ['/../secret', '/..%2fsecret', '/assets\\..\\..\\secret', '/C:/secret', '/assets'])
    expect(await read(path)).toBe('Not found');
  rmSync(root, { recursive: true });
});
