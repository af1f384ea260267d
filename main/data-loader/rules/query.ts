import { toLocalDate, ymd } from '@shared/format/days';
import { toNum } from '@shared/format/lenient-numbers';
import type { ReportFilters } from '@shared/reports/report-result';

/** Two days, "yyyy-mm-dd", both included. An empty one leaves that side open. */
export interface Period {
  fromDate: string;
  toDate: string;
}

/**
 * The common filters as loaders take them; an id of 0 narrows nothing. The record is bound to a statement as it is, so
 * SQL names its fields: `@firmId`.
 */
export interface ReportQuery extends Period {
  firmId: number;
  nameId: number;
  itemId: number;
  categoryId: number;
  partyGroupId: number;
  /** Never read from the payload: the handler of a report that has this filter decides whose records are shown. */
  createdBy: number;
}

/** A period, narrowed by these ids. */
export type Query<Id extends keyof ReportQuery = never> = Period & Pick<ReportQuery, Id>;

/** The day of a filter, or the empty text. */
export function ymdOf(value: unknown): string {
  const date = toLocalDate(value);
  return date ? ymd(date) : '';
}

export const periodOf = (fromDate: unknown, toDate: unknown): Period => ({
  fromDate: ymdOf(fromDate),
  toDate: ymdOf(toDate),
});

export const queryOf = (filters: ReportFilters): ReportQuery => ({
  ...periodOf(filters.fromDate, filters.toDate),
  firmId: toNum(filters.firmId),
  nameId: toNum(filters.nameId),
  itemId: toNum(filters.itemId) || toNum(filters.item),
  categoryId: toNum(filters.categoryId),
  partyGroupId: toNum(filters.partyGroupId),
  createdBy: 0,
});

/** The whole numbers above 0 in a list, or in a text with commas, each once. */
export function idList(value: unknown): number[] {
  const elements: unknown[] = Array.isArray(value) ? value : String(value ?? '').split(',');
  return [...new Set(elements.map(Number).filter((id) => Number.isInteger(id) && id > 0))];
}
