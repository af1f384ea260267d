import { compareTexts } from '@shared/format/compare-texts';

/** Rows whose names differ only in case keep their order. */
export function sortByName<Row>(rows: readonly Row[], nameOf: (row: Row) => string): Row[] {
  return rows
    .map((row) => ({ row, key: nameOf(row).toLowerCase() }))
    .sort((one, other) => compareTexts(one.key, other.key))
    .map(({ row }) => row);
}

/** The alphabet of the system's language. Kept, because making one takes longer than a sort. */
export const compareAlphabetically = new Intl.Collator().compare;

/** In place. Rows of a day that tie, or that have no id, keep their order. */
export const sortByDayThenId = <Row extends { date: string; sortId: number }>(rows: Row[]): Row[] =>
  rows.sort(
    (one, other) => compareTexts(one.date, other.date) || (one.sortId && other.sortId && one.sortId - other.sortId),
  );
