import { toNum } from '@shared/format/lenient-numbers';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { ItemType } from '@shared/items/item-types';

/** An item as pickers and line grids hold it. Quantities and prices are those of its base unit. */
export interface ItemOption {
  id: number;
  itemName: string;
  salePrice: number;
  itemCode?: string;
  /** Absent for a user who may not see it. */
  purchasePrice?: number;
  qty?: number;
  /** The stock less what open sale orders and delivery challans hold. */
  availableQty?: number;
  minStock?: number;
  location?: string;
  isActive?: number;
  istType?: number;
  itemType?: number;
  taxId?: number | null;
  taxTypeSale?: number | null;
  taxTypePurchase?: number | null;
  discount?: number;
  discountType?: number | null;
  cessPerUnit?: number;
  baseUnitId?: number | null;
  secondaryUnitId?: number | null;
  unitMappingId?: number | null;
  wholesalePrice?: number;
  wholesaleMinQty?: number;
  /** Marks the row that adds a new item. */
  addRow?: boolean;
}

export const toItemOption = (row: ItemListRow): ItemOption => ({
  id: row.itemId,
  itemName: row.itemName || 'Unnamed Item',
  itemCode: row.itemCode ?? '',
  salePrice: toNum(row.salePrice),
  purchasePrice: row.purchasePrice ?? undefined,
  qty: row.qty,
  availableQty: row.availableQty,
  minStock: row.minStock,
  location: row.location,
  isActive: row.isActive,
  istType: row.istType,
  itemType: row.itemType,
  taxId: row.taxId,
  taxTypeSale: row.taxTypeSale,
  taxTypePurchase: row.taxTypePurchase,
  discount: row.discount,
  discountType: row.discountType,
  cessPerUnit: row.itemAdditionalCess,
  baseUnitId: row.baseUnitId || null,
  secondaryUnitId: row.secondaryUnitId || null,
  unitMappingId: row.unitMappingId || null,
  wholesalePrice: row.wholesalePrice,
  wholesaleMinQty: row.wholesaleMinQty,
});

export const isServiceOption = ({ itemType }: Pick<ItemOption, 'itemType'>): boolean =>
  itemType === ItemType.ITEM_TYPE_SERVICE;
