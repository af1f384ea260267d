import type { DataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { readItemColumns } from '@main/repositories/items/item-columns';
import { deleteItem, saveNewItem, updateItem } from '@main/repositories/items/item-records';
import { itemRefusal, orUnitRefusal, statusTextOf, UNIT_FAILURES } from '@main/repositories/items/item-refusals';
import { withOpening } from '@main/repositories/items/opening-stock';
import { createItemUnitMapping } from '@main/repositories/items/unit-conversions';
import { createItemUnit, updateItemUnit } from '@main/repositories/items/units';
import { Refusal } from '@main/repositories/refusal';
import { errorText } from '@main/support/error-text';
import { toNum } from '@shared/format/lenient-numbers';
import type { ItemImageChanges, ItemSavePayload, NewItemImage } from '@shared/ipc/operations/items';
import { type Model, orElse } from '../operations';
import { ErrorCode } from '../vocabulary/status-messages';

type ItemWriteResult = { code: string; message: string } & ({ ok: true; itemId: number } | { ok: false });

type Batches = ItemSavePayload['openingBatches'];
type Serials = ItemSavePayload['openingSerials'];
type UnitModel = Model<Record<'getUnitName' | 'getUnitShortName', string>>;
type ConversionModel = Model<Record<'getBaseUnitId' | 'getSecondaryUnitId' | 'getConversionRate', number>>;

/** Its message is the code that the item has. */
const ITEM_CODE_ALREADY_SET = 'ITEM_CODE_ALREADY_SET';

function itemWrite(code: string, message: string, write: () => number, failed?: string): ItemWriteResult {
  try {
    return { ok: true, code, message, itemId: write() };
  } catch (error) {
    if (error instanceof Refusal) return { ok: false, code: statusTextOf(error), message: error.message };
    logger.error(error);
    return { ok: false, code: failed ?? ErrorCode.ERROR_ITEM_SAVE_FAILED, message: errorText(error) };
  }
}

export const itemWrites = {
  saveNewItem: (db: DataSource, item: ItemSavePayload, images?: NewItemImage[], batches?: Batches, serials?: Serials) =>
    itemWrite(ErrorCode.ERROR_ITEM_SAVE_SUCCESS, 'Item saved.', () =>
      saveNewItem(db, withOpening(item, batches, serials), images),
    ),
  /** `requireEmptyCode` is for a caller that has waited since it saw the item without a code. */
  updateItem: (
    db: DataSource,
    item: ItemSavePayload,
    batches?: Batches,
    serials?: Serials,
    images?: ItemImageChanges,
    { requireEmptyCode = false } = {},
  ) =>
    itemWrite(ErrorCode.ERROR_ITEM_SAVE_SUCCESS, 'Item updated.', () => {
      const itemId = item.itemId ?? 0;
      const storedCode = requireEmptyCode && readItemColumns(db, itemId)?.item_code?.trim();
      if (storedCode) throw itemRefusal(storedCode, ITEM_CODE_ALREADY_SET, 'CONFLICT');
      updateItem(db, withOpening(item, batches, serials), images);
      return itemId;
    }),
  deleteItem: (db: DataSource, itemId: number) =>
    itemWrite(
      ErrorCode.ERROR_ITEM_DELETE_SUCCESS,
      'Item deleted.',
      () => {
        deleteItem(db, itemId);
        return itemId;
      },
      ErrorCode.ERROR_ITEM_DELETE_FAILED,
    ),
};

const namesOf = (unit: UnitModel) => ({
  unitName: unit.getUnitName?.() ?? '',
  shortName: unit.getUnitShortName?.() ?? '',
});

export const unitWrites = {
  createItemUnit: orElse(
    -1,
    (db, unit: UnitModel) => orUnitRefusal(() => createItemUnit(db, namesOf(unit))),
    UNIT_FAILURES.createItemUnit,
  ),
  updateItemUnit: orElse(
    false,
    (db, id: number, unit: UnitModel) => orUnitRefusal(() => updateItemUnit(db, { id, ...namesOf(unit) })),
    UNIT_FAILURES.updateItemUnit,
  ),
  createItemUnitMapping: orElse(
    -1,
    (db, conversion: ConversionModel) =>
      orUnitRefusal(() =>
        createItemUnitMapping(db, {
          baseUnitId: toNum(conversion.getBaseUnitId?.()),
          secondaryUnitId: toNum(conversion.getSecondaryUnitId?.()),
          conversionRate: toNum(conversion.getConversionRate?.()),
        }),
      ),
    UNIT_FAILURES.createItemUnitMapping,
  ),
};
