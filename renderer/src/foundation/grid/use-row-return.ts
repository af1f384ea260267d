import { type GridApi, gridFocusCellSelector } from '@mui/x-data-grid';
import { type RefObject, useEffect, useLayoutEffect, useState } from 'react';

/** How far each grid was scrolled when the user went on from one of its rows. */
const leftAt = new Map<string, number>();

/** Leads whoever comes back from a row to where he left the list. */
export function useRowReturn(apiRef: RefObject<GridApi | null>, gridId: string | undefined, hasRows: boolean): void {
  // One grid may show the rows of many accounts or parties, each at an address of its own.
  const [place] = useState(() => gridId && `${gridId} ${window.location.hash.split('?')[0]}`);

  // A layout effect ends while the grid still stands.
  useLayoutEffect(() => {
    if (!place) return;
    const grid = apiRef.current;
    return () => {
      if (grid && gridFocusCellSelector({ current: grid })) leftAt.set(place, grid.getScrollPosition().top);
    };
  }, [apiRef, place]);

  useEffect(() => {
    const top = place && hasRows && leftAt.get(place);
    if (!place || !top) return;
    // The grid takes its height from the rows only after this.
    const frame = requestAnimationFrame(() => {
      leftAt.delete(place);
      apiRef.current?.scroll({ top });
    });
    return () => cancelAnimationFrame(frame);
  }, [apiRef, place, hasRows]);
}
