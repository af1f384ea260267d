import { isItcEligible } from '@shared/vocabulary/input-tax-credit';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { Books, Line, Txn } from './books';

/** Goods that came in together: with a purchase, as opening stock, or as added stock. */
interface Arrival {
  day: string;
  /** Within a day the opening stock lies at the bottom, then the purchases, then the added stock. */
  place: number;
  id: number;
  line: number;
  /** How many pieces were paid for. */
  paid: number;
  free: number;
  /** Of one that was paid for; none for stock that was added without one. */
  price: number | null;
  isPurchase: boolean;
}

/** What the buyer does not get back from the state. */
function costOf({ footer, reverseCharge, lines }: Txn, { total, taxAmount, itcApplicable }: Line): number {
  const withheld = (line: Line) => (reverseCharge ? line.taxAmount : 0);
  const owed = lines.reduce((sum, line) => sum + line.total - withheld(line), 0);
  const { discount, discountPercent } = footer!;
  const share = discount > 0 ? discount / owed : discountPercent / 100;
  const paid = (total - (reverseCharge ? taxAmount : 0)) * (1 - share);
  return paid + (reverseCharge ? taxAmount : 0) - (isItcEligible(itcApplicable) ? taxAmount : 0);
}

function arrivalsOf(books: Books, itemId: number, lastDay: string): Arrival[] {
  const arrivals: Arrival[] = [];
  const bills = books.txns.filter(({ type, day }) => type === Type.TXN_TYPE_PURCHASE && day <= lastDay);
  for (const bill of bills) {
    for (const [line, goods] of bill.lines.entries()) {
      if (goods.itemId !== itemId) continue;
      const { quantity: paid, freeQuantity: free } = goods;
      const price = costOf(bill, goods) / paid;
      arrivals.push({ day: bill.day, place: 1, id: bill.txnId, line, paid, free, price, isPurchase: true });
    }
  }
  for (const { adjId = 0, itemId: id, day, quantity, price } of books.stockEntries) {
    if (id === itemId && quantity > 0 && day <= lastDay)
      arrivals.push({
        day,
        place: adjId ? 2 : 0,
        id: adjId,
        line: 0,
        paid: quantity,
        free: 0,
        price,
        isPurchase: false,
      });
  }
  return arrivals.sort(
    (one, other) =>
      other.day.localeCompare(one.day) || other.place - one.place || other.id - one.id || other.line - one.line,
  );
}

const isAtSameRate = (one: Line, other: Line) => one.rate === other.rate;
const LIKENESS = [
  (one: Line, other: Line) =>
    isAtSameRate(one, other) && one.discountPercent === other.discountPercent && one.taxId === other.taxId,
  isAtSameRate,
  () => true,
];

/** Free goods are most like other free goods. */
const asFree = (line: Line): Line => ({ ...line, rate: 0, discountPercent: 0, taxId: null });

/**
 * Takes each piece that went back to a supplier off the bill that it came with, at its price if the bill has several.
 * Where no bill is named, it is the last that the supplier had sent, and rather one with that price. What went back first
 * is taken off first.
 */
function takeBack(books: Books, itemId: number, lastDay: string, arrivals: readonly Arrival[]): void {
  const returns = books.txns
    .filter(({ type, day }) => type === Type.TXN_TYPE_PURCHASE_RETURN && day <= lastDay)
    .sort((one, other) => one.day.localeCompare(other.day))
    .flatMap((note) =>
      note.lines.flatMap((line) => [
        { note, line, left: line.quantity },
        { note, line: asFree(line), left: line.freeQuantity },
      ]),
    )
    .filter(({ line }) => line.itemId === itemId);
  for (const [named, isLike] of [true, false].flatMap((named) => LIKENESS.map((isLike) => [named, isLike] as const))) {
    for (const goods of returns.filter(({ note }) => Boolean(note.returnOf) === named)) {
      for (const arrival of arrivals.filter(({ isPurchase }) => isPurchase)) {
        const bill = books.txns.find(({ txnId }) => txnId === arrival.id)!;
        const isOwn = named
          ? goods.note.returnOf === bill.txnId
          : goods.note.partyId === bill.partyId && bill.day <= goods.note.day;
        const line = bill.lines[arrival.line]!;
        for (const kind of ['paid', 'free'] as const) {
          if (!isOwn || !isLike(kind === 'paid' ? line : asFree(line), goods.line)) continue;
          const taken = Math.min(goods.left, arrival[kind]);
          arrival[kind] -= taken;
          goods.left -= taken;
        }
      }
    }
  }
}

/**
 * What the newest pieces of an item have cost, as many as there are. Undefined where pieces are counted that never came
 * in, or came in without a price: what those are worth is a guess.
 */
export function stockValueOn(books: Books, itemId: number, quantity: number, lastDay: string): number | undefined {
  const arrivals = arrivalsOf(books, itemId, lastDay);
  takeBack(books, itemId, lastDay, arrivals);
  let value = 0;
  let left = quantity;
  for (const { paid, free, price } of arrivals) {
    const taken = Math.min(left, paid + free);
    if (taken <= 0) continue;
    if (price === null) return undefined;
    value += (taken * paid * price) / (paid + free);
    left -= taken;
  }
  return left > 1e-6 ? undefined : value;
}
