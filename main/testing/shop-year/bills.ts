import { roundToCents } from '@shared/format/rounded-amounts';
import { CHEQUE, type Footer, type Line } from './books';
import { anyAccount, type Shop } from './shop';

/** Lines and footer, with every amount worked out as the form does it. */
export interface Bill {
  lines: Line[];
  footer: Footer;
  total: number;
}

const percentOf = (base: number, percent: number): number => roundToCents((base * percent) / 100);

type Goods = Pick<Line, 'itemId' | 'quantity' | 'rate' | 'discountPercent' | 'taxId'>;

function lineFor({ taxes }: Shop, goods: Goods): Line {
  const gross = roundToCents(goods.quantity * goods.rate);
  const discountAmount = percentOf(gross, goods.discountPercent);
  const taxAmount = percentOf(gross - discountAmount, taxes.find(({ id }) => id === goods.taxId)?.rate ?? 0);
  const total = roundToCents(gross - discountAmount + taxAmount);
  return { ...goods, freeQuantity: 0, discountAmount, taxAmount, total };
}

function randomLine(shop: Shop, itemId: number, taxIncluded: boolean): Line {
  const { random, taxes } = shop;
  const quantity = random.oneIn(4) ? random.amount(9) : 1 + random.below(9);
  const tax = random.oneIn(3) ? undefined : random.pick(taxes);
  const price = random.amount(300);
  const rate = taxIncluded && tax ? (price * 100) / (100 + tax.rate) : price;
  return lineFor(shop, {
    itemId,
    quantity,
    rate,
    discountPercent: random.pick([0, 0, 5, 12.5]),
    taxId: tax?.id ?? null,
  });
}

/** A bill for some of these items. Only that of an invoice, order or return has free goods and charges. */
export function randomBill(
  shop: Shop,
  itemIds: readonly number[],
  { isDocument = false, taxIncluded = false, taxRate = 0 } = {},
): Bill {
  const { random } = shop;
  const lines = Array.from({ length: 1 + random.below(4) }, () => ({
    ...randomLine(shop, random.pick(itemIds), taxIncluded),
    freeQuantity: isDocument && random.oneIn(8) ? 1 : 0,
  }));
  return billOf(shop, lines, { isDocument, taxRate });
}

/** A bill for some of the goods of another one. */
export function billForPartOf(shop: Shop, { lines }: Pick<Bill, 'lines'>): Bill {
  const { random } = shop;
  const kept = lines.filter(() => !random.oneIn(3));
  const part = (kept.length > 0 ? kept : lines).map((line) =>
    lineFor(shop, { ...line, quantity: random.oneIn(2) ? line.quantity : Math.ceil(line.quantity / 2) }),
  );
  return billOf(shop, part);
}

function billOf(shop: Shop, lines: Line[], { isDocument = false, taxRate = 0 } = {}): Bill {
  const { random } = shop;
  const sum = roundToCents(lines.reduce((before, line) => before + line.total, 0));
  const discountPercent = random.pick([0, 0, 2, 10]);
  const discount = percentOf(sum, discountPercent);
  const tax = percentOf(sum - discount, taxRate);
  const charge = () => (isDocument && random.oneIn(6) ? random.amount(40) : 0);
  const charges: Footer['charges'] = [charge(), charge(), charge()];
  const exact = roundToCents(sum - discount + tax + charges[0] + charges[1] + charges[2]);
  const total = random.oneIn(2) ? Math.round(exact) : exact;
  return { lines, total, footer: { discountPercent, discount, tax, charges, roundOff: roundToCents(total - exact) } };
}

/** Nothing, a part or all of a total, and sometimes even more. */
export const randomPaid = ({ random }: Shop, total: number, mayExceed = false): number =>
  mayExceed && random.oneIn(12)
    ? roundToCents(total + random.amount(100))
    : random.pick([0, Math.min(total, random.amount(total)), total]);

/** Cash, a bank or a cheque. */
export const randomPaymentAccount = (shop: Shop): number => (shop.random.oneIn(4) ? CHEQUE : anyAccount(shop));
