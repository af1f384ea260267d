import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import type { ReportTotals } from '@renderer/foundation/reports/summary-cards';
import type { ReportDocumentOptions } from '@renderer/foundation/reports/to-report-document';
import { createContext, use } from 'react';

/** What the frame tells its content. */
interface ReportLayoutValue {
  loading: boolean;
  columns?: readonly GridColumn[];
  totals?: ReportTotals;
  /** Firm, period and filters as of now, for a second document such as that of a dialog. */
  documentBase?(): ReportDocumentOptions;
  /** The period's text and the way to pick another; absent for a report without a period. */
  emptyPeriod?: { text: string; change(): void };
}

export const ReportLayoutContext = createContext<ReportLayoutValue>({ loading: false });

export const useReportLayout = (): ReportLayoutValue => use(ReportLayoutContext);
