/** What the ledger of the cash and that of a bank have in common. */
import { compareTexts } from '@shared/format/compare-texts';
import { ymd } from '@shared/format/days';

/** A row with the moment that orders it among those of its day. */
export interface LedgerEntry<Row> {
  row: Row;
  stamp: string;
}

export function stampOf(stored: string | null): string {
  const stamp = String(stored ?? '').replace('T', ' ');
  return stamp.length < 19 ? `${ymd(stamp)} 00:00:00` : stamp.slice(0, 19);
}

/** Rows of the same day and moment stay in the order in which they came. */
export const newestFirst = <Row extends { date: string }>(entries: LedgerEntry<Row>[]): Row[] =>
  entries
    .sort((one, other) => compareTexts(other.row.date, one.row.date) || compareTexts(other.stamp, one.stamp))
    .map(({ row }) => row);

/** How an expense is named: "Ali (Rent)", or by its category alone. */
export const expenseName = (payee: string | null, category: string | null): string =>
  payee ? `${payee} (${category ?? ''})` : (category ?? '');
