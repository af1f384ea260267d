import { gridClasses } from '@mui/x-data-grid';
import { ACTIONS_FIELD, type GridColumn } from './grid-column';

const CELL = `.${gridClasses.cell}[data-field="${ACTIONS_FIELD}"]`;
const HEADER = `.${gridClasses.columnHeader}[data-field="${ACTIONS_FIELD}"]`;
const SCROLLS = `.${gridClasses['virtualScroller--hasScrollX']}`;
const LAYER = { content: '""', position: 'absolute', inset: 0, zIndex: -1 } as const;

/** A whole row of buttons would hide the amounts in a narrow window. */
const WIDEST_PINNED = 160;

export const isPinnable = (last: GridColumn | undefined): boolean =>
  last?.field === ACTIONS_FIELD && (last.width ?? 0) <= WIDEST_PINNED;

/** So wide that every column is drawn: one that is not could not stay in sight. */
export const ALL_COLUMNS_PX = 10_000;

/** Keeps the actions at the end of the grid while the other columns scroll under them. */
export const PINNED_ACTIONS_SX = {
  [`& :is(${CELL}, ${HEADER})`]: {
    position: 'sticky',
    insetInlineEnd: 'calc(var(--DataGrid-hasScrollY) * var(--DataGrid-scrollbarSize))',
    zIndex: 30,
  },
  // A row's tint is translucent, so it is laid anew over an opaque ground.
  [`& ${CELL}`]: {
    bgcolor: 'inherit',
    '&::before': { ...LAYER, bgcolor: 'DataGrid.bg' },
    '&::after': { ...LAYER, bgcolor: 'inherit' },
  },
  // An edge, so that what is cut off beside it is seen to go on.
  [`& ${SCROLLS} :is(${CELL}, ${HEADER})`]: { borderInlineStart: '1px solid var(--DataGrid-rowBorderColor)' },
  // Or other headers would show in the gap above the scroll bar.
  [`& ${SCROLLS} ${HEADER} ~ .${gridClasses.scrollbarFiller}`]: {
    position: 'sticky',
    insetInlineEnd: 0,
    zIndex: 30,
    bgcolor: 'DataGrid.bg',
  },
} as const;
