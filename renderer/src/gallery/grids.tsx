/*
 * Draws the data grid with totals, while loading, empty, filtered down to nothing and failed, one
 * specimen under another. The specimens that hold data share one set of thirty generated sales,
 * and the two that show totals share one totals value, so their figures agree. Each grid goes
 * through a single wrapper that fixes the columns and the stage height and hands whatever else the
 * specimen sets on to the grid.
 */
import Add from '@mui/icons-material/Add';
import Button from '@mui/material/Button';
import { BusinessDataGrid, type BusinessDataGridProps } from '@renderer/foundation/grid/business-data-grid';
import { ErrorState } from '@renderer/foundation/grid/error-state';
import { GridTotalsFooter } from '@renderer/foundation/grid/grid-totals-footer';
import { ListSummary, PageShell } from '@renderer/foundation/page/screens';
import { dateCol, moneyCol, rowNumberCol, textCol } from '@renderer/foundation/reports/report-columns';
import { reportGridTotals } from '@renderer/foundation/reports/to-report-document';
import { type ReactNode, useMemo } from 'react';
import { type SampleSale, sampleSales } from './sample-sales';
import { LONG_NAME, Specimen, Stage } from './specimen';

/**
 * The widths matter to the specimen held to 640 pixels: party, number, amount and balance alone
 * need at least 200 + 220 + 200 + 200 = 820, so that grid has to scroll sideways.
 */
const COLUMNS = [
  rowNumberCol('place', '#'),
  dateCol('date', 'Date'),
  textCol('partyName', 'Party', { flex: 1, minWidth: 200 }),
  textCol('number', 'Number', { width: 220 }),
  moneyCol('amount', 'Amount', { width: 200 }),
  moneyCol('balance', 'Balance', { width: 200 }),
];

/** The data grid in each of its states. */
export function GridsGroup() {
  const sales = useMemo(() => {
    const rows = sampleSales(30);
    // Puts a changed copy in the second place to show an overlong name. It relies on at least two
    // rows: with fewer, the spread would give a row holding nothing but the party name.
    rows[1] = { ...rows[1]!, partyName: LONG_NAME };
    return rows;
  }, []);
  // Both names are fields of COLUMNS, so renaming a column there means renaming it here.
  const totals = reportGridTotals(COLUMNS, sales, ['amount', 'balance']);
  return (
    <PageShell maxWidth={1440}>
      <Sample title="Totals under their columns, and a summary" rows={sales} totals={totals} summary={SUMMARY} />
      <Sample
        title="The first column stays"
        rows={sales}
        totals={totals}
        slots={{ footer: GridTotalsFooter }}
        slotProps={{ footer: { stickyFirst: true } }}
        width={640}
      />
      <Sample title="Loading" rows={[]} loading />
      <Sample
        title="No rows"
        rows={[]}
        emptyTitle="No sales yet"
        emptyDescription="Sales you make are listed here."
        noRowsAction={
          <Button variant="contained" startIcon={<Add />}>
            New Sale
          </Button>
        }
      />
      <Sample
        title="No row passes the column's filter"
        rows={sales}
        initialState={{ filter: { filterModel: { items: [{ field: 'partyName', operator: 'equals', value: 'x' }] } } }}
      />
      <Sample title="Failed" rows={[]} error="The company file is busy. Please try again." onRetry={() => {}} />
      <Specimen title="Failed, in one line">
        <ErrorState compact message="The balances could not be loaded." detail="Please try again." onRetry={() => {}} />
      </Specimen>
    </PageShell>
  );
}

/**
 * May stand below its use because GridsGroup reads it while rendering, after the module has
 * loaded. The amount is fixed and not summed from the rows.
 */
const SUMMARY: ReactNode = <ListSummary items={[{ id: 'due', label: 'To receive', amount: 120400 }]} />;

/**
 * Leaves columns out of its props so that a specimen cannot replace the shared ones. Without a
 * width there is no maximum, and the grid takes the room it is given.
 */
function Sample({
  title,
  width,
  ...grid
}: { title: string; width?: number } & Omit<BusinessDataGridProps<SampleSale>, 'columns'>) {
  return (
    <Specimen title={title}>
      <div style={{ maxWidth: width }}>
        <Stage height={320}>
          <BusinessDataGrid columns={COLUMNS} {...grid} />
        </Stage>
      </div>
    </Specimen>
  );
}
