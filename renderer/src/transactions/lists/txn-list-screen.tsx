/*
 * Lays out the page that the lists share: header, filters, failure alert, grid with its figures,
 * and the caller's dialogs. `loaded` brings the rows and the failure, `view` the filter state and
 * the rows it leaves; `useListScreen` turns both into the props of header and grid and reports the
 * rows `seen`. The figures are computed from `seen`, so they follow what the grid shows and not
 * all that was loaded.
 */
import Add from '@mui/icons-material/Add';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { useListScreen } from '@renderer/foundation/lists/use-list-screen';
import { ListScreen, ListSummary, type ListSummaryItem } from '@renderer/foundation/page/screens';
import { type ReactNode, useMemo } from 'react';
import { useNavigate } from 'react-router';
import type { ListedTxn } from './txn-status';
import type { KeptRows } from './use-kept-rows';
import type { TxnListView } from './use-txn-list';

interface TxnListScreenProps<Row extends ListedTxn> {
  /** Looks up `title`, `new`, `emptyTitle` and `emptyDescription`. */
  text: (key: string) => string;
  /**
   * `false` leaves out the button for a new document, as for a user without the right to add one.
   */
  newRoute: string | false;
  /**
   * Rows are typed apart from the rest so that a list can pass a part of what it loaded, as the
   * orders do for each tab.
   */
  loaded: Omit<KeptRows, 'rows'> & { rows: readonly Row[] };
  view: TxnListView<Row>;
  columns: readonly GridColumn<Row>[];
  /** The figures under the rows that are seen. Memoize it. */
  summaryOf: (rows: readonly Row[]) => readonly ListSummaryItem[];
  openRoute: (row: Row) => string;
  /** The list shows one of several tabs; its export and print bear that tab's title. */
  tabs?: { control: ReactNode; title: string };
  defaultHidden?: readonly string[];
  /** The screen's dialogs. */
  children: ReactNode;
}

/**
 * Kept outside the component so that it is the same function on every render.
 */
const idOf = ({ id }: ListedTxn) => id;

/** The page of every list of documents or payments. */
export function TxnListScreen<Row extends ListedTxn>(props: TxnListScreenProps<Row>) {
  const { text, newRoute, loaded, view, columns, summaryOf, openRoute, tabs, defaultHidden, children } = props;
  const { rows, failure, setFailure } = loaded;
  const { list, shown, periodText: period } = view;
  const navigate = useNavigate();
  const title = text('title');
  // With all firms chosen the filter is empty, and this becomes 0.
  const firmId = Number(list.filters.firm);
  const parts = { list, loaded, rows, shown, idOf, columns, period, firmId };
  // The tab's title goes in here, while the header below sets the list's own title over it.
  const screen = useListScreen({ title: tabs?.title ?? title, ...parts });
  const { seen } = screen;
  // A `summaryOf` made anew on each render would defeat this memo.
  const summary = useMemo(() => summaryOf(seen), [summaryOf, seen]);

  // Spread order matters: `title` has to follow `screen.header`, and `view.emptyProps` follows the
  // two empty texts so that it can replace them. Closing the alert clears the failure in `loaded`.
  return (
    <ListScreen
      header={{
        ...screen.header,
        title,
        tabs: tabs?.control,
        primaryAction: newRoute && (
          <Button variant="contained" startIcon={<Add />} onClick={() => navigate(newRoute)}>
            {text('new')}
          </Button>
        ),
      }}
      filters={view.toolbar}
      above={
        failure && (
          <Alert severity="error" onClose={() => setFailure(null)}>
            {failure}
          </Alert>
        )
      }
    >
      <BusinessDataGrid
        {...screen.grid}
        defaultHidden={defaultHidden}
        countInTabs={tabs !== undefined}
        onRowOpen={(row) => navigate(openRoute(row))}
        emptyTitle={text('emptyTitle')}
        emptyDescription={text('emptyDescription')}
        {...view.emptyProps}
        summary={<ListSummary items={summary} />}
      />
      {children}
    </ListScreen>
  );
}
