import Add from '@mui/icons-material/Add';
import UploadFile from '@mui/icons-material/UploadFileOutlined';
import Button from '@mui/material/Button';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { FilterSelect } from '@renderer/foundation/lists/filter-select';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { useListState } from '@renderer/foundation/lists/list-state';
import { useListScreen } from '@renderer/foundation/lists/use-list-screen';
import type { PageActions } from '@renderer/foundation/page/page-header';
import { ListScreen, ListSummary } from '@renderer/foundation/page/screens';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { sumOf } from '@shared/format/lenient-numbers';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { ItemType } from '@shared/items/item-types';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { NewItemController } from '../form/item-form-modal';
import { itemRoute, useItemActionContext } from '../item-actions';
import { readCategoryNames, readItems } from '../item-reads';
import { itemIdOf } from '../item-rows';
import type { ItemsTabProps } from '../items-tabs';
import { useItemBulkActions } from './item-bulk-actions';
import { type ItemColumnsContext, itemExportColumns, itemListColumns } from './item-list-columns';
import {
  defaultItemStatus,
  filterItemList,
  type ItemStatus,
  readItemListParams,
  writeItemListParams,
} from './item-list-rules';
import { itemWorkbookColumns } from './item-workbook';
import { useItemRowMenu } from './use-item-row-menu';

const KINDS = {
  products: { itemType: ItemType.ITEM_TYPE_INVENTORY, gridId: 'items_products_list', titleKey: 'products.title' },
  services: { itemType: ItemType.ITEM_TYPE_SERVICE, gridId: 'items_services_list', titleKey: 'tabs.services' },
} as const;

export const ProductContainer = (tab: ItemsTabProps) => <ItemList {...tab} kind="products" />;
export const ServiceContainer = (tab: ItemsTabProps) => <ItemList {...tab} kind="services" />;

const NO_ITEMS: readonly ItemListRow[] = [];

/** Read together, so that the list is drawn once. */
async function readList(itemType: number, withCategories: boolean) {
  const [items, categoryNames] = await Promise.all([readItems(), withCategories ? readCategoryNames() : undefined]);
  return { rows: items.filter((item) => item.itemType === itemType), categoryNames };
}

function ItemList({ header, kind }: ItemsTabProps & { kind: keyof typeof KINDS }) {
  const { t } = useTranslation('items');
  const navigate = useNavigate();
  const { itemType, gridId, titleKey } = KINDS[kind];
  const isProducts = kind === 'products';
  const categoriesOn = useFeature('item_category_enabled');
  const withCategories = isProducts && categoriesOn;
  const loaded = useLoaded(() => readList(itemType, withCategories), t('list.loadFailed'), String(withCategories));
  const { rows = NO_ITEMS, categoryNames } = loaded.value ?? {};

  const defaultStatus = defaultItemStatus(useFeature('show_inactive_items'));
  const list = useListState({ gridId, filters: { status: defaultStatus, oos: '' } });
  const { search, status, ...stock } = readItemListParams(list, defaultStatus);
  const hideOutOfStock = isProducts && stock.hideOutOfStock;
  const shown = useMemo(
    () => filterItemList(rows, { search, status, hideOutOfStock }),
    [rows, search, status, hideOutOfStock],
  );

  const actionContext = useItemActionContext();
  const { rights } = actionContext;
  const may = { mark: rights.status, move: categoriesOn && rights.categoryModify, delete: rights.delete };
  const rowMenu = useItemRowMenu(rows, actionContext, loaded.reload);
  const [adding, setAdding] = useState(false);

  const symbol = useCurrencySymbol();
  const showCosts = isProducts && rights.purchasePrice;
  const context = useMemo<ItemColumnsContext>(
    () => ({ t, kind, symbol, categoryNames, showCosts }),
    [t, kind, symbol, categoryNames, showCosts],
  );
  const columns = useMemo(() => [...itemListColumns(context), rowMenu.column], [context, rowMenu.column]);
  const exported = itemExportColumns(context);
  const workbook = isProducts ? () => itemWorkbookColumns(context) : undefined;
  const screen = useListScreen({
    ...{ title: t(titleKey), list, loaded, rows, shown, idOf: itemIdOf, columns, exported, workbook },
  });
  const stockValue = sumOf(screen.seen, (row) => row.stockValue);
  const bulk = useItemBulkActions({ ...screen.selection, may, onChanged: loaded.reload });

  const [exportAction, printAction] = screen.header.actions;
  const actions: PageActions = [
    exportAction,
    isProducts &&
      rights.importItems &&
      rights.add && {
        id: 'import',
        kind: 'secondary',
        label: t('products.importBtn'),
        icon: <UploadFile />,
        onClick: () => navigate('/utilities/import-items'),
      },
    printAction,
  ];
  const primaryAction = rights.add && (
    <Button variant="contained" startIcon={<Add />} onClick={() => setAdding(true)}>
      {t(`${kind}.createBtn`)}
    </Button>
  );

  const filters = (
    <FilterToolbar
      {...screen.toolbar}
      searchPlaceholder={t(`${kind}.searchPlaceholder`)}
      hasActiveFilters={search !== '' || (isProducts && (status !== defaultStatus || hideOutOfStock))}
      onClearAll={isProducts ? list.clear : () => list.setSearch('')}
    >
      <ItemStatusSelect status={status} onChange={(status) => writeItemListParams(list, { status, hideOutOfStock })} />
      {isProducts && (
        <FilterSelect
          label={t('products.columns.stock')}
          value={hideOutOfStock ? '1' : ''}
          options={[
            { value: '', label: t('list.statusAll') },
            { value: '1', label: t('list.hideOutOfStock') },
          ]}
          onChange={(hiding) => writeItemListParams(list, { status, hideOutOfStock: hiding === '1' })}
        />
      )}
    </FilterToolbar>
  );

  return (
    <ListScreen header={{ ...screen.header, ...header, actions, primaryAction }} filters={filters}>
      <BusinessDataGrid
        {...screen.grid}
        checkboxSelection={may.mark || may.move || may.delete}
        onRowOpen={(item) => navigate(itemRoute(item))}
        emptyTitle={t(rows.length === 0 ? `${kind}.firstTitle` : `${kind}.emptyTitle`)}
        emptyDescription={t(rows.length === 0 ? `${kind}.emptyDescription` : 'products.noMatch')}
        summary={
          bulk.bar ||
          (showCosts && <ListSummary items={[{ id: 'value', label: t('export.stockValue'), amount: stockValue }]} />)
        }
      />
      <NewItemController
        open={adding}
        itemType={itemType}
        onClose={() => setAdding(false)}
        onItemAdded={loaded.reload}
      />
      {rowMenu.dialogs}
      {bulk.dialogs}
    </ListScreen>
  );
}

function ItemStatusSelect({ status, onChange }: { status: ItemStatus; onChange: (status: ItemStatus) => void }) {
  const { t } = useTranslation('items');
  return (
    <FilterSelect
      label={t('list.status')}
      ariaLabel={t('list.statusFilter')}
      width={130}
      value={status}
      options={[
        { value: 'all', label: t('list.statusAll') },
        { value: 'active', label: t('list.statusActive') },
        { value: 'inactive', label: t('list.statusInactive') },
      ]}
      onChange={onChange}
    />
  );
}
