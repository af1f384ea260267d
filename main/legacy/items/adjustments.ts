import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { cutOffOf } from '@main/repositories/cash-bank/money-sql';
import { recomputeItemStock } from '@main/repositories/items/stock/recompute';
import { toNum } from '@shared/format/lenient-numbers';
import { calendarDateTime, calendarDay, type DateValue } from '@shared/format/stored-days';
import { AdjustmentType } from '@shared/items/item-types';
import { answering, firstValue, type OptionalDay, orElse, trueOrFalse } from '../operations';
import { newId } from './answers';
import { writeAndRestock } from './restock';

type Getter =
  | 'getItemAdjAtPrice'
  | 'getItemAdjIstId'
  | 'getAdjustmentUnitId'
  | 'getAdjustmentUnitMappingId'
  | 'getAdjustmentSerialized';

/** A plain value may stand in the place of a getter. */
interface AdjustmentModel extends Partial<Record<Getter, unknown>> {
  itemAdjItemId: number;
  itemAdjType: number;
  itemAdjQuantity: number;
  itemAdjDate: DateValue;
  itemAdjDescription?: string;
}

const ADJUSTMENT_DELETED = 1014;
const ADJUSTMENT_NOT_DELETED = 1013;

const deletedOrNot = answering(ADJUSTMENT_DELETED, ADJUSTMENT_NOT_DELETED);

export const adjustments = {
  createItemAdjRecord: newId(createItemAdjRecord),
  updateItemAdjustment: trueOrFalse((db, adjId: number, quantity: number, price: number, description: string) =>
    writeAndRestock(
      db,
      `UPDATE kb_item_adjustments SET item_adj_quantity = ?, item_adj_atprice = ?, item_adj_description = ?
       WHERE item_adj_id = ? RETURNING item_adj_item_id`,
      ...[quantity, price, description, adjId],
    ),
  ),
  updateAdjustmentIsSerialized: trueOrFalse((db, adjId: number, isSerialized: boolean | number) =>
    updateRow(db, 'kb_item_adjustments', { item_adj_is_serialized: Number(isSerialized) }, { item_adj_id: adjId }),
  ),
  getItemAdjRowForItemAdjId: orElse(
    null,
    (db, adjId: number) => db.get('SELECT * FROM kb_item_adjustments WHERE item_adj_id = ?', adjId) ?? null,
  ),
  deleteItemAdjRecord: deletedOrNot((db, adjId: number) =>
    writeAndRestock(db, 'DELETE FROM kb_item_adjustments WHERE item_adj_id = ? RETURNING item_adj_item_id', adjId),
  ),
  getItemOpeningQty: orElse(0, (db, itemId: number) => openingQuantity(db, itemId, '')),
  getItemOpeningQtyAfterClosingDate: orElse(0, (db, itemId: number, day?: OptionalDay) =>
    openingQuantity(db, itemId, calendarDay(day || 0)),
  ),
  deleteAllItemAdj: (db: DataSource, itemId: number, endDay: DateValue) =>
    writeAndRestock(
      db,
      'DELETE FROM kb_item_adjustments WHERE item_adj_item_id = ? AND item_adj_date <= ? RETURNING item_adj_item_id',
      itemId,
      cutOffOf(endDay),
    ),
};

const openingQuantity = (db: DataSource, itemId: number, firstDay: string): number =>
  firstValue(
    db,
    `SELECT item_adj_quantity FROM kb_item_adjustments
     WHERE item_adj_item_id = ? AND item_adj_type = ${AdjustmentType.OPENING} AND ifnull(item_adj_date, '') >= ?
     ORDER BY item_adj_id`,
    itemId,
    firstDay,
  ) ?? 0;

function createItemAdjRecord(db: DataSource, model: AdjustmentModel): number {
  const numberOf = (getter: Getter): number => {
    const member = model[getter];
    return toNum(typeof member === 'function' ? member.call(model) : member);
  };
  const adjId = insertRow(db, 'kb_item_adjustments', {
    item_adj_item_id: model.itemAdjItemId,
    item_adj_type: model.itemAdjType,
    item_adj_quantity: model.itemAdjQuantity,
    item_adj_date: calendarDateTime(model.itemAdjDate),
    item_adj_description: model.itemAdjDescription ?? '',
    item_adj_atprice: numberOf('getItemAdjAtPrice'),
    item_adj_ist_id: numberOf('getItemAdjIstId') || null,
    item_adj_unit_id: numberOf('getAdjustmentUnitId') || null,
    item_adj_unit_mapping_id: numberOf('getAdjustmentUnitMappingId') || null,
    item_adj_is_serialized: numberOf('getAdjustmentSerialized'),
  });
  recomputeItemStock(db, model.itemAdjItemId);
  return adjId;
}
