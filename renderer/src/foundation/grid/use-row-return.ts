import {
  type GridApi,
  type GridCellCoordinates,
  type GridPaginationModel,
  gridFocusCellSelector,
  gridPaginationModelSelector,
} from '@mui/x-data-grid';
import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { type Location, useLocation } from 'react-router';

/** How a grid stood when the user went on from it. */
interface LeftView {
  pagination: GridPaginationModel;
  top: number;
  /** In the row that he opened. */
  cell: GridCellCoordinates | null;
}

/** A list that has become shorter since is not waited for. */
const MOST_FRAMES = 30;

/** By grid, and by the step of the window's history as well as by the address. */
const leftViews = new Map<string, LeftView>();

const stepOf = (gridId: string, { key }: Location) => `${gridId} ${key}`;
const addressOf = (gridId: string, { pathname, search }: Location) => `${gridId} ${pathname}${search}`;

/** How the grid was left, for whoever comes back to it. Opened anew, as from the menu, it begins at its top. */
function useLeftView(gridId = ''): LeftView | undefined {
  const location = useLocation();
  const byLink = location.state?.isWayBack && leftViews.get(addressOf(gridId, location));
  return leftViews.get(stepOf(gridId, location)) ?? byLink;
}

/** The page and its size at which the user left the grid that he comes back to. */
export const useLeftPage = (gridId: string | undefined): GridPaginationModel | undefined =>
  useLeftView(gridId)?.pagination;

/** Leads whoever comes back to the row that he opened. */
export function useRowReturn(apiRef: RefObject<GridApi | null>, gridId: string | undefined, hasRows: boolean): void {
  const location = useLocation();
  const left = useRef(useLeftView(gridId));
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
    if (!gridId) return;
    const view: LeftView = {
      pagination: gridPaginationModelSelector({ current: grid }),
      top: grid.getScrollPosition().top,
      cell: pressed.current ?? gridFocusCellSelector({ current: grid }),
    };
    leftViews.set(stepOf(gridId, location), view).set(addressOf(gridId, location), view);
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
    if (!left.current || !grid) return true;
    const { top, cell } = left.current;
    const { contentSize, viewportInnerSize } = grid.getRootDimensions();
    if (top > contentSize.height - viewportInnerSize.height) return false;
    left.current = undefined;
    grid.scroll({ top });
    if (cell && document.activeElement === document.body && grid.getRow(cell.id)) {
      grid.setCellFocus(cell.id, cell.field);
    }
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
