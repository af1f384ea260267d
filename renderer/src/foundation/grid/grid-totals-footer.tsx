import Box from '@mui/material/Box';
import type { SxProps, Theme } from '@mui/material/styles';
import {
  GRID_CHECKBOX_SELECTION_FIELD,
  GridFooterContainer,
  type GridFooterContainerProps,
  GridPagination,
  gridColumnPositionsSelector,
  gridColumnsTotalWidthSelector,
  gridVisibleColumnDefinitionsSelector,
  useGridApiContext,
  useGridEvent,
  useGridSelector,
} from '@mui/x-data-grid';
import { heights, sp } from '@renderer/theme/tokens';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { CELL_INSET } from './grid-styles';

type VisibleColumn = ReturnType<typeof gridVisibleColumnDefinitionsSelector>[number];

export interface GridTotalsFooterProps extends GridFooterContainerProps {
  /** Field to value. */
  totals?: Readonly<Record<string, unknown>>;
  totalsLabel?: string;
  /** Keeps the first column at the edge while the others scroll under it. */
  stickyFirst?: boolean;
  summary?: ReactNode;
}

/** What the totals row shows in a column, or nothing. */
function totalText(column: VisibleColumn, value: unknown): string {
  if (value === undefined || value === null) return '';
  try {
    const format = column.valueFormatter as
      | ((value: unknown, row: object, column: VisibleColumn) => unknown)
      | undefined;
    const text = format?.(value, {}, column);
    if (typeof text === 'string') return text;
  } catch {
    // The formatter expects a row, so it gets one that holds only this value.
  }
  return String(value);
}

const CELL_SX: SxProps<Theme> = {
  position: 'absolute',
  insetBlock: 0,
  px: CELL_INSET,
  lineHeight: `${heights.row - 1}px`,
  overflow: 'hidden',
  textOverflow: 'ellipsis',
  whiteSpace: 'nowrap',
};

/**
 * The summary shrinks to make room for the pager. A figure that does not fit is hidden whole, because a cut figure
 * would read as another amount.
 */
const SUMMARY_SX: SxProps<Theme> = {
  minWidth: 0,
  px: sp.sm,
  typography: 'body1',
  height: '20px',
  overflow: 'hidden',
  whiteSpace: 'nowrap',
  '& + .MuiTablePagination-root': { flexShrink: 0 },
  // What can be done with ticked rows.
  '&:has([role="toolbar"])': { flex: 1, height: 'auto', p: 0, '& + .MuiTablePagination-root': { flex: 'none' } },
};

/** The grid's footer: a row of totals that stays under its columns, then one line with a summary and the pager. */
export function GridTotalsFooter({
  totals = {},
  totalsLabel = 'Total',
  stickyFirst = false,
  summary,
  ...footer
}: GridTotalsFooterProps) {
  const hasSummary = summary !== undefined && summary !== null && summary !== false;
  return (
    <div>
      {Object.keys(totals).length > 0 && <TotalsRow totals={totals} label={totalsLabel} stickyFirst={stickyFirst} />}
      <GridFooterContainer {...footer}>
        {hasSummary && <Box sx={SUMMARY_SX}>{summary}</Box>}
        <GridPagination />
      </GridFooterContainer>
    </div>
  );
}

interface TotalsRowProps {
  totals: Readonly<Record<string, unknown>>;
  label: string;
  stickyFirst: boolean;
}

function TotalsRow({ totals, label, stickyFirst }: TotalsRowProps) {
  const api = useGridApiContext();
  const columns = useGridSelector(api, gridVisibleColumnDefinitionsSelector);
  const positions = useGridSelector(api, gridColumnPositionsSelector);
  const width = useGridSelector(api, gridColumnsTotalWidthSelector);

  const layer = useRef<HTMLDivElement>(null);
  // Moved by hand: drawing the footer anew at every scrolled pixel would cost frames.
  const follow = (left: number) => {
    if (layer.current) layer.current.style.transform = `translateX(${-left}px)`;
  };
  useGridEvent(api, 'scrollPositionChange', ({ left }) => follow(left));
  useLayoutEffect(() => follow(api.current.getScrollPosition().left));

  const labelField = columns.find(({ field }) => field !== GRID_CHECKBOX_SELECTION_FIELD && !(field in totals))?.field;
  const textOf = (column: VisibleColumn) =>
    column.field === labelField ? label : totalText(column, totals[column.field]);
  const [first] = columns;

  return (
    <Box
      data-testid="grid-totals"
      sx={{
        position: 'relative',
        height: heights.row,
        overflow: 'hidden',
        borderTop: 1,
        borderColor: 'divider',
        bgcolor: 'action.hover',
        typography: 'total',
      }}
    >
      <div ref={layer} style={{ position: 'relative', width, height: '100%' }}>
        {columns.map((column, place) => {
          const text = stickyFirst && place === 0 ? '' : textOf(column);
          return (
            text && (
              <Box
                key={column.field}
                sx={{ ...CELL_SX, textAlign: column.align }}
                style={{ insetInlineStart: positions[place], width: column.computedWidth }}
              >
                {text}
              </Box>
            )
          );
        })}
      </div>
      {stickyFirst && first && (
        <Box
          sx={{
            ...CELL_SX,
            insetInlineStart: 0,
            textAlign: first.align,
            borderInlineEnd: 1,
            borderColor: 'divider',
            bgcolor: 'DataGrid.bg',
            backgroundImage: ({ palette }) => `linear-gradient(${palette.action.hover}, ${palette.action.hover})`,
          }}
          style={{ width: first.computedWidth }}
        >
          {textOf(first)}
        </Box>
      )}
    </Box>
  );
}
