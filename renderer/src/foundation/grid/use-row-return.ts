import {
  type GridApi,
  type GridCellCoordinates,
  type GridPaginationModel,
  gridFocusCellSelector,
  gridPaginationModelSelector,
} from '@mui/x-data-grid';
import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useLocation } from 'react-router';

/** How a grid stood when the user went on from one of its rows. */
interface LeftView {
  pagination: GridPaginationModel;
  top: number;
  cell: GridCellCoordinates;
}

/** A list that has become shorter since is not waited for. */
const MOST_FRAMES = 30;

/** By grid and address: one grid may show the rows of many accounts or parties. */
const leftViews = new Map<string, LeftView>();

const keyOf = (gridId: string | undefined, { pathname, search }: { pathname: string; search: string }) =>
  `${gridId} ${pathname}${search}`;

/** The page and its size at which the user left the grid, for whoever comes back from a row. */
export const useLeftPage = (gridId: string | undefined): GridPaginationModel | undefined =>
  leftViews.get(keyOf(gridId, useLocation()))?.pagination;

/** Leads whoever comes back from a row to that row. */
export function useRowReturn(apiRef: RefObject<GridApi | null>, gridId: string | undefined, hasRows: boolean): void {
  const key = keyOf(gridId, useLocation());
  /** A click may open a row before the grid has moved its focus there. */
  const pressed = useRef<GridCellCoordinates>(null);
  useEffect(
    () =>
      apiRef.current?.subscribeEvent('cellMouseDown', ({ id, field }) => {
        pressed.current = { id, field };
      }),
    [apiRef],
  );

  const keep = useEffectEvent((grid: GridApi) => {
    const cell = pressed.current ?? gridFocusCellSelector({ current: grid });
    if (!gridId || !cell) return;
    const pagination = gridPaginationModelSelector({ current: grid });
    leftViews.set(key, { pagination, top: grid.getScrollPosition().top, cell });
  });
  // A layout effect ends while the grid still stands.
  useLayoutEffect(() => {
    const grid = apiRef.current;
    return () => {
      if (grid) keep(grid);
    };
  }, [apiRef]);

  /** Answers whether the grid stands where it was left. */
  const goBack = useEffectEvent((): boolean => {
    const grid = apiRef.current;
    const left = leftViews.get(key);
    if (!left || !grid) return true;
    const { contentSize, viewportInnerSize } = grid.getRootDimensions();
    if (left.top > contentSize.height - viewportInnerSize.height) return false;
    leftViews.delete(key);
    grid.scroll({ top: left.top });
    const { id, field } = left.cell;
    if (document.activeElement === document.body && grid.getRow(id)) grid.setCellFocus(id, field);
    return true;
  });
  useEffect(() => {
    if (!hasRows) return;
    // The grid turns to its page and takes its height from the rows only in the frames after this.
    let frame = 0;
    const tryAgain = (tries: number) => {
      frame = requestAnimationFrame(() => goBack() || tries === 0 || tryAgain(tries - 1));
    };
    tryAgain(MOST_FRAMES);
    return () => cancelAnimationFrame(frame);
  }, [hasRows]);
}
