import { createStore } from '@renderer/foundation/state/store';

const FIRMS_CHANGED = 'borvik:firms-changed';

const version = createStore(0);

/** Changes whenever a firm changes, so that screens that show firms load them again. */
export const useFirmsVersion = version.use;
export const watchFirms = version.watch;

export function bumpFirmsVersion(): void {
  version.set(version.get() + 1);
  window.dispatchEvent(new Event(FIRMS_CHANGED));
}
