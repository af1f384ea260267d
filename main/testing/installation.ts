import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { getDataSource, setDataSource } from '@main/db/data-source';
import { afterEach, beforeEach, vi } from 'vitest';

/**
 * Gives each test of a file a data folder of its own, in which companies are opened as in an installed program.
 * Answers where that folder is now.
 */
export function installForTests(): () => string {
  let folder = '';
  let argv: string[] = [];
  beforeEach(() => {
    folder = mkdtempSync(join(tmpdir(), 'borvik-installation-'));
    argv = process.argv;
    process.argv = [...argv, `--user-data-dir=${folder}`];
    vi.stubEnv('BORVIK_ISOLATED_RUN', '');
    for (const method of ['info', 'warn', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {});
  });
  afterEach(() => {
    getDataSource()?.destroy();
    setDataSource(undefined);
    process.argv = argv;
    vi.unstubAllEnvs();
    vi.restoreAllMocks();
    rmSync(folder, { recursive: true, force: true });
  });
  return () => folder;
}
