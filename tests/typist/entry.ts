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
  /** A sum of prices is. */
  isRounded: boolean;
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
  isRounded: true,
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

const sumOf = (lines: readonly EntryLine[]) => rounded(lines.reduce((sum, line) => sum + amountOf(line), 0));

export function reckonEntry({ lines, total, isRounded, hasTax, paid }: Entry) {
  const amounts = total === undefined ? lines.map(amountOf) : lines.map(() => total);
  const sum = total ?? rounded(sumOf(lines), isRounded ? 0 : 2);
  return {
    lines: lines.map(({ item, quantity }, index) => ({ item, quantity, amount: amounts[index] })),
    paid: hasTax ? paid : sum,
    balance: hasTax ? rounded(sum - paid) : 0,
  };
}

/** The entry as its form shows it that opens it again: its price is known, and stays exact unless it was rounded. */
export function reopenEntry(entry: Entry): void {
  const { paid, balance } = reckonEntry(entry);
  entry.isRounded = entry.total === undefined && rounded(paid + balance) !== sumOf(entry.lines);
  if (entry.lines.length > 0) leaveTotal(entry);
}
