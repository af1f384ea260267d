/*
 * Sends part of a batch, or one phone, back as a purchase return that names no bill, after
 * checking that the program offers for return just what the shopkeeper's record says is there.
 * Both steps ask for the offer first and change the record only after the save has succeeded, so a
 * refused save leaves it as it was.
 */
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { Shop } from './shop';
import { saveTracked, type TrackedLine, trackedGoods, trackedLine } from './tracked-goods';

/** What lies in the shop goes back to any supplier without its bill, which a closed book may have taken away. */

const COST = 8;

const sendBack = (shop: Shop, line: TrackedLine) => saveTracked(shop, Type.TXN_TYPE_PURCHASE_RETURN, [line]);

function expectOffered(offered: string[], there: string[]): void {
  // Sorted, so that only the contents count and not their order. The sort changes the arrays it is
  // given, which is why callers hand over fresh ones.
  const [shown, known] = [offered, there].map((list) => list.sort().join(', '));
  if (shown !== known) throw new Error(`Offered to go back: ${shown}; but in the shop are ${known}`);
}

const pickFor = ({ random, partyIds }: Shop, itemId: number) => ({
  itemId,
  txnType: Type.TXN_TYPE_PURCHASE_RETURN,
  nameId: random.pick(partyIds),
});

export async function sendAnyMedicineBack(shop: Shop): Promise<void> {
  const { medicineId, batches } = await trackedGoods(shop);
  const here = batches.filter(({ quantity }) => quantity > 0);
  const offered = await shop.send('ITEM_TRACKING_BATCHES_GET', pickFor(shop, medicineId));
  expectOffered(
    offered.map(({ batchNumber, currentQuantity }) => `${batchNumber} ${currentQuantity}`),
    here.map(({ batchNumber, quantity }) => `${batchNumber} ${quantity}`),
  );
  // Comes after the check, so that an empty shop must be offered nothing.
  if (here.length === 0) return;
  const batch = shop.random.pick(here);
  const quantity = 1 + shop.random.below(batch.quantity);
  await sendBack(shop, trackedLine(medicineId, quantity, COST, { batch }));
  // The filter keeps the record's own objects, so later steps see this batch shrink.
  batch.quantity -= quantity;
}

export async function sendAnyPhoneBack(shop: Shop): Promise<void> {
  const { phoneId, phonesHere, moves } = await trackedGoods(shop);
  const offered = await shop.send('ITEM_TRACKING_SERIALS_GET', pickFor(shop, phoneId));
  expectOffered(
    offered.map(({ serialNumber }) => serialNumber),
    [...phonesHere],
  );
  if (phonesHere.size === 0) return;
  const number = shop.random.pick([...phonesHere]);
  const { txnId } = await sendBack(shop, trackedLine(phoneId, 1, COST, { serials: [number] }));
  phonesHere.delete(number);
  moves.set(number, [...(moves.get(number) ?? []), txnId]);
}
