import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { sumOf } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { LeftToReturn } from '@shared/ipc/operations/documents';
import { ItemType } from '@shared/items/item-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { isAtSamePrice, isOnSameTerms, matchReturned, type Terms } from '../../items/stock/match-returned';

/** What each kind of return can be made against. */
export const SOURCE_TYPE = {
  [Type.TXN_TYPE_SALE_RETURN]: Type.TXN_TYPE_SALE,
  [Type.TXN_TYPE_PURCHASE_RETURN]: Type.TXN_TYPE_PURCHASE,
};
export type ReturnTxnType = keyof typeof SOURCE_TYPE;
export const RETURNABLE_TYPES: readonly number[] = Object.values(SOURCE_TYPE);

/** A quantity that was entered in a smaller unit is stored as a fraction of the larger one. */
export const QUANTITY_TOLERANCE = 1e-6;

/** The paid goods of a line, or its free ones. */
interface Pile extends Terms {
  txnId: number;
  lineId: number;
  itemId: number;
  itemName: string;
  isService: number;
  /** What quantities are stored in, such as "Kg". */
  unit: string;
  isFree: number;
  batchId: number | null;
  quantity: number;
}

export interface Bill {
  txnId: number;
  txnType: number;
  paid: number;
  total: number;
  roundOff: number;
  charge1: number;
  charge2: number;
  charge3: number;
}

/** What an invoice and its returns hold of an item. */
interface ReturnedItem extends Pick<Pile, 'itemId' | 'itemName' | 'isService' | 'unit'> {
  sold: Pile[];
  back: Pile[];
}

/** How a return that was not made from its invoice tells which one it was. */
export interface NamedInvoice {
  partyId: number | null;
  /** With its prefix or without. */
  number: string | null;
  /** Of the invoice, if that was noted. */
  day: string | null;
  /** Of the return. */
  date: string;
  firmId: number | null;
  /** What comes back, as a JSON list. */
  itemIds: string;
}

/**
 * Each firm has numbers of its own, and shops begin them anew. So an invoice of the return's own firm is meant before
 * any other, and without its day the last one before the return that the goods stand on. The prefix may be left out, since
 * an invoice shows it in a field of its own.
 */
export function namedInvoice(
  db: DataSource,
  returnType: ReturnTxnType,
  name: NamedInvoice,
): { id: number; firmId: number | null } | undefined {
  if (!name.number) return undefined;
  return db.get(
    `SELECT txn_id AS id, txn_firm_id AS firmId FROM kb_transactions LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
     WHERE txn_name_id = @partyId AND txn_type = @invoiceType AND txn_ref_number_char <> ''
       AND @number COLLATE NOCASE IN (txn_ref_number_char, ifnull(prefix_value, '') || txn_ref_number_char)
       AND iif(@day IS NULL, txn_date <= @date, txn_date = @day)
     ORDER BY txn_firm_id IS @firmId DESC, ifnull(prefix_value, '') || txn_ref_number_char = @number COLLATE NOCASE DESC,
       (SELECT count(DISTINCT item_id) FROM kb_lineitems
        WHERE lineitem_txn_id = txn_id AND item_id IN (SELECT value FROM json_each(@itemIds))) DESC,
       txn_date DESC, txn_id DESC LIMIT 1`,
    { ...name, invoiceType: SOURCE_TYPE[returnType] },
  );
}

/** The returns of an invoice: those that were made from it, and those that only name it. */
export function returnIds(db: DataSource, invoiceId: number): number[] {
  const made = db.values<[number]>(
    `SELECT txn_destination_id FROM kb_linked_transactions JOIN kb_transactions ON txn_id = txn_source_id
     WHERE txn_source_id = ? AND txn_type IN (${Object.values(SOURCE_TYPE)})`,
    invoiceId,
  );
  const typed = db.all<NamedInvoice & { id: number; type: ReturnTxnType }>(
    `SELECT note.txn_id AS id, note.txn_type AS type, note.txn_name_id AS partyId, note.txn_return_ref_number AS number,
       note.txn_return_date AS day, note.txn_date AS date, note.txn_firm_id AS firmId,
       (SELECT json_group_array(item_id) FROM kb_lineitems WHERE lineitem_txn_id = note.txn_id) AS itemIds
     FROM kb_transactions AS invoice JOIN kb_transactions AS note ON note.txn_name_id = invoice.txn_name_id
       LEFT JOIN kb_prefix ON prefix_id = invoice.txn_prefix_id
     WHERE invoice.txn_id = ? AND note.txn_type IN (${Object.keys(SOURCE_TYPE)}) AND note.txn_return_ref_number <> ''
       AND note.txn_return_ref_number COLLATE NOCASE
         IN (invoice.txn_ref_number_char, ifnull(prefix_value, '') || invoice.txn_ref_number_char)
       AND NOT EXISTS (SELECT 1 FROM kb_linked_transactions WHERE txn_destination_id = note.txn_id)`,
    invoiceId,
  );
  const naming = typed.filter(({ id: _id, type, ...name }) => namedInvoice(db, type, name)?.id === invoiceId);
  return [...made.map(([id]) => id), ...naming.map(({ id }) => id)];
}

const numbersOf = (db: DataSource, txnId: number) =>
  db.get<{ number: string; withPrefix: string }>(
    `SELECT ifnull(txn_ref_number_char, '') AS number, ifnull(prefix_value, '') || ifnull(txn_ref_number_char, '') AS withPrefix
     FROM kb_transactions LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id WHERE txn_id = ?`,
    txnId,
  )!;

/** Lets the returns of an invoice name it by the number that a write gives it: its own may be taken in another firm. */
export function keepReturnsNaming<Result>(db: DataSource, invoiceId: number, write: () => Result): Result {
  const [returns, former] = [returnIds(db, invoiceId), numbersOf(db, invoiceId)];
  const result = write();
  const { number, withPrefix } = numbersOf(db, invoiceId);
  if (returns.length > 0 && withPrefix !== former.withPrefix)
    db.run(
      `UPDATE kb_transactions SET txn_return_ref_number = iif(txn_return_ref_number = @number COLLATE NOCASE, @newNumber, @newName)
       WHERE txn_id IN (SELECT value FROM json_each(@returns))
         AND txn_return_ref_number COLLATE NOCASE IN (@number, @withPrefix)`,
      { ...former, newNumber: number, newName: withPrefix, returns: JSON.stringify(returns) },
    );
  return result;
}

export function readReturned(db: DataSource, invoiceId: number) {
  const ids = returnIds(db, invoiceId);
  if (ids.length === 0) return undefined;
  const all = JSON.stringify([invoiceId, ...ids]);
  const bills = db.all<Bill>(
    `SELECT txn_id AS txnId, txn_type AS txnType, ${orZero('txn_cash_amount')} AS paid,
       ${orZero('txn_cash_amount')} + ${orZero('txn_balance_amount')} AS total, ${orZero('txn_round_off_amount')} AS roundOff,
       ${orZero('txn_ac1_amount')} AS charge1, ${orZero('txn_ac2_amount')} AS charge2, ${orZero('txn_ac3_amount')} AS charge3
     FROM kb_transactions WHERE txn_id IN (SELECT value FROM json_each(?))`,
    all,
  );
  const piles = db.all<Pile>(
    `SELECT lineitem_txn_id AS txnId, lineitem_id AS lineId, item_id AS itemId, ifnull(item_name, '') AS itemName,
       item_type IS ${ItemType.ITEM_TYPE_SERVICE} AS isService,
       ifnull(unit_short_name, '') AS unit, isFree, lineitem_ist_id AS batchId,
       iif(isFree, 0, ${orZero('priceperunit')}) AS price,
       iif(isFree, 0, ${orZero('lineitem_discount_percent')}) AS discountPercent,
       iif(isFree, 0, ${orZero('lineitem_tax_id')}) AS taxId,
       iif(isFree, ${orZero('lineitem_free_quantity')}, ${orZero('quantity')}) AS quantity
     FROM kb_lineitems JOIN (SELECT 0 AS isFree UNION ALL SELECT 1) LEFT JOIN kb_items USING (item_id)
       LEFT JOIN kb_item_units ON unit_id = base_unit_id
     WHERE lineitem_txn_id IN (SELECT value FROM json_each(?)) ORDER BY lineitem_id, isFree`,
    all,
  );
  const items = new Map<number, ReturnedItem>();
  for (const pile of piles) {
    const { itemId, itemName, isService, unit } = pile;
    const item = items.get(itemId) ?? { itemId, itemName, isService, unit, sold: [], back: [] };
    items.set(itemId, item);
    item[pile.txnId === invoiceId ? 'sold' : 'back'].push(pile);
  }
  return {
    invoice: bills.find(({ txnId }) => txnId === invoiceId)!,
    returns: bills.filter(({ txnId }) => txnId !== invoiceId),
    items: [...items.values()],
  };
}

const isSameBatch = (sold: Pile, back: Pile) => sold.batchId === back.batchId;
const CLOSENESS = [
  (sold: Pile, back: Pile) => isOnSameTerms(sold, back) && isSameBatch(sold, back),
  isOnSameTerms,
  (sold: Pile, back: Pile) => isAtSamePrice(sold, back) && isSameBatch(sold, back),
  isAtSamePrice,
  isSameBatch,
  () => true,
];

/** What can still come back of an invoice or bill. Absent while nothing has. */
export function leftToReturn(db: DataSource, invoiceId: number): LeftToReturn | undefined {
  const returned = readReturned(db, invoiceId);
  if (!returned) return undefined;
  const { invoice, returns, items } = returned;
  const lines: LeftToReturn['lines'] = {};
  for (const { sold, back } of items) {
    const returnedPiles = matchReturned(sold, back, CLOSENESS);
    for (const pile of sold) {
      const left = pile.quantity - (returnedPiles.get(pile) ?? 0);
      lines[pile.lineId] = {
        ...lines[pile.lineId]!,
        [pile.isFree ? 'freeQuantity' : 'quantity']: left < QUANTITY_TOLERANCE ? 0 : left,
      };
    }
  }
  const rest = (figureOf: (bill: Bill) => number) => withoutDust(figureOf(invoice) - sumOf(returns, figureOf));
  return {
    lines,
    total: rest(({ total }) => total),
    roundOff: rest(({ roundOff }) => roundOff),
    paid: rest(({ paid }) => paid),
    charges: [rest(({ charge1 }) => charge1), rest(({ charge2 }) => charge2), rest(({ charge3 }) => charge3)],
  };
}
