import { type DataGridProps, gridPaginationModelSelector, useGridApiRef } from '@mui/x-data-grid';
import { useEffect, useRef } from 'react';

type PageOptions = Pick<DataGridProps, 'apiRef' | 'rows' | 'paginationModel' | 'onPaginationModelChange'>;

/**
 * The grid keeps its own page and follows changes of the caller's, so that turning a page does not wait for the screen
 * to redraw.
 */
export function usePage({ apiRef: given, rows, paginationModel, onPaginationModelChange }: PageOptions) {
  const own = useGridApiRef();
  const apiRef = given ?? own;
  /** Two timers after a sort the grid jumps to its first page by itself. This flag lets us undo that jump. */
  const turnsBack = useRef(false);
  useEffect(
    () =>
      apiRef.current?.subscribeEvent('sortModelChange', () => {
        turnsBack.current = true;
        setTimeout(() =>
          setTimeout(() => {
            turnsBack.current = false;
          }),
        );
      }),
    [apiRef],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: without rows the grid may have left the caller's page
  useEffect(() => {
    if (!apiRef.current || !paginationModel) return;
    const { page, pageSize } = gridPaginationModelSelector(apiRef);
    if (page !== paginationModel.page || pageSize !== paginationModel.pageSize) {
      apiRef.current.setPaginationModel(paginationModel);
    }
  }, [apiRef, paginationModel, rows]);

  const change: typeof onPaginationModelChange = (model, details) => {
    if (turnsBack.current && model.page === 0 && paginationModel && paginationModel.page > 0) {
      apiRef.current?.setPaginationModel(paginationModel);
    } else onPaginationModelChange?.(model, details);
  };
  return { apiRef, onPaginationModelChange: change };
}
