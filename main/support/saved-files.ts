import { randomBytes } from 'node:crypto';
import { existsSync, rmSync } from 'node:fs';
import { basename, dirname, extname, join } from 'node:path';
import { FileInUse, renameFile, replaceFile } from './files';

/** A file that the user asked for. */
export interface PlacedFile {
  path: string;
  /** Its path, and why it is not the wanted one, for a sentence that ends with it. */
  place: string;
}

function freeNameBeside(path: string): string {
  const ending = extname(path);
  const base = join(dirname(path), basename(path, ending));
  let number = 2;
  while (existsSync(`${base} (${number})${ending}`)) number++;
  return `${base} (${number})${ending}`;
}

/** Puts a finished file where the user wants it, or beside that place while another program has the older file open. */
export function placeFile(finished: string, wanted: string): PlacedFile {
  try {
    replaceFile(finished, wanted);
    return { path: wanted, place: wanted };
  } catch (error) {
    if (!(error instanceof FileInUse)) throw error;
    const path = freeNameBeside(wanted);
    renameFile(finished, path);
    return { path, place: `${path}, because "${basename(wanted)}" is open in another program` };
  }
}

/** Lets `write` produce a temporary file, then moves it to where the user wants it. A failure leaves an older file as it was. */
export async function writeBeside(file: string, write: (unfinished: string) => unknown): Promise<PlacedFile> {
  // Two writes to one place may be under way at once.
  const unfinished = `${file}.${randomBytes(4).toString('hex')}.tmp`;
  try {
    await write(unfinished);
    return placeFile(unfinished, file);
  } catch (error) {
    rmSync(unfinished, { force: true });
    throw error;
  }
}
