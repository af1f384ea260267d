/*
 * Books a stock adjustment for medicine or phones, or deletes an earlier one, and keeps the
 * shopkeeper's record in step. A new count goes through noteCounted, whose quantity is above 0 for
 * goods found and below 0 for goods lost. The program is asked first; batches and phones in the
 * record change afterwards.
 */
import { shiftDay } from '@shared/format/days';
import { deleteStockEntry } from './adjustments';
import { move, newNumber, someOf, undoMove } from './phones';
import type { Shop } from './shop';
import { type Counted, countedOf, trackedGoods } from './tracked-goods';
import { randomDay } from './txns';

/** What is lost, spoilt or found when the shelves are counted, by batch and by serial number. */

async function noteCounted(
  shop: Shop,
  itemId: number,
  quantity: number,
  what: Pick<Counted, 'batch' | 'serials'>,
): Promise<Counted> {
  // Added stock without a price makes stockValueOn answer undefined as soon as it counts a piece
  // of it.
  const [day, price] = [randomDay(shop), shop.random.oneIn(3) ? null : shop.random.amount(90)];
  const { batch, serials } = what;
  await shop.send('STOCK_ADJUSTMENT_SAVE', {
    itemId,
    type: quantity > 0 ? 'ADD' : 'REDUCE',
    qty: Math.abs(quantity),
    atPrice: price,
    date: day,
    batches: batch && [{ ...batch, quantity: Math.abs(quantity) }],
    serials,
  });
  // The id is read back from the item's transactions, where the newest adjustment must have the
  // highest one. Rows of other kinds count as 0.
  const adjId = Math.max(...(await shop.send('GET_ITEM_TRANSACTIONS', itemId)).map((row) => row.adjId ?? 0));
  const entry = { adjId, itemId, day, quantity, price, isTracked: true, ...what };
  shop.books.stockEntries.push(entry);
  return entry;
}

export async function countMedicine(shop: Shop): Promise<void> {
  const { random, today } = shop;
  const { medicineId, batches } = await trackedGoods(shop);
  // Deleting an entry that added pieces takes them out again, so the batch must still hold them:
  // one of 4 is passed over when 3 are left.
  const stored = random.oneIn(3)
    ? random.pick(countedOf(shop, medicineId).filter(({ batch, quantity }) => batch!.quantity >= quantity))
    : undefined;
  if (stored) {
    await deleteStockEntry(shop, stored);
    // The sign does the undoing: a batch of 5 with a loss of -2 goes back to 7.
    stored.batch!.quantity -= stored.quantity;
    return;
  }
  // A batch that expires within the next six days counts as expired too, and is written off whole.
  const expired = batches.find(({ quantity, expiryDate }) => quantity > 0 && expiryDate < shiftDay(today, 7));
  const batch = expired ?? random.pick(batches);
  if (!batch) return;
  const quantity = expired ? -expired.quantity : 1 + random.below(5);
  await noteCounted(shop, medicineId, quantity, { batch });
  batch.quantity += quantity;
}

/** Phones know an adjustment by its id below 0, and a document by its own. */
export async function countPhones(shop: Shop): Promise<void> {
  const { random } = shop;
  const goods = await trackedGoods(shop);
  // An adjustment can be undone only while it is the last move of all its phones; number 12 stands
  // in their moves as -12.
  const isLast = ({ adjId, serials }: Counted) =>
    serials!.every((number) => goods.moves.get(number)?.at(-1) === -adjId);
  const stored = random.oneIn(3) ? random.pick(countedOf(shop, goods.phoneId).filter(isLast)) : undefined;
  if (stored) {
    await deleteStockEntry(shop, stored);
    undoMove(goods, stored.serials!, stored.quantity < 0);
    return;
  }
  const isFound = random.oneIn(2);
  const serials = isFound ? [newNumber(shop)] : someOf(shop, goods.phonesHere);
  if (serials.length === 0) return;
  const entry = await noteCounted(shop, goods.phoneId, isFound ? 1 : -serials.length, { serials });
  move(goods, -entry.adjId, serials, isFound);
}
