import { existsSync, readFileSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';
import { samePath, toForwardSlashes, writeFileAtomic } from '@main/support/files';

/** The company files that the program makes, and the list of all companies. */
export const businessNamesDir = (userDataDir: string): string => join(userDataDir, 'BusinessNames');

export const companyListPath = (userDataDir: string): string => join(businessNamesDir(userDataDir), 'CompanyList.json');

/** What remains of deleted companies; nothing is ever deleted from it. */
export const binDir = (userDataDir: string): string => join(userDataDir, 'bin');

/** The file that names the company which the next start opens. */
const pointerPath = (userDataDir: string): string => join(businessNamesDir(userDataDir), 'currentDB.txt');

export function readPointer(userDataDir: string): string | undefined {
  try {
    return readFileSync(pointerPath(userDataDir), 'utf8').trim() || undefined;
  } catch {
    return undefined;
  }
}

export function writePointer(userDataDir: string, path: string): void {
  writeFileAtomic(pointerPath(userDataDir), toForwardSlashes(path));
}

/** Names the places that the data folder has had, one a line and the present one last. */
const placesPath = (userDataDir: string): string => join(businessNamesDir(userDataDir), 'DataFolder.txt');

export function formerFolders(userDataDir: string): string[] {
  const file = placesPath(userDataDir);
  return existsSync(file) ? readFileSync(file, 'utf8').split('\n').filter(Boolean) : [];
}

export function noteDataFolder(userDataDir: string, place: string): void {
  const others = formerFolders(userDataDir).filter((folder) => !samePath(folder, place));
  writeFileAtomic(placesPath(userDataDir), [...others, toForwardSlashes(place)].join('\n'));
}

/**
 * A path that was written down in the data folder, before that came to where it is now. What did not come along, or lay
 * elsewhere, stays where it was.
 */
export function inPresentFolder(userDataDir: string, path: string): string {
  const isIn = (folder: string) =>
    toForwardSlashes(path)
      .toLowerCase()
      .startsWith(`${toForwardSlashes(folder).toLowerCase()}/`);
  const former = isIn(userDataDir) ? undefined : formerFolders(userDataDir).find(isIn);
  if (!former) return path;
  const present = join(userDataDir, path.slice(former.length));
  return existsSync(present) ? present : path;
}

/** Whether a company file is missing together with its folder, as when a drive is not connected. */
export const isAway = (path: string): boolean => !existsSync(dirname(path));

/** The companies that the user has opened on this computer, by the names he gave them; none when the list cannot be read. */
export function listedCompanies(userDataDir: string): { name: string; path: string }[] {
  try {
    const list: Record<string, { path?: unknown } | null> = JSON.parse(
      readFileSync(companyListPath(userDataDir), 'utf8'),
    );
    return Object.entries(list).flatMap(([name, entry]) =>
      typeof entry?.path === 'string' ? [{ name, path: entry.path }] : [],
    );
  } catch {
    return [];
  }
}

export const isListed = (userDataDir: string, companyFile: string): boolean =>
  listedCompanies(userDataDir).some(({ path }) => samePath(path, companyFile));

/** Whether a backup of the one company file is none of the other, which is certain while this computer knows both. */
export const isOfAnotherCompany = (userDataDir: string, origin: string, companyFile: string): boolean =>
  !samePath(origin, companyFile) && (existsSync(origin) || isListed(userDataDir, origin));

/** A company in the words of a message: companies may have the same name, but not the same file. */
export function describeCompany(userDataDir: string, path: string): string {
  const name = listedCompanies(userDataDir).find((company) => samePath(company.path, path))?.name;
  return name ? `"${name}" (${normalize(path)})` : normalize(path);
}
