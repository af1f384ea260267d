import dayjs from 'dayjs';
import { rounded } from './bill';

/** What a person means by an expense, an income or a payment. Knows nothing of the form. */

export interface EntryLine {
  item: string;
  quantity: number;
  /** 0 until he has said what one costs. */
  price: number;
}

export interface Entry {
  /** What the money was for; a payment tells only whose it was. */
  category: string | undefined;
  party: string | undefined;
  /** The expense may stay unpaid in part, and names its party. */
  hasTax: boolean;
  date: string;
  account: string;
  lines: EntryLine[];
  /** What he said that it all comes to, for as long as the prices do not say so. */
  total: number | undefined;
  paid: number;
}

export const blankEntry = (): Entry => ({
  category: undefined,
  party: undefined,
  hasTax: false,
  date: dayjs().format('YYYY-MM-DD'),
  account: 'Cash',
  lines: [],
  total: undefined,
  paid: 0,
});

/** A total that he has said is the price of the only line, whatever that cost last time. */
export const mayNameTotal = ({ lines, total }: Entry): boolean =>
  lines.length === 0 || (lines.length === 1 && (total !== undefined || lines[0]!.price === 0));

/** He says more than a total: what he has said so far is the price of the first line. */
export function leaveTotal(entry: Entry): void {
  const [first] = entry.lines;
  if (first && entry.total !== undefined) first.price = entry.total / first.quantity;
  entry.total = undefined;
}

const amountOf = ({ quantity, price }: EntryLine) => rounded(quantity * price);

export function reckonEntry({ lines, total, hasTax, paid }: Entry) {
  const amounts = total === undefined ? lines.map(amountOf) : lines.map(() => total);
  const sum = total ?? rounded(rounded(amounts.reduce((sum, amount) => sum + amount, 0)), 0);
  return {
    lines: lines.map(({ item, quantity }, index) => ({ item, quantity, amount: amounts[index] })),
    paid: hasTax ? paid : sum,
    balance: hasTax ? rounded(sum - paid) : 0,
  };
}
