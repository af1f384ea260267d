import { getDataSource } from '@main/db/data-source';
import {
  assignUnitsToItems,
  convertItemType,
  countItemsByType,
  moveItemsToCategory,
  setItemsActive,
} from '@main/repositories/items/bulk-actions';
import {
  categoryDeleteBlocked,
  listItemCategories,
  removeItemCategory,
  saveItemCategory,
  updateItemCategory,
} from '@main/repositories/items/categories';
import { readItemExportTexts } from '@main/repositories/items/export-texts';
import {
  assignItemCode,
  generateFreeItemCode,
  listItemCodes,
  NO_FREE_CODE_TEXT,
} from '@main/repositories/items/item-codes';
import { getItemDetail } from '@main/repositories/items/item-detail';
import { listItemTransactions } from '@main/repositories/items/item-history';
import { deleteItemImage, getItemImages, saveItemImage } from '@main/repositories/items/item-images';
import { listItems } from '@main/repositories/items/item-list';
import { deleteItem, itemDeleteBlocked, saveNewItem, updateItem } from '@main/repositories/items/item-records';
import { statusTextOf, UNIT_FAILURES } from '@main/repositories/items/item-refusals';
import { guardItemChanges, guardItemWrite } from '@main/repositories/items/item-rights';
import { withOpening } from '@main/repositories/items/opening-stock';
import {
  deleteStockAdjustment,
  getStockAdjustment,
  saveStockAdjustment,
  updateStockAdjustment,
} from '@main/repositories/items/stock/adjustments';
import { hasStockComeInThrice } from '@main/repositories/items/stock/movements';
import { createItemUnitMapping, listItemUnitMappings } from '@main/repositories/items/unit-conversions';
import {
  createItemUnit,
  deleteItemUnit,
  isItemUnitUsedInLines,
  listItemUnits,
  updateItemUnit,
} from '@main/repositories/items/units';
import { toNum } from '@shared/format/lenient-numbers';
import type { Answer, Operation } from '@shared/ipc/operations';
import type { Payload } from '@shared/ipc/schemas';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { defineArea } from '../area';
import { initializedCompany as company, inCompany, writeInCompany } from '../in-company';
import { orAnswer, raisingLogged, successReply } from '../result';
import { bulkReply, itemSaveText, mayDelete, statusText, unitReply } from './answers';

const area = defineArea({
  ITEMS_GET_LIST: (showInactiveItems) =>
    raisingLogged('Error fetching items list: ', () => listItems(company(), showInactiveItems)),
  ITEMS_GET_BY_ID: (itemId) => getItemDetail(company(), itemId),
  ITEMS_GET_EXPORT_TEXTS: () => readItemExportTexts(company()),
  ITEMS_SAVE: (item, batches, serials, images) =>
    itemSaveText(() => saveNewItem(company(), guardItemWrite(company(), withOpening(item, batches, serials)), images)),
  ITEMS_UPDATE: (...request) => itemSaveText(() => changeItem(...request)),
  ITEMS_DELETE: (itemId) =>
    statusText(
      () => deleteItem(company(), itemId),
      ErrorCode.ERROR_ITEM_DELETE_SUCCESS,
      () => ErrorCode.ERROR_ITEM_DELETE_FAILED,
    ),
  ITEM_CAN_DELETE: (itemId) => mayDelete(itemDeleteBlocked(company(), itemId)),
  GET_ITEM_TRANSACTIONS: itemHistory,
  GET_SERVICE_TRANSACTIONS: itemHistory,
  ITEMS_PURCHASES_EXIST: () => Boolean(getDataSource()?.isInitialized) && hasStockComeInThrice(company()),
  SEARCH_GLOBAL_ITEM_LIBRARY: () => [],
  ITEMS_GET_CODES: () => listItemCodes(company()),
  ITEMS_GENERATE_CODE: proposeCode,
  ITEMS_ASSIGN_CODE: ({ itemId }) =>
    orAnswer(
      () => ({ ok: true, itemId, ...assignItemCode(company(), itemId) }),
      (message, refusal) => ({ ok: false, code: statusTextOf(refusal), message }),
    ),

  ITEMS_SET_ACTIVE: (request) =>
    bulkReply(
      () => setItemsActive(company(), request),
      ErrorCode.ERROR_ITEM_UPDATE_SUCCESS,
      ErrorCode.ERROR_ITEM_UPDATE_FAILED,
    ),
  ITEMS_MOVE_TO_CATEGORY: (request) =>
    bulkReply(() => moveItemsToCategory(company(), request), 'Items moved successfully', 'Unable to move items'),
  ITEMS_ASSIGN_UNITS: (request) =>
    orAnswer(
      () => ({
        ok: true,
        count: assignUnitsToItems(company(), request),
        message: ErrorCode.ERROR_UNIT_MAPPING_UPDATE_SUCCESS,
      }),
      (text, refusal) => ({ ok: false, message: refusal ? text : ErrorCode.ERROR_UNIT_MAPPING_UPDATE_FAILED }),
    ),
  ITEMS_COUNT_BY_TYPE: () => countItemsByType(company()),
  ITEMS_CONVERT_TYPE: ({ to }) =>
    orAnswer(
      () => ({ ok: true, count: convertItemType(company(), to), message: ErrorCode.ERROR_ITEM_TYPE_UPDATE_SUCCESS }),
      (text) => ({ ok: false, count: 0, message: `${ErrorCode.ERROR_ITEM_TYPE_UPDATE_FAILED} (${text})` }),
    ),

  ITEMS_GET_CATEGORIES: () => raisingLogged('Error fetching item categories: ', () => listItemCategories(company())),
  CATEGORY_SAVE: ({ name }) =>
    successReply(
      () => ({ id: saveItemCategory(company(), name), message: ErrorCode.ERROR_ITEMCATEGORY_SAVE_SUCCESS }),
      ErrorCode.ERROR_ITEMCATEGORY_SAVE_FAILED,
    ),
  CATEGORY_UPDATE: ({ id, name }) =>
    successReply(() => {
      updateItemCategory(company(), id, name);
      return { id, message: ErrorCode.ERROR_ITEMCATEGORY_UPDATE_SUCCESS };
    }, ErrorCode.ERROR_ITEMCATEGORY_UPDATE_FAILED),
  CATEGORY_DELETE: (id) =>
    successReply(() => {
      removeItemCategory(company(), id);
      return { id, message: ErrorCode.ERROR_ITEMCATEGORY_DELETE_SUCCESS };
    }, ErrorCode.ERROR_ITEMCATEGORY_DELETE_FAILED),
  CATEGORY_CAN_DELETE: (id) => mayDelete(categoryDeleteBlocked(company(), id)),

  ITEMS_GET_UNITS: () => raisingLogged('Error fetching item units: ', () => listItemUnits(company())),
  UNIT_SAVE: (unit) => addUnit('Error saving unit: ', unit),
  ITEMS_CREATE_UNIT: (unit) => addUnit('Error creating item unit: ', unit),
  UNIT_UPDATE: (unit) =>
    inCompany('Error updating unit: ', (db) =>
      unitReply(() => updateItemUnit(db, unit), false, UNIT_FAILURES.updateItemUnit),
    ),
  UNIT_DELETE: (unitId) =>
    writeInCompany((db) => deleteItemUnit(db, unitId), 'Failed to delete the unit. Please try again.', {
      request: 'Error deleting unit: ',
      work: 'items.deleteItemUnit: ',
    }),
  UNIT_CONVERSION_SAVE: (conversion) =>
    inCompany('Error saving unit mapping: ', (db) =>
      unitReply(() => createItemUnitMapping(db, conversion), -1, UNIT_FAILURES.createItemUnitMapping),
    ),
  UNIT_MAPPINGS_GET_LIST: () => listItemUnitMappings(company()),
  ITEM_UNITS_USED_IN_LINES: () => isItemUnitUsedInLines(company()),

  STOCK_ADJUSTMENT_SAVE: (adjustment) =>
    statusText(() => saveStockAdjustment(company(), adjustment), ErrorCode.ERROR_ITEM_ADJ_SAVE_SUCCESS),
  STOCK_ADJUSTMENT_GET: (adjId) => getStockAdjustment(company(), adjId),
  STOCK_ADJUSTMENT_UPDATE: (adjustment) =>
    statusText(() => updateStockAdjustment(company(), adjustment), ErrorCode.ERROR_ITEM_ADJ_SAVE_SUCCESS),
  STOCK_ADJUSTMENT_DELETE: (adjId) =>
    statusText(() => deleteStockAdjustment(company(), adjId), ErrorCode.ERROR_ITEM_ADJ_DELETE_SUCCESS),

  GET_ITEM_IMAGE_DATA: (itemId) => inCompany('Error getting item images: ', (db) => getItemImages(db, itemId)),
  ITEM_IMAGE_SAVE: ({ itemId, imageBase64 }) =>
    writeInCompany((db) => saveItemImage(db, toNum(itemId), String(imageBase64 ?? '')), 'Failed to save item image', {
      request: 'Error saving item image: ',
      work: 'saveItemImage failed: ',
    }),
  ITEM_IMAGE_DELETE: (imageId) =>
    writeInCompany((db) => deleteItemImage(db, imageId), 'Failed to delete item image', {
      request: 'Error deleting item image: ',
      work: 'deleteItemImage failed: ',
    }),
});

export const IMPLEMENTED_ITEM_CHANNELS = area.channels;
export const registerItemsIpcHandlers = area.register;

function changeItem(...[item, batches, serials, images]: Parameters<Operation<'ITEMS_UPDATE'>>): void {
  const db = company();
  const form = withOpening(item, batches, serials);
  const imageChanges = images && !Array.isArray(images) ? images : undefined;
  guardItemChanges(db, form, imageChanges);
  updateItem(db, guardItemWrite(db, form), imageChanges);
}

function itemHistory(request: Payload<'GET_ITEM_TRANSACTIONS'>): Answer<'GET_ITEM_TRANSACTIONS'> {
  if (typeof request === 'number') return listItemTransactions(company(), request);
  return listItemTransactions(company(), request.id ?? request.itemId ?? 0, request.start, request.noOfRecords);
}

const addUnit = (logAs: string, unit: Payload<'UNIT_SAVE'>) =>
  inCompany(logAs, (db) => unitReply(() => createItemUnit(db, unit), -1, UNIT_FAILURES.createItemUnit));

function proposeCode({ name }: Payload<'ITEMS_GENERATE_CODE'>): Answer<'ITEMS_GENERATE_CODE'> {
  const code = generateFreeItemCode(company(), name);
  return code ? { ok: true, code } : { ok: false, message: NO_FREE_CODE_TEXT };
}
