import { gridClasses } from '@mui/x-data-grid';
import { CELL_INSET } from './grid-styles';

const HEADER = `& .${gridClasses.columnHeader}`;
const SORTABLE = `& .${gridClasses['columnHeader--sortable']}`;
const RIGHT_ALIGNED = `.${gridClasses['columnHeader--alignRight']}`;
const ARROW_SIZE = 14;
/** How far the arrow reaches into the header's padding. */
const OVERHANG = `calc(1px - ${CELL_INSET})`;

/** A header's room belongs to its title, which takes a second line before it is cut. */
export const COLUMN_HEADERS_SX = {
  [`& .${gridClasses.columnHeaderTitle}`]: {
    display: '-webkit-box',
    WebkitBoxOrient: 'vertical',
    WebkitLineClamp: 2,
    whiteSpace: 'normal',
  },
  [`& ${RIGHT_ALIGNED} .${gridClasses.columnHeaderTitle}`]: { textAlign: 'right' },
  [`& .${gridClasses.columnHeaders} .MuiIconButton-root`]: { minWidth: 24, minHeight: 24, padding: 0.25 },

  // The arrow of the sorted column always shows, and the others hint that they sort too.
  [`${SORTABLE} .${gridClasses.iconButtonContainer}`]: { visibility: 'visible', width: 'auto' },
  [`${SORTABLE}:not(.${gridClasses['columnHeader--sorted']}) .${gridClasses.sortButton}`]: { opacity: 0.25 },
  // The whole header sorts, so the arrow need not be large enough to hit.
  [`${SORTABLE} .MuiIconButton-root.${gridClasses.sortButton}`]: {
    minWidth: 0,
    padding: 0,
    background: 'none',
    '& svg': { fontSize: ARROW_SIZE },
  },
  [`${SORTABLE} .${gridClasses.columnHeaderDraggableContainer}`]: { width: 'auto', flex: 1, minWidth: 0 },
  [`${SORTABLE}:not(${RIGHT_ALIGNED}) .${gridClasses.columnHeaderDraggableContainer}`]: { marginInlineEnd: OVERHANG },
  [`${SORTABLE}${RIGHT_ALIGNED} .${gridClasses.columnHeaderDraggableContainer}`]: { marginInlineStart: OVERHANG },
  [`${SORTABLE} .${gridClasses.menuIcon}.${gridClasses.menuIcon}`]: { marginInline: 0 },

  // Where the system reports no mouse, the toolkit would show the menu buttons of all columns at once.
  [`${HEADER}:not(:hover, :focus-visible, :has(:focus-visible)) .${gridClasses.menuIcon}:not(.${gridClasses.menuOpen})`]:
    { width: 0, visibility: 'hidden', overflow: 'hidden' },
} as const;
