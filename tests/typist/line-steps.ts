/*
 * Holds the steps that a simulated user takes on the lines of a bill, from picking an item to
 * removing a line. Each one works the form through `hands` and makes the same change to `bill`.
 * Steps on an existing line go through `ofSomeLine`, which draws the line and does nothing on an
 * empty bill. A line's index in `bill.lines` is also its data-line number on the page, so the
 * array has to keep the order of the rows.
 */
import type { Random } from '@main/testing/seeded-random';
import { goOn, goodsOf, type Line, NOTHING, TAX } from './bill';
import { fillShare } from './bill-steps';
import { field, option, PARTY, type Step, type Typist } from './typist';

const NEXT_ITEM = { what: 'input[placeholder="Search item by name or code..."]' };
export const cell = (line: number, cell: string) => ({ what: `[data-line="${line}"] [data-cell="${cell}"]` });

const quantityOf = ({ oneIn, below, amount }: Random) => (oneIn(4) ? amount(20) : 1 + below(20));

/**
 * An undefined price means that none was typed, which is not the same as a typed 0.
 */
const lineOf = (item: string): Line => ({ item, quantity: 1, price: undefined, discount: NOTHING, tax: TAX });

/** Another item brings its own price, discount and tax; the first one takes what was said before it had a name. */
export function rename(line: Line, item: string, typist: Typist): void {
  // The same name again keeps the discount, tax and price of the line.
  if (line.item === item) return;
  const { discount, tax, price } = line;
  // False for a line that had an item, and Object.assign skips false. A nameless line with tax 0
  // and price 250 keeps the 250 but gets TAX, because a 0 counts as not said.
  const said = !line.item && { discount, ...(tax && { tax }), ...(price && { price }) };
  Object.assign(line, lineOf(item), { quantity: line.quantity || 1 }, said);
  // Said of goods without a name, it is said anew of these.
  if ('rupees' in line.discount) line.discount = { ...line.discount, of: goodsOf(line, typist.bill) };
}

export const nextLine: Step = async (typist) => {
  const { hands, bill, prices, pick, oneIn } = typist;
  const item = pick([...prices.keys()]);
  const line = lineOf(item);
  await hands.click(NEXT_ITEM);
  // A click renews what `hands.sees()` answers, while typing alone does not.
  goOn(bill, hands.sees());

  const way = pick(['by mouse', 'by mouse', 'with Enter', 'with Tab', 'by leaving']);
  if (way === 'by mouse') await hands.click(option(item));
  else await hands.type(item);
  if (way === 'with Enter') await hands.press('Enter');
  if (way === 'with Tab') await hands.press('Tab');
  // On an empty bill the new line takes row 0, so row 1 is the one below it.
  const rowBelow = bill.lines.length === 0 ? [{ what: '[data-line="1"] input' }] : [];
  if (way === 'by leaving') await hands.click(pick([PARTY, field('Discount amount'), field('Shipping'), ...rowBelow]));
  // push answers the new length: the third line gives 3 - 1 = 2, its data-line.
  const index = bill.lines.push(line) - 1;

  const told = `picked ${item} ${way}`;
  // After leaving, the focus is elsewhere, and `hands.enter` below would type the quantity into
  // that field.
  if (way === 'by leaving' || oneIn(4)) return told;
  const quantity = quantityOf(typist);
  const entered = await (oneIn(2) ? hands.enter(quantity) : hands.fill(cell(index, 'quantity'), 'Qty', quantity));
  line.quantity = quantity;
  return `${told}, ${entered}`;
};

/** Something that the shop does not list. */
export const unknownItem: Step = async ({ hands, bill, oneIn }) => {
  await hands.click(NEXT_ITEM);
  goOn(bill, hands.sees());
  await hands.type('Umbrella');
  if (oneIn(2)) await hands.press('Tab');
  else await hands.click(PARTY);
  // The missing item marks the line as nameless, for `rename` and for the remedy that asks for an
  // item.
  bill.lines.push({ item: undefined, quantity: 1, price: undefined, discount: NOTHING, tax: 0 });
  return 'typed Umbrella as an item and went on';
};

type LineChange = (typist: Typist, line: Line, index: number) => Promise<string>;

const ofSomeLine =
  (change: LineChange): Step =>
  async (typist) => {
    const { lines } = typist.bill;
    const index = typist.below(60) % lines.length;
    return lines[index] && `line ${index + 1}: ${await change(typist, lines[index], index)}`;
  };

export const quantity = ofSomeLine(async (typist, line, index) => {
  const quantity = quantityOf(typist);
  const told = await typist.hands.fill(cell(index, 'quantity'), 'Qty', quantity);
  line.quantity = quantity;
  return told;
});

export const price = ofSomeLine(async ({ hands, pick, amount, below }, line, index) => {
  // Two in five are amounts, two in five multiples of 5 up to 1495, and one in five is 0.
  const price = pick([amount(2000), amount(2000), 5 * below(300), 5 * below(300), 0]);
  const told = await hands.fill(cell(index, 'rate'), 'Price', price);
  line.price = price;
  return told;
});

export const lineDiscount = ofSomeLine(async (typist, line, index) => {
  const cells = { percent: cell(index, 'discountPercent'), rupees: cell(index, 'discountAmount') };
  // A function, so that the marks are looked up when it is called and not before the typing.
  const isRead = () => !typist.hands.sees().wrongLines.includes(index);
  const { told, share } = await fillShare(typist, 'Disc', cells, () => isRead() && goodsOf(line, typist.bill));
  line.discount = share;
  return told;
});

export const lineTax = ofSomeLine(async ({ hands, pick }, line, index) => {
  const tax = pick([0, 5, 12, 18, 28]);
  const choice = tax === 0 ? 'None' : `GST@${tax}%`;
  line.tax = tax;
  return hands.choose({ what: `[data-line="${index}"] [aria-label="Tax %"]` }, choice);
});

export const otherItem = ofSomeLine(async (typist, line, index) => {
  const { hands, prices, pick } = typist;
  const item = pick([...prices.keys()]);
  await hands.click(cell(index, 'item'));
  await hands.press('Control+KeyA');
  await hands.type(item);
  // Comes before Enter, since that press looks at the page again and may report the line as left.
  rename(line, item, typist);
  await hands.press('Enter');
  return `typed ${item} over its item`;
});

export const removal = ofSomeLine(async ({ hands, bill }, _line, index) => {
  await hands.click({ what: `[data-line="${index}"] [aria-label="Remove line"]` });
  // Later lines move down by one, so the old index 2 becomes 1 when index 1 goes.
  bill.lines.splice(index, 1);
  return 'removed';
});
