/*
 * Types random lines that a form can accept and answers what should come of them, counted in
 * pieces and priced before tax. For each line the goods and an upper limit are drawn first, then a
 * row is added and its quantity, tax, discount and perhaps price are typed. The amounts the form
 * shows are later compared with those reckoned from the pieces. Lines and form rows are matched by
 * position, so their order must not change in between.
 */
import type { Shop } from '@main/testing/shop-year/shop';
import { UNIT_PRICE_PLACES } from '@shared/format/unit-price';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { expect } from 'vitest';
import type { Form } from './form';
import { countPieces, type Goods, piecesInStock, type WeighedLine, weighedGoods } from './goods';

/**
 * Euclid's algorithm: 12 and 1000 go through (1000, 12) and (12, 4) to (4, 0), which gives 4.
 */
const commonDivisor = (one: number, other: number): number => (other === 0 ? one : commonDivisor(other, one % other));

/** Some pieces as they can be typed in one of the units: 0.375 kg, but no part of a packet of seven. */
export async function someQuantity(shop: Shop, goods: Goods, most: number) {
  const { decimals } = await weighedGoods(shop);
  const inBase = shop.random.oneIn(2);
  // The fewest pieces that the base unit can express in the allowed decimals. With 3 decimals,
  // Eggs give 12 / 4 = 3, which is 0.25 Dzn; Tablets give 7 / 1 = 7, a whole Pac.
  const least = inBase ? goods.perBase / commonDivisor(goods.perBase, 10 ** decimals) : 1;
  // Also catches a limit of zero, when nothing is in stock.
  if (most < least) return undefined;
  // Draws a multiple of least that stays within most: for 3 and 20 it is one of 3, 6, 9, 12, 15
  // and 18.
  const pieces = least * (1 + shop.random.below(Math.floor(most / least)));
  return inBase
    ? { pieces, quantity: pieces / goods.perBase, unitId: goods.baseId }
    : { pieces, quantity: pieces, unitId: goods.smallId };
}
type Quantity = NonNullable<Awaited<ReturnType<typeof someQuantity>>>;

export function typeQuantity({ random }: Shop, form: Form, index: number, { quantity, unitId }: Quantity): void {
  // Half the time the unit is changed on its own first, so the form also has to convert with the
  // old quantity still in the row.
  if (random.oneIn(2)) form.type(index, { unitId });
  form.type(index, { quantity, unitId });
}

/** A price of the unit that the line is in; that of a gram has more places. */
export function typePrice(
  { random, taxes }: Shop,
  form: Form,
  index: number,
  goods: Goods,
  line: WeighedLine,
): WeighedLine {
  // The unit is read from the row, so it must have been typed by now.
  const pricedPieces = form.rows()[index]!.unitId === goods.smallId ? 1 : goods.perBase;
  const places = getUtilitySettings().getAmountDecimal() + (pricedPieces === 1 ? UNIT_PRICE_PLACES : 0);
  // The amount is drawn for a base unit and scaled down: 120 for a Kg is 0.12 for a Gm. Rounding
  // up keeps a very small price from becoming zero.
  const price = Math.ceil((random.amount(300) / goods.perBase) * pricedPieces * 10 ** places) / 10 ** places;
  form.type(index, { price });
  return { ...line, pricedPieces, price: withoutTax(price, form, taxes, line.taxId) };
}

/**
 * No tax, or an id that is not in the list, counts as a rate of 0.
 */
const rateOf = (taxes: Shop['taxes'], taxId: number | null): number => taxes.find(({ id }) => id === taxId)?.rate ?? 0;
/**
 * At a rate of 18, a typed price of 118 that includes tax is noted as 11800 / 118 = 100.
 */
const withoutTax = (price: number, { taxInclusive }: Form, taxes: Shop['taxes'], taxId: number | null): number =>
  taxInclusive ? (price * 100) / (100 + rateOf(taxes, taxId)) : price;

/** Adds a line for some of these goods, at their own price or another, now and then with free ones. */
async function typeLine(shop: Shop, form: Form, goods: Goods, most: number): Promise<WeighedLine[]> {
  const { random, taxes } = shop;
  const typed = await someQuantity(shop, goods, most);
  if (!typed) return [];
  const index = form.add(goods.itemId);
  // Read before anything is typed, so that rate and tax are still those the form offers for the
  // item.
  const offered = form.rows()[index]!;
  const taxId = random.oneIn(4) ? random.pick(taxes).id : offered.taxId;
  const discountPercent = random.pick([0, 0, 0, 5, 33]);
  typeQuantity(shop, form, index, typed);
  form.type(index, { taxId: taxId ?? undefined, discountPercent });
  // A free piece leaves the stock as well, so it is given only if the limit leaves room beyond the
  // paid ones.
  const freePieces = random.oneIn(6) && typed.unitId === goods.smallId && most > typed.pieces ? 1 : 0;
  if (freePieces) form.type(index, { freeQuantity: freePieces });
  // The offered rate is for a base unit, so pricedPieces is perBase here even if the line was
  // typed in the small unit.
  const price = withoutTax(offered.rate, form, taxes, taxId);
  const line = { itemId: goods.itemId, pieces: typed.pieces, freePieces, price, pricedPieces: goods.perBase };
  const noted = { ...line, discountPercent, taxId } as WeighedLine;
  return [random.oneIn(2) ? typePrice(shop, form, index, goods, noted) : noted];
}

export async function typeLines(shop: Shop, form: Form, isSale: boolean): Promise<WeighedLine[]> {
  const { goods } = await weighedGoods(shop);
  const lines: WeighedLine[] = [];
  for (let count = 1 + shop.random.below(3); count > 0; count--) {
    const one = shop.random.pick(goods);
    const [paid, free] = countPieces(lines, one.itemId);
    // The books do not know the lines of this bill yet, so their pieces are taken off here: of 500
    // Gm in stock with 200 already on the bill, 300 remain.
    const most = isSale ? Math.min(piecesInStock(shop, one) - paid - free, one.perBase * 20) : one.perBase * 60;
    // Adds no line when the limit is too small for the drawn unit, so the whole bill can end up
    // empty and callers must expect that.
    lines.push(...(await typeLine(shop, form, one, most)));
  }
  return lines;
}

/** An amount is that of its pieces; what it goes through before it is one is rounded each time. */
export function expectExactAmounts({ taxes }: Shop, form: Form, lines: readonly WeighedLine[]): void {
  // The smallest amount that can be shown, 0.01 with two decimals. A plain line may be off by half
  // of it, one with a discount by 1.1 of it, and a taxed one by 2.2 of it plus a share that grows
  // with the pieces.
  const smallest = 10 ** -getUtilitySettings().getAmountDecimal();
  expect(form.rows().map(({ itemId }) => itemId)).toEqual(lines.map(({ itemId }) => itemId));
  for (const [index, { pieces, price, pricedPieces, discountPercent, taxId }] of lines.entries()) {
    // For 375 pieces at 80 per 1000, a discount of 5 and a tax of 18, this is 30 * 0.95 * 1.18 =
    // 33.63.
    const exact = ((pieces * price) / pricedPieces) * (1 - discountPercent / 100) * (1 + rateOf(taxes, taxId) / 100);
    const row = form.rows()[index]!;
    // A price before tax is stored with four places.
    const tolerance = taxId
      ? 2.2 * smallest + (1.2e-4 * pieces) / pricedPieces
      : (discountPercent ? 1.1 : 0.5) * smallest;
    const off = Math.abs(row.total - exact);
    // The extra 1e-7 lets an amount pass that is off by exactly half of the smallest one.
    expect(off, `${pieces} pieces come to ${exact}, and not ${JSON.stringify(row)}`).toBeLessThan(tolerance + 1e-7);
  }
}
