import { useTopShellHeader } from '@renderer/foundation/page/shell-header';
import { type RefObject, useLayoutEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { useLocation } from 'react-router';

/** How far the title bar has given up room; each level includes the ones before it. */
export const COLLAPSE = { full: 0, pillIcon: 1, newIcon: 2, tightGaps: 3 } as const;
/** The row overflows even so. */
export const MAX_COLLAPSE = 4;

/** The cells of the bar that the collapse depends on, by their order. */
function cellsOf(bar: HTMLElement) {
  const [, start, end] = bar.children as unknown as HTMLElement[];
  return { start: start!, end: end! };
}

const TOLERANCE = 1;

const isCut = (element: Element | null): boolean =>
  element !== null && element.scrollWidth > element.clientWidth + TOLERANCE;

const rowOverflows = (bar: HTMLElement): boolean =>
  isCut(bar) || isCut(bar.querySelector('h1')) || isCut(bar.querySelector('.MuiTabs-scroller'));

interface Measure {
  width: number;
  /** The two slots of the page's header together. */
  slots: number;
}

function measureOf(bar: HTMLElement): Measure {
  const { start, end } = cellsOf(bar);
  return { width: bar.clientWidth, slots: start.offsetWidth + end.offsetWidth };
}

/** Whether what was given up may fit again. */
export function hasMoreRoom(now: Measure, before: Measure): boolean {
  if (now.width > before.width + TOLERANCE) return true;
  return now.width >= before.width - TOLERANCE && now.slots < before.slots - TOLERANCE;
}

export function nextCollapseLevel(level: number, overflows: boolean, moreRoom: boolean): number {
  if (moreRoom) return COLLAPSE.full;
  return overflows ? Math.min(level + 1, MAX_COLLAPSE) : level;
}

/** Gives up room step by step until the row fits; another page or more room starts anew. */
export function useCollapseLevel(bar: RefObject<HTMLElement | null>): number {
  const { pathname, search } = useLocation();
  const page = `${pathname} ${useTopShellHeader()}`;
  const address = page + search;
  const [{ level, ...state }, setState] = useState({ level: 0, address });
  if (state.address !== address) setState({ level: COLLAPSE.full, address });

  // Runs before painting, so that the steps are not seen. A changed query does not trigger it, or turning a list's page
  // would wait for the layout of the whole window.
  // biome-ignore lint/correctness/useExhaustiveDependencies: another page is measured even at the same level
  useLayoutEffect(() => {
    const row = bar.current!;
    const step = (moreRoom: boolean) => {
      const next = nextCollapseLevel(level, rowOverflows(row), moreRoom);
      if (next !== level) setState((state) => ({ ...state, level: next }));
    };
    let last = measureOf(row);
    // Giving up room may widen the bar too, by a scrollbar that it makes needless. Whoever took that for more room would
    // never come to rest.
    step(false);
    const sizes = new ResizeObserver(() => {
      const now = measureOf(row);
      const moreRoom = hasMoreRoom(now, last);
      last = now;
      flushSync(() => step(moreRoom));
    });
    const { start, end } = cellsOf(row);
    for (const part of [row, start, end]) sizes.observe(part);
    return () => sizes.disconnect();
  }, [bar, level, page]);

  return level;
}
