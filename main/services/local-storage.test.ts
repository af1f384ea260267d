/*
 * Runs the store against a real file in a test data folder, starting it anew to see what outlasts
 * a run. Each test begins without the file, and startWith can put a given content there before the
 * module is loaded. The cases cover the written format, damaged files, values that are not texts
 * and a write that fails.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { ownDataFolder } from '@main/testing/fake-desktop';
import { beforeEach, expect, test, vi } from 'vitest';

const folder = ownDataFolder();
const file = join(folder, 'local-storage.json');

/** The store as a newly started program finds it. */
async function startWith(content?: string) {
  // The store keeps its values in the module, so only a fresh import reads the file again.
  vi.resetModules();
  if (content !== undefined) writeFileSync(file, content);
  return (await import('./local-storage')).localStorageBridge;
}

// The recursive option is needed because the last test leaves a folder in the file's place.
beforeEach(() => rmSync(file, { recursive: true, force: true }));

test('values are texts, written at every change and found again by the next start', async () => {
  const store = await startWith();
  expect(store.getValue('k')).toBeNull();
  expect(existsSync(file)).toBe(false);

  store.setValue('k', null);
  store.setValue('n', 5);
  store.setValue('__proto__', true);
  expect(readFileSync(file, 'utf8')).toBe('{\n\t"k": "",\n\t"n": "5",\n\t"__proto__": "true"\n}');

  const next = await startWith();
  expect(next.getValue('k')).toBe('');
  expect(next.getValue('__proto__')).toBe('true');
  // Names that plain objects inherit must not pass for stored keys.
  expect(next.getValue('toString')).toBeNull();
  next.removeValue('k');
  expect(Object.keys(next.getAll())).toEqual(['n', '__proto__']);
  expect(readdirSync(folder)).toEqual(['local-storage.json']);
});

test.each(['{"broken', '5', '"text"', 'null', '["a"]'])('a damaged file is an empty store: %s', async (content) => {
  expect((await startWith(content)).getAll()).toEqual({});
});

test('values that are not texts are read as texts', async () => {
  expect((await startWith('{"a": 5, "b": true, "c": null}')).getAll()).toEqual({ a: '5', b: 'true', c: 'null' });
});

test('a change that cannot be written holds for the rest of the run', async () => {
  const store = await startWith('{"old": "1"}');
  // Values load at first use, so this must come before the file is removed.
  store.getAll();
  rmSync(file);
  // A folder in the file's place cannot be written over, whoever the user is.
  mkdirSync(join(file, 'in-the-way'), { recursive: true });
  store.setValue('new', '2');
  expect(store.getAll()).toEqual({ old: '1', new: '2' });
});
