/*
 * Shows what is still open with a party: a panel of sums with an optional net and a settle button,
 * above a grid of the open rows. It reads nothing itself. The rows arrive in loaded, the same read
 * that the transactions tab uses, and partyOutstanding derives the sums, the net and the grid's
 * rows from them. What happens when a row is opened, and the last column, come from actions.
 */
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Skeleton from '@mui/material/Skeleton';
import Typography from '@mui/material/Typography';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { NARROW_CELLS_SX } from '@renderer/foundation/grid/grid-styles';
import { ScreenLink } from '@renderer/foundation/page/screen-link';
import { Panel } from '@renderer/foundation/page/screens';
import { fitToContent } from '@renderer/foundation/reports/column-widths';
import { moneyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { formatCurrency } from '@shared/format/currency';
import type { Party } from '@shared/ipc/operations/parties';
import { type ReactNode, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { settleRoute } from '../ledger/party-actions';
import { outstandingNetLabel, partyOutstanding } from '../ledger/txn-totals';
import { balanceLabel } from './balance-label';
import type { PartyReads } from './party-reads';
import { partyTxnColumns, useLedgerSwitches } from './txn-columns';
import type { PartyRowActions } from './use-party-txn-actions';

/**
 * Each name is a field of the partyOutstanding result and also a translation key under
 * detail.outstanding, so a rename has to reach all of them. The second part is a theme colour.
 */
const FIGURES = [
  ['receivable', 'tokens.positive'],
  ['payable', 'tokens.negative'],
  ['unusedReceived', 'text.primary'],
  ['unusedPaid', 'text.primary'],
] as const;

interface OutstandingTabProps {
  party: Party;
  loaded: PartyReads['transactions'];
  actions: PartyRowActions;
  showNet: boolean;
}

/** The documents that are still open and the payments that are still unused. */
export function OutstandingTab({ party, loaded, actions, showNet }: OutstandingTabProps) {
  const { t } = useTranslation('parties');
  const switches = useLedgerSwitches();
  // With no rows, a read under way shows skeletons in place of the sums and a failed one shows a
  // dash. Rows that are present keep their sums during a reload and after an error.
  const { rows, loading, error } = loaded;
  const outstanding = useMemo(() => partyOutstanding(rows), [rows]);
  // The group and open amount go between the shared total and the due date. Widths are fitted to
  // the open rows, not to all rows, and the action column joins after the fitting. Depending on
  // actions.column instead of actions keeps a new actions object alone from rebuilding the
  // columns.
  const columns = useMemo(() => {
    const openColumns = [
      textCol('group', t('detail.outstanding.columns.group'), {
        valueGetter: (group: string) => t(`detail.outstanding.group.${group}`),
      }),
      moneyCol('txnCurrentBalance', t('detail.outstanding.columns.open')),
    ];
    return [...fitToContent(partyTxnColumns(t, switches, openColumns), outstanding.rows), actions.column];
  }, [t, switches, actions.column, outstanding.rows]);
  // False without the right to the balance, which leaves the net figure out; so does an empty
  // label. A net of exactly 0 takes the positive colour.
  const netLabel = showNet && outstandingNetLabel(rows);
  // Without a route for this balance there is no settle button.
  const settle = settleRoute(party.amount, party.nameId);
  // Rows that have not been read add up to no figure, not to 0.
  const unknown = rows.length === 0 && (loading ? <Skeleton /> : error && '—');

  return (
    <>
      {!switches.billToBill && <Alert severity="info">{t('detail.outstanding.billToBillOff')}</Alert>}
      <Panel padding="sm" sx={{ display: 'flex', flexWrap: 'wrap', alignItems: 'center', columnGap: 3, rowGap: 1 }}>
        {FIGURES.map(([name, color]) => (
          <Figure key={name} label={t(`detail.outstanding.${name}`)} color={color}>
            {unknown || formatCurrency(outstanding[name])}
          </Figure>
        ))}
        {netLabel && (
          <Figure
            label={t(`detail.outstanding.${netLabel}`)}
            color={outstanding.net < 0 ? 'tokens.negative' : 'tokens.positive'}
          >
            {balanceLabel(t, outstanding.net)}
          </Figure>
        )}
        {settle && (
          <Button variant="outlined" component={ScreenLink} to={settle.to} sx={{ marginInlineStart: 'auto' }}>
            {t('detail.outstanding.settle')}: {t(settle.labelKey)}
          </Button>
        )}
      </Panel>
      <BusinessDataGrid
        gridId="party_outstanding"
        columns={columns}
        rows={outstanding.rows}
        loading={loading}
        error={error}
        onRetry={loaded.reload}
        defaultPageSize={100}
        onRowOpen={actions.open}
        emptyTitle={t('detail.outstanding.emptyTitle')}
        emptyDescription={t('detail.outstanding.emptyDescription')}
        sx={NARROW_CELLS_SX}
      />
    </>
  );
}

/**
 * The value is any node, because the caller passes a skeleton, a dash, or a formatted amount.
 */
function Figure({ label, color, children }: { label: string; color: string; children: ReactNode }) {
  return (
    <div>
      <Typography variant="caption" component="div" color="textSecondary">
        {label}
      </Typography>
      <Typography variant="total" component="div" sx={{ color }}>
        {children}
      </Typography>
    </div>
  );
}
