/*
 * Draws the grid of transactions that the three tabs share, with its row menu, its delete
 * confirmation and its paging. The caller filters the rows and passes them in, while the screen
 * supplies permissions, loading state and the transaction to select. That transaction sets the
 * page and the selection through usePlace. Opening a row notes its id before leaving.
 */
import ContentCopy from '@mui/icons-material/ContentCopy';
import type { GridRowSelectionModel } from '@mui/x-data-grid';
import { BusinessDataGrid, type BusinessDataGridProps } from '@renderer/foundation/grid/business-data-grid';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { useColumnFilterInAddress, useSameWhileEqual } from '@renderer/foundation/lists/list-state';
import { emptySelection } from '@renderer/foundation/lists/selection';
import { fitToContent } from '@renderer/foundation/reports/column-widths';
import { useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { deleteEntry, editEntry, printEntries, useMenuColumn } from '@renderer/transactions/lists/row-menus';
import { compareNames } from '@shared/format/compare-texts';
import type { ExpenseListRow } from '@shared/ipc/operations/expenses';
import { getter } from '@shared/settings/stored-settings';
import { useEffect, useMemo, useState } from 'react';
import { useNavigate } from 'react-router';
import { duplicateRoute, entryDeletion, txnRoute, useExpenseTexts } from '../kinds';
import type { Txns } from './screen-rows';
import { CATEGORY_CELL, txnColumns } from './txn-columns';
import { rememberOpenedTxn, type Screen } from './use-screen';

export const PAGE_SIZE = 100;
/**
 * No sorting by default, so rows keep the order they come in; usePlace counts on that order to
 * find the page. As a constant it is also the same array at each render.
 */
const AS_SENT = [] as const;
const GRID_SX = { ...NARROW_CELLS_SX, [`& .${CATEGORY_CELL}`]: { fontWeight: 'fontWeightBold' } };

/**
 * Exported so that the "all" tab identifies its seen rows by the same id as the grid.
 */
export const idOf = ({ txnId }: ExpenseListRow) => txnId;

interface ExpenseTxnGridProps
  extends Pick<
    BusinessDataGridProps<ExpenseListRow>,
    'gridId' | 'rows' | 'apiRef' | 'summary' | 'totalCount' | 'onColumnFilter'
  > {
  screen: Screen;
  showCategory?: boolean;
}

/** The page and the selection. Both go to the wanted transaction whenever it is among the rows. */
function usePlace(rows: Txns, txnToSelect?: number) {
  const [paginationModel, setPage] = useState({ page: 0, pageSize: PAGE_SIZE });
  const [rowSelectionModel, setSelection] = useState<GridRowSelectionModel>(emptySelection);
  // Runs again when the rows change, so a transaction that appears only after loading or after a
  // filter is lifted is still found. A missing id or a row that is not in the list leaves page and
  // selection alone.
  useEffect(() => {
    const place = rows.findIndex(({ txnId }) => txnId === txnToSelect);
    if (!txnToSelect || place < 0) return;
    setSelection({ type: 'include', ids: new Set([txnToSelect]) });
    // Pages count from 0: row index 250 with 100 rows a page gives page 2. The updater form keeps
    // the page size the user chose.
    setPage(({ pageSize }) => ({ page: Math.floor(place / pageSize), pageSize }));
  }, [rows, txnToSelect]);
  return {
    paginationModel,
    onPaginationModelChange: setPage,
    rowSelectionModel,
    onRowSelectionModelChange: setSelection,
  };
}

export function ExpenseTxnGrid({ screen, showCategory = false, ...grid }: ExpenseTxnGridProps) {
  const t = useExpenseTexts();
  const { kind, may, loaded } = screen;
  const navigate = useNavigate();
  const settings = useSettingsSnapshot();
  const deletion = useConfirmedDelete(loaded.reload);

  // Those who may modify get the form, others the preview.
  const open = ({ txnId }: ExpenseListRow) => {
    rememberOpenedTxn(kind, txnId);
    void navigate(may.modify ? txnRoute(kind, txnId) : txnPreviewRoute(txnId));
  };
  // An action without permission becomes false in this list; the print entries do not depend on a
  // permission here.
  const txnRowActions = (row: ExpenseListRow) => [
    may.modify && editEntry(t(`${kind}.edit`), () => open(row)),
    may.add && { label: t('screen.duplicate'), icon: <ContentCopy />, does: duplicateRoute(kind, row.txnId) },
    ...printEntries(row.txnId),
    may.delete && deleteEntry(t(`${kind}.delete`), () => deletion.ask(entryDeletion(kind, row.txnId))),
  ];
  const menu = useMenuColumn(txnRowActions);

  // The distinct payment types of the rows, sorted by name. Returning an empty array for a missing
  // name makes flatMap drop it. The list is built anew at each render, and useSameWhileEqual keeps
  // the earlier array while the names are equal, so that the memoized columns below hold.
  const paymentTypes = useSameWhileEqual(
    [...new Set(grid.rows.map((row) => row.paymentTypeName))].flatMap((name) => name || []).sort(compareNames),
  );
  const own = useMemo(
    () => [
      ...txnColumns({ kind, showCategory, paymentTypes, read: getter(settings) }),
      { ...menu, headerName: t('columns.actions'), width: 72, align: 'center' as const },
    ],
    [kind, showCategory, paymentTypes, settings, menu, t],
  );
  // To all entries, so that a search leaves the columns as they are.
  const columns = useMemo(() => fitToContent(own, screen.txns), [own, screen.txns]);

  return (
    <>
      <BusinessDataGrid
        {...grid}
        {...usePlace(grid.rows, screen.txnToSelect)}
        {...useColumnFilterInAddress()}
        columns={columns}
        getRowId={idOf}
        defaultSort={AS_SENT}
        disableRowSelectionOnClick={false}
        onRowOpen={open}
        search={{ text: screen.view.tq, onClear: () => screen.setView({ tq: '' }) }}
        loading={loaded.loading}
        error={loaded.error}
        onRetry={loaded.reload}
        emptyTitle={t('screen.emptyTitle', { name: screen.name })}
        emptyDescription={t('screen.emptyDescription')}
        sx={GRID_SX}
      />
      {deletion.dialogs}
    </>
  );
}
