/*
 * Keeps named texts in memory and mirrors them in a JSON file in the user data folder. The first
 * access loads the file into a map, which then answers the reads. A change goes into the map
 * first, and then the whole map is written.
 */
import { join } from 'node:path';
import { userDataDir } from '@main/app-folders';
import { logger } from '@main/logger';
import { readRecord, writeFileAtomic } from '@main/support/files';

const file = (): string => join(userDataDir(), 'local-storage.json');

const asText = (value: unknown): string =>
  typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value);

let values: Map<string, string> | undefined;

function loaded(): Map<string, string> {
  values ??= new Map(Object.entries(readRecord(file())).map(([key, value]) => [key, asText(value)]));
  return values;
}

/**
 * A failed write is logged and not thrown, so the change still holds in memory.
 */
function save(): void {
  try {
    writeFileAtomic(file(), JSON.stringify(Object.fromEntries(loaded()), null, '\t'));
  } catch (error) {
    logger.error(error);
  }
}

/** The few texts that belong to the installation, whichever company is open. Read once, written at every change. */
export const localStorageBridge = {
  getValue: (key: string): string | null => loaded().get(key) ?? null,
  setValue(key: string, value: unknown): void {
    // Null and undefined are stored as an empty text, not as "null".
    loaded().set(key, asText(value ?? ''));
    save();
  },
  removeValue(key: string): void {
    loaded().delete(key);
    save();
  },
  getAll: (): Record<string, string> => Object.fromEntries(loaded()),
};
