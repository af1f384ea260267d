import { matchesSearch } from '@renderer/foundation/lists/search-rows';
import type { ItemListRow, ItemUnitListRow } from '@shared/ipc/operations/items';
import { ItemType } from '@shared/items/item-types';

export const itemIdOf = ({ id }: ItemListRow): number => id;

export const itemLabel = ({ id, itemName }: ItemListRow): string => itemName || `Item ${id}`;

export const isItemActive = ({ isActive }: { isActive?: number }): boolean => isActive !== 0;

export const isService = ({ itemType }: ItemListRow): boolean => itemType === ItemType.ITEM_TYPE_SERVICE;

/** By name or code. */
export const itemMatchesSearch = ({ itemName, itemCode }: ItemListRow, search: string): boolean =>
  matchesSearch([itemName, itemCode], search);

const { compare } = new Intl.Collator(undefined, { sensitivity: 'base' });

export const byName = (one: ItemListRow, other: ItemListRow): number => compare(one.itemName, other.itemName);

/** Nobody needs to reorder an inactive item, so its stock has no colour. */
export function itemQtyTone(row: ItemListRow): 'default' | 'success' | 'error' {
  if (!isItemActive(row)) return 'default';
  return row.qty > 0 ? 'success' : 'error';
}

/** "kg / g". */
export const itemUnitText = (
  { baseUnitId, secondaryUnitId }: Partial<Pick<ItemListRow, 'baseUnitId' | 'secondaryUnitId'>>,
  units: readonly ItemUnitListRow[],
): string =>
  [baseUnitId, secondaryUnitId]
    .map((unitId) => units.find(({ id }) => id === unitId))
    .map((unit) => (unit?.shortName || unit?.unitName)?.trim())
    .filter(Boolean)
    .join(' / ');
