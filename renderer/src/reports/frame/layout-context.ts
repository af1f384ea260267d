import type { GridApi } from '@mui/x-data-grid';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import type { ReportTotals } from '@renderer/foundation/reports/summary-cards';
import type { ReportDocumentOptions } from '@renderer/foundation/reports/to-report-document';
import { createContext, type RefObject, use } from 'react';

/** What the frame tells its content. */
interface ReportLayoutValue {
  loading: boolean;
  /** Documents follow the order of the grid that takes it. */
  grid?: RefObject<GridApi | null>;
  columns?: readonly GridColumn[];
  totals?: ReportTotals;
  /** Firm, period and filters as of now, for a second document such as that of a dialog. */
  documentBase?(): ReportDocumentOptions;
  /** What an empty report says of its period, and the way to pick another; absent for a report without a period. */
  emptyPeriod?: { title: string; change(): void };
}

export const ReportLayoutContext = createContext<ReportLayoutValue>({ loading: false });

export const useReportLayout = (): ReportLayoutValue => use(ReportLayoutContext);
