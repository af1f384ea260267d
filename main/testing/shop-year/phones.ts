/*
 * Trades phones that are told apart by serial number and tracks where they are. `phonesHere` holds
 * those in the shop, `unbilled` those sold before their bill came, and `moves` the ids of the
 * documents that moved a number, oldest first. The last id decides what may still be returned,
 * corrected or deleted. Documents are saved first and phones are moved afterwards, so a refused
 * request moves nothing.
 */
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { mustBeRefused, type Shop } from './shop';
import {
  pickTracked,
  saveTracked,
  type TrackedGoods,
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
const [COST, PRICE] = [80, 100];

const numbersOf = ({ lines }: TrackedTxn): string[] => lines.flatMap(({ serials = [] }) => serials);

/** Some of these, at least one where there are any. */
export const someOf = ({ random }: Shop, numbers: Iterable<string>): string[] => {
  // The cap is four. If the draws choose none, the first number stands in; an empty input gives an
  // empty list.
  const all = [...numbers];
  const some = all.filter(() => random.oneIn(3)).slice(0, 4);
  return some.length > 0 ? some : all.slice(0, 1);
};

export const newNumber = ({ random }: Shop): string => `P${random.below(1e9)}`;
/**
 * The quantity is the count of serials, so pieces and numbers agree unless a caller breaks that on
 * purpose, as `sendBack` does.
 */
const phones = ({ phoneId }: TrackedGoods, rate: number, serials: string[]) => [
  trackedLine(phoneId, serials.length, rate, { serials }),
];

/**
 * True while nothing has moved the phone since this document. A number without a history matches
 * no document.
 */
const movedLastBy =
  ({ moves }: TrackedGoods, txn: TrackedTxn) =>
  (number: string) =>
    moves.get(number)?.at(-1) === txn.txnId;

function place({ phonesHere }: TrackedGoods, numbers: string[], here: boolean): void {
  for (const number of numbers) {
    if (here) phonesHere.add(number);
    else phonesHere.delete(number);
  }
}

/**
 * `here` tells where the phones are after the document: true for the shop, false for outside.
 */
export function move(goods: TrackedGoods, id: number, numbers: string[], here: boolean): void {
  for (const number of numbers) goods.moves.set(number, [...(goods.moves.get(number) ?? []), id]);
  place(goods, numbers, here);
}

/**
 * `here` is where the phones return to, the opposite of what `move` was given. The last id is
 * dropped unchecked, so the document being undone must be the latest to have moved these numbers.
 * An emptied history stays in the map, and `deletePhones` looks for it.
 */
export function undoMove(goods: TrackedGoods, numbers: string[], here: boolean): void {
  for (const number of numbers) goods.moves.get(number)?.pop();
  place(goods, numbers, here);
}

/** New phones, and now and then those that were sold before their bill came. */
export async function buyPhones(shop: Shop): Promise<void> {
  const goods = await trackedGoods(shop);
  const fresh = Array.from({ length: 1 + shop.random.below(4) }, () => newNumber(shop));
  // An unbilled phone can be in the shop too, once it was brought back. Its bill is still welcome,
  // so it cannot serve as the number that must be refused.
  const twice = [...goods.phonesHere].find((number) => !goods.unbilled.has(number));
  if (twice && shop.random.oneIn(4))
    await mustBeRefused(saveTracked(shop, PURCHASE, phones(goods, COST, [...fresh, twice])), 'is in stock already');
  const late = shop.random.oneIn(2) ? [...goods.unbilled] : [];
  const bill = await saveTracked(shop, PURCHASE, phones(goods, COST, [...fresh, ...late]));
  // Late phones are not moved: they were sold already, and this would put them back in stock.
  // Their history therefore lacks the bill, which keeps them out of returns to the supplier made
  // from it.
  move(goods, bill.txnId, fresh, true);
  for (const number of late) goods.unbilled.delete(number);
}

export async function sellPhones(shop: Shop): Promise<void> {
  const goods = await trackedGoods(shop);
  const numbers = someOf(shop, goods.phonesHere);
  // This phone was not in `phonesHere`; taking it out in `move` does nothing, but the sale enters
  // its history.
  if (shop.random.oneIn(6)) {
    const number = newNumber(shop);
    goods.unbilled.add(number);
    numbers.push(number);
  }
  if (numbers.length === 0) return;
  const sale = await saveTracked(shop, SALE, phones(goods, PRICE, numbers));
  move(goods, sale.txnId, numbers, false);
}

/** The copy of a sale names phones of its own. */
export async function copySaleOfPhones(shop: Shop): Promise<void> {
  const goods = await trackedGoods(shop);
  // At least one phone of the sale must still be gone, or selling the same numbers again would not
  // have to be refused.
  const sale = pickTracked(shop, SALE, goods.phoneId, (txn) => numbersOf(txn).some(movedLastBy(goods, txn)));
  if (!sale) return;
  await mustBeRefused(saveTracked(shop, SALE, sale.lines), 'is not in stock');
  await sellPhones(shop);
}

/** Some of the phones of a sale or of a bill go back; one number more than pieces is refused. */
async function sendBack(shop: Shop, from: typeof SALE | typeof PURCHASE): Promise<void> {
  const goods = await trackedGoods(shop);
  const source = pickTracked(shop, from, goods.phoneId, (txn) => numbersOf(txn).some(movedLastBy(goods, txn)));
  if (!source) return;
  const left = numbersOf(source).filter(movedLastBy(goods, source));
  const numbers = someOf(shop, left);
  const [type, rate] = from === SALE ? ([SALE_RETURN, PRICE] as const) : ([PURCHASE_RETURN, COST] as const);
  // With three phones left and two chosen, the line has quantity 2 but three serials, which must
  // be refused. If all that are left were chosen, the numbers would match the pieces and there is
  // nothing to try.
  if (left.length > numbers.length) {
    const lines = phones(goods, rate, numbers).map((line) => ({ ...line, serials: left }));
    await mustBeRefused(saveTracked(shop, type, lines, { returned: source }), 'one serial number for each piece');
  }
  const note = await saveTracked(shop, type, phones(goods, rate, numbers), { returned: source });
  // A return from a customer brings phones into the shop, one to the supplier takes them out.
  move(goods, note.txnId, numbers, from === SALE);
}

export const takePhonesBack = (shop: Shop): Promise<void> => sendBack(shop, SALE);
export const sendPhonesBack = (shop: Shop): Promise<void> => sendBack(shop, PURCHASE);

/** Other phones than those typed have left, or more, or fewer. What has come back, or has no bill yet, stays. */
export async function correctSaleOfPhones(shop: Shop): Promise<void> {
  const goods = await trackedGoods(shop);
  const stored = pickTracked(shop, SALE, goods.phoneId, () => true);
  if (!stored) return;
  const old = numbersOf(stored);
  const isFree = (number: string) => movedLastBy(goods, stored)(number) && !goods.unbilled.has(number);
  const dropped = shop.random.oneIn(3) ? [] : old.filter(isFree).filter(() => shop.random.oneIn(2));
  // A phone of this sale may be back in the shop after a return. It is still on the stored lines,
  // so it must not be added a second time.
  const others = [...goods.phonesHere].filter((number) => !old.includes(number));
  const added = shop.random.oneIn(2) ? someOf(shop, others) : [];
  const kept = old.filter((number) => !dropped.includes(number));
  // A sale without phones is not saved.
  if (kept.length + added.length === 0) return;
  const sale = await saveTracked(shop, SALE, phones(goods, PRICE, [...kept, ...added]), { stored });
  // If a sale of A, B and C drops B and adds D, it is saved with A, C and D. B is in stock again
  // with this sale gone from its history, D leaves with the sale as its latest move, and A and C
  // need no change.
  undoMove(goods, dropped, true);
  move(goods, sale.txnId, added, false);
}

/** A number was mistyped on the bill; the phone may have been sold, brought back or sent back under it since. */
export async function correctBillOfPhones(shop: Shop): Promise<void> {
  const goods = await trackedGoods(shop);
  const stored = pickTracked(shop, PURCHASE, goods.phoneId, () => true);
  if (!stored) return;
  const wrong = shop.random.pick(numbersOf(stored));
  // Digits are appended, so the new number differs from the old one: P12 may become P127.
  const right = `${wrong}${shop.random.below(100)}`;
  const renamed = (numbers: Iterable<string>) => [...numbers].map((number) => (number === wrong ? right : number));
  await saveTracked(shop, PURCHASE, phones(goods, COST, renamed(numbersOf(stored))), { stored });
  // The number has to change wherever it is kept: on the lines of all documents, in the stock and
  // as a key of the histories. `unbilled` needs no change, since `buyPhones` takes a number out of
  // it once its bill is saved.
  for (const { lines } of shop.books.txns as TrackedTxn[])
    for (const line of lines) if (line.serials) line.serials = renamed(line.serials);
  goods.phonesHere = new Set(renamed(goods.phonesHere));
  goods.moves = new Map([...goods.moves].map(([number, moves]) => [renamed([number])[0]!, moves]));
}

/** Deletes a document that nothing has followed. */
export async function deletePhones(shop: Shop): Promise<void> {
  const goods = await trackedGoods(shop);
  const type = shop.random.pick([SALE, SALE_RETURN, PURCHASE, PURCHASE_RETURN]);
  // Whoever has brought back an unbilled phone has told the shop of it.
  const isSettled = (number: string) => type !== SALE_RETURN || !goods.unbilled.has(number);
  // One phone that has moved on rules out the whole document. A bill with late phones does not
  // qualify either, as it is not in their history.
  const txn = pickTracked(shop, type, goods.phoneId, (txn) =>
    numbersOf(txn).every((number) => movedLastBy(goods, txn)(number) && isSettled(number)),
  );
  if (!txn) return;
  const numbers = numbersOf(txn);
  await deleteTxn(shop, txn);
  // Deleting a sale or a return to the supplier puts its phones back in the shop. For a phone sold
  // without a bill that leaves an empty history, and the loop below then takes it out of both
  // sets.
  undoMove(goods, numbers, type === SALE || type === PURCHASE_RETURN);
  // Without a bill and a sale the shop has never had it.
  for (const number of numbers.filter((number) => goods.moves.get(number)?.length === 0))
    if (goods.unbilled.delete(number)) goods.phonesHere.delete(number);
}
