/*
 * Shows the parties of one group in a grid that can be searched, with the group's figures above it
 * and a way to bring in parties of other groups. The rows, the search text and the rights come
 * from the parent; the pane itself keeps only the list of outside parties. That list drives the
 * move dialog: loading it opens the dialog, setting it to null closes it, and a finished move is
 * reported through onMoved so that the parent can reload.
 */
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { toneClass } from '@renderer/foundation/grid/amount-tones';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { RowLink } from '@renderer/foundation/grid/row-link';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import type { TickRow } from '@renderer/foundation/lists/tick-list';
import { FILL_COLUMN_SX } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { partyNameOf } from '@renderer/foundation/parties/party-name';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import type { Loaded } from '@renderer/foundation/requests/use-loaded';
import type { PartyGroupSummary } from '@shared/ipc/operations/parties';
import { type ReactNode, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { partyBalanceView, unsignedAmount } from '../balance';
import { Balance } from '../balance-text';
import { MovePartiesDialog } from './move-parties-dialog';
import { filterGroupParties } from './party-group-rules';

export interface GroupParty {
  nameId: number;
  fullName: string | null;
  amount: number | null;
}

interface GroupPaneProps {
  group: PartyGroupSummary;
  /**
   * The state of the load without its value: the rows come beside it as a plain list, so the pane
   * needs no check for a missing value.
   */
  parties: Omit<Loaded<unknown>, 'value'> & { rows: readonly GroupParty[] };
  search: string;
  onSearch: (search: string) => void;
  canMove: boolean;
  /** What the whole group owes; what its parties owe needs a right more. */
  showTotal: boolean;
  showBalance: boolean;
  onMoved: () => void;
}

/**
 * The rows carry nameId and no id, so the grid is told where to look. Declared outside the
 * component, it stays the same function on every render.
 */
const idOf = ({ nameId }: GroupParty) => nameId;

/** One group: what its parties owe, and who they are. */
export function GroupPane(props: GroupPaneProps) {
  const { group, parties, search, onSearch, canMove, showTotal, showBalance, onMoved } = props;
  const { t } = useTranslation('parties');
  const navigate = useNavigate();
  const { run } = useAction();
  const [outside, setOutside] = useState<readonly TickRow[] | null>(null);
  const { rows, loading, error, reload } = parties;
  // Only the grid's rows are narrowed by the search; the total passed to it remains that of the
  // group. With 40 parties and 3 matches it gets 3 rows and a total of 40.
  const shown = useMemo(() => filterGroupParties(rows, search), [rows, search]);

  const columns = useMemo(() => {
    const name: GridColumn<GroupParty> = {
      field: 'fullName',
      headerName: t('groups.columns.party'),
      flex: 1,
      minWidth: 160,
      renderCell: ({ row }) => <RowLink to={`/parties/${row.nameId}`}>{partyNameOf(row)}</RowLink>,
    };
    const amount: GridColumn<GroupParty> = {
      field: 'amount',
      headerName: t('groups.columns.amount'),
      type: 'number',
      flex: 0.6,
      minWidth: 120,
      valueFormatter: unsignedAmount,
      // The tone comes from the row's own amount, not from the text that unsignedAmount makes of
      // it.
      cellClassName: ({ row }) => toneClass(partyBalanceView(row.amount).tone),
    };
    // Without the right the column is left out, not shown empty.
    return showBalance ? [name, amount] : [name];
  }, [t, showBalance]);

  const pickParties = () =>
    run(t('groups.move.loadFailed'), async () => {
      const others = accepted(await borvik.db.GET_NAMES_LIST_NOT_IN_GROUP(group.id));
      // An empty answer leaves outside at null, so a toast appears instead of a dialog with
      // nothing to tick.
      if (others.length === 0) showToast.info(t('groups.move.allIn'));
      else setOutside(others.map((party) => ({ id: party.nameId, label: partyNameOf(party) })));
    });

  return (
    <Stack sx={{ ...FILL_COLUMN_SX, gap: 1 }}>
      <Stack direction="row" sx={{ flexWrap: 'wrap', alignItems: 'baseline', columnGap: 3, rowGap: 0.5 }}>
        <Typography variant="sectionTitle" component="h2" noWrap title={group.name}>
          {group.name}
        </Typography>
        <GroupSummary group={group} showTotal={showTotal} showBalance={showBalance} />
      </Stack>
      <FilterToolbar search={search} onSearchChange={onSearch} searchPlaceholder={t('groups.partySearchPlaceholder')}>
        {canMove && (
          <Button size="small" variant="outlined" onClick={pickParties}>
            {t('groups.move.button')}
          </Button>
        )}
      </FilterToolbar>
      <BusinessDataGrid
        gridId="party_group_parties"
        aria-label={t('groups.partiesTable', { group: group.name })}
        columns={columns}
        rows={shown}
        getRowId={idOf}
        loading={loading}
        error={error}
        onRetry={reload}
        totalCount={rows.length}
        defaultPageSize={100}
        onRowOpen={({ nameId }) => navigate(`/parties/${nameId}`)}
        emptyTitle={t(search ? 'groups.noPartyMatch' : 'groups.noParties')}
        emptyDescription=""
      />
      <MovePartiesDialog group={group} parties={outside} onClose={() => setOutside(null)} onMoved={onMoved} />
    </Stack>
  );
}

/**
 * The figures are read from the group's summary, not added up from the rows, so the search among
 * the parties leaves them as they are. The count needs no right, while the total and the pair of
 * amounts to receive and to pay each hang on a flag of their own.
 */
function GroupSummary({ group, showTotal, showBalance }: Pick<GroupPaneProps, 'group' | 'showTotal' | 'showBalance'>) {
  const { t } = useTranslation('parties');
  return (
    <>
      <Typography variant="secondary">{t('groups.partyCount', { count: group.partyCount })}</Typography>
      {showTotal && <Figure label={t('groups.total')} amount={group.partyTotal} />}
      {showBalance && (
        <>
          <Figure label={t('groups.toReceive')} amount={group.receivableTotal} />
          <Figure label={t('groups.toPay')} amount={group.payableTotal} />
        </>
      )}
    </>
  );
}

/**
 * Takes null as well and hands it to Balance as it is.
 */
function Figure({ label, amount }: { label: string; amount: number | null }): ReactNode {
  return (
    <Typography variant="secondary">
      {label}: <Balance amount={amount} />
    </Typography>
  );
}
