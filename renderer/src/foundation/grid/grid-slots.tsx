import TableRowsOutlined from '@mui/icons-material/TableRowsOutlined';
import Box from '@mui/material/Box';
import type { SxProps, Theme } from '@mui/material/styles';
import { EmptyState, type EmptyStateProps } from '@renderer/foundation/page/empty-state';
import { createContext, use } from 'react';
import { useTranslation } from 'react-i18next';
import { AFTER_A_MOMENT_SX } from './grid-styles';
import { GridTotalsFooter, type GridTotalsFooterProps } from './grid-totals-footer';
import { RowSkeleton } from './row-skeleton';

declare module '@mui/x-data-grid' {
  interface NoRowsOverlayPropsOverrides extends EmptyStateProps {}
  interface LoadingOverlayPropsOverrides {
    columns: number;
  }
  interface FooterPropsOverrides extends Omit<GridTotalsFooterProps, 'sx'> {}
}

const LOADING_ROWS = 6;

/** The empty state and the footer. They travel by context, because a changed grid option redraws every cell. */
export interface Surroundings {
  empty: EmptyStateProps;
  footer: GridTotalsFooterProps;
}

export const SurroundingsContext = createContext<Surroundings>({ empty: { title: '' }, footer: {} });

const OVERLAY_SX: SxProps<Theme> = { height: '100%', overflow: 'auto', bgcolor: 'DataGrid.bg' };

export function LoadingRows({ columns }: { columns: number }) {
  return (
    <Box
      sx={{
        ...OVERLAY_SX,
        overflow: 'hidden',
        ...AFTER_A_MOMENT_SX,
      }}
    >
      <RowSkeleton count={LOADING_ROWS} columns={columns} />
    </Box>
  );
}

export function NoRows(given: Partial<EmptyStateProps>) {
  return <Nothing {...use(SurroundingsContext).empty} {...given} />;
}

export function NoResults() {
  const { t } = useTranslation();
  return <Nothing title={t('emptyState.noSearchResults')} description={t('emptyState.tryClearing')} />;
}

/** Wrapped in a row and a cell, because the grid role allows no other children. */
function Nothing(empty: EmptyStateProps) {
  return (
    <Box role="row" sx={{ ...OVERLAY_SX, display: 'grid', alignItems: 'safe center' }}>
      <Box role="gridcell">
        <EmptyState compact icon={<TableRowsOutlined />} {...empty} />
      </Box>
    </Box>
  );
}

export function OwnFooter(given: GridTotalsFooterProps) {
  return <GridTotalsFooter {...given} {...use(SurroundingsContext).footer} />;
}
