import type { SxProps, Theme } from '@mui/material/styles';
import { type GridValidRowModel, gridClasses, useGridApiRef } from '@mui/x-data-grid';
import { BusinessDataGrid, type BusinessDataGridProps } from '@renderer/foundation/grid/business-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { useEffect, useMemo } from 'react';
import { useReportNavigate } from '../catalog/use-report-navigate';
import { fitColumns } from './column-fit';
import { LOW_VALUE_FIELDS, reportColumnOrder } from './column-order';
import { useReportLayout } from './layout-context';
import { ChangePeriodButton } from './report-states';
import { useGridPlace } from './use-grid-place';

interface ReportGridProps<Row extends GridValidRowModel>
  extends Omit<BusinessDataGridProps<Row>, 'columns' | 'apiRef' | 'onRowOpen' | 'onRowClick'> {
  /** Those of the frame unless given. */
  columns?: readonly GridColumn<Row>[];
  /** The money columns move up to follow this many columns. */
  moneyAfter?: number;
  /** False leaves the frame's totals out. */
  showTotals?: boolean;
  /** Where a click or Enter on a row leads; nothing for a row that leads nowhere. */
  rowLink?: (row: Row) => string | undefined;
  /** In place of a link, such as opening a dialog. */
  onRowClick?: (row: Row) => void;
}

const SLOT_PROPS = { footer: { stickyFirst: true } };

/** The grid of a report, which takes its columns, totals, loading state and period from the frame around it. */
export function ReportGrid<Row extends GridValidRowModel>(props: ReportGridProps<Row>) {
  const frame = useReportLayout();
  const {
    columns = frame.columns,
    moneyAfter,
    showTotals = true,
    rowLink,
    onRowClick,
    totals,
    loading,
    sx,
    ...grid
  } = props;
  const text = useReportText();
  const navigate = useReportNavigate();
  const ordered = useMemo(() => reportColumnOrder(columns ?? [], moneyAfter), [columns, moneyAfter]);
  const shownTotals = grid.rows.length > 0 ? (totals ?? (showTotals ? frame.totals : undefined)) : undefined;
  const fitted = useMemo(() => fitColumns(ordered, grid.rows, shownTotals), [ordered, grid.rows, shownTotals]);
  const isNarrowed = fitted !== ordered;
  const ownSx = useMemo(
    () => [STICKY_FIRST_SX, isNarrowed && NARROW_CELLS_SX, ...(Array.isArray(sx) ? sx : [sx])],
    [isNarrowed, sx],
  );

  const isLoading = loading ?? frame.loading;
  const place = useGridPlace(grid.gridId, !isLoading && grid.rows.length > 0);

  const own = useGridApiRef();
  const apiRef = frame.grid ?? own;
  // The first column must stay drawn while it is scrolled out of its place. A buffer would be dropped during a scroll.
  useEffect(() => apiRef.current?.unstable_setColumnVirtualization(false), [apiRef]);

  const open = (row: Row) => {
    onRowClick?.(row);
    const link = rowLink?.(row);
    if (link) navigate(link);
  };

  return (
    <BusinessDataGrid<Row>
      defaultHidden={LOW_VALUE_FIELDS}
      apiRef={apiRef}
      noRowsAction={<ChangePeriodButton />}
      {...place}
      {...grid}
      {...(frame.emptyPeriod && {
        emptyTitle: frame.emptyPeriod.title,
        emptyDescription: grid.emptyTitle && text(grid.emptyTitle),
      })}
      {...((rowLink || onRowClick) && { onRowOpen: open, opensOnClick: true })}
      columns={fitted}
      disableColumnFilter
      loading={isLoading}
      totals={shownTotals}
      slotProps={SLOT_PROPS}
      sx={ownSx}
    />
  );
}

const FIRST_CELL = `.${gridClasses.cell}[aria-colindex="1"]`;

const tinted = (tint: 'hover' | 'selected') => ({
  backgroundImage: ({ palette }: Theme) => `linear-gradient(${palette.action[tint]}, ${palette.action[tint]})`,
});

const STICKY_FIRST_SX: SxProps<Theme> = {
  [`& ${FIRST_CELL}, & .${gridClasses.columnHeader}[aria-colindex="1"]`]: {
    position: 'sticky',
    insetInlineStart: 0,
    zIndex: 31,
    boxShadow: ({ palette }) => `inset -1px 0 ${palette.divider}`,
  },
  [`& ${FIRST_CELL}`]: { bgcolor: 'DataGrid.bg', zIndex: 1 },
  [`& .${gridClasses.row}:hover ${FIRST_CELL}`]: tinted('hover'),
  [`& .${gridClasses.row}.Mui-selected ${FIRST_CELL}`]: tinted('selected'),
};
