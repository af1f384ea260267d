import { rmSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';

const LONGEST_END_MS = 20_000;

/** Removes a folder that a browser has used. It may write there while it ends, so one look at the folder is not enough. */
export async function removeFolder(folder: string): Promise<void> {
  const deadline = Date.now() + LONGEST_END_MS;
  for (;;) {
    try {
      return rmSync(folder, { recursive: true, force: true });
    } catch (error) {
      if (Date.now() > deadline) throw error;
      await wait(100);
    }
  }
}
