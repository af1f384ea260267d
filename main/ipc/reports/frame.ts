import { queryOf, type ReportQuery } from '@main/data-loader/rules/query';
import { type DataSource, getRequiredDataSource } from '@main/db/data-source';
import { errorText } from '@main/support/error-text';
import { getCurrencySymbol } from '@shared/format/my-double';
import type { ReportId } from '@shared/reports/registry';
import type { ReportFilters, ReportMetadata, ReportResult, RowsOf } from '@shared/reports/report-result';

/** Never waits, so that no write lands between its queries. */
type Load<Answer, Filters = ReportFilters> = (db: DataSource, query: ReportQuery, filters: Filters) => Answer;

const makeMetadata = (reportId: ReportId, filters: ReportFilters = {}): ReportMetadata => ({
  reportId,
  generatedAt: new Date().toISOString(),
  fromDate: filters.fromDate || null,
  toDate: filters.toDate || null,
  firmId: filters.firmId || null,
  appliedFilters: filters,
  currencyCode: getCurrencySymbol(),
  decimalPlaces: 2,
});

export function wrapResult<Data extends object, Summary>(
  data: Data,
  summary: Summary,
  reportId: ReportId,
  filters?: ReportFilters,
): ReportResult<Data, Summary> {
  const rows = Array.isArray(data) ? data : 'transactions' in data ? data.transactions : [];
  return { data, rows: rows as RowsOf<Data>, summary, metadata: makeMetadata(reportId, filters) };
}

/** The handler of a report. A failure is raised to the window: no part of a report may pass for the whole. */
export const report =
  <Answer, Filters extends ReportFilters = ReportFilters>(load: Load<Answer, Filters>) =>
  (sent?: Filters | null): Answer => {
    const filters = sent ?? ({} as Filters);
    try {
      return load(getRequiredDataSource(), queryOf(filters), filters);
    } catch (cause) {
      throw new Error(`Report query failed: ${errorText(cause)}`, { cause });
    }
  };

/** The same for a report that is its data alone, without a summary. */
export const plainReport = <Data extends object>(reportId: ReportId, load: Load<Data>) =>
  report((db, query, filters): ReportResult<Data> => wrapResult(load(db, query, filters), {}, reportId, filters));
