/*
 * Holds the argument types and the conversion shared by report modules: loose days and ids go
 * through query into a ReportQuery, and ofFirm wraps a loader so it can be called with a period
 * and a firm.
 */
import { periodOf, queryOf, type ReportQuery } from '@main/data-loader/rules/query';
import type { SalePurchaseQuery } from '@main/data-loader/sale-purchase';
import type { DataSource } from '@main/db/data-source';
import { toNum } from '@shared/format/lenient-numbers';

export type ReportDay = Date | string | null | undefined;
export type Id = number | string | null;
type Ids = Partial<Record<Exclude<keyof ReportQuery, 'fromDate' | 'toDate'>, Id>>;
export type Filters = Ids & { fromDate?: ReportDay; toDate?: ReportDay };
export type TradeFilters = Partial<Pick<SalePurchaseQuery, 'txnType' | 'paymentTypeIds' | 'paymentStatus' | 'search'>>;

/**
 * Later spreads win, so the normalised period replaces dates that came along in ids, and createdBy
 * ends up as the toNum result.
 */
export const query = (from: ReportDay, to: ReportDay, ids: Ids = {}): ReportQuery => ({
  ...queryOf(ids as Parameters<typeof queryOf>[0]),
  ...periodOf(from, to),
  createdBy: toNum(ids.createdBy),
});

/** The usual arguments: a period and a firm. */
export const ofFirm =
  <Answer>(load: (db: DataSource, query: ReportQuery) => Answer) =>
  (db: DataSource, from?: ReportDay, to?: ReportDay, firmId?: Id): Answer =>
    load(db, query(from, to, { firmId }));
