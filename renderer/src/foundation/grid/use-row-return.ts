import {
  type GridApi,
  type GridCellCoordinates,
  type GridPaginationModel,
  gridFocusCellSelector,
  gridPaginationModelSelector,
} from '@mui/x-data-grid';
import { onceGrown, useLeftView } from '@renderer/foundation/page/left-views';
import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';

/** How a grid stood when the user went on from it. */
interface LeftView {
  pagination: GridPaginationModel;
  top: number;
  /** In the row that he opened. */
  cell: GridCellCoordinates | null;
}

/** The page and its size at which the user left the grid that he comes back to. */
export const useLeftPage = (gridId = ''): GridPaginationModel | undefined =>
  useLeftView<LeftView>(gridId).left?.pagination;

/** Leads whoever comes back to the row that he opened. */
export function useRowReturn(apiRef: RefObject<GridApi | null>, gridId: string | undefined, hasRows: boolean): void {
  const view = useLeftView<LeftView>(gridId ?? '');
  const left = useRef(view.left);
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
    view.keep({
      pagination: gridPaginationModelSelector({ current: grid }),
      top: grid.getScrollPosition().top,
      cell: pressed.current ?? gridFocusCellSelector({ current: grid }),
    });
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
    // The grid turns to its page and takes its height from the rows only in the frames after this.
    if (hasRows) return onceGrown(() => goBack());
  }, [hasRows]);
}
