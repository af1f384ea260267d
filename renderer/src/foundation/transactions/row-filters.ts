import { withPlainApostrophes } from '@shared/format/as-seen';
import { ymd } from '@shared/format/days';

export const PARTY_TXN_PERIODS = ['allTime', 'thisMonth', 'lastMonth', 'thisYear', 'custom'] as const;

/** Both ends belong to the range; an empty one leaves it open. */
export function txnInDateRange(date: string | null | undefined, from?: string, to?: string): boolean {
  const day = ymd(date ?? '');
  return !(from && day < from) && !(to && day > to);
}

/** The rows whose lower-case text holds every word of the search, in any order. */
export function withEveryWord<Row>(rows: readonly Row[], search: string, textOf: (row: Row) => string): readonly Row[] {
  const words = withPlainApostrophes(search).toLowerCase().match(/\S+/g);
  if (!words) return rows;
  return rows.filter((row) => {
    const text = withPlainApostrophes(textOf(row));
    return words.every((word) => text.includes(word));
  });
}
