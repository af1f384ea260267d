/*
 * Keeps, for each shop, the shopkeeper's own record of one item tracked by serial number and one
 * tracked by batch, and saves the documents that move them. The record is made on first use, and
 * later calls get the same object, so a change by one step is seen by the next. Saving a document
 * notes it in the books but leaves phones and batches to the caller. At the end the program's
 * figures can be set beside the record.
 */
import { IstType } from '@shared/items/tracking';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { CASH, type Line, type StockEntry, type Txn } from './books';
import type { Shop } from './shop';
import { noteTxn, randomDay } from './txns';

/** Goods of which the shopkeeper knows each piece, or each batch. All of them are paid in cash. */
export interface TrackedGoods {
  phoneId: number;
  /** The numbers of the phones that lie in the shop. */
  phonesHere: Set<string>;
  /** Sold before their bill was entered; they may be back in the shop. */
  unbilled: Set<string>;
  /** The documents that moved each phone, the last one at the end. */
  moves: Map<string, number[]>;
  medicineId: number;
  batches: Batch[];
}

export interface Batch {
  batchNumber: string;
  /**
   * Compared as text with other days, so it has to be written year first.
   */
  expiryDate: string;
  /** What is in it. */
  quantity: number;
}

/**
 * The batch is the record's own object and not a copy, so its quantity is the present one, not
 * that of the day of the document.
 */
export type TrackedLine = Line & { serials?: string[]; batch?: Batch };
export interface TrackedTxn extends Txn {
  lines: TrackedLine[];
  partyId: number;
  returnOf?: number;
}

/**
 * Keyed by the shop object itself: a copy of a shop would start a record of its own and add the
 * items again.
 */
const opened = new WeakMap<Shop, TrackedGoods>();

export async function trackedGoods(shop: Shop): Promise<TrackedGoods> {
  const known = opened.get(shop);
  if (known) return known;
  await shop.send(
    'SETTINGS_SAVE',
    [
      Queries.SETTING_ENABLE_ITEM_BATCH_NUMBER,
      Queries.SETTING_ENABLE_ITEM_EXPIRY_DATE,
      Queries.SETTING_ITEM_SERIAL_TRACKING_ENABLED,
    ].map((key) => ({ key, value: '1' })),
  );
  // The id is looked up by name in the list, so no other item may have the same name.
  const addItem = async (itemName: string, itemIstType: number) => {
    await shop.send('ITEMS_SAVE', { itemName, itemIstType }, null, null, []);
    return (await shop.send('ITEMS_GET_LIST')).find((item) => item.itemName === itemName)!.id;
  };
  const goods = {
    phoneId: await addItem('Phone', IstType.SERIAL),
    phonesHere: new Set<string>(),
    unbilled: new Set<string>(),
    moves: new Map<string, number[]>(),
    medicineId: await addItem('Medicine', IstType.BATCH),
    batches: [],
  };
  opened.set(shop, goods);
  return goods;
}

const NO_FOOTER = {
  discountPercent: 0,
  discount: 0,
  tax: 0,
  charges: [0, 0, 0] as [number, number, number],
  roundOff: 0,
};

/**
 * Without tax, discount or free pieces the total is plain: 3 pieces at 8 make 24.
 */
export const trackedLine = (
  itemId: number,
  quantity: number,
  rate: number,
  tracking: Pick<TrackedLine, 'serials' | 'batch'>,
): TrackedLine => ({
  itemId,
  quantity,
  rate,
  ...tracking,
  freeQuantity: 0,
  discountPercent: 0,
  discountAmount: 0,
  taxId: null,
  taxAmount: 0,
  itcApplicable: 0,
  total: quantity * rate,
});

/**
 * Its keys are also the only types that saveTracked accepts.
 */
const SAVES = {
  [Type.TXN_TYPE_SALE]: 'SALE_SAVE',
  [Type.TXN_TYPE_PURCHASE]: 'PURCHASE_SAVE',
  [Type.TXN_TYPE_SALE_RETURN]: 'SALE_RETURN_SAVE',
  [Type.TXN_TYPE_PURCHASE_RETURN]: 'PURCHASE_RETURN_SAVE',
} as const;

/** A new document, a stored one with other lines, or the return of a stored one. */
export async function saveTracked(
  shop: Shop,
  type: keyof typeof SAVES,
  lines: TrackedLine[],
  { stored, returned }: { stored?: TrackedTxn; returned?: TrackedTxn } = {},
): Promise<TrackedTxn> {
  const total = shop.round(lines.reduce((sum, line) => sum + line.total, 0));
  // A corrected document keeps its party and firm, and a return takes those of its invoice. Only a
  // document that has neither gets a random party, in firm 1.
  const { partyId, firmId } = stored ?? returned ?? { partyId: shop.random.pick(shop.partyIds), firmId: 1 };
  // Only a corrected document keeps its day; a return gets one of its own.
  const day = stored?.day ?? randomDay(shop);
  // The request carries a batch's number and expiry date in place of the object, while serials go
  // along as they are. Without a stored document the id is undefined.
  const { txnId } = await shop.send(SAVES[type], {
    txnId: stored?.txnId,
    txnType: type,
    nameId: partyId,
    date: day,
    firmId,
    cashAmount: total,
    balanceAmount: 0,
    discountAmount: 0,
    taxAmount: 0,
    lineItems: lines.map(({ batch, ...line }) => ({
      ...line,
      batchNumber: batch?.batchNumber,
      expiryDate: batch?.expiryDate,
    })),
    returnOfTxnId: returned?.txnId,
  });
  const txn = { txnId, type, day, firmId, partyId, total, paid: total, accountId: CASH, lines, footer: NO_FOOTER };
  // The books keep the lines with their batch objects, so that a later step can find the batch to
  // change. The mark isTracked keeps pickTxn away from these documents.
  return noteTxn(shop, { ...txn, isTracked: true, returnOf: returned?.txnId }) as TrackedTxn;
}

/** A stored document of this type with goods of this kind. */
export const pickTracked = (
  { random, books }: Shop,
  type: number,
  itemId: number,
  fits: (txn: TrackedTxn) => boolean,
): TrackedTxn | undefined =>
  random.pick(
    (books.txns as TrackedTxn[]).filter(
      (txn) => txn.isTracked && txn.type === type && txn.lines[0]!.itemId === itemId && fits(txn),
    ),
  );

/** What was added or taken away when the shelves were counted. */
export interface Counted extends StockEntry {
  /**
   * Required here, while opening stock in the same list may have none.
   */
  adjId: number;
  batch?: Batch;
  serials?: string[];
}

export const countedOf = ({ books }: Shop, itemId: number): Counted[] =>
  (books.stockEntries as Counted[]).filter((entry) => entry.isTracked && entry.itemId === itemId);

/** What lies in the shop, by the program and by the shopkeeper's eyes. */
export async function trackedStock(shop: Shop) {
  const { phoneId, phonesHere, unbilled, medicineId, batches } = await trackedGoods(shop);
  const serials = await shop.send('SERIAL_NUMBERS_GET_BY_ITEM', phoneId);
  const rows = await shop.send('ITEM_TRACKING_BATCHES_GET', {
    itemId: medicineId,
    txnType: Type.TXN_TYPE_PURCHASE,
  });
  const items = await shop.send('ITEMS_GET_LIST');
  const pieces = (itemId: number) => items.find(({ id }) => id === itemId)!.qty;
  // An emptied batch stays in the record with 0 pieces, so those are left out on both sides. A
  // quantity below 0 would still show.
  const held = (list: readonly { batchNumber: string; expiryDate: string | null; quantity: number }[]) =>
    list
      .filter(({ quantity }) => quantity !== 0)
      .map(({ batchNumber, expiryDate, quantity }) => `${batchNumber} ${expiryDate}: ${quantity}`)
      .sort();
  // A phone sold before its bill counts as -1 piece: with 5 phones here and 1 such sale the stock
  // is 4. Once it is back, 6 are here and the stock is 5.
  return {
    shown: {
      phones: serials
        .filter((one) => one.serialCurrentQuantity > 0)
        .map((one) => one.serialNumber)
        .sort(),
      medicine: held(rows.map((row) => ({ ...row, quantity: row.currentQuantity }))),
      pieces: [pieces(phoneId), pieces(medicineId)],
    },
    there: {
      phones: [...phonesHere].sort(),
      medicine: held(batches),
      pieces: [phonesHere.size - unbilled.size, batches.reduce((sum, { quantity }) => sum + quantity, 0)],
    },
  };
}
