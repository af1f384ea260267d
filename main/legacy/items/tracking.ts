import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { adjustmentTracking } from '@main/repositories/item-tracking/adjustment-tracking';
import { changeIstQuantity, createIst } from '@main/repositories/item-tracking/batches';
import { removeSerials } from '@main/repositories/item-tracking/serials';
import { deleteUnusedTracking } from '@main/repositories/item-tracking/unused-tracking';
import { shiftDay, upToDay } from '@shared/format/days';
import { toNum } from '@shared/format/lenient-numbers';
import { calendarDay } from '@shared/format/stored-days';
import { AdjustmentType } from '@shared/items/item-types';
import { type StockDirection, signedQuantity } from '@shared/items/stock-directions';
import { answering, firstValue, hasRow, listOrEmpty, type OptionalDay, orElse } from '../operations';
import { newId, statusCode, WRITTEN } from './answers';

type OptionalType = number | null | undefined;

const { ADD, REDUCE } = AdjustmentType;

/** A new batch or serial number holds something only when it was added or taken out. */
const firstDirection = (type: OptionalType): StockDirection => (type === ADD || type === REDUCE ? type : null);
const laterDirection = (type: OptionalType): StockDirection => (type === REDUCE ? REDUCE : ADD);

/** Neither batches nor serial numbers have a date. As in today's close, those go that are used up and named nowhere. */
const forgetUsedUp = (db: DataSource, itemId: number, _endDay?: OptionalDay) => deleteUnusedTracking(db, [itemId]);

const batchesOf = (order: string) =>
  listOrEmpty((db, itemId: number) =>
    db.all(`SELECT * FROM kb_item_stock_tracking WHERE ist_item_id = ? ORDER BY ${order}`, itemId),
  );

export const batches = {
  createBatchRecord: newId(createBatchRecord),
  changeBatchCurrentQuantity: statusCode((db, istId: number, type: OptionalType, quantity: number) =>
    changeIstQuantity(db, istId, type ? laterDirection(type) : null, quantity),
  ),
  batchAdjustQuantity: statusCode((db, adjId: number, type?: OptionalType) => {
    for (const { istId, quantity } of adjustmentTracking(db, adjId).batches)
      changeIstQuantity(db, istId, laterDirection(type), quantity);
  }),
  createISTAdjustmentMapping: newId((db, adjId: number, istId: number, quantity: number = 0) =>
    insertRow(db, 'kb_adjustment_ist_mapping', {
      adjustment_ist_mapping_adjustment_id: adjId,
      adjustment_ist_mapping_ist_id: istId,
      adjustment_ist_mapping_qty: quantity,
    }),
  ),
  deleteBatchAdjustmentMapping(db: DataSource, adjId: number): void {
    db.run('DELETE FROM kb_adjustment_ist_mapping WHERE adjustment_ist_mapping_adjustment_id = ?', adjId);
  },
  getBatchesList: batchesOf('ist_expiry_date'),
  getBatchesByIstId: listOrEmpty((db, istId: number) =>
    db.all('SELECT * FROM kb_item_stock_tracking WHERE ist_id = ?', istId),
  ),
  loadISTWithParameters: batchesOf('ist_id DESC'),
  getExpiringStocks: listOrEmpty((db, days: number = 30) =>
    db.all(
      `SELECT batch.*, item_name FROM kb_item_stock_tracking AS batch LEFT JOIN kb_items ON item_id = ist_item_id
       WHERE ist_expiry_date <> '' AND ist_expiry_date <= ? AND ist_current_quantity > 0 ORDER BY ist_expiry_date`,
      upToDay(shiftDay(new Date(), days)),
    ),
  ),
  deleteBatchFromDb(db: DataSource, itemId: number): void {
    db.run('DELETE FROM kb_item_stock_tracking WHERE ist_item_id = ?', itemId);
  },
  /** The batch quantities of adjustments that are gone. */
  deleteUnusedIst(db: DataSource): void {
    db.run(
      `DELETE FROM kb_adjustment_ist_mapping
       WHERE NOT EXISTS (SELECT 1 FROM kb_item_adjustments WHERE item_adj_id = adjustment_ist_mapping_adjustment_id)`,
    );
  },
  deleteALLBatchesCloseBook: forgetUsedUp,
};

const writtenOrZero = answering(WRITTEN, 0);

const moveSerialByOne = writtenOrZero((db, serialId: number, type?: OptionalType) =>
  changeSerialQuantity(db, serialId, signedQuantity(laterDirection(type), 1)),
);

export const serials = {
  createNewSerialNumberRecord: newId((db, itemId: number, serial: string, type?: OptionalType) =>
    insertRow(db, 'kb_serial_details', {
      serial_item_id: itemId,
      serial_number: serial,
      serial_current_quantity: signedQuantity(firstDirection(type), 1),
    }),
  ),
  createSerialAdjustmentMapping: newId((db, ownerId: number, serialId: number, isLine: boolean = false) =>
    insertRow(db, 'kb_serial_mapping', {
      serial_mapping_serial_id: serialId,
      serial_mapping_lineitem_id: isLine ? ownerId : null,
      serial_mapping_adj_id: isLine ? null : ownerId,
    }),
  ),
  updateSerialNumberQuantity: moveSerialByOne,
  serialAdjustQuantity: moveSerialByOne,
  reduceSerialNumberCurrentQuantity: statusCode((db, serialId: number, quantity: number = 1) =>
    changeSerialQuantity(db, serialId, -quantity),
  ),
  getItemIdBySerialNumber: (db: DataSource, serial: string) =>
    firstValue(db, 'SELECT serial_item_id FROM kb_serial_details WHERE serial_number = ? ORDER BY serial_id', serial) ??
    0,
  getSerialIdBySerialNumber: (db: DataSource, serial: string, itemId?: number | null) =>
    firstValue(
      db,
      'SELECT min(serial_id) FROM kb_serial_details WHERE serial_number = ? AND serial_item_id IS ifnull(?, serial_item_id)',
      serial,
      itemId || null,
    ) ?? null,
  isSerialNumberExist: orElse(false, (db, serial: string) =>
    hasRow(db, 'SELECT 1 FROM kb_serial_details WHERE serial_number = ?', serial),
  ),
  getSerialNumberList: listOrEmpty((db, itemId: number) => serialsOf(db, itemId)),
  getSerialNumbersData: listOrEmpty(serialsOf),
  deleteSerialNumberDetail(db: DataSource, serialId: number): void {
    db.run('DELETE FROM kb_serial_details WHERE serial_id = ?', serialId);
  },
  deleteSerialNumberFromDB(db: DataSource, itemId: number): void {
    db.run('DELETE FROM kb_serial_details WHERE serial_item_id = ?', itemId);
  },
  deleteSerialAdjustmentMapping: (db: DataSource, adjId: number) =>
    removeSerials(db, { kind: 'adjustment', id: adjId }, null),
  deleteALLSerialNumbersCloseBook: forgetUsedUp,
};

function createBatchRecord(
  db: DataSource,
  batchNumber: string,
  modelNumber: string,
  mrp: number | string | null,
  expiry: OptionalDay,
  manufactured: OptionalDay,
  size: string,
  itemId: number,
  quantity?: number | null,
  type?: OptionalType,
): number {
  const [expiryDate, mfgDate] = [expiry, manufactured].map((day) => (day ? calendarDay(day) : null));
  const values = { batchNumber, modelNumber, mrp: toNum(mrp), expiryDate, mfgDate, size };
  return createIst(db, itemId, values, quantity ?? 0, firstDirection(type));
}

function changeSerialQuantity(db: DataSource, serialId: number, change: number): void {
  db.run(
    'UPDATE kb_serial_details SET serial_current_quantity = ifnull(serial_current_quantity, 0) + ? WHERE serial_id = ?',
    change,
    serialId,
  );
}

function serialsOf(db: DataSource, itemId: number, onlyInStock = false, ..._unread: unknown[]) {
  return db.all(
    'SELECT * FROM kb_serial_details WHERE serial_item_id = ? AND (serial_current_quantity > 0 OR NOT ?) ORDER BY serial_number',
    itemId,
    Number(onlyInStock),
  );
}
