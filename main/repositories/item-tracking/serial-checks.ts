import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { GOODS_TYPES, QUANTITY_DUST, STOCK_IN_TYPES, STOCK_OUT_TYPES } from '@shared/items/stock-directions';
import { cleanSerials } from '@shared/items/tracking';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { Refusal } from '../refusal';

/** Quantities are in the base unit. */
type NumberedLine = Pick<TxnLinePayload, 'itemId' | 'quantity' | 'freeQuantity' | 'serials'>;

const lineKey = ({ itemId, quantity, freeQuantity, serials }: NumberedLine): string =>
  JSON.stringify([itemId, quantity + (freeQuantity ?? 0), cleanSerials(serials).sort()]);

function storedLineKeys(db: DataSource, txnId: number): Set<string> {
  const lines = db.all<{ itemId: number; quantity: number; serials: string }>(
    `SELECT item_id AS itemId, ifnull(quantity, 0) + ifnull(lineitem_free_quantity, 0) AS quantity,
       json_group_array(serial_number) AS serials
     FROM kb_lineitems JOIN kb_serial_mapping ON serial_mapping_lineitem_id = lineitem_id
       JOIN kb_serial_details ON serial_id = serial_mapping_serial_id
     WHERE lineitem_txn_id = ? GROUP BY lineitem_id`,
    txnId,
  );
  return new Set(lines.map((line) => lineKey({ ...line, serials: JSON.parse(line.serials) })));
}

/**
 * Where goods come or go, a line that names serial numbers names one for each piece. What an older program has stored
 * otherwise may stay as it is.
 */
export function checkSerialCounts(
  db: DataSource,
  txnType: number,
  lines: readonly NumberedLine[],
  storedTxnId?: number,
): void {
  if (!GOODS_TYPES.includes(txnType)) return;
  let storedKeys: Set<string> | undefined;
  for (const line of lines) {
    const count = cleanSerials(line.serials).length;
    const pieces = line.quantity + (line.freeQuantity ?? 0);
    if (count === 0 || Math.abs(count - pieces) < QUANTITY_DUST) continue;
    if (storedTxnId) storedKeys ??= storedLineKeys(db, storedTxnId);
    if (!storedKeys?.has(lineKey(line)))
      throw new Refusal('VALIDATION', `Choose one serial number for each piece: ${count} chosen, ${pieces} needed.`);
  }
}

interface Place {
  serialId: number;
  serial: string;
  /** 1 while the piece is in stock. */
  quantity: number;
}

/** The numbers that the books know. An old file may have several records of one; a move finds the first. */
function placesOf(db: DataSource, moves: readonly Pick<NumberedLine, 'itemId' | 'serials'>[]): Place[] {
  const places = new Map<number, Place>();
  for (const { itemId, serials } of moves) {
    for (const serial of cleanSerials(serials)) {
      const place = db.get<Place>(
        `SELECT min(serial_id) AS serialId, serial_number AS serial, total(serial_current_quantity) AS quantity
         FROM kb_serial_details WHERE serial_item_id = ? AND serial_number = ? GROUP BY serial_number`,
        itemId,
        serial,
      );
      if (place) places.set(place.serialId, place);
    }
  }
  return [...places.values()];
}

/** A shop may sell a piece before it has entered the bill, or its number. */
const isFirstMove = (db: DataSource, serialId: number): boolean =>
  db.get<{ moves: number }>(
    `SELECT count(*) AS moves FROM kb_serial_mapping
       LEFT JOIN kb_lineitems ON lineitem_id = serial_mapping_lineitem_id
       LEFT JOIN kb_transactions ON txn_id = lineitem_txn_id
     WHERE serial_mapping_serial_id = ?
       AND (serial_mapping_adj_id IS NOT NULL OR txn_type IN (${STOCK_IN_TYPES}, ${STOCK_OUT_TYPES}))`,
    serialId,
  )!.moves === 1;

/** Whether the books know only of customers who had the piece. One that a second customer holds did come in once. */
const isBillAwaited = (db: DataSource, { serialId, quantity }: Place): boolean => {
  const { withCustomers } = db.get<{ withCustomers: number }>(
    `SELECT total(CASE txn_type WHEN ${Type.TXN_TYPE_SALE} THEN 1 WHEN ${Type.TXN_TYPE_SALE_RETURN} THEN -1 END)
       AS withCustomers
     FROM kb_serial_mapping JOIN kb_lineitems ON lineitem_id = serial_mapping_lineitem_id
       JOIN kb_transactions ON txn_id = lineitem_txn_id
     WHERE serial_mapping_serial_id = ?`,
    serialId,
  )!;
  return quantity + withCustomers < 1;
};

/**
 * A piece that a customer brings back before its bill is entered is here all the same. What notes that belongs to no
 * document, and goes when the bill comes: it brings nothing that was not counted then.
 */
const noteAwaitedBill = (db: DataSource, serialId: number): number =>
  insertRow(db, 'kb_serial_mapping', { serial_mapping_serial_id: serialId });

const takeAwaitedBill = (db: DataSource, serialId: number): boolean =>
  db.run(
    `DELETE FROM kb_serial_mapping
     WHERE serial_mapping_serial_id = ? AND serial_mapping_lineitem_id IS NULL AND serial_mapping_adj_id IS NULL`,
    serialId,
  ).changes > 0;

/**
 * Runs a write that moves these serial numbers. Each piece is there once: one that is in stock does not come in again,
 * and one that has left does not leave again. A number that stood elsewhere before may stay there, or come nearer.
 */
export function movingSerials<Result>(
  db: DataSource,
  moves: readonly Pick<NumberedLine, 'itemId' | 'serials'>[],
  write: () => Result,
  { fromCustomer = false, withBill = false } = {},
): Result {
  const before = new Map(placesOf(db, moves).map(({ serialId, quantity }) => [serialId, quantity]));
  const result = write();
  for (const place of placesOf(db, moves)) {
    const { serialId, serial, quantity } = place;
    const stood = before.get(serialId) ?? 0;
    const settle = (settled: number) =>
      updateRow(db, 'kb_serial_details', { serial_current_quantity: settled }, { serial_id: serialId });
    if (withBill && quantity > stood && takeAwaitedBill(db, serialId)) {
      settle(stood);
      continue;
    }
    if (quantity > Math.max(1, stood)) throw new Refusal('CONFLICT', `Serial number ${serial} is in stock already.`);
    if (quantity < Math.min(0, stood) && !(quantity === -1 && isFirstMove(db, serialId)))
      throw new Refusal('CONFLICT', `Serial number ${serial} is not in stock.`);
    if (fromCustomer && quantity > stood && quantity < 1 && isBillAwaited(db, place)) {
      settle(1);
      noteAwaitedBill(db, serialId);
    }
  }
  return result;
}
