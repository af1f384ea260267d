import { rateText } from '@shared/format/plain-numbers';
import type { OpeningTracking } from '@shared/ipc/operations/item-tracking';
import type { ItemDetailRecord } from '@shared/ipc/operations/items';
import { ITEM_DISCOUNT_PERCENT } from '@shared/items/discount';
import { ItemType } from '@shared/items/item-types';
import { IstType, storedDay } from '@shared/items/tracking';
import type { BatchQuantity } from '@shared/items/tracking-schemas';
import { batchOf, totalQuantity } from '../tracking/batch-values';

export interface ItemFormImage {
  /** Absent for a picture that was added in this form. */
  id?: number;
  /** A data address. */
  imageBase64: string;
}

/** What the item form holds. Numbers that are typed stay texts; an id of 0 is none. */
export interface ItemFormValues {
  itemType: number;
  name: string;
  code: string;
  hsn: string;
  categoryId: number;
  baseUnitId: number;
  secondaryUnitId: number;
  conversionRate: string;
  location: string;
  description: string;
  salePrice: string;
  purchasePrice: string;
  saleTaxType: number;
  purchaseTaxType: number;
  taxId: number;
  cess: string;
  discount: string;
  discountType: number;
  wholesalePrice: string;
  wholesaleMinQty: string;
  openingQuantity: string;
  openingRate: string;
  asOfDate: string;
  minStock: string;
  /** Which of the two tracking switches is on. */
  istType: number;
  batches: BatchQuantity[];
  serials: string[];
  images: ItemFormImage[];
}

/** An item as its form has loaded it. */
export interface StoredItem {
  item: ItemDetailRecord;
  /** Null when it could not be read; it must then stay as it is. */
  opening: OpeningTracking | null;
  images: ItemFormImage[];
  /** The day that stands in for the date of an opening stock that has none. */
  loadedOn: string;
}

/** A stored 0 shows as an empty field. */
const numText = (value: number | null): string => (value ? String(value) : '');

const taxTypeOf = (stored: number): number =>
  stored === ItemType.ITEM_TXN_TAX_INCLUSIVE ? stored : ItemType.ITEM_TXN_TAX_EXCLUSIVE;

const asOfDateFromStored = (stored: string | null, today: string): string => storedDay(stored) ?? today;

export const newItemValues = (itemType: number, today: string, name = ''): ItemFormValues => ({
  itemType,
  name: name.trim(),
  code: '',
  hsn: '',
  categoryId: ItemType.DEFAULT_CATEGORYID,
  baseUnitId: 0,
  secondaryUnitId: 0,
  conversionRate: '1',
  location: '',
  description: '',
  salePrice: '',
  purchasePrice: '',
  saleTaxType: ItemType.ITEM_TXN_TAX_EXCLUSIVE,
  purchaseTaxType: ItemType.ITEM_TXN_TAX_EXCLUSIVE,
  taxId: 0,
  cess: '',
  discount: '',
  discountType: ITEM_DISCOUNT_PERCENT,
  wholesalePrice: '',
  wholesaleMinQty: '',
  openingQuantity: '0',
  openingRate: '',
  asOfDate: today,
  minStock: '0',
  istType: IstType.NORMAL,
  batches: [],
  serials: [],
  images: [],
});

export const storedItemValues = ({ item, opening, images, loadedOn }: StoredItem): ItemFormValues => ({
  itemType: item.itemType,
  name: item.itemName,
  code: item.itemCode ?? '',
  hsn: item.itemHsnSacCode,
  categoryId: item.itemCategoryId,
  baseUnitId: item.baseUnitId ?? 0,
  secondaryUnitId: item.secondaryUnitId ?? 0,
  conversionRate: rateText((item.secondaryUnitId && item.conversionRate) || 1),
  location: item.itemLocation,
  description: item.itemDescription,
  salePrice: numText(item.salePricePerUnit),
  purchasePrice: numText(item.purchasePricePerUnit),
  saleTaxType: taxTypeOf(item.itemTaxTypeSale),
  purchaseTaxType: taxTypeOf(item.itemTaxTypePurchase),
  taxId: item.itemTaxId ?? 0,
  cess: numText(item.itemAdditionalCess),
  discount: numText(item.discountPercent),
  discountType: item.itemDiscountType,
  wholesalePrice: numText(item.wholesalePrice),
  wholesaleMinQty: numText(item.wholesaleMinQty),
  openingQuantity: String(totalQuantity([{ quantity: item.openingStockQuantity }])),
  openingRate: String(item.openingStockRate ?? ''),
  asOfDate: asOfDateFromStored(item.openingStockDate, loadedOn),
  minStock: String(item.minStockQuantity),
  istType: item.itemIstType,
  batches: opening?.batches.map((batch) => ({ ...batchOf(batch), quantity: batch.quantity })) ?? [],
  serials: opening?.serials ?? [],
  images,
});
