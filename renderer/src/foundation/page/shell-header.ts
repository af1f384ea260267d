import { createStore } from '@renderer/foundation/state/store';
import { createContext, useContext, useSyncExternalStore } from 'react';

/** The two places in the frame's title bar that a page's header is drawn into. */
interface ShellHeaderSlots {
  start: HTMLElement | null;
  end: HTMLElement | null;
}

export const ShellHeaderSlotContext = createContext<ShellHeaderSlots | null>(null);

/** The frame's slots when at least one exists, otherwise none. */
export function useShellHeaderSlot(): ShellHeaderSlots | null {
  const slots = useContext(ShellHeaderSlotContext);
  return slots && (slots.start || slots.end) ? slots : null;
}

/** The page headers shown at the same time; the last one fills the slots. */
const headers = createStore<readonly string[]>([]);

const without = (id: string) => headers.get().filter((other) => other !== id);

/** Puts a header on top and answers its release. */
export function claimShellHeader(id: string): () => void {
  headers.set([...without(id), id]);
  return () => headers.set(without(id));
}

export const topHeader = (): string | undefined => headers.get().at(-1);
export const useTopShellHeader = (): string | undefined => useSyncExternalStore(headers.watch, topHeader);
