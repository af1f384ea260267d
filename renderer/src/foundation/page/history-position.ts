import { createStore } from '@renderer/foundation/state/store';

/** The window's position in its history, which the browser does not reveal. */
export interface HistoryPosition {
  /** The keys of the history's entries in the order they were visited. */
  keys: readonly string[];
  index: number;
}

export type NavigationKind = 'PUSH' | 'REPLACE' | 'POP';

/** The entry with this key that is nearest to the current position; on a tie, the earlier one. */
function nearestEntry({ keys, index }: HistoryPosition, key: string): number {
  for (let distance = 1; distance < keys.length; distance++) {
    if (keys[index - distance] === key) return index - distance;
    if (keys[index + distance] === key) return index + distance;
  }
  return -1;
}

export function nextHistoryPosition(position: HistoryPosition, kind: NavigationKind, key: string): HistoryPosition {
  const { keys, index } = position;
  if (keys[index] === key) return position;
  if (kind === 'REPLACE') return { keys: keys.with(index, key), index };
  if (kind === 'POP') {
    const found = nearestEntry(position, key);
    if (found >= 0) return { keys, index: found };
  }
  return { keys: [...keys.slice(0, index + 1), key], index: index + 1 };
}

/** Without entries while no screens are shown, as at the sign-in. */
const NO_HISTORY: HistoryPosition = { keys: [], index: 0 };
const position = createStore(NO_HISTORY);

export const getHistoryPosition = position.get;
export const useHistoryPosition = position.use;

export function trackHistory(kind: NavigationKind, key: string): void {
  const next = nextHistoryPosition(position.get(), kind, key);
  if (next !== position.get()) position.set(next);
}

export function resetHistory(key: string): void {
  position.set({ keys: [key], index: 0 });
}

export const endHistory = () => position.set(NO_HISTORY);

interface Address {
  key: string;
  pathname: string;
}

/** The address that was opened last, which comes before its screen is there. */
let opened: Address | undefined;

export function noteOpened(address: Address): void {
  opened = address;
}

/** Whether the screen of the address that was opened last is still being read or drawn. */
export function isScreenOnItsWay(): boolean {
  const { keys, index } = position.get();
  return opened !== undefined && keys.length > 0 && opened.key !== keys[index];
}

/** Whether the user has gone on from the page of this path, which still shows until the next one is read. */
export const isLeft = (pathname: string): boolean => isScreenOnItsWay() && opened?.pathname !== pathname;

export const canGoBack = ({ index }: HistoryPosition) => index > 0;
export const canGoForward = ({ keys, index }: HistoryPosition) => index < keys.length - 1;
