import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { type StockDirection, signedQuantity } from '@shared/items/stock-directions';
import { cleanSerials } from '@shared/items/tracking';

/** What carries serial numbers: a line of a document, or a stock adjustment. */
interface SerialOwner {
  kind: 'line' | 'adjustment';
  id: number;
}

const owners = {
  line: {
    column: 'serial_mapping_lineitem_id',
    mark: 'UPDATE kb_lineitems SET lineitem_is_serialized = 1 WHERE lineitem_id = ?',
  },
  adjustment: {
    column: 'serial_mapping_adj_id',
    mark: 'UPDATE kb_item_adjustments SET item_adj_is_serialized = 1 WHERE item_adj_id = ?',
  },
};

/** Moves the item's serial with exactly this number, or begins it. Answers its id. */
function moveSerial(db: DataSource, itemId: number, serial: string, change: number): number {
  const found = db.get<{ id: number }>(
    `UPDATE kb_serial_details SET serial_current_quantity = ifnull(serial_current_quantity, 0) + ?
     WHERE serial_id = (SELECT min(serial_id) FROM kb_serial_details WHERE serial_item_id = ? AND serial_number = ?)
     RETURNING serial_id AS id`,
    change,
    itemId,
    serial,
  );
  if (found) return found.id;
  const row = { serial_item_id: itemId, serial_number: serial, serial_current_quantity: change };
  return insertRow(db, 'kb_serial_details', row);
}

/** Records the serials on their owner and moves each by one. A repeated number counts once, as it does on removal. */
export function addSerials(
  db: DataSource,
  itemId: number,
  owner: SerialOwner,
  serials: readonly string[],
  direction: StockDirection,
): void {
  const numbers = cleanSerials(serials);
  if (numbers.length === 0) return;
  const { column, mark } = owners[owner.kind];
  for (const serial of numbers) {
    const serialId = moveSerial(db, itemId, serial, signedQuantity(direction, 1));
    insertRow(db, 'kb_serial_mapping', { serial_mapping_serial_id: serialId, [column]: owner.id });
  }
  db.run(mark, owner.id);
}

/** Takes the serials off their owner. The direction is the one that undoes what the owner did. */
export function removeSerials(db: DataSource, owner: SerialOwner, direction: StockDirection): void {
  const { column } = owners[owner.kind];
  if (direction !== null) {
    db.run(
      `UPDATE kb_serial_details SET serial_current_quantity = ifnull(serial_current_quantity, 0) + ?
       WHERE serial_id IN (SELECT serial_mapping_serial_id FROM kb_serial_mapping WHERE ${column} = ?)`,
      signedQuantity(direction, 1),
      owner.id,
    );
  }
  db.run(`DELETE FROM kb_serial_mapping WHERE ${column} = ?`, owner.id);
}
