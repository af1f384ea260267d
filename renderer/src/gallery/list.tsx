import Add from '@mui/icons-material/Add';
import Delete from '@mui/icons-material/DeleteOutlined';
import Edit from '@mui/icons-material/EditOutlined';
import Preview from '@mui/icons-material/VisibilityOutlined';
import Button from '@mui/material/Button';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { useSeenRows } from '@renderer/foundation/grid/column-filter';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { BulkActionBar, type BulkResult, BulkResultDialog } from '@renderer/foundation/lists/bulk-actions';
import { ConfirmModal } from '@renderer/foundation/lists/confirm-modal';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { exportColumnsFromGrid } from '@renderer/foundation/lists/list-output';
import { useListOutputActions } from '@renderer/foundation/lists/list-output-actions';
import { filterByPeriod } from '@renderer/foundation/lists/list-periods';
import { type ListStateConfig, useListState } from '@renderer/foundation/lists/list-state';
import { PeriodFilter } from '@renderer/foundation/lists/period-filter';
import { RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { runPerRow } from '@renderer/foundation/lists/run-per-row';
import { emptySelection, selectedRows } from '@renderer/foundation/lists/selection';
import { ListScreen, ListSummary } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { dateCol, moneyCol, paymentStatusCol, textCol, txnTypeCol } from '@renderer/foundation/reports/report-columns';
import { ipcFailure } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { fieldWidth } from '@renderer/theme/tokens';
import { useMemo, useState } from 'react';
import { askForSales, deleteSale, type SampleSale } from './sample-sales';
import { Frame } from './specimen';

const LIST = {
  gridId: 'gallery_sales',
  filters: { status: '' },
  defaultPeriod: 'all',
  defaultSort: [{ field: 'date', sort: 'desc' }],
} satisfies ListStateConfig;

const STATUSES = [
  { value: '', label: 'All' },
  { value: '1', label: 'Unpaid' },
  { value: '2', label: 'Partial' },
  { value: '3', label: 'Paid' },
];

const txnIdOf = (sale: SampleSale) => sale.txnId;

/** A whole list screen over ten thousand rows: what every list of the window is put together from. */
export function ListGroup() {
  return (
    <Frame>
      <SalesList />
    </Frame>
  );
}

function SalesList() {
  const { rows: sales, loading, error, reload } = useRows(askForSales, 'The sales could not be loaded.');
  const [selection, setSelection] = useState(emptySelection);
  const [toDelete, setToDelete] = useState<SampleSale[]>([]);
  const [result, setResult] = useState<BulkResult | null>(null);
  const list = useListState(LIST);

  const { search, period, filters } = list;
  const shown = useMemo(() => {
    const wanted = search.trim().toLowerCase();
    return filterByPeriod(sales, period, ({ day }) => day).filter(
      ({ searchText, paymentStatus }) =>
        searchText.includes(wanted) && (!filters.status || String(paymentStatus) === filters.status),
    );
  }, [sales, search, period, filters]);

  const columns = useMemo<GridColumn<SampleSale>[]>(
    () => [
      dateCol('date', 'Date'),
      textCol('number', 'Number', { width: 120 }),
      textCol('partyName', 'Party', { flex: 1, minWidth: 180 }),
      txnTypeCol('txnType', 'Type', { width: 130 }),
      paymentStatusCol('paymentStatus', 'Status', { width: 110 }),
      moneyCol('amount', 'Amount'),
      moneyCol('balance', 'Balance'),
      actionsCol((row) => (
        <RowOptionsMenu
          actions={() => [
            { key: 'open', label: 'Open', icon: <Edit />, onClick: () => open(row) },
            { key: 'preview', label: 'Preview', icon: <Preview />, onClick: () => open(row), divider: true },
            {
              key: 'delete',
              label: 'Delete',
              icon: <Delete />,
              color: 'error',
              disabled: row.paymentStatus === 3,
              disabledReason: 'A paid invoice stays.',
              onClick: () => setToDelete([row]),
            },
          ]}
        />
      )),
    ],
    [],
  );
  const outputActions = useListOutputActions('Sales', exportColumnsFromGrid(columns), shown);
  const { seen, onColumnFilter } = useSeenRows(shown, txnIdOf);
  const selected = selectedRows(selection, seen, txnIdOf);
  const total = useMemo(() => seen.reduce((sum, { amount }) => sum + amount, 0), [seen]);
  const unpaid = useMemo(() => seen.reduce((sum, { balance }) => sum + balance, 0), [seen]);

  const deleteSales = async () => {
    setToDelete([]);
    const outcome = await runPerRow(toDelete, {
      idOf: txnIdOf,
      labelOf: ({ number }) => number,
      run: deleteSale,
      failureOf: (answer) => ipcFailure(answer),
    });
    setSelection(emptySelection());
    setResult({ title: 'Delete sales', verb: 'deleted', outcome });
    await reload();
  };

  return (
    <ListScreen
      header={{
        title: 'Sales',
        onRefresh: reload,
        refreshing: loading,
        actions: outputActions,
        primaryAction: (
          <Button variant="contained" startIcon={<Add />}>
            New Sale
          </Button>
        ),
      }}
      filters={
        <FilterToolbar
          search={search}
          onSearchChange={list.setSearch}
          hasActiveFilters={list.hasActiveFilters}
          onClearAll={list.clear}
        >
          <PeriodFilter value={period} onChange={list.setPeriod} />
          <FilterSelect
            label="Status"
            value={filters.status}
            options={STATUSES}
            onChange={(status) => list.setFilter('status', status)}
            width={fieldWidth.sm}
          />
        </FilterToolbar>
      }
      above={
        <BulkActionBar count={selected.length} onClear={() => setSelection(emptySelection())}>
          <Button size="small" color="error" startIcon={<Delete />} onClick={() => setToDelete(selected)}>
            Delete
          </Button>
        </BulkActionBar>
      }
    >
      <BusinessDataGrid
        columns={columns}
        rows={shown}
        getRowId={txnIdOf}
        loading={loading}
        error={error}
        onRetry={reload}
        totalCount={sales.length}
        onColumnFilter={onColumnFilter}
        checkboxSelection
        rowSelectionModel={selection}
        onRowSelectionModelChange={setSelection}
        onRowOpen={open}
        emptyTitle="No sales yet"
        summary={
          <ListSummary
            items={[
              { id: 'total', label: 'Total', amount: total },
              { id: 'unpaid', label: 'Unpaid', amount: unpaid, color: 'tokens.negative' },
            ]}
          />
        }
        {...list.gridProps(!loading && shown.length > 0)}
      />
      <ConfirmModal
        open={toDelete.length > 0}
        destructive
        title="Delete sales"
        message={`Delete ${toDelete.length} sales? This cannot be undone.`}
        onConfirm={deleteSales}
        onCancel={() => setToDelete([])}
      />
      <BulkResultDialog result={result} onClose={() => setResult(null)} />
    </ListScreen>
  );
}

function open({ number }: SampleSale): void {
  showToast.info(`${number} opens.`);
}
