/*
 * Shows a party's statement in the accounting layout, with a button to the full report above the
 * grid. The rows and the summary come from the page's read; the summary becomes the totals row,
 * and rows and totals together set the column widths. An opened row is passed up through onOpen,
 * so this tab has no dialogs of its own.
 */
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Typography from '@mui/material/Typography';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { ScreenLink } from '@renderer/foundation/page/screen-link';
import { fitToContent } from '@renderer/foundation/reports/column-widths';
import { partyStatementLink } from '@renderer/foundation/reports/report-links';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import type { PartyStatementRow } from '@shared/reports/rows/parties';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { partyStatementColumns } from '../statement/statement-columns';
import { statementTotals } from '../statement/statement-summary';
import type { PartyReads } from './party-reads';
import type { PartyRowActions } from './use-party-txn-actions';

/**
 * One shared array, because a new empty one on each render would make both memos below run again
 * every time.
 */
const NO_ROWS: PartyStatementRow[] = [];

interface StatementTabProps {
  partyId: number;
  loaded: PartyReads['statement'];
  /**
   * Wants txnTypeId, while a statement row calls it txnType, so the grid's handler renames it.
   * Rows whose txnId is null do not open.
   */
  onOpen: PartyRowActions['open'];
}

/** The party's whole history as debits and credits. */
export function StatementTab({ partyId, loaded, onOpen }: StatementTabProps) {
  const { t } = useTranslation('parties');
  const billToBill = useFeature('bill_to_bill_enabled');
  // The value is null until the tab has asked for the statement; the empty object then leaves
  // summary undefined and rows at the shared array.
  const { rows = NO_ROWS, summary } = loaded.value ?? {};
  // Without rows there is no totals row, and statementTotals is not called with a summary that may
  // be missing.
  const totals = useMemo(() => (rows.length > 0 ? statementTotals('accounting', summary) : undefined), [rows, summary]);
  // The totals take part in the fitting because a sum can be wider than any single row: 600.00 and
  // 700.00 make 1,300.00.
  const columns = useMemo(
    () => fitToContent(partyStatementColumns('accounting', { billToBill }), rows, totals),
    [billToBill, rows, totals],
  );
  return (
    <>
      <Box sx={{ display: 'flex', alignItems: 'center', justifyContent: 'space-between', gap: 2 }}>
        <Typography variant="secondary">{t('detail.statement.hint')}</Typography>
        <Button variant="outlined" component={ScreenLink} to={partyStatementLink(partyId)} sx={{ flexShrink: 0 }}>
          {t('detail.actions.openFullStatement')}
        </Button>
      </Box>
      <BusinessDataGrid
        gridId="party_statement_accounting"
        columns={columns}
        rows={rows}
        loading={loaded.loading}
        error={loaded.error}
        onRetry={loaded.reload}
        defaultPageSize={100}
        totals={totals}
        onRowOpen={({ txnId, txnType }) => txnId !== null && onOpen({ txnId, txnTypeId: txnType })}
        emptyTitle={t('detail.statement.emptyTitle')}
        emptyDescription={t('detail.statement.emptyDescription')}
        sx={NARROW_CELLS_SX}
      />
    </>
  );
}
