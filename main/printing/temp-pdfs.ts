import { readdirSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const TEMP_PDF_MAX_AGE_MS = 24 * 60 * 60 * 1000;

const tempPdfDir = (): string => join(tmpdir(), 'Borvik PDF');

function removeIfOld(file: string): boolean {
  try {
    const { mtimeMs } = statSync(file);
    if (Date.now() - mtimeMs <= TEMP_PDF_MAX_AGE_MS) return false;
    rmSync(file);
    return true;
  } catch {
    // Another program may still show it.
    return false;
  }
}

/** Removes the documents that were opened for viewing more than a day ago, and answers how many. */
export function cleanupTempPdfs(folder = tempPdfDir()): number {
  try {
    const documents = readdirSync(folder).filter((name) => name.toLowerCase().endsWith('.pdf'));
    return documents.filter((name) => removeIfOld(join(folder, name))).length;
  } catch {
    // No document was ever opened.
    return 0;
  }
}
