import { randomBytes } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { preUpgradeCopyOf } from './open-company';
import { discardDbFiles } from './safe-copy';

const STAGING_NAME = /^\.restore-staging-\d+-[0-9a-z]+\.sqlite/;

/** Deletes the half-made companies that a killed program has left in these folders; at the start none is being made. */
export function discardAbandonedStagingFiles(...folders: string[]): void {
  for (const folder of folders.filter(existsSync)) {
    for (const name of readdirSync(folder)) {
      if (STAGING_NAME.test(name)) discardDbFiles(join(folder, name));
    }
  }
}

/** Lends the work a place beside the companies in which to make a new one; whatever is left there afterwards is deleted. */
export async function withStagingFile<Result>(
  folder: string,
  work: (stagingPath: string) => Promise<Result>,
): Promise<Result> {
  mkdirSync(folder, { recursive: true });
  const stagingPath = join(folder, `.restore-staging-${Date.now()}-${randomBytes(6).toString('hex')}.sqlite`);
  try {
    return await work(stagingPath);
  } finally {
    discardDbFiles(stagingPath);
    discardDbFiles(preUpgradeCopyOf(stagingPath));
  }
}
