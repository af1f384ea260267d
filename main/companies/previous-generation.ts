import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { appDataDir, hasUserDataDirSwitch, LEGACY_FOLDER_NAME, userDataDir } from '@main/app-folders';
import { businessNamesDir, companyListPath, readPointer } from '@main/company-file/company-folders';
import { samePath } from '@main/support/files';
import type { LegacyCompany, LegacyImportState } from '@shared/ipc/operations/companies';
import { listCompanies, listedCompany, parseNames } from './company-list';

const IMPORT_MARKER = 'v8-import.json';

/** A run with a data folder of its own looks only where it is told to. */
const resolveLegacyUserDataDir = (): string | undefined =>
  process.env.BORVIK_V8_USERDATA_DIR || (hasUserDataDirSwitch() ? undefined : join(appDataDir(), LEGACY_FOLDER_NAME));

/** The data folder of the previous generation, whose files are only read; none when it is this program's own. */
export function legacyUserDataDir(): string | undefined {
  const folder = resolveLegacyUserDataDir();
  return samePath(folder, userDataDir()) ? undefined : folder;
}

/** The companies that the previous generation lists, in its order, and the one that it opens next. */
export function readLegacyCompanies(legacyDir: string | undefined): {
  companies: LegacyCompany[];
  pointer: string | null;
} {
  if (!legacyDir) return { companies: [], pointer: null };
  const pointer = readPointer(legacyDir);
  const companies = readLegacyPaths(legacyDir).map(([name, path]) => ({
    name,
    path,
    exists: existsSync(path),
    current: samePath(path, pointer),
  }));
  return { companies, pointer: pointer ?? null };
}

/** Either form of the list that the previous generation kept. */
function readLegacyPaths(legacyDir: string): [name: string, path: string][] {
  const folder = businessNamesDir(legacyDir);
  for (const file of ['CompanyList.json', 'FileNames.json']) {
    if (!existsSync(join(folder, file))) continue;
    const list = parseNames(readFileSync(join(folder, file), 'utf8')) ?? new Map();
    return [...list].flatMap(([name, value]) => {
      const path = typeof value === 'string' ? value : listedCompany(list, name)?.path;
      return path ? [[name, path] as [string, string]] : [];
    });
  }
  return [];
}

const importMarkerPath = (dataDir: string): string => join(businessNamesDir(dataDir), IMPORT_MARKER);

export function readImportState(dataDir: string): LegacyImportState | null {
  try {
    const marker = parseNames(readFileSync(importMarkerPath(dataDir), 'utf8'));
    return (marker?.get('state') as LegacyImportState | undefined) ?? null;
  } catch {
    return null;
  }
}

export function writeImportState(dataDir: string, state: LegacyImportState, extra: Record<string, unknown> = {}): void {
  mkdirSync(businessNamesDir(dataDir), { recursive: true });
  const marker = { state, at: new Date().toISOString(), ...extra };
  writeFileSync(importMarkerPath(dataDir), JSON.stringify(marker, null, 2));
}

/** The first start of an installation offers the companies of the previous generation; later starts keep what was decided. */
export function initLegacyImportState(dataDir: string, legacyDir: string | undefined): LegacyImportState {
  const decided = readImportState(dataDir);
  if (decided) return decided;
  // The older form of the list does not count, and reading would convert it.
  const firstStart = !existsSync(companyListPath(dataDir)) || listCompanies(dataDir, undefined).length === 0;
  const state = firstStart && readLegacyCompanies(legacyDir).companies.length > 0 ? 'pending' : 'none';
  writeImportState(dataDir, state, { legacyDir: legacyDir ?? null });
  return state;
}
