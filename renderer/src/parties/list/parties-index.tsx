import Add from '@mui/icons-material/Add';
import Alarm from '@mui/icons-material/AlarmOutlined';
import Groups from '@mui/icons-material/GroupsOutlined';
import UploadFile from '@mui/icons-material/UploadFileOutlined';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { useListState } from '@renderer/foundation/lists/list-state';
import { useListScreen } from '@renderer/foundation/lists/use-list-screen';
import type { PageActions } from '@renderer/foundation/page/page-header';
import { PageTabs } from '@renderer/foundation/page/page-tabs';
import { ListScreen, ListSummary } from '@renderer/foundation/page/screens';
import { useHandedMessage } from '@renderer/foundation/page/use-handed-message';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { readIfAllowed, useUrpAccess } from '@renderer/foundation/rights/access';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { SetPaymentReminderDialog } from '@renderer/payment-reminders/set-payment-reminder-dialog';
import type { Party, PartyGroupSummary, PartyWithCode } from '@shared/ipc/operations/parties';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { PartyFormDialog } from '../form/party-form-dialog';
import { getShortTaxIdLabel } from '../tax-fields';
import { useDeleteParty } from '../use-delete-party';
import { readPartyExtras } from '../use-party-extras';
import { usePartyBulkActions } from './party-bulk-actions';
import { type PartyColumnsContext, partyExportColumns, partyListColumns } from './party-list-columns';
import {
  filterPartyList,
  PARTY_LIST,
  PARTY_LIST_CHECKS,
  partyListLayout,
  partyListSummary,
  readPartyListParams,
  writePartyListParams,
} from './party-list-rules';
import { partyWorkbookColumns } from './party-workbook';

const idOf = ({ nameId }: Party) => nameId;

interface ListContent {
  parties: readonly PartyWithCode[];
  groups: readonly PartyGroupSummary[];
  extras: PartyColumnsContext['extras'];
}

const NOTHING: ListContent = { parties: [], groups: [], extras: {} };

/** Read together, so that the list is drawn once. It shows even when the groups or the codes cannot be read. */
async function readList(withExtras: boolean): Promise<ListContent> {
  const [parties, groups, extras] = await Promise.all([
    borvik.parties.getList(),
    readIfAllowed('PARTY_GROUP', borvik.partyGroups.list),
    withExtras ? readPartyExtras() : undefined,
  ]);
  return { parties: accepted(parties), groups: Array.isArray(groups) ? groups : [], extras: extras ?? {} };
}

/** Every customer and supplier. */
export function PartiesIndex() {
  const { t } = useTranslation(['parties', 'common']);
  const navigate = useNavigate();
  const list = useListState(PARTY_LIST);
  const numberingOn = useFeature('party_numbering_enabled');
  const creditOn = useFeature('party_credit_limit_enabled');
  const withExtras = numberingOn || creditOn;
  const loaded = useLoaded(() => readList(withExtras), t('list.loadFailed'), String(withExtras));
  const { reload } = loaded;
  const { parties: rows, groups, extras } = loaded.value ?? NOTHING;
  useHandedMessage();

  const groupOn = useFeature('party_group_enabled');
  const reminderOn = useFeature('payment_reminder_enabled');
  const { allowed: rights } = useUrpAccess(PARTY_LIST_CHECKS);
  const layout = partyListLayout(rights, { groupOn, reminderOn });
  const mayRemind = reminderOn && rights.reminder;

  const { search, tab } = readPartyListParams(list, layout.showBalance);
  const shown = useMemo(() => filterPartyList(rows, { search, tab }), [rows, search, tab]);
  const total = useMemo(() => loaded.value && partyListSummary(loaded.value.parties), [loaded.value]);
  const tabs = [
    { value: 'all', label: t('list.tabs.all'), count: loaded.value?.parties.length },
    { value: 'receive', label: t('list.tabs.toReceive'), count: total?.receiveCount },
    { value: 'pay', label: t('list.tabs.toPay'), count: total?.payCount },
  ] as const;

  const form = useDialog<number>();
  const [reminded, setReminded] = useState<Party | null>(null);
  const deletion = useDeleteParty(reload);

  const symbol = useCurrencySymbol();
  const context = useMemo<PartyColumnsContext>(
    () => ({
      t,
      symbol,
      extras,
      taxIdLabel: getShortTaxIdLabel(),
      groupNames: new Map(groups.map(({ id, name }) => [id, name])),
      shows: { code: numberingOn, creditLimit: creditOn, group: layout.showGroup, balance: layout.showBalance },
    }),
    [t, symbol, extras, groups, numberingOn, creditOn, layout.showGroup, layout.showBalance],
  );
  const { ask: askToDelete } = deletion;
  const columns = useMemo(
    () =>
      partyListColumns(context, {
        rights,
        switches: { groupOn, reminderOn },
        open: navigate,
        onEdit: form.show,
        onDelete: askToDelete,
        reminders:
          mayRemind && tab === 'receive'
            ? {
                onSend: ({ nameId }) => navigate(`/parties/payment-reminder?partyId=${nameId}`),
                onSet: setReminded,
              }
            : undefined,
      }),
    [context, rights, groupOn, reminderOn, form.show, askToDelete, mayRemind, tab, navigate],
  );
  const exported = useMemo(() => partyExportColumns(context), [context]);
  const workbook = () => partyWorkbookColumns(context);
  const screen = useListScreen({
    title: t('list.title'),
    list,
    loaded,
    rows,
    shown,
    idOf,
    columns,
    exported,
    workbook,
  });
  const { seen } = screen;
  const summary = useMemo(() => partyListSummary(seen), [seen]);
  const bulk = usePartyBulkActions({
    ...screen.selection,
    groups,
    canMove: layout.canMoveToGroup,
    canDelete: layout.canBulkDelete,
    onChanged: reload,
  });
  const [exportAction, printAction] = screen.header.actions;

  const actions: PageActions = [
    layout.showGroupsButton && {
      id: 'groups',
      kind: 'secondary',
      label: t('list.groupsBtn'),
      icon: <Groups />,
      onClick: () => navigate('/parties/groups'),
    },
    exportAction,
    printAction && { ...printAction, kind: 'overflow' },
    mayRemind && {
      id: 'reminders',
      label: t('list.remindersBtn'),
      icon: <Alarm />,
      onClick: () => navigate('/parties/payment-reminder'),
    },
    layout.canImport && {
      id: 'import',
      label: t('list.importBtn'),
      icon: <UploadFile />,
      onClick: () => navigate('/utilities/import-parties'),
    },
  ];

  return (
    <ListScreen
      header={{
        ...screen.header,
        actions,
        primaryAction: layout.canAdd && (
          <Button variant="contained" startIcon={<Add />} onClick={() => form.show()}>
            {t('list.createBtn')}
          </Button>
        ),
      }}
      filters={
        <FilterToolbar {...screen.toolbar} searchPlaceholder={t('list.searchPlaceholder')}>
          {layout.showBalance && (
            <PageTabs
              label={t('list.columns.balance')}
              value={tab}
              onChange={(tab) => writePartyListParams(list, { tab })}
              tabs={tabs}
            />
          )}
        </FilterToolbar>
      }
    >
      <BusinessDataGrid
        {...screen.grid}
        totalCount={tabs.find(({ value }) => value === tab)?.count}
        countInTabs={layout.showBalance}
        checkboxSelection={layout.selectable}
        onRowOpen={({ nameId }) => navigate(`/parties/${nameId}`)}
        emptyTitle={t('list.emptyTitle')}
        emptyDescription={t(rows.length === 0 ? 'list.emptyDescription' : 'common:emptyState.tryClearing')}
        summary={
          bulk.bar ||
          (layout.showBalance && (
            <ListSummary
              items={[
                {
                  id: 'receive',
                  label: t('common:list.toReceive'),
                  amount: summary.totalReceivables,
                  color: 'tokens.positive',
                },
                { id: 'pay', label: t('common:list.toPay'), amount: summary.totalPayables, color: 'tokens.negative' },
              ]}
            />
          ))
        }
      />
      <PartyFormDialog
        open={form.open}
        partyId={form.subject}
        onClose={form.close}
        onSaved={reload}
        onDelete={
          layout.canBulkDelete
            ? () => {
                const party = rows.find(({ nameId }) => nameId === form.subject);
                form.close();
                if (party) askToDelete(party);
              }
            : undefined
        }
      />
      {bulk.dialogs}
      {deletion.question}
      <SetPaymentReminderDialog party={reminded} onClose={() => setReminded(null)} />
    </ListScreen>
  );
}
