import { AsyncLocalStorage } from 'node:async_hooks';
import { logger } from '@main/logger';

export interface SettingsChange {
  /** The changed keys, each once; none when firms changed. */
  keys: readonly string[];
  firms: boolean;
  /** The window that caused the change and reads its settings again by itself. */
  origin?: number;
}

type Effect = (change: SettingsChange) => void;

const effects = new Map<string, Effect>();
const origins = new AsyncLocalStorage<number>();

/**
 * Registers an effect to run after every change, and answers a function that removes it. Effects run in the order of
 * registration; reusing a name replaces that effect.
 */
export function setSettingsChangeEffect(name: string, effect: Effect): () => void {
  effects.set(name, effect);
  return () => {
    if (effects.get(name) === effect) effects.delete(name);
  };
}

/**
 * Marks changes made during this work as coming from a window that reloads its settings by itself. Unmarked changes
 * make every window reload, including the one that caused them.
 */
export const runWithSettingsOrigin = <Result>(windowId: number | undefined, work: () => Result): Result =>
  windowId === undefined ? work() : origins.run(windowId, work);

function announce(change: Omit<SettingsChange, 'origin'>): void {
  const announced = { ...change, origin: origins.getStore() };
  for (const [name, effect] of [...effects]) {
    try {
      effect(announced);
    } catch (error) {
      logger.error(`Settings change effect "${name}" failed`);
      logger.error(error);
    }
  }
}

/** To be called after setting rows were written, unless the settings store wrote them. */
export function notifySettingsChanged(keys: readonly string[]): void {
  const changed = [...new Set(keys)].filter((key) => key !== '');
  if (changed.length > 0) announce({ keys: changed, firms: false });
}

/** To be called after rows of firms were written. */
export const notifyFirmsChanged = (): void => announce({ keys: [], firms: true });
