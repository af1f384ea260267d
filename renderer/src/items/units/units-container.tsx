import Add from '@mui/icons-material/Add';
import PlaylistAddCheck from '@mui/icons-material/PlaylistAddCheck';
import SwapHoriz from '@mui/icons-material/SwapHoriz';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import { type ListStateConfig, useListState } from '@renderer/foundation/lists/list-state';
import { searchRows } from '@renderer/foundation/lists/search-rows';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import type { PageActions } from '@renderer/foundation/page/page-header';
import { ListScreen } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { TwoPanes } from '@renderer/foundation/page/two-panes';
import { useAddressRequest } from '@renderer/foundation/page/use-address-request';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import type { ItemListRow, ItemUnitListRow } from '@shared/ipc/operations/items';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ITEM_LIST_CHECKS } from '../item-list-checks';
import { readItems } from '../item-reads';
import type { ItemsTabProps } from '../items-tabs';
import { PickingList } from '../picking-list';
import { AssignUnitsDialog } from './assign-units-dialog';
import { AddUnitConversionModal } from './conversion-dialog';
import { unitColumns } from './unit-columns';
import { AddItemUnitModal } from './unit-dialog';
import { UnitPane } from './unit-pane';
import { itemsWithoutUnits, unitConversionsFor } from './unit-rules';

const LIST = { gridId: 'items_units_list', filters: { unit: '' } } satisfies ListStateConfig;

async function readUnits() {
  const [units, mappings] = await Promise.all([borvik.db.ITEMS_GET_UNITS(), borvik.db.UNIT_MAPPINGS_GET_LIST()]);
  return { units: accepted(units), mappings: accepted(mappings) };
}

const NOTHING: Awaited<ReturnType<typeof readUnits>> = { units: [], mappings: [] };

/** The units at the left, the conversions of the picked one beside them. */
export function UnitsContainer({ header }: ItemsTabProps) {
  const { t } = useTranslation('items');
  const list = useListState(LIST);
  const { allowed: rights } = useUrpAccess(ITEM_LIST_CHECKS);
  const loaded = useLoaded(readUnits, t('units.loadFailed'));
  const { reload } = loaded;
  const { units, mappings } = loaded.value ?? NOTHING;
  const shown = useMemo(
    () => searchRows(units, list.search, ({ unitName, shortName }) => [unitName, shortName]),
    [units, list.search],
  );
  const picked = units.find(({ id }) => id === Number(list.filters.unit));

  const form = useDialog<ItemUnitListRow>();
  /** Opened for a base unit, or for none. */
  const conversion = useDialog<number>();
  const [unitless, setUnitless] = useState<readonly ItemListRow[] | null>(null);
  const deleted = (id?: number) => {
    if (id === picked?.id) list.setFilter('unit', '');
    void reload();
  };
  const { ask, dialogs } = useConfirmedDelete(deleted, { yesOrNo: true });

  useAddressRequest('add', true, (add) => (add === 'conversion' ? conversion : form).show());

  const { run } = useAction();
  const startAssigning = () =>
    run(t('units.loadFailed'), async () => {
      const candidates = itemsWithoutUnits(await readItems());
      if (candidates.length === 0) showToast.info(t('units.assign.none'));
      else setUnitless(candidates);
    });

  const columns = useMemo(() => {
    const onDelete = ({ id, unitName: name }: ItemUnitListRow) =>
      ask({
        id,
        title: t('units.deleteTitle'),
        message: t('units.deleteMessage', { name }),
        send: () => borvik.db.UNIT_DELETE(id),
        done: ErrorCode.ERROR_UNIT_DELETE_SUCCESS,
        failed: ErrorCode.ERROR_UNIT_DELETE_FAILED,
      });
    return unitColumns({ t, rights, onEdit: form.show, onDelete });
  }, [t, rights, ask, form.show]);
  const actions: PageActions = [
    rights.unitModify && {
      id: 'conversion',
      kind: 'secondary',
      label: t('units.addConversion'),
      icon: <SwapHoriz />,
      onClick: () => conversion.show(),
    },
    rights.modify && {
      id: 'assign',
      kind: 'secondary',
      label: t('units.assign.button'),
      icon: <PlaylistAddCheck />,
      onClick: startAssigning,
    },
  ];
  const primaryAction = rights.unitAdd && (
    <Button variant="contained" startIcon={<Add />} onClick={() => form.show()}>
      {t('units.createBtn')}
    </Button>
  );

  return (
    <ListScreen header={{ ...header, onRefresh: reload, refreshing: loaded.loading, actions, primaryAction }}>
      <TwoPanes listWidth={580}>
        <PickingList
          gridId={LIST.gridId}
          list={list}
          searchPlaceholder={t('units.searchPlaceholder')}
          loaded={loaded}
          columns={columns}
          rows={shown}
          totalCount={units.length}
          picked={picked}
          onPick={({ id }) => list.setFilter('unit', String(id))}
          emptyTitle={t('units.emptyTitle')}
          emptyDescription={t('units.emptyDescription')}
        />
        {picked ? (
          <UnitPane
            unit={picked}
            conversions={unitConversionsFor(mappings, units, picked.id)}
            onAddConversion={rights.unitModify ? () => conversion.show(picked.id) : undefined}
          />
        ) : (
          loaded.value && <EmptyState title={t('units.selectHint')} />
        )}
      </TwoPanes>
      <AddItemUnitModal open={form.open} unit={form.subject} onSave={() => void reload()} onClose={form.close} />
      <AddUnitConversionModal
        open={conversion.open && loaded.value !== undefined}
        units={units}
        defaultBaseUnitId={conversion.subject}
        onSave={reload}
        onClose={conversion.close}
      />
      {unitless && (
        <AssignUnitsDialog
          candidates={unitless}
          units={units}
          mappings={mappings}
          onDone={reload}
          onClose={() => setUnitless(null)}
        />
      )}
      {dialogs}
    </ListScreen>
  );
}
