import { existsSync, readFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { samePath, writeFileAtomic } from '@main/support/files';
import { FILE_TIME, timeOfFile } from './file-times';

const COPY_NAME = new RegExp(`^pre-(?:close-book-\\d{4}-\\d\\d-\\d\\d-(\\d+)|restore-(${FILE_TIME}))\\.sqlite$`);

/** Where the copies of a company lie that the program makes before it changes much. */
export const backupsDir = (companyFile: string): string => join(dirname(companyFile), 'backups');

/**
 * When such a copy was made; none of any other file. Screens bring a copy back, and old ones are deleted: nobody may
 * work in it.
 */
export function timeOfCopy(path: string): Date | undefined {
  const [, closed, restored] = COPY_NAME.exec(basename(path)) ?? [];
  if (closed) return new Date(Number(closed));
  return restored ? timeOfFile(restored) : undefined;
}

/**
 * The companies of one folder share its backups folder, so a note beside each copy names the company file it was made
 * from. It holds the name without the folder, which stays true when the whole folder is moved.
 */
export const originNoteOf = (copy: string): string => `${copy}.origin.txt`;

export const noteOrigin = (copy: string, companyFile: string): void =>
  writeFileAtomic(originNoteOf(copy), basename(companyFile));

/** The other company that a copy was made from. A copy without a note, as older releases made them, is nobody's for certain. */
export function otherCompanyOfCopy(copy: string, companyFile: string): string | undefined {
  const note = originNoteOf(copy);
  const name = existsSync(note) ? readFileSync(note, 'utf8').trim() : '';
  if (!name) return undefined;
  // Away from its company, as on a flash drive, only the name can tell.
  const places = [dirname(dirname(copy)), dirname(companyFile)].map((folder) => join(folder, name));
  const origin = places.find(existsSync) ?? places[1]!;
  return samePath(origin, companyFile) ? undefined : origin;
}
