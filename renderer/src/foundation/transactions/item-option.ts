import { toNum } from '@shared/format/lenient-numbers';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { ItemType } from '@shared/items/item-types';

/** An item as pickers and line grids hold it. Quantities and prices are those of its base unit. */
export interface ItemOption
  extends Partial<Omit<ItemListRow, 'salePrice' | 'itemCode' | 'purchasePrice' | 'itemAdditionalCess'>> {
  id: number;
  itemName: string;
  salePrice: number;
  itemCode?: string;
  /** Absent for a user who may not see it. */
  purchasePrice?: number;
  cessPerUnit?: number;
  /** Marks the row that adds a new item. */
  addRow?: boolean;
}

export const toItemOption = ({ itemAdditionalCess, ...row }: ItemListRow): ItemOption => ({
  ...row,
  itemName: row.itemName || 'Unnamed Item',
  itemCode: row.itemCode ?? '',
  salePrice: toNum(row.salePrice),
  purchasePrice: row.purchasePrice ?? undefined,
  cessPerUnit: itemAdditionalCess,
  baseUnitId: row.baseUnitId || null,
  secondaryUnitId: row.secondaryUnitId || null,
  unitMappingId: row.unitMappingId || null,
});

export const isServiceOption = ({ itemType }: Pick<ItemOption, 'itemType'>): boolean =>
  itemType === ItemType.ITEM_TYPE_SERVICE;
