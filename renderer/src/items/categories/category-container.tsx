/*
 * Shows the item categories as a searchable list and the items of the picked one beside it, with
 * dialogs to add, rename and delete. Categories and items are read together and reloaded together
 * after a save, a move or a delete, which keeps the counts and the pane in step. The picked id and
 * both searches live in the list state rather than in the component, and the picked category is
 * looked up by that id on every render. Rights decide which actions are offered at all.
 */
import Add from '@mui/icons-material/Add';
import Delete from '@mui/icons-material/DeleteOutlined';
import Edit from '@mui/icons-material/EditOutlined';
import Button from '@mui/material/Button';
import { borvik } from '@renderer/bridge';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { type ListStateConfig, useListState } from '@renderer/foundation/lists/list-state';
import { menuColumn } from '@renderer/foundation/lists/row-options-menu';
import { searchRows } from '@renderer/foundation/lists/search-rows';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { ListScreen } from '@renderer/foundation/page/screens';
import { TwoPanes } from '@renderer/foundation/page/two-panes';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import type { ItemCategoryRow } from '@shared/ipc/operations/items';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { ITEM_LIST_CHECKS } from '../item-list-checks';
import { readItems } from '../item-reads';
import type { ItemsTabProps } from '../items-tabs';
import { PickingList } from '../picking-list';
import { AddEditCategoryModal } from './category-dialog';
import { CategoryPane } from './category-pane';
import { GENERAL_CATEGORY_ID } from './category-rules';

/** The picked category and the search among its items stand in the address beside the search for categories. */
const LIST = { gridId: 'items_categories_list', filters: { cat: '', iq: '' } } satisfies ListStateConfig;

/**
 * The two reads run side by side, and if either fails the whole load fails, so the list never
 * stands beside items that could not be read.
 */
async function readCategories() {
  const [categories, items] = await Promise.all([borvik.db.ITEMS_GET_CATEGORIES().then(accepted), readItems()]);
  return { categories, items };
}

/**
 * A constant outside the component, so that the arrays stay the same ones from render to render
 * while nothing is loaded; fresh literals would make the search memo run each time.
 */
const NOTHING: Awaited<ReturnType<typeof readCategories>> = { categories: [], items: [] };

/** The categories at the left, the items of the picked one beside them. */
export function CategoryContainer({ header }: ItemsTabProps) {
  const { t } = useTranslation('items', { keyPrefix: 'categories' });
  const list = useListState(LIST);
  const { allowed: rights } = useUrpAccess(ITEM_LIST_CHECKS);
  const loaded = useLoaded(readCategories, t('loadFailed'));
  const { categories, items } = loaded.value ?? NOTHING;
  const shown = useMemo(() => searchRows(categories, list.search, ({ name }) => [name]), [categories, list.search]);
  // Looked up among all categories, not just those the search shows, so narrowing the list does
  // not close the pane. An id that matches no row, such as one that has been deleted, counts as
  // nothing picked.
  const picked = categories.find(({ id }) => id === Number(list.filters.cat));
  // The item search is emptied first, or a word typed for one category would filter the items of
  // the next. Called without a category, it clears the pick.
  const pick = (category?: ItemCategoryRow) => {
    list.setFilter('iq', '');
    list.setFilter('cat', String(category?.id ?? ''));
  };

  const form = useDialog<ItemCategoryRow>();
  const { runFor } = useAction();
  const deleted = (id?: number) => {
    // Only the deletion of the picked category clears the pick; deleting another leaves the pane
    // open while the list is read again.
    if (id === picked?.id) pick();
    void loaded.reload();
  };
  const { ask, dialogs } = useConfirmedDelete(deleted, { yesOrNo: true });

  const columns = useMemo((): GridColumn<ItemCategoryRow>[] => {
    const { ERROR_ITEMCATEGORY_DELETE_SUCCESS: done, ERROR_ITEMCATEGORY_DELETE_FAILED: failed } = ErrorCode;
    const askToDelete = ({ id, name }: ItemCategoryRow) =>
      runFor(id, failed, async () => {
        // Asked before the user is: a refusal throws here, so the question does not appear for a
        // category that cannot be deleted.
        accepted(await borvik.db.CATEGORY_CAN_DELETE(id));
        // Only wrapped here, not called; the request is left to the confirmed delete.
        const send = () => borvik.db.CATEGORY_DELETE(id);
        ask({ id, title: t('deleteTitle'), message: t('deleteMessage', { name }), send, done, failed });
      });
    return [
      { field: 'name', headerName: t('columns.category'), flex: 1, minWidth: 140 },
      { field: 'itemsCount', headerName: t('columns.items'), type: 'number', width: 90, disableColumnMenu: true },
      menuColumn((category) => {
        // The general category keeps its entries but has them disabled with a reason, whereas a
        // missing right puts false in the entry's place.
        const lock = {
          disabled: category.id === GENERAL_CATEGORY_ID,
          disabledReason: ErrorCode.ERROR_GENERALCATEGORY_NOT_EDITABLE,
        };
        return [
          rights.categoryModify && {
            ...lock,
            key: 'edit',
            label: t('actions.edit'),
            icon: <Edit />,
            onClick: () => form.show(category),
          },
          rights.categoryDelete && {
            ...lock,
            key: 'delete',
            label: t('actions.delete'),
            icon: <Delete />,
            color: 'error',
            onClick: () => askToDelete(category),
          },
        ];
      }),
    ];
  }, [t, runFor, ask, form.show, rights]);

  // Calling show without a category leaves the dialog without a subject, which makes it add a new
  // one instead of renaming.
  const primaryAction = rights.categoryAdd && (
    <Button variant="contained" startIcon={<Add />} onClick={() => form.show()}>
      {t('createBtn')}
    </Button>
  );

  // The list gets the rows that match the search but the count of all categories. Keying the pane
  // by the category's id mounts a new one for each pick, so no state of the last category carries
  // over. The hint to pick one waits until the load has brought a value, and so does not show
  // during the first load.
  return (
    <ListScreen header={{ ...header, onRefresh: loaded.reload, refreshing: loaded.loading, primaryAction }}>
      <TwoPanes>
        <PickingList
          gridId={LIST.gridId}
          list={list}
          searchPlaceholder={t('searchPlaceholder')}
          loaded={loaded}
          columns={columns}
          rows={shown}
          totalCount={categories.length}
          picked={picked}
          onPick={pick}
          emptyTitle={t('emptyTitle')}
          emptyDescription={t('emptyDescription')}
        />
        {picked ? (
          <CategoryPane
            key={picked.id}
            category={picked}
            items={items}
            rights={rights}
            search={list.filters.iq}
            onSearch={(search) => list.setFilter('iq', search)}
            onMoved={loaded.reload}
          />
        ) : (
          loaded.value && <EmptyState title={t('selectHint')} />
        )}
      </TwoPanes>
      <AddEditCategoryModal open={form.open} category={form.subject} onSave={loaded.reload} onClose={form.close} />
      {dialogs}
    </ListScreen>
  );
}
