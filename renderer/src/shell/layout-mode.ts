import { useSyncExternalStore } from 'react';

/** How the frame lays out its navigation: a column, an icon rail, or a drawer over the page. */
export type LayoutMode = 'wide' | 'compact' | 'narrow';

export const LEFT_NAV_WIDTH = 220;
const LEFT_NAV_COMPACT_WIDTH = 64;

/** The room that the navigation takes from the page. */
export const NAV_WIDTH: Record<LayoutMode, number> = {
  wide: LEFT_NAV_WIDTH,
  compact: LEFT_NAV_COMPACT_WIDTH,
  narrow: 0,
};

export function layoutModeOf(windowWidth: number): LayoutMode {
  if (windowWidth >= 900) return 'wide';
  return windowWidth >= 600 ? 'compact' : 'narrow';
}

function watchSize(changed: () => void) {
  window.addEventListener('resize', changed);
  return () => window.removeEventListener('resize', changed);
}

export const useLayoutMode = (): LayoutMode => useSyncExternalStore(watchSize, () => layoutModeOf(window.innerWidth));
