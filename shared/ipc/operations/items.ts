import type { BatchKey } from '../../items/tracking';
import type { BatchQuantity } from '../../items/tracking-schemas';
import type { HandlerResult, SuccessReply } from '../answers';
import type { Payload } from '../schemas';

/** A product or a service. Quantities and prices are in its base unit. */
export interface ItemListRow {
  id: number;
  itemId: number;
  itemName: string;
  itemCode: string | null;
  itemType: number;
  qty: number;
  /** What open sale orders and delivery challans hold. */
  reservedQty: number;
  availableQty: number;
  salePrice: number | null;
  /** Null, as is the stock value, for a user who may not see purchase prices. */
  purchasePrice: number | null;
  stockValue: number | null;
  categoryId: number | null;
  hsnSacCode: string;
  minStock: number;
  location: string;
  baseUnitId: number | null;
  /** The short name of the base unit, or its full one; empty without a unit. */
  unitName: string;
  secondaryUnitId: number | null;
  unitMappingId: number | null;
  isActive: 0 | 1;
  istType: 0 | 1 | 2;
  taxId: number | null;
  taxTypeSale: number | null;
  taxTypePurchase: number | null;
  discount: number;
  discountType: number;
  /** For each piece; 0 for none. */
  itemAdditionalCess: number;
  /** Both 0 without a wholesale price. */
  wholesalePrice: number;
  wholesaleMinQty: number;
}

/** What an exported list tells of an item besides its row in the list. */
export interface ItemExportTexts {
  itemId: number;
  description: string;
  taxRate: string;
  /** With its short name: "Kilograms (Kg)". */
  baseUnit: string;
  secondaryUnit: string;
  conversionRate: number | null;
}

/** An item as its form loads it. */
export interface ItemDetailRecord {
  itemId: number;
  itemName: string;
  itemCode: string | null;
  itemHsnSacCode: string;
  itemLocation: string;
  itemDescription: string;
  itemCategoryId: number;
  itemType: number;
  baseUnitId: number | null;
  secondaryUnitId: number | null;
  unitMappingId: number | null;
  conversionRate: number | null;
  salePricePerUnit: number;
  /** Null for a user who may not see purchase prices. */
  purchasePricePerUnit: number | null;
  minStockQuantity: number;
  itemTaxId: number | null;
  taxRate: number;
  itemTaxTypeSale: number;
  itemTaxTypePurchase: number;
  isTaxIncluded: boolean;
  itemAdditionalCess: number | null;
  /** A percentage or an amount, as the discount type says. */
  discountPercent: number;
  itemDiscountType: 1 | 2;
  isActive: boolean;
  itemIstType: number;
  catalogueStatus: number;
  currentStockQuantity: number;
  openingStockQuantity: number;
  /** Null when it is blank, or when the user may not see purchase prices. */
  openingStockRate: number | null;
  /** "yyyy-mm-dd 00:00:00". */
  openingStockDate: string | null;
  wholesalePrice: number;
  wholesaleMinQty: number;
}

export type OpeningSerial = string | { serialNumber?: string | null };

/** The item form's record. On an update, whatever is absent stays as it is stored. */
export type ItemSavePayload = Payload<'ITEMS_SAVE'> & {
  itemCategoryId?: number | null;
  itemHsnSacCode?: string | null;
  itemLocation?: string | null;
  itemDescription?: string | null;
  baseUnitId?: number | null;
  secondaryUnitId?: number | null;
  /** How many secondary units make one base unit. */
  conversionRate?: number | null;
  /** Finds the tax when `itemTaxId` names none. */
  taxRate?: number | null;
  isTaxIncluded?: boolean;
  /** Sending any of these three replaces the batches and serials of the opening stock. */
  itemIstType?: number | null;
  openingBatches?: BatchQuantity[] | null;
  openingSerials?: OpeningSerial[] | null;
};

/** A data address, or its Base64 text alone. */
export type NewItemImage = string | { imageBase64: string };

export interface ItemImageChanges {
  add: string[];
  deleteIds: number[];
}

export interface ItemImage {
  id: number;
  itemId: number;
  /** A data address. */
  imageBase64: string;
}

/** A line of a document, or a stock adjustment. Quantities and the price are in the unit it was entered in. */
export interface ItemHistoryRow {
  /** "li-" or "adj-", and the id. */
  id: string;
  txnId: number | null;
  lineItemId: number | null;
  adjId: number | null;
  typeNum: number;
  type: string;
  /** The party, or the reason of an adjustment. */
  name: string;
  partyId: number | null;
  /** The prefix and the number together. */
  invoiceNo: string;
  txnRefNumber: string;
  txnPrefix: string;
  /** "yyyy-mm-dd". */
  date: string;
  /** Seconds since midnight. */
  txnTime: number | null;
  qty: number;
  freeQty: number;
  /** In the base unit. */
  lineQty: number;
  unitShortName: string;
  pricePerUnit: number | null;
  /** Only where the price of a smaller unit needs more of them than an amount has. */
  pricePlaces?: number;
  amount: number;
  paymentStatusId: number | null;
  paymentStatus: string;
  txnStatus: number | null;
  color: string;
}

export interface ItemCategoryRow {
  id: number;
  name: string;
  /** Its active products and services. */
  itemsCount: number;
}

export interface ItemUnitListRow {
  id: number;
  unitName: string;
  shortName: string;
  itemsCount: number;
  /** Such as "1 Box = 12 Pcs, 1 Ctn = 4 Box". */
  conversions: string;
  isCustom: boolean;
}

/** One base unit is `conversionRate` secondary units. */
export interface UnitMappingRow {
  id: number;
  baseUnitId: number;
  secondaryUnitId: number;
  conversionRate: number;
}

export interface UnitRefusal {
  success: false;
  error: string;
}

export type StockAdjustmentPayload = Payload<'STOCK_ADJUSTMENT_SAVE'>;

export interface StockAdjustment {
  adjId: number;
  itemId: number;
  type: 'ADD' | 'REDUCE';
  qty: number;
  /** "yyyy-mm-dd". */
  date: string;
  reason: string;
  atPrice: number | null;
  batches: (BatchKey & { quantity: number })[];
  serials: string[];
}

type Refused = { ok: false; message: string };

export type BulkItemResult =
  { ok: true; code: string; message: string; count: number } | (Refused & { code: string; missingIds?: number[] });

/** `generated` is false when the item had its code already. On a failure `code` is the text of the outcome. */
type ItemCodeResult = { ok: true; code: string; generated: boolean; itemId: number } | (Refused & { code: string });

export interface ItemOperations {
  /** Products, then services, each by name; inactive ones too unless told otherwise. */
  ITEMS_GET_LIST(showInactiveItems?: boolean): ItemListRow[];
  ITEMS_GET_BY_ID(itemId: number): ItemDetailRecord | null;
  ITEMS_GET_EXPORT_TEXTS(): ItemExportTexts[];
  /** Success, of an update too, is the text `ERROR_ITEM_SAVE_SUCCESS`; any other text says what went wrong. */
  ITEMS_SAVE(
    item: ItemSavePayload,
    batches: BatchQuantity[] | null | undefined,
    serials: OpeningSerial[] | null | undefined,
    images: NewItemImage[],
  ): string;
  ITEMS_UPDATE(
    item: ItemSavePayload,
    batches?: BatchQuantity[] | null,
    serials?: OpeningSerial[] | null,
    images?: ItemImageChanges | never[] | null,
  ): string;
  /** Success is the text `ERROR_ITEM_DELETE_SUCCESS`. */
  ITEMS_DELETE(itemId: number): string;
  ITEM_CAN_DELETE(itemId: number): { ok: true } | Refused;
  /** Newest first. */
  GET_ITEM_TRANSACTIONS(request: Payload<'GET_ITEM_TRANSACTIONS'>): ItemHistoryRow[];
  GET_SERVICE_TRANSACTIONS(request: Payload<'GET_SERVICE_TRANSACTIONS'>): ItemHistoryRow[];
  /** Whether stock has come in at least three times. */
  ITEMS_PURCHASES_EXIST(): boolean;
  SEARCH_GLOBAL_ITEM_LIBRARY(): never[];
  /** Those of all items, inactive ones too. */
  ITEMS_GET_CODES(): string[];
  /** Proposes a code and stores nothing. */
  ITEMS_GENERATE_CODE(request: Payload<'ITEMS_GENERATE_CODE'>): { ok: true; code: string } | Refused;
  ITEMS_ASSIGN_CODE(request: Payload<'ITEMS_ASSIGN_CODE'>): ItemCodeResult;

  ITEMS_SET_ACTIVE(request: Payload<'ITEMS_SET_ACTIVE'>): BulkItemResult;
  ITEMS_MOVE_TO_CATEGORY(request: Payload<'ITEMS_MOVE_TO_CATEGORY'>): BulkItemResult;
  ITEMS_ASSIGN_UNITS(request: Payload<'ITEMS_ASSIGN_UNITS'>): { ok: true; message: string; count: number } | Refused;
  ITEMS_COUNT_BY_TYPE(): { products: number; services: number };
  ITEMS_CONVERT_TYPE(request: Payload<'ITEMS_CONVERT_TYPE'>): { ok: boolean; message: string; count: number };

  ITEMS_GET_CATEGORIES(): ItemCategoryRow[];
  CATEGORY_SAVE(request: Payload<'CATEGORY_SAVE'>): SuccessReply<{ id: number }>;
  CATEGORY_UPDATE(request: Payload<'CATEGORY_UPDATE'>): SuccessReply<{ id: number }>;
  CATEGORY_DELETE(categoryId: number): SuccessReply<{ id: number }>;
  CATEGORY_CAN_DELETE(categoryId: number): { ok: true } | Refused;

  ITEMS_GET_UNITS(): ItemUnitListRow[];
  /** The new id; -1 when it could not be stored. */
  UNIT_SAVE(unit: Payload<'UNIT_SAVE'>): number | UnitRefusal;
  ITEMS_CREATE_UNIT(unit: Payload<'ITEMS_CREATE_UNIT'>): number | UnitRefusal;
  /** False when there is no such unit, or it could not be stored. */
  UNIT_UPDATE(unit: Payload<'UNIT_UPDATE'>): boolean | UnitRefusal;
  UNIT_DELETE(unitId: number): HandlerResult<void>;
  /** The new id; -1 when it could not be stored. */
  UNIT_CONVERSION_SAVE(conversion: Payload<'UNIT_CONVERSION_SAVE'>): number | UnitRefusal;
  UNIT_MAPPINGS_GET_LIST(): UnitMappingRow[];
  ITEM_UNITS_USED_IN_LINES(): boolean;

  /** Success, of an update too, is the text `ERROR_ITEM_ADJ_SAVE_SUCCESS`. Batches or serials decide the quantity. */
  STOCK_ADJUSTMENT_SAVE(adjustment: StockAdjustmentPayload): string;
  /** Null for the opening stock. */
  STOCK_ADJUSTMENT_GET(adjId: number): StockAdjustment | null;
  /** Without batches the stored ones stay; without a list of serials, so do those. */
  STOCK_ADJUSTMENT_UPDATE(adjustment: Payload<'STOCK_ADJUSTMENT_UPDATE'>): string;
  /** Success is the text `ERROR_ITEM_ADJ_DELETE_SUCCESS`. */
  STOCK_ADJUSTMENT_DELETE(adjId: number, options?: { passcode?: string | null } | null): string;

  GET_ITEM_IMAGE_DATA(itemId: number): ItemImage[];
  /** Answers the picture's id. */
  ITEM_IMAGE_SAVE(image: { itemId?: number; imageBase64?: string }): HandlerResult<number>;
  ITEM_IMAGE_DELETE(imageId: number): HandlerResult<true>;
}
