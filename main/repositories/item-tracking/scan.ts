import type { DataSource } from '@main/db/data-source';
import type { ScannedBatch, ScannedSerial, ScanResult } from '@shared/ipc/operations/item-tracking';
import type { Payload } from '@shared/ipc/schemas';
import { ItemType } from '@shared/items/item-types';
import { SALE_SIDE } from '@shared/items/stock-directions';
import { IstType } from '@shared/items/tracking';
import { BATCH_COLUMNS, toBatchRow } from './batch-rows';
import { batchesForTxn, serialsForTxn } from './pickers';
import { readTrackingConfig } from './tracking-config';

type Scan = Payload<'ITEM_TRACKING_SCAN_GET'>;
type ScannedItem = NonNullable<ScanResult['item']>;

/** Everything that a code may stand for on a line. A sale is offered only what is in stock. */
export function scanCode(db: DataSource, scan: Scan): ScanResult {
  const code = scan.code.trim();
  if (code === '') return { item: null, batches: [], serials: [] };
  const { fields, anyBatch, serialOn } = readTrackingConfig(db);
  const modelOn = fields.some(({ field, on }) => field === 'modelNumber' && on);
  const item = itemWithCode(db, code);

  const batches = [
    ...(anyBatch && item ? batchesOfItem(db, item, scan) : []),
    ...(modelOn ? batchesOfModel(db, code) : []),
  ];
  const serials = serialOn ? [...(item ? serialsOfItem(db, item, scan) : []), ...serialsNumbered(db, code)] : [];
  const isOffered = (found: { currentQuantity: number }) =>
    found.currentQuantity > 0 || !SALE_SIDE.includes(scan.txnType);
  return {
    item,
    batches: [...new Map(batches.map((batch) => [batch.istId, batch])).values()].filter(isOffered),
    serials: [...new Map(serials.map((serial) => [serial.serialId, serial])).values()].filter(isOffered),
  };
}

const itemWithCode = (db: DataSource, code: string): ScannedItem | null =>
  db.get<ScannedItem>(
    `SELECT item_id AS itemId, item_name AS itemName, ifnull(item_ist_type, 0) AS istType FROM kb_items
     WHERE item_code = ? ORDER BY item_id LIMIT 1`,
    code,
  ) ?? null;

const batchesOfItem = (db: DataSource, { itemId, itemName }: ScannedItem, { txnType, nameId }: Scan): ScannedBatch[] =>
  batchesForTxn(db, { itemId, txnType, nameId }).map((batch) => ({ ...batch, itemName }));

const serialsOfItem = (db: DataSource, { itemId, itemName }: ScannedItem, { txnType, nameId }: Scan): ScannedSerial[] =>
  serialsForTxn(db, { itemId, txnType, nameId }).map(({ isChecked: _, ...serial }) => ({
    ...serial,
    itemId,
    itemName,
  }));

const batchesOfModel = (db: DataSource, modelNumber: string): ScannedBatch[] =>
  db
    .all<ScannedBatch>(
      `SELECT ${BATCH_COLUMNS}, item_name AS itemName FROM kb_item_stock_tracking JOIN kb_items ON item_id = ist_item_id
       WHERE ist_serial_number = ? COLLATE NOCASE
         AND item_ist_type = ${IstType.BATCH} AND item_type = ${ItemType.ITEM_TYPE_INVENTORY}
       ORDER BY ist_id`,
      modelNumber,
    )
    .map(toBatchRow);

const serialsNumbered = (db: DataSource, serialNumber: string): ScannedSerial[] =>
  db.all<ScannedSerial>(
    `SELECT serial_id AS serialId, serial_number AS serialNumber, item_id AS itemId, item_name AS itemName,
       ifnull(serial_current_quantity, 0) AS currentQuantity
     FROM kb_serial_details JOIN kb_items ON item_id = serial_item_id
     WHERE serial_number = ? COLLATE NOCASE
       AND item_ist_type = ${IstType.SERIAL} AND item_type = ${ItemType.ITEM_TYPE_INVENTORY}
     ORDER BY serial_id`,
    serialNumber,
  );
