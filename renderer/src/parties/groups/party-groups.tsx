/*
 * Lists the party groups and shows the parties of the selected one beside them, with dialogs to
 * create, rename and delete groups. The selection and both searches live in the address: clicks
 * and typing write to it, and a later render reads back from it which group to show. The user's
 * rights are turned into one layout that decides which buttons, menu entries and figures can be
 * used or seen. Once a change has gone through, refresh reloads the groups and then the parties.
 */
import Add from '@mui/icons-material/Add';
import Delete from '@mui/icons-material/DeleteOutlined';
import Edit from '@mui/icons-material/EditOutlined';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { type ListStateConfig, useListState } from '@renderer/foundation/lists/list-state';
import { menuColumn } from '@renderer/foundation/lists/row-options-menu';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { FillColumn, ListScreen } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { TwoPanes } from '@renderer/foundation/page/two-panes';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import type { PartyGroupSummary } from '@shared/ipc/operations/parties';
import { useTranslation } from 'react-i18next';
import { GroupNameDialog } from './group-name-dialog';
import { GroupPane, type GroupParty } from './group-pane';
import {
  filterGroups,
  isGeneralGroup,
  PARTY_GROUP_CHECKS,
  partyGroupsLayout,
  readGroupParams,
  renameIsNoop,
  selectedGroup,
  writeGroupParams,
} from './party-group-rules';
import { useDeleteGroup } from './use-delete-group';
import { usePartyGroupList } from './use-party-group-list';

/** The selected group and the search among its parties stand in the address beside the search for groups. */
const LIST = { gridId: 'party_groups', filters: { group: '', pq: '' } } satisfies ListStateConfig;

/**
 * One shared empty list for the time when no group is selected, so that no request is sent then.
 */
const NOBODY: readonly GroupParty[] = [];

/** The party groups at the left, the parties of the selected one beside them. */
export function PartyGroups() {
  const { t } = useTranslation('parties');
  const list = useListState(LIST);
  const params = readGroupParams(list);
  const { allowed: rights } = useUrpAccess(PARTY_GROUP_CHECKS);
  const layout = partyGroupsLayout(rights);

  const groups = usePartyGroupList();
  const shown = filterGroups(groups.rows, params.q);
  // The choice is made among the groups that the search leaves. With 3, 5 and 8 shown and 5 in the
  // address, 5 is selected; if a search leaves 3 and 8, the first of them is shown instead. The
  // address still says 5, so clearing the search brings it back.
  const group = selectedGroup(shown, params.group);
  const parties = useRows<GroupParty>(
    async () => (group ? accepted(await borvik.db.GET_NAMES_BY_GROUP_ID(group.id)) : NOBODY),
    t('groups.partiesLoadFailed'),
    group?.id,
  );
  // The parties are reloaded only after the groups have been.
  const refresh = async () => {
    await groups.reload();
    await parties.reload();
  };

  /** The group to rename; without one a new group is named. */
  const { subject: renamed, ...naming } = useDialog<PartyGroupSummary>();
  // The menu entry is disabled where renaming is not allowed, but opening a row comes here too, so
  // the rule is checked again. The general group is tested first to tell the user why; where only
  // the right is missing, nothing happens.
  const rename = (group: PartyGroupSummary) => {
    if (isGeneralGroup(group)) showToast.info(t('groups.generalLocked'));
    else if (layout.edit(group)) naming.show(group);
  };
  const save = async (name: string, { andNew }: { andNew: boolean }) => {
    if (renamed) {
      // Returning here counts as saved: the dialog closes without a request, a toast or a reload,
      // as when Retail becomes RETAIL.
      if (renameIsNoop(renamed.name, name)) return;
      accepted(await borvik.partyGroups.update(renamed.id, name));
      showToast.success(t('groups.updated'));
    } else {
      const { data: created } = accepted(await borvik.partyGroups.create(name));
      showToast.success(t('groups.saved'));
      // The search is emptied because it could hide the new group, and selectedGroup would then
      // fall back to the first one shown. When more names are to follow, the selection and the
      // search stay as they are.
      if (!andNew) writeGroupParams(list, { group: created.id, q: '' });
    }
    // The dialog does not wait for the lists: it would wipe a next name that is typed meanwhile.
    void refresh();
  };

  const deletion = useDeleteGroup({
    groups: groups.rows,
    canMoveParties: layout.canDeleteMoving,
    onDeleted: (deletedId, targetId) => {
      // A missing target is written as null because writeGroupParams leaves the address alone on
      // undefined, and the deleted group's id would stay in it. When a group other than the
      // selected one is deleted, the selection is kept.
      if (deletedId === group?.id) writeGroupParams(list, { group: targetId ?? null });
      void refresh();
    },
  });

  const columns: GridColumn<PartyGroupSummary>[] = [
    { field: 'name', headerName: t('groups.columns.group'), flex: 1, minWidth: 140 },
    {
      field: 'partyCount',
      headerName: t('groups.columns.parties'),
      type: 'number',
      width: 96,
      disableColumnMenu: true,
    },
    menuColumn((row) => {
      // Only the general group gets a reason; a missing right disables the entry without one.
      const disabledReason = isGeneralGroup(row) ? t('groups.generalLocked') : undefined;
      return [
        {
          key: 'edit',
          label: t('groups.editTooltip'),
          icon: <Edit />,
          disabled: !layout.edit(row),
          disabledReason,
          onClick: () => rename(row),
        },
        {
          key: 'delete',
          label: t('groups.deleteTooltip'),
          icon: <Delete />,
          color: 'error',
          disabled: !layout.remove(row),
          disabledReason,
          onClick: () => deletion.ask(row),
        },
      ];
    }),
  ];

  // A click on a row writes only the group's id, so the marked row and the pane change once the
  // address does. Without a selected group the hint to pick one waits until the groups have
  // loaded, so that it does not show up during the load.
  return (
    <ListScreen
      header={{
        title: t('groups.title'),
        info: t('groups.description'),
        backTo: { label: t('list.title'), href: '/parties' },
        onRefresh: refresh,
        refreshing: groups.loading,
        primaryAction: layout.canAdd && (
          <Button variant="contained" startIcon={<Add />} onClick={() => naming.show()}>
            {t('groups.addBtn')}
          </Button>
        ),
      }}
      filters={
        <FilterToolbar
          search={params.q}
          onSearchChange={list.setSearch}
          searchPlaceholder={t('groups.searchPlaceholder')}
          hasActiveFilters={params.q !== ''}
          onClearAll={() => writeGroupParams(list, { q: '' })}
        />
      }
    >
      <TwoPanes>
        <FillColumn>
          <BusinessDataGrid
            gridId={LIST.gridId}
            columns={columns}
            rows={shown}
            loading={groups.loading}
            error={groups.error}
            onRetry={groups.reload}
            totalCount={groups.rows.length}
            defaultPageSize={100}
            pageSizeOptions={[100]}
            rowSelectionModel={{ type: 'include', ids: new Set(group ? [group.id] : []) }}
            onRowClick={({ row }) => writeGroupParams(list, { group: row.id })}
            onRowOpen={rename}
            emptyTitle={t(params.q ? 'groups.noMatch' : 'groups.empty')}
            emptyDescription=""
          />
        </FillColumn>
        {group ? (
          <GroupPane
            group={group}
            parties={parties}
            search={params.pq}
            onSearch={(pq) => writeGroupParams(list, { pq })}
            canMove={layout.canMove}
            showTotal={layout.showTotal}
            showBalance={layout.showBalance}
            onMoved={refresh}
          />
        ) : (
          !groups.loading && <EmptyState title={t('groups.pickGroup')} />
        )}
      </TwoPanes>
      <GroupNameDialog
        open={naming.open}
        title={t(renamed ? 'groups.editTitle' : 'groups.createTitle')}
        label={t(renamed ? 'groups.renameLabel' : 'groups.nameLabel')}
        initialName={renamed?.name}
        failed={t(renamed ? 'groups.updateFailed' : 'groups.saveFailed')}
        severalInTurn={!renamed}
        onSave={save}
        onClose={naming.close}
      />
      {deletion.question}
    </ListScreen>
  );
}
