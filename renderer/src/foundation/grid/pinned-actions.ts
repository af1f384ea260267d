import { gridClasses } from '@mui/x-data-grid';
import { ACTIONS_FIELD } from './grid-column';

const CELL = `& .${gridClasses.cell}[data-field="${ACTIONS_FIELD}"]`;
const HEADER = `& .${gridClasses.columnHeader}[data-field="${ACTIONS_FIELD}"]`;
const LAYER = { content: '""', position: 'absolute', inset: 0, zIndex: -1 } as const;

/** So wide that every column is drawn: one that is not could not stay in sight. */
export const ALL_COLUMNS_PX = 10_000;

/** Keeps the actions at the end of the grid while the other columns scroll under them. */
export const PINNED_ACTIONS_SX = {
  [`${CELL}, ${HEADER}`]: {
    position: 'sticky',
    insetInlineEnd: 'calc(var(--DataGrid-hasScrollY) * var(--DataGrid-scrollbarSize))',
    zIndex: 30,
  },
  // A row's tint is translucent, so it is laid anew over an opaque ground.
  [CELL]: {
    bgcolor: 'inherit',
    '&::before': { ...LAYER, bgcolor: 'DataGrid.bg' },
    '&::after': { ...LAYER, bgcolor: 'inherit' },
  },
} as const;
