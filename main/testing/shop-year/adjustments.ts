/*
 * Enters random cash, bank and stock adjustments, changes them and takes them out again, twice
 * over: first through send, then in the shop's books. A save sometimes overwrites a stored entry
 * and otherwise adds one, and the id it ends up with is kept, since later updates and deletes need
 * it. The books are touched only after send has answered, so a call that throws leaves them as
 * they were.
 */
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { CASH, type MoneyEntry, type StockEntry } from './books';
import { fieldOf, type Shop } from './shop';
import { randomDay } from './txns';

/** What is entered by hand on cash, banks and stock. */

/** Puts an entry in the place of the stored one, or at the end. */
export function note<Entry>(entries: Entry[], entry: Entry, stored?: Entry): void {
  // The stored entry is found by identity, so it must be the very object from this list, not a
  // copy.
  entries[stored ? entries.indexOf(stored) : entries.length] = entry;
}

const isCashEntry = ({ type }: MoneyEntry): boolean =>
  type === Type.TXN_TYPE_CASH_ADJ_ADD || type === Type.TXN_TYPE_CASH_ADJ_REDUCE;

/**
 * With no entries to pick from, pick gives undefined, so the caller makes a new one.
 */
const sometimesStored = <Entry>({ random }: Shop, entries: Entry[]): Entry | undefined =>
  random.oneIn(4) ? random.pick(entries) : undefined;

export async function saveCashEntry(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  const stored = sometimesStored(shop, books.moneyEntries.filter(isCashEntry));
  const type = random.pick([Type.TXN_TYPE_CASH_ADJ_ADD, Type.TXN_TYPE_CASH_ADJ_REDUCE]);
  const [day, amount] = [randomDay(shop), random.amount(3000)];
  if (stored)
    await send('CASH_ADJUSTMENT_UPDATE', { adjId: stored.id!, adjType: type, adjAmount: amount, adjDate: day });
  // A stored entry keeps its id, and then nothing is sent here.
  const id = stored?.id ?? fieldOf(await send('CASH_ADJUSTMENT_SAVE', { type, amount, date: day }), 'id');
  // An update may turn an addition into a reduction, so the side is worked out anew and the old
  // one is not carried over.
  const way = type === Type.TXN_TYPE_CASH_ADJ_ADD ? { to: CASH } : { from: CASH };
  note(books.moneyEntries, { id, type, day, amount, ...way }, stored);
}

export async function saveBankEntry(shop: Shop): Promise<void> {
  const { send, random, books, bankIds } = shop;
  const bankId = random.pick(bankIds);
  // The first bank that is not the chosen one: of 7, 8 and 9, bank 8 gets 7 and bank 7 gets 8. It
  // takes at least two banks.
  const toBankId = bankIds.find((other) => other !== bankId)!;
  const way = random.pick([
    { type: Type.TXN_TYPE_BANK_ADJ_ADD, from: CASH, to: bankId },
    { type: Type.TXN_TYPE_BANK_ADJ_REDUCE, from: bankId, to: CASH },
    { type: Type.TXN_TYPE_BANK_ADJ_ADD_WITHOUT_CASH, to: bankId },
    { type: Type.TXN_TYPE_BANK_ADJ_REDUCE_WITHOUT_CASH, from: bankId },
    { type: Type.TXN_TYPE_BANK_TO_BANK, from: bankId, to: toBankId },
  ]);
  const { type } = way;
  // Only entries of the type just drawn, so unlike a cash entry, a bank entry never changes its
  // type.
  const stored = sometimesStored(
    shop,
    books.moneyEntries.filter((entry) => entry.type === type),
  );
  const movement = { amount: random.amount(3000), date: randomDay(shop) };
  const saved = stored
    ? await send('BANK_ADJUSTMENT_UPDATE', { ...movement, id: stored.id!, type, bankId, toBankId })
    : type === Type.TXN_TYPE_BANK_TO_BANK
      ? await send('BANK_TRANSFER_CREATE', { ...movement, fromBankId: bankId, toBankId })
      : await send('BANK_ADJUSTMENT_SAVE', { ...movement, type, bankId });
  // The id is read from the answer after an update too.
  note(books.moneyEntries, { ...way, id: fieldOf(saved, 'id'), day: movement.date, amount: movement.amount }, stored);
}

export async function deleteMoneyEntry(
  { send, random, books }: Shop,
  entry: MoneyEntry = random.pick(books.moneyEntries),
): Promise<void> {
  // A bank's opening balance has no id and stays.
  if (!entry.id) return;
  await send(isCashEntry(entry) ? 'CASH_ADJUSTMENT_DELETE' : 'BANK_ADJUSTMENT_DELETE', entry.id);
  books.moneyEntries = books.moneyEntries.filter((other) => other !== entry);
}

export async function saveStockEntry(shop: Shop): Promise<void> {
  const { send, random, books } = shop;
  // Opening stock has no adjId to update by.
  const stored = sometimesStored(
    shop,
    books.stockEntries.filter(({ adjId, isTracked }) => adjId && !isTracked),
  );
  // An update stays with its item.
  const itemId = stored?.itemId ?? random.pick(shop.productIds);
  const adjustment = {
    itemId,
    type: random.pick(['ADD', 'REDUCE'] as const),
    qty: random.amount(20),
    atPrice: random.oneIn(3) ? null : random.amount(200),
    date: randomDay(shop),
  };
  if (stored) await send('STOCK_ADJUSTMENT_UPDATE', { ...adjustment, adjId: stored.adjId! });
  else await send('STOCK_ADJUSTMENT_SAVE', adjustment);
  // The id of a new adjustment is taken as the highest among the item's transactions, so the save
  // must be done before. Rows without one count as 0.
  const adjId =
    stored?.adjId ?? Math.max(...(await send('GET_ITEM_TRANSACTIONS', itemId)).map((row) => row.adjId ?? 0));
  // The books keep the direction in the sign: REDUCE with 3.5 becomes -3.5.
  const quantity = adjustment.type === 'ADD' ? adjustment.qty : -adjustment.qty;
  note(books.stockEntries, { adjId, itemId, day: adjustment.date, quantity, price: adjustment.atPrice }, stored);
}

export async function deleteStockEntry(
  { send, random, books }: Shop,
  entry: StockEntry = random.pick(books.stockEntries.filter(({ isTracked }) => !isTracked)),
): Promise<void> {
  // Opening stock can be picked as well, and is left alone.
  if (!entry.adjId) return;
  await send('STOCK_ADJUSTMENT_DELETE', entry.adjId);
  books.stockEntries = books.stockEntries.filter((other) => other !== entry);
}
