/*
 * Makes up random bills and works out their amounts. Goods become lines with discount and tax of
 * their own, and the lines are then summed into a footer and a total. A bill for other quantities
 * goes the same way, so both follow the same arithmetic. Chance comes from the shop's seeded
 * random, so an added, dropped or moved draw changes what comes after it in a run.
 */
import { TxnITCConstants } from '@shared/vocabulary/input-tax-credit';
import { CHEQUE, type Footer, type Line, type Txn } from './books';
import { anyAccount, type Shop } from './shop';

/** Lines and footer, with every amount worked out as the form does it. */
export interface Bill {
  lines: Line[];
  footer: Footer;
  total: number;
  /**
   * When true, total leaves out the tax that the lines and the footer still show.
   */
  reverseCharge: boolean;
}

type Goods = Pick<Line, 'itemId' | 'quantity' | 'rate' | 'discountPercent' | 'taxId' | 'itcApplicable'>;

/**
 * Rounds at every step, and taxes what is left after the discount: 2 at 100 less 5 percent is 200
 * - 10 = 190, with 10 percent tax 19, in total 209. Without a known tax the rate is 0.
 */
function lineFor({ taxes, round }: Shop, goods: Goods): Line {
  const gross = round(goods.quantity * goods.rate);
  const discountAmount = round((gross * goods.discountPercent) / 100);
  const taxRate = taxes.find(({ id }) => id === goods.taxId)?.rate ?? 0;
  const taxAmount = round(((gross - discountAmount) * taxRate) / 100);
  const total = round(gross - discountAmount + taxAmount);
  return { ...goods, freeQuantity: 0, discountAmount, taxAmount, total };
}

function randomLine(shop: Shop, itemId: number, taxIncluded: boolean): Line {
  const { random, taxes } = shop;
  const quantity = random.oneIn(4) ? random.amount(9) : 1 + random.below(9);
  const tax = random.oneIn(3) ? undefined : random.pick(taxes);
  const price = random.amount(300);
  // Takes the tax out of a price that includes it: 110 with 10 percent gives a rate of 100. The
  // rate itself is not rounded, only the amounts made from it.
  const rate = taxIncluded && tax ? (price * 100) / (100 + tax.rate) : price;
  return lineFor(shop, {
    itemId,
    quantity,
    rate,
    discountPercent: random.pick([0, 0, 5, 12.5]),
    taxId: tax?.id ?? null,
    itcApplicable: random.oneIn(9) ? TxnITCConstants.ITC_INELIGIBLE_OTHERS : TxnITCConstants.ITC_ELIGIBLE,
  });
}

/** A bill for some of these items. Only that of an invoice, order or return has free goods and charges. */
export function randomBill(
  shop: Shop,
  itemIds: readonly number[],
  { isDocument = false, taxIncluded = false, taxRate = 0, reverseCharge = false } = {},
): Bill {
  const { random } = shop;
  // One to four lines, drawn independently, so an item can stand on several.
  const lines = Array.from({ length: 1 + random.below(4) }, () => ({
    ...randomLine(shop, random.pick(itemIds), taxIncluded),
    freeQuantity: isDocument && random.oneIn(8) ? 1 : 0,
  }));
  const charge = () => (isDocument && random.oneIn(6) ? random.amount(40) : 0);
  return billOf(shop, lines, { taxRate, reverseCharge, charges: [charge(), charge(), charge()] });
}

/** A bill for the same goods in other quantities, with the discount and the charges of before. */
export function billForQuantities(
  shop: Shop,
  bill: Pick<Txn, 'lines' | 'footer' | 'reverseCharge'>,
  quantities: number[],
) {
  const lines = bill.lines.flatMap((line, index) => {
    // Quantities go by the position of the line, and a line at 0 is dropped.
    const quantity = quantities[index]!;
    // lineFor sets the free goods to 0, so those of before are put back, whatever the new
    // quantity.
    return quantity > 0 ? { ...lineFor(shop, { ...line, quantity }), freeQuantity: line.freeQuantity } : [];
  });
  const { discountPercent, charges } = bill.footer!;
  // The discount is handed over even when it is 0, as billOf would otherwise draw one. Whether the
  // total is rounded is drawn again.
  return billOf(shop, lines, { discountPercent, charges, reverseCharge: bill.reverseCharge });
}

interface BillOptions {
  taxRate?: number;
  reverseCharge?: boolean;
  discountPercent?: number;
  charges?: Footer['charges'];
}

function billOf(
  { random, round }: Shop,
  lines: Line[],
  {
    taxRate = 0,
    reverseCharge = false,
    discountPercent = random.pick([0, 0, 2, 10]),
    charges = [0, 0, 0],
  }: BillOptions,
): Bill {
  const sum = round(lines.reduce((before, line) => before + line.total, 0));
  // With reverse charge the party is not owed the tax of the lines, so the discount is taken from
  // the sum without it.
  const owed = reverseCharge ? round(sum - lines.reduce((before, line) => before + line.taxAmount, 0)) : sum;
  const discount = round((owed * discountPercent) / 100);
  const tax = round(((sum - discount) * taxRate) / 100);
  // A sum of 200 less 10 percent is 180, and 5 percent tax on that is 9, so 189 before charges.
  // With reverse charge the 9 stays in the footer but is not added.
  const exact = round(owed - discount + (reverseCharge ? 0 : tax) + charges[0] + charges[1] + charges[2]);
  // Half of the bills are rounded to a whole amount: 189.40 becomes 189 with a roundOff of -0.40.
  // Otherwise roundOff is 0.
  const total = random.oneIn(2) ? Math.round(exact) : exact;
  const footer = { discountPercent, discount, tax, charges, roundOff: round(total - exact) };
  return { lines, total, footer, reverseCharge };
}

/** Nothing, a part or all of a total, and sometimes even more. */
export const randomPaid = ({ random, round }: Shop, total: number, mayExceed = false): number =>
  mayExceed && random.oneIn(12)
    ? round(total + random.amount(100))
    : random.pick([0, Math.min(total, random.amount(total)), total]);

/** Cash, a bank or a cheque. */
export const randomPaymentAccount = (shop: Shop): number => (shop.random.oneIn(4) ? CHEQUE : anyAccount(shop));
