import { z } from 'zod';
import { openingBatch, serialList } from '../../items/tracking-schemas';
import { ADJUSTMENT_DETAILS_MAX, ITEM_NAME_MAX } from '../../text-limits';
import {
  dateLike,
  id,
  idOrZero,
  imageText,
  looseObj,
  money,
  nonNegMoney,
  qty,
  qtyOrZero,
  text,
  whole,
} from '../../value-schemas';
import { args, ignoredArgs } from './argument-list';
import { idArg, txnDeleteArgs } from './id-args';

/** Only these fields of an item are examined; the others pass as they are. */
const itemPayload = z.object({
  itemId: idOrZero.nullish(),
  itemName: text(ITEM_NAME_MAX).nullish(),
  itemCode: text(256).nullish(),
  itemType: whole(1, 4).nullish(),
  itemTaxId: idOrZero.nullish(),
  itemTaxTypeSale: whole(1, 2).nullish(),
  itemTaxTypePurchase: whole(1, 2).nullish(),
  itemDiscountType: whole(1, 2).nullish(),
  discountPercent: z.number().nullish(),
  date: z.union([text(40), z.date()]).nullish(),
  wholesalePrice: nonNegMoney.nullish(),
  wholesaleMinQty: qtyOrZero.nullish(),
  salePricePerUnit: money.nullish(),
  purchasePricePerUnit: money.nullish(),
  minStockQuantity: money.nullish(),
  /** Null clears it. */
  itemAdditionalCess: money.nullish(),
  /** The opening stock, which is as of `date`. */
  stockQuantity: money.nullish(),
  /** The price of one unit of the opening stock; -1 for none. */
  atPrice: money.nullish(),
  openingStockRate: money.nullish(),
});

const openingBatches = z.array(openingBatch).max(100_000).nullish();
const openingSerials = z
  .array(z.union([text(256), z.object({ serialNumber: text(256).nullish() })]))
  .max(100_000)
  .nullish();
const newImages = z.array(z.union([imageText, z.object({ imageBase64: imageText })])).max(5);
const imageChanges = z.union([
  z.strictObject({ add: z.array(imageText).max(5), deleteIds: z.array(id).max(50) }),
  z.array(z.never()),
]);

const itemTransactionsRequest = z.union([
  id,
  z.object({
    id: id.optional(),
    itemId: id.optional(),
    start: whole(0, 1e9).optional(),
    noOfRecords: whole(-1, 1e9).optional(),
  }),
]);

const unitPayload = z.object({
  id: idOrZero.nullish(),
  unitName: text(256).nullish(),
  shortName: text(256).nullish(),
});
const unitMappingPayload = z.object({
  baseUnitId: idOrZero.nullish(),
  secondaryUnitId: idOrZero.nullish(),
  conversionRate: z.number().nullish(),
});

const categoryName = text(1024);
const itemIds = z.array(id).min(1).max(10_000);

const stockAdjustmentFields = {
  type: z.enum(['ADD', 'REDUCE']),
  qty,
  reason: text(ADJUSTMENT_DETAILS_MAX).nullish(),
  atPrice: nonNegMoney.nullish(),
  date: dateLike.nullish(),
  batches: openingBatches,
  serials: serialList.nullish(),
};

export const itemsSchemas = {
  ITEMS_GET_LIST: args(z.boolean().optional()),
  ITEMS_GET_BY_ID: idArg,
  ITEMS_GET_EXPORT_TEXTS: ignoredArgs,
  ITEMS_GET_CATEGORIES: ignoredArgs,
  ITEMS_GET_UNITS: ignoredArgs,
  ITEMS_CREATE_UNIT: args(unitPayload),
  ITEMS_SAVE: args(itemPayload, openingBatches, openingSerials, newImages),
  ITEMS_UPDATE: args(itemPayload, openingBatches, openingSerials, imageChanges.nullish()),
  ITEMS_DELETE: idArg,
  ITEMS_SET_ACTIVE: args(z.object({ itemIds, isActive: z.union([z.boolean(), z.literal([0, 1])]) })),
  ITEMS_MOVE_TO_CATEGORY: args(z.object({ categoryId: id, itemIds })),
  GET_ITEM_TRANSACTIONS: args(itemTransactionsRequest),
  GET_SERVICE_TRANSACTIONS: args(itemTransactionsRequest),
  CATEGORY_SAVE: args(z.object({ name: categoryName })),
  CATEGORY_UPDATE: args(z.object({ id, name: categoryName })),
  CATEGORY_DELETE: idArg,
  UNIT_SAVE: args(unitPayload),
  UNIT_UPDATE: args(unitPayload),
  UNIT_DELETE: idArg,
  UNIT_CONVERSION_SAVE: args(unitMappingPayload),
  UNIT_MAPPINGS_GET_LIST: ignoredArgs,
  ITEM_UNITS_USED_IN_LINES: ignoredArgs,
  ITEMS_COUNT_BY_TYPE: ignoredArgs,
  ITEMS_CONVERT_TYPE: args(z.strictObject({ to: z.literal([1, 3]) })),
  ITEM_CAN_DELETE: idArg,
  CATEGORY_CAN_DELETE: idArg,
  ITEMS_ASSIGN_UNITS: args(z.strictObject({ itemIds, baseUnitId: id.nullish(), mappingId: id.nullish() })),
  STOCK_ADJUSTMENT_SAVE: args(z.object({ itemId: id, ...stockAdjustmentFields })),
  STOCK_ADJUSTMENT_GET: idArg,
  STOCK_ADJUSTMENT_UPDATE: args(z.object({ adjId: id, itemId: id.optional(), ...stockAdjustmentFields })),
  STOCK_ADJUSTMENT_DELETE: txnDeleteArgs,
  ITEM_IMAGE_SAVE: args(looseObj, imageText.optional()),
  GET_ITEM_IMAGE_DATA: idArg,
  ITEM_IMAGE_DELETE: idArg,
  ITEMS_PURCHASES_EXIST: ignoredArgs,
  ITEMS_GET_CODES: ignoredArgs,
  ITEMS_GENERATE_CODE: args(z.strictObject({ name: text(256).nullish() })),
  ITEMS_ASSIGN_CODE: args(z.strictObject({ itemId: id })),
  SEARCH_GLOBAL_ITEM_LIBRARY: ignoredArgs,
};
