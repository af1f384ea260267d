import { existsSync } from 'node:fs';
import { join, posix } from 'node:path';
import {
  businessNamesDir,
  formerFolders,
  inPresentFolder,
  noteDataFolder,
  readPointer,
  writePointer,
} from '@main/company-file/company-folders';
import { samePath, toForwardSlashes } from '@main/support/files';
import { changeCompanyPaths, findCompanyNameByPath, readCompanyList } from './company-list';

/**
 * The list of companies names whole paths. When the data folder was moved or copied, to another computer perhaps, the
 * companies in it are those that lie there now.
 */
export function followDataFolder(userDataDir: string): void {
  const last = formerFolders(userDataDir).at(-1);
  if (samePath(last, userDataDir)) return;
  if (last) relocateCompanies(userDataDir, (path) => inPresentFolder(userDataDir, path));
  noteDataFolder(userDataDir, userDataDir);
}

/** The user says that the data folder was at this place before, which its companies are still listed by. */
export function followFrom(userDataDir: string, former: string): void {
  noteDataFolder(userDataDir, former);
  followDataFolder(userDataDir);
}

/** The user says where a missing company lies now. Another listed one that he opens in its place stays another. */
export function replaceMissing(userDataDir: string, missing: string, file: string): void {
  if (findCompanyNameByPath(readCompanyList(userDataDir), file) !== undefined) return;
  relocateCompanies(userDataDir, (path) => (samePath(path, missing) ? file : path));
}

/** Lets the list, and what the next start opens, name the companies where they are now. */
function relocateCompanies(userDataDir: string, present: (path: string) => string): void {
  changeCompanyPaths(userDataDir, present);
  const pointer = readPointer(userDataDir);
  if (pointer) writePointer(userDataDir, present(pointer));
}

/**
 * Where a missing company lies in the data folder, if that was moved by a release which did not note its place. Only the
 * user can tell, since a company on a drive may have the same name.
 */
export function findInDataFolder(userDataDir: string, missing: string): { path: string; former: string } | undefined {
  const folder = posix.dirname(toForwardSlashes(missing));
  const isInside = folder.endsWith(`/${posix.basename(toForwardSlashes(businessNamesDir('')))}`);
  const former = isInside ? posix.dirname(folder) : folder;
  const path = join(userDataDir, missing.slice(former.length));
  const isListed = () => findCompanyNameByPath(readCompanyList(userDataDir), path) !== undefined;
  return existsSync(path) && !isListed() ? { path, former } : undefined;
}
