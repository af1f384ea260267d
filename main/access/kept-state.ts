import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { isIsolatedRun, userDataDir } from '@main/app-folders';
import { logger } from '@main/logger';
import { writeFileAtomic } from '@main/support/files';
import { z } from 'zod';

/** What a restart of the program must not undo: it would be a way round the lock and the waits. */
const keptState = z.object({
  /** The program was locked by hand and not unlocked since. */
  locked: z.boolean(),
  /** Wrong passcodes in a row, by what and whom they were for. */
  failures: z.record(z.string(), z.int().positive()),
});
type KeptState = z.infer<typeof keptState>;

const keptFile = (): string => join(userDataDir(), 'access-state.json');

export function readKeptState(): KeptState {
  try {
    if (!isIsolatedRun()) return keptState.parse(JSON.parse(readFileSync(keptFile(), 'utf8')));
  } catch {
    // Nothing was kept yet.
  }
  return { locked: false, failures: {} };
}

/** A failure to write holds up nobody: this run knows the state without the file. */
export function keepState(change: (state: KeptState) => void): void {
  if (isIsolatedRun()) return;
  const state = readKeptState();
  const before = JSON.stringify(state);
  change(state);
  if (JSON.stringify(state) === before) return;
  try {
    writeFileAtomic(keptFile(), JSON.stringify(state), 0o600);
  } catch (error) {
    logger.error(error);
  }
}
