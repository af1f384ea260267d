import { shiftDay } from '@shared/format/days';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { Shop } from './shop';
import {
  type Batch,
  countedOf,
  pickTracked,
  saveTracked,
  type TrackedLine,
  type TrackedTxn,
  trackedGoods,
  trackedLine,
} from './tracked-goods';
import { deleteTxn } from './txns';

const {
  TXN_TYPE_SALE: SALE,
  TXN_TYPE_PURCHASE: PURCHASE,
  TXN_TYPE_SALE_RETURN: SALE_RETURN,
  TXN_TYPE_PURCHASE_RETURN: PURCHASE_RETURN,
} = Type;
const [COST, PRICE] = [8, 10];

const returnsOf = ({ books }: Shop, { txnId }: TrackedTxn): TrackedTxn[] =>
  (books.txns as TrackedTxn[]).filter((txn) => txn.returnOf === txnId);

/** What of a line has not come back. */
const leftOf = (shop: Shop, sale: TrackedTxn, { batch, quantity }: TrackedLine): number =>
  returnsOf(shop, sale)
    .flatMap(({ lines }) => lines)
    .reduce((left, line) => (line.batch === batch ? left - line.quantity : left), quantity);

/** A batch that is good for some weeks or for years; now and then more of one that the shop has. */
export async function buyMedicine(shop: Shop): Promise<void> {
  const { random, today } = shop;
  const { medicineId, batches } = await trackedGoods(shop);
  const known = random.oneIn(4) ? random.pick(batches) : undefined;
  const expiryDate = shiftDay(today, random.pick([20, 60, 400]));
  const batch = known ?? { batchNumber: `B${batches.length + 1}`, expiryDate, quantity: 0 };
  const quantity = 1 + random.below(30);
  await saveTracked(shop, PURCHASE, [trackedLine(medicineId, quantity, COST, { batch })]);
  if (!known) batches.push(batch);
  batch.quantity += quantity;
}

/** What expires first goes first, until it has run out; what has expired stays where it is. */
export async function sellMedicine(shop: Shop): Promise<void> {
  const { random, today } = shop;
  const { medicineId, batches } = await trackedGoods(shop);
  let wanted = 1 + random.below(25);
  const good = batches.filter(({ quantity, expiryDate }) => quantity > 0 && expiryDate >= today);
  good.sort((one, other) => (one.expiryDate < other.expiryDate ? -1 : 1));
  const lines = good.flatMap((batch) => {
    const quantity = Math.min(wanted, batch.quantity);
    wanted -= quantity;
    return quantity > 0 ? trackedLine(medicineId, quantity, PRICE, { batch }) : [];
  });
  if (lines.length === 0) return;
  await saveTracked(shop, SALE, lines);
  for (const { batch, quantity } of lines) batch!.quantity -= quantity;
}

export async function takeMedicineBack(shop: Shop): Promise<void> {
  const { medicineId } = await trackedGoods(shop);
  const sale = pickTracked(shop, SALE, medicineId, (txn) => txn.lines.some((line) => leftOf(shop, txn, line) > 0));
  if (!sale) return;
  const { batch, ...line } = sale.lines.find((line) => leftOf(shop, sale, line) > 0)!;
  const quantity = 1 + shop.random.below(leftOf(shop, sale, { batch, ...line }));
  await saveTracked(shop, SALE_RETURN, [trackedLine(medicineId, quantity, PRICE, { batch })], {
    returned: sale,
  });
  batch!.quantity += quantity;
}

/** More or less was sold than typed, though never less than has come back; or the sale is saved as it is. */
export async function correctSaleOfMedicine(shop: Shop): Promise<void> {
  const { medicineId } = await trackedGoods(shop);
  const stored = pickTracked(shop, SALE, medicineId, () => true);
  if (!stored) return;
  const lines = stored.lines.map((line) => {
    const { batch, quantity } = line;
    const back = quantity - leftOf(shop, stored, line);
    const most = quantity + Math.max(0, batch!.quantity);
    const corrected = shop.random.oneIn(2) ? quantity : Math.max(back, 1 + shop.random.below(most));
    return trackedLine(medicineId, corrected, PRICE, { batch });
  });
  await saveTracked(shop, SALE, lines, { stored });
  for (const { batch, quantity } of stored.lines) batch!.quantity += quantity;
  for (const { batch, quantity } of lines) batch!.quantity -= quantity;
}

/** The batch was mistyped on the bill; what was sold of it had the right date and number all the time. */
export async function correctBatch(shop: Shop): Promise<void> {
  const { medicineId } = await trackedGoods(shop);
  const billsOf = (batch?: Batch) =>
    (shop.books.txns as TrackedTxn[]).filter((txn) => txn.type === PURCHASE && txn.lines[0]?.batch === batch);
  const wasFound = (batch?: Batch) =>
    countedOf(shop, medicineId).some((one) => one.batch === batch && one.quantity > 0);
  const stored = pickTracked(
    shop,
    PURCHASE,
    medicineId,
    ({ lines }) => billsOf(lines[0]!.batch).length === 1 && !wasFound(lines[0]!.batch),
  );
  if (!stored) return;
  const { batch } = stored.lines[0]!;
  if (shop.random.oneIn(2)) batch!.batchNumber += 'a';
  else batch!.expiryDate = shiftDay(batch!.expiryDate, shop.random.pick([-1, 30, 365]));
  await saveTracked(shop, PURCHASE, stored.lines, { stored });
}

/** The supplier had sent more or less than typed, though never less than has left the shop. */
export async function correctBillOfMedicine(shop: Shop): Promise<void> {
  const { medicineId } = await trackedGoods(shop);
  const stored = pickTracked(shop, PURCHASE, medicineId, () => true);
  if (!stored) return;
  const { batch, quantity } = stored.lines[0]!;
  const corrected = Math.max(1, quantity - batch!.quantity) + shop.random.below(30);
  await saveTracked(shop, PURCHASE, [trackedLine(medicineId, corrected, COST, { batch })], { stored });
  batch!.quantity += corrected - quantity;
}

/** A document that nothing has followed: what it brought is still there. */
export async function deleteMedicine(shop: Shop): Promise<void> {
  const { medicineId } = await trackedGoods(shop);
  const type = shop.random.pick([SALE, SALE_RETURN, PURCHASE, PURCHASE_RETURN]);
  const way = type === SALE || type === PURCHASE_RETURN ? 1 : -1;
  const txn = pickTracked(
    shop,
    type,
    medicineId,
    (txn) =>
      returnsOf(shop, txn).length === 0 &&
      txn.lines.every(({ batch, quantity }) => way > 0 || batch!.quantity >= quantity),
  );
  if (!txn) return;
  await deleteTxn(shop, txn);
  for (const { batch, quantity } of txn.lines) batch!.quantity += way * quantity;
}
