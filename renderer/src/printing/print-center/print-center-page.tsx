/*
 * Lists transactions and passes the ticked ones, with a theme, to the batch buttons. The user's
 * rights yield the offered types; these and the chosen filters yield the filters in force, which
 * key the loading of rows. Ticks are matched against the rows left by the grid's column filter,
 * and they last no longer than the answer they were set on. The theme picked here stays in the
 * page and is not written to the settings.
 */
import Stack from '@mui/material/Stack';
import { borvik } from '@renderer/bridge';
import { readMoment } from '@renderer/foundation/dates/day-keys';
import { useNewDay } from '@renderer/foundation/dates/today';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { useSeenRows } from '@renderer/foundation/grid/column-filter';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { emptySelection, selectedRows } from '@renderer/foundation/lists/selection';
import { ListScreen } from '@renderer/foundation/page/screens';
import { formatMoney } from '@renderer/foundation/reports/cell-texts';
import { fitToContent } from '@renderer/foundation/reports/column-widths';
import { dateCol, moneyCol, refNumberCol, textCol } from '@renderer/foundation/reports/report-columns';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { PrintCenterRow } from '@shared/ipc/operations/printing';
import { INVOICE_THEMES, themeFromSettings, themeLabel } from '@shared/printing/themes';
import { getter } from '@shared/settings/stored-settings';
import type { TFunction } from 'i18next';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { usePrintSettings } from '../print-settings';
import { BatchActions } from './batch-actions';
import { DefaultPrinterLine } from './default-printer-line';
import { type Filters, PrintCenterFilters, thisMonthRange, useOfferedTypes } from './print-center-filters';

/**
 * One shared array, so the memoised columns are not worked out again on each render while an error
 * stands.
 */
const NO_ROWS: readonly PrintCenterRow[] = [];
/**
 * Ticks are ids, so the grid, the seen rows and the selection must all derive them in the same
 * way.
 */
const idOf = ({ id }: PrintCenterRow) => id;

/**
 * Empty days and zeros are both falsy and go out as null, meaning no limit: firm 0 becomes null,
 * firm 7 stays 7.
 */
async function loadRows({ fromDate, toDate, txnType, nameId, firmId }: Filters): Promise<PrintCenterRow[]> {
  const query = {
    fromDate: fromDate || null,
    toDate: toDate || null,
    txnType: txnType || null,
    nameId: nameId || null,
    firmId: firmId || null,
  };
  return accepted(await borvik.db.GET_PRINT_CENTER_TRANSACTIONS(query)).data;
}

/**
 * Takes t as an argument so that the headings are rebuilt when the translation function changes.
 */
const columnsOf = (t: TFunction<'printing'>) => [
  dateCol('date', t('center.columns.date')),
  refNumberCol('refNo', t('center.columns.refNo'), { width: 120 }),
  textCol('name', t('center.columns.name'), { flex: 1, minWidth: 180 }),
  textCol('type', t('center.columns.type')),
  moneyCol('total', t('center.columns.total'), { width: 130 }),
  moneyCol('received', t('center.columns.received'), {
    width: 140,
    // Orders, estimates and challans take no payment.
    valueFormatter: (value: number) => (value < 0 ? '-' : formatMoney(value)),
  }),
  moneyCol('balance', t('center.columns.balance'), { width: 130 }),
];

/** Prints many transactions as one job, or saves them as one PDF. */
export function PrintCenterPage() {
  const { t } = useTranslation('printing');
  const { t: settingsText } = useTranslation('settings');
  const navigate = useNavigate();
  const savedTheme = themeFromSettings(getter(usePrintSettings()));
  // The state stays undefined until the user picks a theme. Up to then the default applies on each
  // render, so the page follows the saved theme; after a pick it no longer does.
  const [theme = savedTheme, setTheme] = useState<string>();

  const types = useOfferedTypes();
  const [chosen, setFilters] = useState<Filters>(() => ({ ...thisMonthRange(), firmId: 0, txnType: 0, nameId: 0 }));
  // The period that the page proposed goes on to the new day.
  useNewDay((ended) => {
    // Rebuilds what the page would have proposed on the day that ended, and moves on only if both
    // ends still match. On 31 March an untouched period is 1 to 31 March, and the new day turns it
    // into 1 April to 1 April. A period the user changed at either end stays.
    const proposed = thisMonthRange(readMoment(ended));
    const isKept = chosen.fromDate === proposed.fromDate && chosen.toDate === proposed.toDate;
    if (isKept) setFilters({ ...chosen, ...thisMonthRange() });
  });
  // The chosen type may not be offered, as with 0 for a user who may not see every type; the first
  // offered one then takes its place. While no type is offered, this is undefined and no rows are
  // requested.
  const type = types.find(({ value }) => value === chosen.txnType) ?? types[0];
  // Derived on each render, not stored, so the picker and the query agree on the type while the
  // user's own choice is kept.
  const filters = { ...chosen, txnType: type?.value ?? chosen.txnType };
  // The last argument is the key that starts a new load. It is text because filters is a new
  // object on each render. The type is part of it because the filters alone can stay equal when
  // the rights arrive: txnType is 0 before and 0 after, but the type goes from nothing to the
  // "all" entry, and that starts the first real load.
  const { loading, error, reload, ...loaded } = useRows(
    async () => (type ? loadRows(filters) : []),
    t('center.loadFailed'),
    JSON.stringify([filters, type]),
  );
  // After a failed load the list is empty, so no row of an earlier answer can be ticked beside the
  // error.
  const rows = error ? NO_ROWS : loaded.rows;
  const columns = useMemo(() => fitToContent(columnsOf(t), rows), [t, rows]);
  // The ticks belong to one answer; "select all" must not pass on to the next list.
  const [marks, setMarks] = useState({ loading, ticks: emptySelection() });
  // Setting state during render makes React render again before it shows anything, so old ticks
  // never appear on a new list. The new marks carry the current loading value, which makes the
  // condition false and ends the repetition.
  if (marks.loading !== loading) setMarks({ loading, ticks: emptySelection() });

  const { seen, onColumnFilter } = useSeenRows(rows, idOf);
  // Matched against the seen rows rather than all rows, so a ticked row that a column filter has
  // hidden is left out of the batch.
  const selectedPrintRows = selectedRows(marks.ticks, seen, idOf);
  return (
    <ListScreen
      header={{ title: t('center.title'), info: t('center.info'), onRefresh: reload, refreshing: loading }}
      filters={
        <FilterToolbar>
          <PrintCenterFilters
            filters={filters}
            types={types}
            onChange={(change) => setFilters((before) => ({ ...before, ...change }))}
          />
          <Stack
            direction="row"
            sx={{
              flex: '1000 1 auto',
              flexWrap: 'wrap',
              justifyContent: 'flex-end',
              alignItems: 'center',
              gap: 1,
              order: 1,
            }}
          >
            <FilterSelect
              label={t('panel.theme')}
              value={theme}
              options={INVOICE_THEMES.map((entry) => ({ value: entry.id, label: themeLabel(settingsText, entry) }))}
              onChange={setTheme}
            />
            <BatchActions rows={selectedPrintRows} theme={theme} />
          </Stack>
        </FilterToolbar>
      }
    >
      <BusinessDataGrid<PrintCenterRow>
        gridId="print_center"
        columns={columns}
        rows={rows}
        getRowId={idOf}
        loading={loading}
        error={error}
        onRetry={reload}
        defaultSort={[]}
        onColumnFilter={onColumnFilter}
        checkboxSelection
        disableRowSelectionOnClick
        rowSelectionModel={marks.ticks}
        onRowSelectionModelChange={(ticks) => setMarks({ loading, ticks })}
        onRowOpen={({ id }) => navigate(txnPreviewRoute(id))}
        emptyTitle={t('center.empty')}
        emptyDescription={t('center.emptyHint')}
        sx={NARROW_CELLS_SX}
      />
      <DefaultPrinterLine />
    </ListScreen>
  );
}
