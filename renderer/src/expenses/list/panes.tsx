/*
 * Holds the two panes that the category and item tabs are built from: a searchable list of names
 * with amounts, and a heading for the picked row with its content below. The list owns no
 * selection. It marks the row given as current and reports clicks through onPick, and the tab
 * stores the choice and passes the new current row back. Its own search text is q, while the
 * search over transactions uses tq, so the two do not disturb each other.
 */
import Add from '@mui/icons-material/Add';
import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import type { GridRowSelectionModel } from '@mui/x-data-grid';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { FILL_COLUMN_SX, Panel } from '@renderer/foundation/page/screens';
import { fitToContent } from '@renderer/foundation/reports/column-widths';
import { type RowMenu, useMenuColumn } from '@renderer/transactions/lists/row-menus';
import { formatCurrency } from '@shared/format/currency';
import { type ReactNode, useMemo } from 'react';
import { useExpenseTexts } from '../kinds';
import { PAGE_SIZE } from './expense-txn-grid';
import type { NamedRow } from './screen-rows';
import type { Screen } from './use-screen';

export const LIST_WIDTH = 'max(40%, 300px)';
const PANE_SX = { ...FILL_COLUMN_SX, gap: 1 };
/**
 * One size only, the same as in the transaction grid, so there is no other page size to choose.
 */
const PAGE_SIZES = [PAGE_SIZE];

const keyOf = ({ key }: NamedRow) => key;

/**
 * Row is the tab's own row type, so that the callbacks get back the category, loan or item that
 * the tab put on it.
 */
interface NameListProps<Row> {
  screen: Screen;
  gridId: string;
  /** The group of texts that holds "search" and "empty". */
  of: 'categories' | 'items';
  nameHeader: string;
  rows: readonly Row[];
  current?: Row;
  /**
   * False leaves out the add button, for a user who may not add.
   */
  add: { label: string; onClick: () => void } | false;
  menuOf: (row: Row) => RowMenu;
  /** Whether the row's menu has entries. Memoize it. */
  hasMenu: (row: Row) => boolean;
  /**
   * Called on a click, and on Enter in a cell other than the menu's.
   */
  onPick: (row: Row) => void;
  /**
   * Called on a double click, after the clicks have already picked the row. The item tab leaves it
   * out.
   */
  onOpen?: (row: Row) => void;
}

/** The categories or the items, with what was booked on each. */
export function NameList<Row extends NamedRow>(props: NameListProps<Row>) {
  const { screen, of, nameHeader, rows, current, add, hasMenu, onPick } = props;
  const t = useExpenseTexts();
  const menu = useMenuColumn(props.menuOf);
  // The menu column is there for each row, but its cell stays empty where hasMenu is false. The
  // widths are fitted to the rows, so the columns are worked out again when the rows change.
  const columns = useMemo(() => {
    const own: GridColumn<Row>[] = [
      { field: 'name', headerName: nameHeader, flex: 1 },
      {
        field: 'amount',
        headerName: t('columns.amount'),
        type: 'number',
        valueFormatter: (amount) => formatCurrency(amount),
      },
      { ...menu, renderCell: (cell) => hasMenu(cell.row) && menu.renderCell?.(cell) },
    ];
    // The name must stay the first column in the list above, as it is taken by position. Its
    // minimum width is set after the fitting so that it replaces any that fitToContent gave.
    const [name, ...others] = fitToContent(own, rows);
    return [{ ...name!, minWidth: 100 }, ...others];
  }, [nameHeader, menu, hasMenu, t, rows]);
  const key = current?.key;
  // Depends on the key and not on the row, so a reload that brings a new object for the same row
  // keeps the same selection. Without a current row the set is empty.
  const selection = useMemo((): GridRowSelectionModel => ({ type: 'include', ids: new Set(key ? [key] : []) }), [key]);

  return (
    <Box sx={PANE_SX}>
      <FilterToolbar
        search={screen.view.q}
        onSearchChange={(q) => screen.setSearch({ q })}
        searchPlaceholder={t(`${of}.search`)}
      >
        {add && <ActionIcon {...add} color="primary" icon={<Add />} />}
      </FilterToolbar>
      <BusinessDataGrid
        gridId={props.gridId}
        columns={columns}
        rows={rows}
        getRowId={keyOf}
        defaultPageSize={PAGE_SIZE}
        pageSizeOptions={PAGE_SIZES}
        rowSelectionModel={selection}
        onRowClick={({ row }) => onPick(row)}
        onCellKeyDown={({ row, field }, { key }) => key === 'Enter' && field !== menu.field && onPick(row)}
        onRowDoubleClick={({ row }) => props.onOpen?.(row)}
        search={{ text: screen.view.q, onClear: () => screen.setView({ q: '' }) }}
        loading={screen.loaded.loading}
        error={screen.loaded.error}
        onRetry={screen.loaded.reload}
        emptyTitle={t(`${of}.empty`)}
        emptyDescription={t('screen.addHint')}
        sx={NARROW_CELLS_SX}
      />
    </Box>
  );
}

/**
 * Each fact is also its React key, so the facts of one row must differ from each other.
 */
interface DetailProps {
  row: NamedRow;
  /** What is said of the row beside its total. */
  facts?: readonly string[];
  action?: ReactNode;
  children: ReactNode;
}

/** What is picked in the list. */
export function Detail({ row, facts = [], action, children }: DetailProps) {
  const t = useExpenseTexts();
  return (
    <Box sx={PANE_SX}>
      <Panel padding="sm" sx={{ display: 'flex', flexWrap: 'wrap', alignItems: 'center', columnGap: 3, px: 2 }}>
        <Typography variant="pageTitle" component="h2" noWrap sx={{ flex: '1 1 auto', lineHeight: '28px' }}>
          {row.name}
        </Typography>
        <Typography variant="amount">{t('screen.total', { amount: formatCurrency(row.amount) })}</Typography>
        {facts.map((fact) => (
          <Typography key={fact} variant="body2" color="textSecondary">
            {fact}
          </Typography>
        ))}
        {action}
      </Panel>
      {children}
    </Box>
  );
}

/**
 * Writes the same tq that the tabs filter their transactions by; they empty it when another row is
 * picked.
 */
export function TxnSearch({ screen: { view, setSearch } }: { screen: Screen }) {
  const placeholder = useExpenseTexts()('screen.searchTxns');
  return <FilterToolbar search={view.tq} onSearchChange={(tq) => setSearch({ tq })} searchPlaceholder={placeholder} />;
}
