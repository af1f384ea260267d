import type { ItemListRow } from '@shared/ipc/operations/items';
import { isItemActive, itemMatchesSearch } from '../item-rows';

const ITEM_STATUSES = ['all', 'active', 'inactive'] as const;
export type ItemStatus = (typeof ITEM_STATUSES)[number];

interface ItemListParams {
  search: string;
  status: ItemStatus;
  hideOutOfStock: boolean;
}

export const defaultItemStatus = (showInactive: boolean): ItemStatus => (showInactive ? 'all' : 'active');

/** From the list's address, which may hold anything. */
export const readItemListParams = (
  { search, filters }: { search: string; filters: { status: string; oos: string } },
  defaultStatus: ItemStatus,
): ItemListParams => ({
  search,
  status: ITEM_STATUSES.find((status) => status === filters.status) ?? defaultStatus,
  hideOutOfStock: filters.oos === '1',
});

/** The search box writes its text itself. */
export function writeItemListParams(
  list: { setFilter(key: 'status' | 'oos', value: string): void },
  { status, hideOutOfStock }: Omit<ItemListParams, 'search'>,
): void {
  list.setFilter('status', status);
  list.setFilter('oos', hideOutOfStock ? '1' : '');
}

const matchesItemStatus = (row: ItemListRow, status: ItemStatus) =>
  status === 'all' || isItemActive(row) === (status === 'active');

export const filterItemList = (
  rows: readonly ItemListRow[],
  { search, status, hideOutOfStock }: ItemListParams,
): readonly ItemListRow[] =>
  rows.filter(
    (row) => matchesItemStatus(row, status) && (!hideOutOfStock || row.qty > 0) && itemMatchesSearch(row, search),
  );
