import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import type { FieldOf } from '@renderer/foundation/reports/report-columns';
import type { ReportSummaryCard, ReportTotals } from '@renderer/foundation/reports/summary-cards';
import type { ReportRow } from '@shared/reports/report-cells';
import type { ReactNode } from 'react';
import type { DateLabels } from './period-button';
import type { ReportPrintOptionsMenu } from './print-options';
import type { FramedReport } from './use-report';

/** Texts are given in English and looked up by the frame, unless said otherwise. */
export interface ReportLayoutProps<Answered extends object = object, Shown extends object = Answered> {
  report: FramedReport<Answered>;
  /** In place of the report's title in the menu. */
  forceTitle?: string;
  /** In place of the catalogue's description, in the information tooltip. */
  description?: string;
  /** Further sentences of that tooltip. */
  notes?: readonly string[];

  /** Of the documents, and of a grid that names none. Memoize them. */
  columns: readonly (GridColumn & { field: NoInfer<FieldOf<Shown>> })[];
  /** Of the documents; those of the answer unless given. Memoize them. */
  rows?: readonly Shown[];
  /** The fields to add up for the totals row. Keep the list constant. */
  totalFields?: readonly string[];
  /** A ready totals row, which wins over the sums. */
  totals?: ReportTotals;
  /** False while no totals row is on the screen, so that the cards that repeat it show. */
  totalsShown?: boolean;
  /** Neither shown nor printed before an answer is there. */
  summary?: readonly ReportSummaryCard[];

  /** Lines under the title of a document, in the user's language. */
  documentSubtitle?: readonly string[];
  /** Rows that follow the data in a document. */
  documentFooter?: readonly ReportRow[];
  /** In documents, in place of the picked or the default firm. */
  companyName?: string;
  /** A failure of the screen's own, in the user's language. It wins over that of the request. */
  error?: string;
  printOptions?: ReportPrintOptionsMenu;
  /** While no end day is picked, documents name today. A report that is `asOfOnly` does so by itself. */
  endsToday?: boolean;

  dateLabels?: DateLabels;
  /** A control of the screen's own, first in the filter row. */
  filterExtras?: ReactNode;
  filterExtrasWidth?: number;
  headerExtras?: ReactNode;
  createAction?: { label: string; onClick(): void };
  /** Gives the header a switch between table and chart, which carries the period and these filters along. */
  chartParams?: readonly string[];
  /** A panel above the content. While it is closed, its cards lead the summary line. */
  aside?: { content: ReactNode; summary?: readonly ReportSummaryCard[]; defaultOpen?: boolean };
  /** A pick that the screen needs before it has content. The message is in the user's language. */
  selection?: { missing: boolean; message?: string; picker?: ReactNode };
  /** For content that does not scroll by itself, as a grid does. */
  scrollContent?: boolean;
  children: ReactNode;
}
