import { copyFileSync, existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { businessNamesDir, companyListPath } from '@main/company-file/company-folders';
import { logger } from '@main/logger';
import { samePath, toForwardSlashes, writeFileAtomic } from '@main/support/files';
import type { CompanyFileEntry, CompanyReply } from '@shared/ipc/operations/companies';
import { companyNameFromFile } from './file-names';

interface CompanyListEntry {
  path: string;
  /** 0, or another value for a sync company of the previous generation. */
  company_creation_type?: unknown;
  lastNotificationSentAt?: unknown;
  isCopy?: unknown;
}

/**
 * The entries of the registry file by display name, in file order. Entries of an unknown shape are kept but never
 * shown.
 */
export type CompanyList = Map<string, unknown>;

export const COMPANY_NOT_LISTED = 'That company is no longer in the list.';

const legacyFileNamesPath = (userDataDir: string): string => join(businessNamesDir(userDataDir), 'FileNames.json');

/** The names of a JSON object as they follow each other in its text: an object puts those that are numbers first. */
function namesInOrder(text: string): string[] {
  const names: string[] = [];
  let depth = 0;
  for (const [token, quoted, colon] of text.matchAll(/("(?:[^"\\]|\\.)*")(\s*:)?|[{}]/g)) {
    if (!quoted) depth += token === '{' ? 1 : -1;
    else if (colon && depth === 1) names.push(JSON.parse(quoted));
  }
  return names;
}

/** The names in a registry file; none when the text is no JSON object. */
export function parseNames(text: string): CompanyList | undefined {
  try {
    const parsed: unknown = JSON.parse(text);
    if (typeof parsed !== 'object' || parsed === null || Array.isArray(parsed)) return undefined;
    const values = new Map(Object.entries(parsed));
    return new Map(namesInOrder(text).map((name) => [name, values.get(name)]));
  } catch {
    return undefined;
  }
}

const newEntry = (path: string, now: () => number): CompanyListEntry => ({
  path: toForwardSlashes(path),
  company_creation_type: 0,
  lastNotificationSentAt: now(),
});

export function listedCompany(list: CompanyList, name: string): CompanyListEntry | undefined {
  const entry = list.get(name) as CompanyListEntry | null | undefined;
  return typeof entry?.path === 'string' ? entry : undefined;
}

function convertOlderList(userDataDir: string, now: () => number): CompanyList {
  const file = legacyFileNamesPath(userDataDir);
  if (!existsSync(file)) return new Map();
  const text = readFileSync(file, 'utf8');
  writeFileSync(join(businessNamesDir(userDataDir), 'FileNamesTemp.json'), text);
  const names = parseNames(text);
  if (!names) return new Map();
  const list: CompanyList = new Map([...names].map(([name, path]) => [name, newEntry(String(path), now)]));
  writeCompanyList(userDataDir, list);
  rmSync(file);
  return list;
}

/** Reads the registry for display; an unreadable one counts as empty. */
export function readCompanyList(userDataDir: string, now = Date.now): CompanyList {
  try {
    const file = companyListPath(userDataDir);
    if (existsSync(file)) return parseNames(readFileSync(file, 'utf8')) ?? new Map();
    return convertOlderList(userDataDir, now);
  } catch {
    return new Map();
  }
}

/**
 * Reads the registry in order to change it. An unreadable one raises, because saving an empty list would lose all
 * companies.
 */
export function readCompanyListForChange(userDataDir: string, now = Date.now): CompanyList {
  const file = companyListPath(userDataDir);
  if (!existsSync(file)) return convertOlderList(userDataDir, now);
  return parseNames(readFileSync(file, 'utf8')) ?? new Map();
}

/** A damaged registry is kept under another name before the new one takes its place. */
function keepDamagedList(file: string): void {
  if (!existsSync(file) || parseNames(readFileSync(file, 'utf8'))) return;
  const kept = file.replace(/\.json$/, `-damaged-${Date.now()}.json`);
  copyFileSync(file, kept);
  logger.warn(`The list of companies was damaged; it is kept as ${kept}`);
}

function writeCompanyList(userDataDir: string, list: CompanyList): void {
  keepDamagedList(companyListPath(userDataDir));
  const members = [...list.keys()].map((name) => {
    const entry = listedCompany(list, name);
    const value = entry ? { ...entry, path: toForwardSlashes(entry.path) } : list.get(name);
    return `${JSON.stringify(name)}:${JSON.stringify(value)}`;
  });
  writeFileAtomic(companyListPath(userDataDir), `{${members.join()}}`);
}

export function changeCompanyPaths(userDataDir: string, change: (path: string) => string): void {
  const list = readCompanyListForChange(userDataDir);
  for (const name of list.keys()) {
    const entry = listedCompany(list, name);
    if (entry) list.set(name, { ...entry, path: change(entry.path) });
  }
  writeCompanyList(userDataDir, list);
}

export function listCompanies(userDataDir: string, livePath: string | undefined): CompanyFileEntry[] {
  const list = readCompanyList(userDataDir);
  return [...list.keys()].flatMap((name) => {
    const entry = listedCompany(list, name);
    if (!entry) return [];
    return {
      name,
      path: toForwardSlashes(entry.path),
      current: samePath(entry.path, livePath),
      fileMissing: !existsSync(entry.path),
      syncCompany: String(entry.company_creation_type ?? 0) !== '0',
      ...(entry.isCopy === true && { isCopy: true }),
    };
  });
}

export const findCompanyNameByPath = (list: CompanyList, path: string): string | undefined =>
  [...list.keys()].find((name) => samePath(listedCompany(list, name)?.path, path));

const uniqueDisplayName = (list: CompanyList, wanted: string, now: () => number): string =>
  list.has(wanted) ? `${wanted}_${now()}` : wanted;

/** Lists a company file and answers its display name; a file that is listed already keeps the name it has. */
export function registerCompany(userDataDir: string, displayName: string, path: string, now = Date.now): string {
  const list = readCompanyListForChange(userDataDir, now);
  const known = findCompanyNameByPath(list, path);
  if (known !== undefined) return known;
  const name = uniqueDisplayName(list, displayName.trim() || companyNameFromFile(path), now);
  list.set(name, newEntry(path, now));
  writeCompanyList(userDataDir, list);
  return name;
}

/** Its firm is that of another company, so the window calls it by its name in the list. */
export function markAsCopy(userDataDir: string, name: string): void {
  const list = readCompanyListForChange(userDataDir);
  list.set(name, { ...listedCompany(list, name), isCopy: true });
  writeCompanyList(userDataDir, list);
}

export function renameCompany(userDataDir: string, oldName: string, newName: string): CompanyReply {
  const wanted = newName.trim();
  if (!wanted) return { success: false, message: 'Please enter a display name.' };
  const list = readCompanyListForChange(userDataDir);
  if (!list.has(oldName)) return { success: false, message: COMPANY_NOT_LISTED };
  if (wanted === oldName) return { success: true };
  if (list.has(wanted)) return { success: false, message: 'Display name already exists' };
  writeCompanyList(userDataDir, new Map([...list].map(([name, entry]) => [name === oldName ? wanted : name, entry])));
  renameDraftMessagesKey(userDataDir, oldName, wanted);
  return { success: true };
}

/** The message drafts of an earlier installation follow their company. */
function renameDraftMessagesKey(userDataDir: string, oldName: string, newName: string): void {
  try {
    const file = join(businessNamesDir(userDataDir), 'draft-messages.json');
    const drafts = parseNames(readFileSync(file, 'utf8'));
    if (!drafts?.has(oldName)) return;
    drafts.set(newName, drafts.get(oldName));
    drafts.delete(oldName);
    writeFileAtomic(file, JSON.stringify(Object.fromEntries(drafts)));
  } catch {
    // The rename stands even when the drafts cannot be moved.
  }
}

export function removeCompanyEntry(userDataDir: string, name: string): boolean {
  const list = readCompanyListForChange(userDataDir);
  if (!list.delete(name)) return false;
  writeCompanyList(userDataDir, list);
  return true;
}
