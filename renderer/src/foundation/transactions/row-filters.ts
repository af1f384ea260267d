import { withPlainApostrophes } from '@shared/format/as-seen';
import { ymd } from '@shared/format/days';

export const PARTY_TXN_PERIODS = ['allTime', 'thisMonth', 'lastMonth', 'thisYear', 'custom'] as const;

/** Both ends belong to the range; an empty one leaves it open. */
export function txnInDateRange(date: string | null | undefined, from?: string, to?: string): boolean {
  const day = ymd(date ?? '');
  return !(from && day < from) && !(to && day > to);
}

/** The rows whose texts hold every word of the search, in any order and letter case. */
export function withEveryWord<Row>(
  rows: readonly Row[],
  search: string,
  textsOf: (row: Row) => readonly unknown[],
): readonly Row[] {
  const words = withPlainApostrophes(search).toLowerCase().match(/\S+/g);
  if (!words) return rows;
  return rows.filter((row) => {
    const text = withPlainApostrophes(textsOf(row).join(' ')).toLowerCase();
    return words.every((word) => text.includes(word));
  });
}
