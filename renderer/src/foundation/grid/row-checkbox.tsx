import type { GridSlotProps } from '@mui/x-data-grid';
import { FORCED_COLORS } from '@renderer/theme/tokens';

/**
 * The box that ticks a row, drawn by the style sheet alone: the toolkit's own costs as much as the rest of its row, and
 * a page of rows has one each.
 */
export function RowCheckbox({ rowId, indeterminate, slotProps, ref, size, ...box }: GridSlotProps['rowCheckbox']) {
  return <input type="checkbox" {...slotProps?.htmlInput} {...box} />;
}

const EMPTY = 'M19 5v14H5V5h14m0-2H5c-1.1 0-2 .9-2 2v14c0 1.1.9 2 2 2h14c1.1 0 2-.9 2-2V5c0-1.1-.9-2-2-2z';
const TICKED =
  'M19 3H5c-1.11 0-2 .9-2 2v14c0 1.1.89 2 2 2h14c1.11 0 2-.9 2-2V5c0-1.1-.89-2-2-2zm-9 14l-5-5 1.41-1.41L10 14.17l7.59-7.59L19 8l-9 9z';

export const ROW_CHECKBOX_SX = {
  appearance: 'none',
  display: 'grid',
  placeContent: 'center',
  width: 32,
  height: 32,
  m: 0,
  cursor: 'pointer',
  color: 'text.secondary',
  '&::before': {
    content: '""',
    width: 24,
    height: 24,
    transform: 'scale(0.8333)',
    bgcolor: 'currentColor',
    clipPath: `path("${EMPTY}")`,
  },
  '&:checked': { color: 'primary.main' },
  '&:checked::before': { clipPath: `path("${TICKED}")` },
  '&:disabled': { color: 'text.disabled', cursor: 'default' },
  // A high-contrast setting would take away the colour of the background, which is all there is of the box.
  [FORCED_COLORS]: { '&::before': { forcedColorAdjust: 'none', bgcolor: 'CanvasText' } },
} as const;
