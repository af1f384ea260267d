import { CASH_SALE_PARTY } from '@shared/parties/walk-in';
import dayjs from 'dayjs';

/** What a person means by a bill, and what it comes to by his own reckoning. Knows nothing of the form. */

/** So many percent of a sum, or so many rupees: those are its share from then on, also when the sum changes. */
export type Share = { percent: number } | { rupees: number; of?: number };

export interface Line {
  /** None while he has not said which of the shop's items he means. */
  item: string | undefined;
  quantity: number;
  /** None while he leaves the one that its item comes with. */
  price: number | undefined;
  discount: Share;
  tax: number;
}

export interface Bill {
  /** None until he has said whom it is for. */
  party: string | undefined;
  /** "yyyy-mm-dd"; today's until he says another one, and none while what he typed is no date. */
  date: string | undefined;
  isCash: boolean;
  pricesHoldTax: boolean;
  lines: Line[];
  discount: Share;
  tax: Share;
  charges: number[];
  isRounded: boolean;
  /** What he has put beside "Round Off" himself. Once the bill is saved, that is for what it came to then. */
  agreed: { rupees: number; of?: number; charges?: number } | undefined;
  /** What had come in on its order. */
  advance: { amount: number; isByBank: boolean };
  paid: number;
  isByBank: boolean;
  /** He has said how much. */
  isPaidSaid: boolean;
  /** What an item costs a party, before tax. */
  costOf: (item: string, party?: string) => number;
}

export const NOTHING: Share = { percent: 0 };

const NO_ADVANCE = { amount: 0, isByBank: false };

export const blankBill = (costOf: Bill['costOf']): Bill => ({
  party: undefined,
  date: dayjs().format('YYYY-MM-DD'),
  isCash: false,
  pricesHoldTax: false,
  lines: [],
  discount: NOTHING,
  tax: NOTHING,
  charges: [0, 0, 0],
  isRounded: true,
  agreed: undefined,
  advance: NO_ADVANCE,
  paid: 0,
  isByBank: false,
  isPaidSaid: false,
  costOf,
});

/** Half up. */
export const rounded = (value: number, places = 2): number => Math.floor(value * 10 ** places + 0.5) / 10 ** places;

const sum = (...values: number[]) => Number(values.reduce((sum, value) => sum + value, 0).toFixed(4));

function percentOf(share: Share): number {
  if ('percent' in share) return share.percent;
  return share.of ? rounded((share.rupees / share.of) * 100, 3) : 0;
}

function shareOf(share: Share, whole: number): number {
  if ('rupees' in share && (!share.of || share.of === whole)) return whole > 0 ? share.rupees : 0;
  return rounded((whole * percentOf(share)) / 100);
}

/** Of every item of `makeBigCompany`. */
export const TAX = 18;

/** What the line shows: an item's own price holds its own tax. */
export function priceOf({ item, price }: Line, { party, pricesHoldTax, costOf }: Bill): number {
  if (price !== undefined || !item) return price ?? 0;
  return rounded(costOf(item, party) * (pricesHoldTax ? 1 + TAX / 100 : 1));
}

const withoutTax = (line: Line, bill: Bill) =>
  bill.pricesHoldTax ? (priceOf(line, bill) * 100) / (100 + line.tax) : priceOf(line, bill);

export const goodsOf = (line: Line, bill: Bill) => rounded(line.quantity * withoutTax(line, bill));

function reckonLine(line: Line, bill: Bill) {
  const { item, quantity } = line;
  const goods = goodsOf(line, bill);
  const discount = shareOf(line.discount, goods);
  const taxed = sum(goods, -discount);
  const tax = rounded((taxed * line.tax) / 100);
  return { item, quantity, price: rounded(withoutTax(line, bill), 4), discount, tax, total: sum(taxed, tax) };
}

/** Less than a rupee rounds this one total only; more is its share of the goods, whatever those come to. */
function totalOf({ isRounded, agreed, charges }: Bill, exact: number): number {
  if (agreed && (!agreed.of || agreed.of === exact)) return sum(exact, agreed.rupees);
  const goods = agreed?.of ? sum(agreed.of, -(agreed.charges ?? 0)) : 0;
  const share =
    agreed && goods > 0 && Math.abs(agreed.rupees) >= 1 ? (agreed.rupees * sum(exact, -sum(...charges))) / goods : 0;
  return isRounded ? rounded(exact + share, 0) : exact;
}

export function reckon(bill: Bill) {
  const lines = bill.lines.map((line) => reckonLine(line, bill));
  const goods = sum(...lines.map(({ total }) => total));
  const discount = shareOf(bill.discount, goods);
  const taxed = sum(goods, -discount);
  const tax = shareOf(bill.tax, taxed);
  const exact = sum(taxed, tax, ...bill.charges);
  const total = totalOf(bill, exact);
  const { advance } = bill;
  // A walk-in has no account.
  const isPaidInFull = bill.isCash || (bill.party === CASH_SALE_PARTY && !bill.isPaidSaid);
  const paid = isPaidInFull ? Math.max(total, advance.amount) : sum(advance.amount, bill.paid);
  const byBank = sum(advance.isByBank ? advance.amount : 0, bill.isByBank ? paid - advance.amount : 0);
  return { lines, goods, discount, taxed, tax, roundOff: sum(total, -exact), paid, byBank, balance: sum(total, -paid) };
}

/** So many rupees are a share of what comes to at least as much. */
export const wholeOf = (rupees: number, whole: number): number => (rupees <= whole ? whole : 0);

const named = (share: Share, whole: number) => {
  if ('rupees' in share) share.of ||= wholeOf(share.rupees, whole);
};

/** Whether he has named more rupees than there are. */
export const isTooMuch = (share: Share, whole: number): boolean =>
  'rupees' in share && !share.of && share.rupees > whole;

/** What is marked as wrong, so that nobody can reckon with it yet. */
interface Unread {
  wrongLines: readonly number[];
  discountIsWrong: boolean;
}

/** He turns from a line to something else. What he had named in rupees before there was a price is its share now. */
export function goOn(bill: Bill, { wrongLines, discountIsWrong }: Unread): void {
  for (const [index, line] of bill.lines.entries())
    if (!wrongLines.includes(index)) named(line.discount, goodsOf(line, bill));
  if (wrongLines.length > 0) return;
  const { goods, taxed } = reckon(bill);
  named(bill.discount, goods);
  if (!discountIsWrong) named(bill.tax, taxed);
}

/**
 * The bill as a form shows it that opens it again: its prices are agreed, its tax is stored without a percent, and its
 * discount not at all once it came to nothing.
 */
export function reopen(bill: Bill): void {
  goOn(bill, { wrongLines: [], discountIsWrong: false });
  const { lines, discount, tax, taxed, roundOff, paid, balance } = reckon(bill);
  for (const [index, line] of bill.lines.entries()) {
    line.price = priceOf(line, bill);
    if (!lines[index]!.discount) line.discount = { percent: percentOf(line.discount) };
  }
  if (!discount) bill.discount = NOTHING;
  bill.tax = tax ? { rupees: tax, of: taxed } : NOTHING;
  if (bill.agreed) Object.assign(bill.agreed, { of: sum(paid, balance, -roundOff), charges: sum(...bill.charges) });
  bill.isRounded = roundOff !== 0;
  bill.party ??= CASH_SALE_PARTY;
  bill.isCash = false;
  bill.advance = NO_ADVANCE;
  bill.paid = paid;
  bill.isPaidSaid = balance !== 0 && (paid !== 0 || bill.party === CASH_SALE_PARTY);
}

/** The order as the form of its invoice shows it. What was paid on it stays, and he enters what is paid now. */
export function billOrder(bill: Bill): void {
  Object.assign(bill, {
    date: dayjs().format('YYYY-MM-DD'),
    advance: { amount: bill.paid, isByBank: bill.isByBank },
    paid: 0,
    isPaidSaid: false,
  });
}
