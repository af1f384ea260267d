import type { SxProps, Theme } from '@mui/material/styles';
import { gridClasses } from '@mui/x-data-grid';
import { FILL_COLUMN_SX } from '@renderer/foundation/page/screens';
import { heights, radiusSx, space } from '@renderer/theme/tokens';
import { ROW_CHECKBOX_SX } from './row-checkbox';

/** Signs of loading wait this long, so that a fast list does not flash them. */
const LOADING_DELAY = '150ms';

export const AFTER_A_MOMENT_SX = {
  animation: `grid-loading 0s ${LOADING_DELAY} both`,
  '@keyframes grid-loading': { from: { visibility: 'hidden' }, to: { visibility: 'visible' } },
} as const;

export const PROGRESS_SX: SxProps<Theme> = {
  position: 'absolute',
  top: 0,
  insetInline: 0,
  zIndex: 50,
  height: 3,
  ...AFTER_A_MOMENT_SX,
};

export const SURFACE_SX: SxProps<Theme> = {
  ...FILL_COLUMN_SX,
  border: 1,
  borderColor: 'divider',
  borderRadius: radiusSx.surface,
  bgcolor: 'DataGrid.bg',
  overflow: 'hidden',
  position: 'relative',
  [`&[aria-busy="true"] :is(.${gridClasses.virtualScrollerContent}, [data-testid="grid-totals"])`]: {
    opacity: 0.5,
    transition: `opacity 0s ${LOADING_DELAY}`,
  },
};

/** The room at each side of a header, a cell and a total. */
export const CELL_INSET = 'var(--cell-inset, 12px)';
/** For a grid of many columns. */
export const NARROW_CELLS_SX = { '--cell-inset': `${space.xs}px` };

export const GRID_SX: SxProps<Theme> = {
  border: 0,
  borderRadius: 0,
  // One inset from the header to the totals, so that every amount lines up. In the empty cell that fills a
  // row it would make every grid scroll sideways.
  [`& .${gridClasses.columnHeader}:not(.${gridClasses.columnHeaderCheckbox}), & .${gridClasses.cell}:not(.${gridClasses.cellCheckbox}, .${gridClasses.cellEmpty})`]:
    { px: CELL_INSET },
  [`& input.${gridClasses.checkboxInput}`]: ROW_CHECKBOX_SX,
  '& .MuiTablePagination-selectLabel, & .MuiTablePagination-displayedRows': { color: 'text.secondary' },
  '& .MuiTablePagination-select': {
    display: 'flex',
    alignItems: 'center',
    height: heights.compact,
    py: 0,
    boxSizing: 'border-box',
  },
};

export const CLICKABLE_ROWS_SX: SxProps<Theme> = { [`& .${gridClasses.row}`]: { cursor: 'pointer' } };
