import { borvik } from '@renderer/bridge';
import { ipcRefusal } from './failures';

/** A value that this computer keeps whatever company is open; nothing when there is none, or the core refuses it. */
export async function readKeptValue(key: string): Promise<string | undefined> {
  const value = await borvik.localStorage.getValue(key);
  return typeof value === 'string' ? value : undefined;
}

/** Fails with the core's message when it refuses. */
export async function keepValue(key: string, value: string): Promise<void> {
  const refusal = ipcRefusal(await borvik.localStorage.setValue(key, value));
  if (refusal) throw new Error(refusal);
}
