/*
 * Builds a complete sales list: loading, search, period and status filters, sorting, selection,
 * deleting and totals. Rows come from askForSales and are narrowed here by the state that
 * useListState holds; useListScreen then turns them into props for the header, toolbar and grid.
 * Deleting starts from a row's menu or from the selection, and both fill the same toDelete state,
 * which opens the confirmation. Once confirmed, the sales are deleted row by row, the outcome is
 * shown and the list is loaded again.
 */
import Add from '@mui/icons-material/Add';
import Delete from '@mui/icons-material/DeleteOutlined';
import Edit from '@mui/icons-material/EditOutlined';
import Preview from '@mui/icons-material/VisibilityOutlined';
import Button from '@mui/material/Button';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { BulkActionBar, BulkButton, type BulkResult, BulkResultDialog } from '@renderer/foundation/lists/bulk-actions';
import { ConfirmModal } from '@renderer/foundation/lists/confirm-modal';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { filterByPeriod } from '@renderer/foundation/lists/list-periods';
import { type ListStateConfig, useListState } from '@renderer/foundation/lists/list-state';
import { PeriodFilter } from '@renderer/foundation/lists/period-filter';
import { RowOptionsMenu } from '@renderer/foundation/lists/row-options-menu';
import { runPerRow } from '@renderer/foundation/lists/run-per-row';
import { searchRows } from '@renderer/foundation/lists/search-rows';
import { useListScreen } from '@renderer/foundation/lists/use-list-screen';
import { ListScreen, ListSummary } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { dateCol, moneyCol, paymentStatusCol, textCol, txnTypeCol } from '@renderer/foundation/reports/report-columns';
import { ipcFailure } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { fieldWidth } from '@renderer/theme/tokens';
import { sumOf } from '@shared/format/lenient-numbers';
import { useMemo, useState } from 'react';
import { askForSales, deleteSale, type SampleSale } from './sample-sales';
import { Frame } from './specimen';

/**
 * The key status under filters is the name that setFilter is called with below, and its empty
 * string means no filter. Using satisfies checks the shape while keeping the exact type, so
 * filters.status stays known.
 */
const LIST = {
  gridId: 'gallery_sales',
  filters: { status: '' },
  defaultPeriod: 'all',
  defaultSort: [{ field: 'date', sort: 'desc' }],
} satisfies ListStateConfig;

/**
 * The values are the payment status numbers of the sales written as text, because the filter state
 * holds strings. The empty value of 'All' equals the default in LIST.
 */
const STATUSES = [
  { value: '', label: 'All' },
  { value: '1', label: 'Unpaid' },
  { value: '2', label: 'Partial' },
  { value: '3', label: 'Paid' },
];

/**
 * Stands outside the component so that it is the same function on each render.
 */
const idOf = (sale: SampleSale) => sale.txnId;

/** A whole list screen over ten thousand rows: what every list of the window is put together from. */
export function ListGroup() {
  return (
    <Frame>
      <SalesList />
    </Frame>
  );
}

function SalesList() {
  const loaded = useRows(askForSales, 'The sales could not be loaded.');
  const { rows } = loaded;
  // The sales waiting for confirmation. The dialog is open exactly while this array has entries,
  // so there is no separate open flag to keep in step.
  const [toDelete, setToDelete] = useState<SampleSale[]>([]);
  const [result, setResult] = useState<BulkResult | null>(null);
  const list = useListState(LIST);

  const { search, period, filters } = list;
  // Narrows by search, then period, then status. An empty status lets each row through; with '2'
  // chosen, a sale of status 2 passes because String(2) equals '2', while those of status 1 and 3
  // drop out. The memo spares going through ten thousand rows again when just a dialog opens.
  const shown = useMemo(() => {
    const found = searchRows(rows, search, ({ number, partyName }) => [number, partyName]);
    return filterByPeriod(found, period, ({ date }) => date).filter(
      ({ paymentStatus }) => !filters.status || String(paymentStatus) === filters.status,
    );
  }, [rows, search, period, filters]);

  // The empty dependency list holds because the cells use nothing that changes between renders:
  // open is a module function and setToDelete is a state setter, which React keeps stable. A cell
  // that reads other state or props would need it listed here, or it would go on seeing the first
  // value.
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
              // Wraps the single row in an array, so it takes the same way through confirmation
              // and deletion as a bulk selection.
              onClick: () => setToDelete([row]),
            },
          ]}
        />
      )),
    ],
    [],
  );
  const screen = useListScreen({ title: 'Sales', list, loaded, rows, shown, idOf, columns });
  // The totals under the grid are summed over seen, not over shown. A selection takes the place of
  // those totals with the bulk action bar.
  const { seen, selection } = screen;

  // Runs when the dialog is confirmed, for one sale or many. The bulk way does not check for paid
  // sales beforehand; deleteSale refuses them, so one run can have both deleted and refused rows.
  const deleteSales = async () => {
    // Closes the dialog before the work starts. The call below still gets the full list, since
    // toDelete in this closure is the array of the render that was confirmed and the setter does
    // not change it.
    setToDelete([]);
    const outcome = await runPerRow(toDelete, {
      idOf,
      // The invoice number is the label by which a sale is named in the outcome.
      labelOf: ({ number }) => number,
      run: deleteSale,
      // A refusal comes back as an answer with ok set to false and is not thrown, so it has to be
      // read out of the answer.
      failureOf: (answer) => ipcFailure(answer),
    });
    // The selection may still hold sales that are now gone, and as long as it has entries the bulk
    // bar covers the totals.
    selection.onClear();
    setResult({ title: 'Delete sales', verb: 'deleted', outcome });
    // Comes last so that the result shows without waiting for the new rows. Until they arrive, the
    // old ones can still include the deleted sales.
    await loaded.reload();
  };

  return (
    <ListScreen
      header={{
        ...screen.header,
        primaryAction: (
          <Button variant="contained" startIcon={<Add />}>
            New Sale
          </Button>
        ),
      }}
      filters={
        <FilterToolbar {...screen.toolbar}>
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
    >
      <BusinessDataGrid
        {...screen.grid}
        checkboxSelection
        onRowOpen={open}
        emptyTitle="No sales yet"
        summary={
          selection.selected.length > 0 ? (
            <BulkActionBar count={selection.selected.length} onClear={selection.onClear}>
              <BulkButton
                label="Delete"
                icon={<Delete />}
                color="error"
                onClick={() => setToDelete(selection.selected)}
              />
            </BulkActionBar>
          ) : (
            <ListSummary
              items={[
                { id: 'total', label: 'Total', amount: sumOf(seen, ({ amount }) => amount) },
                {
                  id: 'unpaid',
                  label: 'Unpaid',
                  amount: sumOf(seen, ({ balance }) => balance),
                  color: 'tokens.negative',
                },
              ]}
            />
          )
        }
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
