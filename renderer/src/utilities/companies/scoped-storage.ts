import { ACTIVE_FIRM_KEY } from '@renderer/foundation/settings/active-firm';
import { CASH_SALE_KEY } from '@renderer/transactions/form/remembered';

/** All companies share the window's storage. These entries belong to the open one, and leave with it. */
const COMPANY_SCOPED_KEYS = [ACTIVE_FIRM_KEY, 'user_country', 'user_currency', CASH_SALE_KEY];
const COMPANY_SCOPED_PREFIXES = ['company_logo_'];
const STASH_PREFIX = 'borvik_company_storage::';

type Entries = Record<string, string>;

const isCompanyScopedKey = (key: string): boolean =>
  COMPANY_SCOPED_KEYS.includes(key) || COMPANY_SCOPED_PREFIXES.some((prefix) => key.startsWith(prefix));

const stashKeyFor = (path: string): string => STASH_PREFIX + path.replaceAll('\\', '/').toLowerCase();

function scopedSnapshot(storage: Storage): Entries {
  const keys = Array.from({ length: storage.length }, (_, at) => storage.key(at)!).filter(isCompanyScopedKey);
  return Object.fromEntries(keys.map((key) => [key, storage.getItem(key)!]));
}

function replaceScoped(storage: Storage, values: Entries): void {
  for (const key of Object.keys(scopedSnapshot(storage))) storage.removeItem(key);
  for (const [key, value] of Object.entries(values)) if (isCompanyScopedKey(key)) storage.setItem(key, value);
}

function readStash(storage: Storage, path: string): Entries {
  try {
    return Object(JSON.parse(storage.getItem(stashKeyFor(path)) ?? '{}'));
  } catch {
    return {};
  }
}

/** Stashes the leaving company's entries and brings out the target's. Answers how to undo that. */
export function swapCompanyScopedStorage(storage: Storage, leavingPath: string | null, targetPath: string): () => void {
  const leaving = scopedSnapshot(storage);
  const undo = () => replaceScoped(storage, leaving);
  try {
    // A large logo may not fit into the storage twice.
    replaceScoped(storage, {});
    if (leavingPath) storage.setItem(stashKeyFor(leavingPath), JSON.stringify(leaving));
    replaceScoped(storage, readStash(storage, targetPath));
  } catch (error) {
    undo();
    throw error;
  }
  return undo;
}
