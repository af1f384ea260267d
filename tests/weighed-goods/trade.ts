/*
 * Takes one random step in a shop's trade with weighed goods and then checks the stock. Most steps
 * open a form, type into it and pass it on with the lines they expect; storing compares the
 * amounts, saves the form and notes the result in the shop's books. Later steps pick their bills
 * from those books and the stock check reckons with them, so whatever a step saves it must also
 * note. A step that finds nothing suitable returns without saving.
 */
import { CASH, freeSurplus, onAccount } from '@main/testing/shop-year/books';
import type { Shop } from '@main/testing/shop-year/shop';
import { deleteTxn, noteTxn, randomDay } from '@main/testing/shop-year/txns';
import { QUANTITY_PLACES } from '@shared/format/plain-numbers';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { expect } from 'vitest';
import { type Form, openForm } from './form';
import {
  BILLS,
  type BillType,
  countPieces,
  piecesInStock,
  readBill,
  returnsOf,
  runsOut,
  type WeighedLine,
  type WeighedTxn,
  weighedGoods,
  weighedTxns,
  wrongStock,
} from './goods';
import { expectExactAmounts, someQuantity, typeLines, typePrice, typeQuantity } from './typed-lines';

const { TXN_TYPE_SALE: SALE, TXN_TYPE_PURCHASE: PURCHASE, TXN_TYPE_ESTIMATE: ESTIMATE } = Type;

interface Bill extends Pick<WeighedTxn, 'type' | 'partyId' | 'day' | 'returnOf'> {
  lines: readonly WeighedLine[];
}

/** Saves what was typed, paid in cash, and notes it. Answers the document's id. */
async function store(shop: Shop, form: Form, { lines, ...bill }: Bill): Promise<number> {
  expectExactAmounts(shop, form, lines);
  // Comes before totals() is read, because the cash amount noted below is taken from there.
  form.payAllOn(bill.day);
  const { grandTotal: total, cashAmount, roundOffAmount: roundOff } = form.totals();
  const txnId = await form.save();
  const { goods } = await weighedGoods(shop);
  const noted = form.rows().map(({ taxAmount, discountAmount, total }, index) => {
    const line = lines[index]!;
    const { perBase } = goods.find(({ itemId }) => itemId === line.itemId)!;
    // The price holds for pricedPieces, the rate for a base unit: 0.05 for one Gm becomes 0.05 *
    // 1000 / 1 = 50 for a Kg.
    const rate = Number(((line.price * perBase) / line.pricedPieces).toFixed(6));
    const quantities = { quantity: line.pieces / perBase, freeQuantity: line.freePieces / perBase };
    return { ...line, ...quantities, rate, taxAmount, discountAmount, itcApplicable: 0, total };
  });
  const footer = { discountPercent: 0, discount: 0, tax: 0, charges: [0, 0, 0] as [number, number, number], roundOff };
  const paid = { total, paid: cashAmount, accountId: CASH, firmId: shop.defaultFirmId };
  // Must be looked up before noteTxn notes the bill under this id. It is found when an edited bill
  // was saved, and what that bill had on account then goes to freeSurplus.
  const before = shop.books.txns.find((txn) => txn.txnId === txnId);
  const txn = noteTxn(shop, { ...bill, ...paid, txnId, lines: noted, footer, isTracked: true });
  if (before) freeSurplus(shop.books, txn, onAccount(before));
  return txnId;
}

async function buyOrSell(shop: Shop): Promise<void> {
  const type = shop.random.pick([SALE, SALE, PURCHASE]);
  const partyId = shop.random.pick(shop.partyIds);
  const form = await openForm(type, partyId);
  const lines = await typeLines(shop, form, type === SALE);
  if (lines.length === 0) return;
  // Sale lines are limited to the stock when typed, so the form has no reason to warn.
  if (type === SALE) expect(form.warnsOfStock()).toBe(false);
  await store(shop, form, { type, partyId, lines, day: randomDay(shop) });
}

/** An estimate becomes a sale, or a sale is copied. */
async function sellAsBefore(shop: Shop): Promise<void> {
  const { random, today: day } = shop;
  const { goods } = await weighedGoods(shop);
  const sold = random.oneIn(2) ? random.pick(weighedTxns(shop, SALE)) : undefined;
  // A copy takes the same goods out a second time, so the stock must cover them again.
  if (sold && runsOut(shop, goods, sold.lines, -1)) return;
  const partyId = sold?.partyId ?? random.pick(shop.partyIds);
  const estimate = sold ? undefined : await openForm(ESTIMATE, partyId);
  // An estimate moves no stock itself, but it is typed within the limits of a sale because it
  // becomes one right after.
  const lines = estimate ? await typeLines(shop, estimate, true) : sold!.lines;
  if (lines.length === 0) return;
  const source = estimate
    ? ({
        mode: 'convert',
        txnId: await store(shop, estimate, { type: ESTIMATE, partyId, lines, day }),
        from: ESTIMATE,
      } as const)
    : ({ mode: 'duplicate', txnId: sold!.txnId } as const);
  // The lines expected here are those of the source, so the check in store shows whether the form
  // took them over unchanged.
  await store(shop, await openForm(SALE, partyId, source), { type: SALE, partyId, lines, day });
}

/** The form offers exactly the pieces that have not come back; some or all of them do, in either unit. */
async function giveBack(shop: Shop): Promise<void> {
  const { random } = shop;
  const { goods } = await weighedGoods(shop);
  const bill = random.pick(weighedTxns(shop, SALE, PURCHASE));
  if (!bill) return;
  const back = returnsOf(shop, bill).flatMap(({ lines }) => lines);
  // Paid and free pieces are kept apart: 10 paid and 1 free, of which 4 paid came back, leave [6,
  // 1].
  const left = goods.map(({ itemId }) => {
    const [[paid, free], [paidBack, freeBack]] = [countPieces(bill.lines, itemId), countPieces(back, itemId)];
    return [paid - paidBack, free - freeBack];
  });
  // Everything has come back, so there is nothing left to return.
  if (left.flat().every((pieces) => pieces === 0)) return;

  const type = bill.type === SALE ? Type.TXN_TYPE_SALE_RETURN : Type.TXN_TYPE_PURCHASE_RETURN;
  const form = await openForm(type, bill.partyId, { mode: 'return', txnId: bill.txnId, from: bill.type });
  const { lineItems } = await readBill(shop, bill);
  const lines = form.rows().map(({ lineItemId, itemId, unitId, quantity, freeQuantity = 0 }): WeighedLine => {
    const { baseId, perBase } = goods.find((one) => one.itemId === itemId)!;
    // Rounding to six places removes the error of the multiplication, so that the comparison with
    // whole pieces below can be exact.
    const inPieces = (quantity: number) => Number((quantity * (unitId === baseId ? perBase : 1)).toFixed(6));
    // A row names the bill line it came from, and the position of that line in the stored bill is
    // also its position in the books. Price, discount and tax are carried over from there.
    const source = bill.lines[lineItems.findIndex(({ lineitemId }) => lineitemId === lineItemId)]!;
    return { ...source, pieces: inPieces(quantity), freePieces: inPieces(freeQuantity) };
  });
  expect(goods.map(({ itemId }) => countPieces(lines, itemId))).toEqual(left);
  expectExactAmounts(shop, form, lines);

  // Two returns in three are partial. Even then, a line with free pieces goes back as offered, and
  // so does one for which no quantity can be typed.
  const isPart = !random.oneIn(3);
  for (const [index, line] of lines.entries()) {
    const one = goods.find(({ itemId }) => itemId === line.itemId)!;
    const typed = isPart && line.freePieces === 0 ? await someQuantity(shop, one, line.pieces) : undefined;
    if (!typed) continue;
    typeQuantity(shop, form, index, typed);
    lines[index] = { ...line, pieces: typed.pieces };
  }
  // Matters for the return of a purchase, which takes goods out: they may have been sold in the
  // meantime.
  if (runsOut(shop, goods, lines, BILLS[type].goods)) return;
  // The later of the two days, so that a return is not dated before its bill. The days sort as
  // text.
  const day = [randomDay(shop), bill.day].sort().at(-1)!;
  await store(shop, form, { type, partyId: bill.partyId, lines, day, returnOf: bill.txnId });
}

/** Another quantity, unit or price. What has come back stays sold, and was sold. */
async function correct(shop: Shop): Promise<void> {
  const { random } = shop;
  const { goods } = await weighedGoods(shop);
  const stored = random.pick(weighedTxns(shop));
  if (!stored) return;
  const form = await openForm(stored.type, stored.partyId, { mode: 'edit', txnId: stored.txnId });
  expectExactAmounts(shop, form, stored.lines);
  const index = random.below(stored.lines.length);
  const line = stored.lines[index]!;
  const one = goods.find(({ itemId }) => itemId === line.itemId)!;
  // A return may not grow beyond the pieces it has, while another bill may grow by five base
  // units: a line of 30 Eggs can reach 90.
  const typed = await someQuantity(shop, one, stored.returnOf ? line.pieces : line.pieces + one.perBase * 5);
  const isReturned = returnsOf(shop, stored).length > 0;
  if (!typed || line.freePieces > 0 || (isReturned && typed.pieces < line.pieces)) return;
  // Only the difference moves stock: a sale corrected from 10 to 15 pieces needs 5 more.
  const change = { ...line, pieces: typed.pieces - line.pieces };
  if (runsOut(shop, goods, [change], BILLS[stored.type as BillType].goods)) return;
  typeQuantity(shop, form, index, typed);
  const corrected = { ...line, pieces: typed.pieces };
  // A return carries the price of the bill it belongs to, so neither of the two gets a new one.
  const keepsPrice = isReturned || stored.returnOf || random.oneIn(2);
  // The array is copied, which leaves the noted bill as it was until store has saved. typePrice
  // reads the unit of the row, so it must come after typeQuantity.
  const lines = stored.lines.with(index, keepsPrice ? corrected : typePrice(shop, form, index, one, corrected));
  await store(shop, form, { ...stored, lines });
}

/** Nothing changes, whatever decimals the company shows by now. */
async function openAndSave(shop: Shop): Promise<void> {
  const { random, send } = shop;
  const { decimals } = await weighedGoods(shop);
  const stored = random.pick(weighedTxns(shop));
  if (!stored) return;
  const show = (places: number) =>
    send('SETTINGS_SAVE', [{ key: Queries.SETTING_QUANTITY_DECIMAL, value: String(places) }]);
  const read = async () => {
    const { header, lineItems } = await readBill(shop, stored);
    // The time of change and the ids of the lines may differ after a save, so they are left out of
    // the comparison. The item list is in it, because stock must not move either.
    const { txn_date_modified, ...kept } = header!;
    return [kept, lineItems.map(({ lineitemId, ...line }) => line), await send('ITEMS_GET_LIST')];
  };
  // The form may now show fewer places than were typed: 0.375 Kg with 0 decimals must still be
  // saved as 0.375.
  await show(random.pick([0, 2, 5]));
  const before = await read();
  await (await openForm(stored.type, stored.partyId, { mode: 'edit', txnId: stored.txnId })).save();
  expect(await read()).toEqual(before);
  // Later steps type quantities that fit the remembered decimals, so the setting has to go back to
  // them.
  await show(decimals);
}

async function remove(shop: Shop): Promise<void> {
  const { goods } = await weighedGoods(shop);
  // Only bills without returns are picked, since a return refers to its bill.
  const stored = shop.random.pick(weighedTxns(shop).filter((txn) => returnsOf(shop, txn).length === 0));
  // Removing a bill undoes its effect, hence the reversed sign: a purchase of 20 pieces can go
  // only while 20 are still there.
  if (!stored || runsOut(shop, goods, stored.lines, -BILLS[stored.type as BillType].goods)) return;
  await deleteTxn(shop, stored);
}

/** Stock is adjusted in the base unit, of which a piece may be an endless fraction. */
async function adjust(shop: Shop): Promise<void> {
  const { random, send, books } = shop;
  const goods = random.pick((await weighedGoods(shop)).goods);
  const reduces = random.oneIn(2);
  // A reduction can take at most what is there; an addition brings up to five base units.
  const most = reduces ? piecesInStock(shop, goods) : goods.perBase * 5;
  if (most < 1) return;
  const [{ itemId }, quantity] = [goods, (1 + random.below(most)) / goods.perBase];
  // The program gets the rounded quantity, while the books keep the unrounded one: 3 Tbs are noted
  // as 3/7, from which the stock count gets its 3 pieces back.
  const qty = Number(quantity.toFixed(QUANTITY_PLACES));
  const [day, price] = [randomDay(shop), random.amount(100)];
  await send('STOCK_ADJUSTMENT_SAVE', { itemId, type: reduces ? 'REDUCE' : 'ADD', qty, atPrice: price, date: day });
  // Saving is followed by a search for the id: the highest adjId of the item is taken as the new
  // one, and rows without one count as 0.
  const adjId = Math.max(...(await send('GET_ITEM_TRANSACTIONS', itemId)).map((row) => row.adjId ?? 0));
  books.stockEntries.push({ adjId, itemId, day, quantity: reduces ? -quantity : quantity, price, isTracked: true });
}

/**
 * Repeating a step makes it likelier: buyOrSell has three chances in eleven, remove has one.
 */
const STEPS = [
  buyOrSell,
  buyOrSell,
  buyOrSell,
  sellAsBefore,
  giveBack,
  giveBack,
  correct,
  correct,
  openAndSave,
  remove,
  adjust,
];

/** Something happens to goods that are sold by the gram or by the piece, in the form and with what it works out. */
export async function tradeWeighedGoods(shop: Shop): Promise<void> {
  await weighedGoods(shop);
  await shop.random.pick(STEPS)(shop);
  expect(await wrongStock(shop)).toEqual([]);
}
