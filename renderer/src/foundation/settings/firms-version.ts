import { createStore } from '@renderer/foundation/state/store';

const FIRMS_CHANGED = 'borvik:firms-changed';

const version = createStore(0);

/** Moves whenever a firm changes, so that what shows firms reads them again. */
export const useFirmsVersion = version.use;

export function bumpFirmsVersion(): void {
  version.set(version.get() + 1);
  window.dispatchEvent(new Event(FIRMS_CHANGED));
}
