import type { DataSource } from '@main/db/data-source';
import { toNum } from '@shared/format/lenient-numbers';
import type { SerialRecord, SerialSavePayload } from '@shared/ipc/operations/item-tracking';
import { Refusal } from '../refusal';

const SERIAL_IN_USE =
  'This serial number is used in a transaction, a stock adjustment or the opening stock and cannot be deleted.';

const RECORD = `serial_id AS serialId, serial_item_id AS serialItemId, serial_number AS serialNumber,
  serial_current_quantity AS serialCurrentQuantity`;

export const getSerialNumbersByItemId = (db: DataSource, itemId: number): SerialRecord[] =>
  db.all<SerialRecord>(`SELECT ${RECORD} FROM kb_serial_details WHERE serial_item_id = ? ORDER BY serial_id`, itemId);

/** Changes the serial with this id, or adds one. Letter case tells two numbers apart. */
export function saveSerialNumber(db: DataSource, serial: SerialSavePayload): SerialRecord {
  const number = String(serial.serialNumber ?? '').trim();
  if (number === '') throw new Refusal('VALIDATION', 'Serial number is required');
  return db.transaction(() => {
    const stored = db.get<SerialRecord>(
      `SELECT ${RECORD} FROM kb_serial_details WHERE serial_id = ?`,
      toNum(serial.serialId),
    );
    const values = {
      number,
      serialId: stored?.serialId ?? null,
      itemId: stored?.serialItemId ?? toNum(serial.itemId),
      quantity: toNum(serial.quantity ?? stored?.serialCurrentQuantity, 1),
    };
    if (!db.get('SELECT 1 FROM kb_items WHERE item_id = @itemId', values))
      throw new Refusal('NOT_FOUND', 'Item not found.');
    const holder = `SELECT 1 FROM kb_serial_details
      WHERE serial_item_id = @itemId AND serial_number = @number AND serial_id IS NOT @serialId`;
    if (db.get(holder, values)) throw new Refusal('CONFLICT', `Serial number ${number} already exists for this item`);
    return db.get<SerialRecord>(
      `INSERT INTO kb_serial_details (serial_id, serial_item_id, serial_number, serial_current_quantity)
       VALUES (@serialId, @itemId, @number, @quantity)
       ON CONFLICT (serial_id) DO UPDATE SET serial_number = @number, serial_current_quantity = @quantity
       RETURNING ${RECORD}`,
      values,
    )!;
  });
}

/** Answers whether there was such a serial. */
export function deleteSerialNumber(db: DataSource, serialId: number): boolean {
  if (db.get('SELECT 1 FROM kb_serial_mapping WHERE serial_mapping_serial_id = ?', serialId))
    throw new Refusal('CONFLICT', SERIAL_IN_USE);
  return db.run('DELETE FROM kb_serial_details WHERE serial_id = ?', serialId).changes > 0;
}
