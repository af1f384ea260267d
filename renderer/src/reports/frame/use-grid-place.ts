import type { DataGridProps, GridSortModel } from '@mui/x-data-grid';
import { useKeptState } from '@renderer/foundation/page/use-kept-state';

type GridPlace = Required<
  Pick<DataGridProps, 'sortModel' | 'onSortModelChange' | 'paginationModel' | 'onPaginationModelChange'>
>;

const FIRST_PAGE = { page: 0, pageSize: 100 };
const UNSORTED: GridSortModel = [];

/** The order and the page of a report's rows, to which the way back from a row leads again. */
export function useGridPlace(gridId = '', hasRows: boolean): GridPlace {
  const [sortModel, onSortModelChange] = useKeptState(`sortOf ${gridId}`, UNSORTED);
  const [paginationModel, turnTo] = useKeptState(`pageOf ${gridId}`, FIRST_PAGE);
  return {
    sortModel,
    onSortModelChange,
    paginationModel,
    // While rows load, the grid reports that its page no longer exists.
    onPaginationModelChange: (model) => hasRows && turnTo(model),
  };
}
