import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/**
 * A document keeps each price that it has taught beside the one that it found. So all that have taught one price form a
 * chain, in the order of their days, with the price in force at its end: one that is taken out leaves the others as if it
 * had never been there. A price that somebody has changed since stays.
 */

/** As stored: of an item with its tax type, of a party the rate alone. */
export type Price = readonly (number | null)[];

/**
 * By item. One with a party is that party's own price, and null stands where the document could have taught something. Of
 * goods that are missing nobody knows: an earlier program has written it, or sales were not to change their price.
 */
type Lessons = Record<number, { partyId?: number; found: Price; taught: Price } | null>;

export interface PricedDocument {
  txnId: number;
  txnType: number;
  date: string;
  partyId: number | null;
  taxInclusive: number;
  /** What its lines say of each item. */
  said: Record<number, { prices: string; taxId: number | null }>;
  lessons: Lessons;
}

export function readPricedDocument(db: DataSource, txnId: number): PricedDocument {
  const { lessons, ...header } = db.get<Omit<PricedDocument, 'lessons' | 'said'> & { lessons: string | null }>(
    `SELECT txn_id AS txnId, txn_type AS txnType, txn_date AS date, txn_name_id AS partyId,
       txn_tax_inclusive AS taxInclusive, txn_taught_prices AS lessons FROM kb_transactions WHERE txn_id = ?`,
    txnId,
  )!;
  const lines = db.values<[itemId: number, prices: string, taxId: number | null]>(
    `SELECT item_id, json_group_array(json_array(priceperunit, lineitem_tax_id)), max(lineitem_tax_id) FROM kb_lineitems
     WHERE lineitem_txn_id = ? GROUP BY item_id`,
    txnId,
  );
  const place = [header.date, header.partyId, header.taxInclusive].join();
  return {
    ...header,
    said: Object.fromEntries(lines.map(([itemId, prices, taxId]) => [itemId, { prices: prices + place, taxId }])),
    lessons: JSON.parse(lessons ?? '{}'),
  };
}

export function writeLessons(db: DataSource, { txnId, lessons }: PricedDocument): void {
  updateRow(db, 'kb_transactions', { txn_taught_prices: JSON.stringify(lessons) }, { txn_id: txnId });
}

/** Where a document finds a price, and leaves its own. */
export interface Place {
  price: Price;
  put: (price: Price) => void;
  /** A later document has taught this price, too. */
  isPast?: true;
}

/** What the next document has found, or the price in force where none has followed. */
export function placeAfter(db: DataSource, document: PricedDocument, itemId: number, partyId?: number): Place {
  const { txnId, txnType, date } = document;
  const next = db.get<{ txnId: number }>(
    `SELECT txn_id AS txnId FROM kb_transactions
     WHERE txn_type = @txnType AND (txn_date, txn_id) > (@date, @txnId) AND txn_id <> @txnId
       AND txn_taught_prices ->> @lesson IS NOT NULL AND txn_taught_prices ->> (@lesson || '.partyId') IS @partyId
     ORDER BY txn_date, txn_id LIMIT 1`,
    { txnId, txnType, date, lesson: `$."${itemId}"`, partyId: partyId ?? null },
  );
  if (!next) return partyId ? partyRate(db, txnType, itemId, partyId) : itemPrice(db, txnType, itemId);
  const later = readPricedDocument(db, next.txnId);
  const lesson = later.lessons[itemId]!;
  const put = (found: Price) => {
    lesson.found = found;
    writeLessons(db, later);
  };
  return { price: lesson.found, put, isPast: true };
}

export function itemPrice(db: DataSource, txnType: number, itemId: number): Place {
  const [price, taxType] =
    txnType === Type.TXN_TYPE_SALE
      ? (['item_sale_unit_price', 'item_tax_type'] as const)
      : (['item_purchase_unit_price', 'item_tax_type_purchase'] as const);
  return {
    price: db.values<(number | null)[]>(`SELECT ${price}, ${taxType} FROM kb_items WHERE item_id = ?`, itemId)[0]!,
    put: ([amount, type]) => updateRow(db, 'kb_items', { [price]: amount!, [taxType]: type! }, { item_id: itemId }),
  };
}

const PARTY_RATE = 'FROM kb_party_item_rate WHERE party_item_rate_item_id = ? AND party_item_rate_party_id = ?';

function partyRate(db: DataSource, txnType: number, itemId: number, partyId: number): Place {
  const column = txnType === Type.TXN_TYPE_SALE ? 'party_item_rate_sale_price' : 'party_item_rate_purchase_price';
  const pair = { party_item_rate_item_id: itemId, party_item_rate_party_id: partyId };
  const [stored] = db.values<number[]>(`SELECT ${column} ${PARTY_RATE}`, itemId, partyId);
  return {
    price: stored ?? [0],
    put([rate]) {
      if (!updateRow(db, 'kb_party_item_rate', { [column]: rate! }, pair))
        insertRow(db, 'kb_party_item_rate', { ...pair, [column]: rate! });
      if (!rate)
        db.run(
          `DELETE ${PARTY_RATE} AND party_item_rate_sale_price + party_item_rate_purchase_price = 0`,
          itemId,
          partyId,
        );
    },
  };
}
