import type { GridApi } from '@mui/x-data-grid';
import { tr } from '@renderer/foundation/grid/report-texts';
import { rowsAsShown } from '@renderer/foundation/grid/rows-as-shown';
import { type ReportDocumentOptions, toReportDocument } from '@renderer/foundation/reports/to-report-document';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { loadFirms, pickFirm } from '@renderer/foundation/settings/firms';
import { todayYmd } from '@shared/format/days';
import type { ReportDocument } from '@shared/reports/report-document';
import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { type ActiveReportFilter, printedFilters } from '../filters/active-filters';
import { useDocumentActions, withTranslatedHeaders } from './document-actions';
import type { ReportLayoutProps } from './layout-props';
import { numberRows } from './number-rows';
import { documentColumnsFor } from './print-options';

/** The report as it is printed and exported. */
export function useReportDocument(
  props: ReportLayoutProps & { grid: RefObject<GridApi | null> },
  title: string,
  active: readonly ActiveReportFilter[],
  isReady: boolean,
) {
  const { report, columns, rows = report.rows, summary = [], printOptions, documentFooter = [] } = props;
  const { t } = useTranslation('reports');
  const firms = useRows(loadFirms, '');

  function documentBase(): ReportDocumentOptions {
    const { fromDate, toDate, filters } = report.view;
    const { asOfOnly } = report.frame.mode;
    // A statement of balances is worthless without its day.
    const needsDay = asOfOnly || props.endsToday;
    return {
      companyTitle: props.companyName ?? pickFirm(firms.rows, Number(filters.firmId))?.firmName,
      fromDate,
      toDate: toDate || (needsDay ? todayYmd() : ''),
      asOf: asOfOnly,
      appliedFilters: printedFilters(active),
      totalsLabel: t('layout.totalRow'),
    };
  }

  function build(): ReportDocument {
    const printed = printOptions ? documentColumnsFor(columns, printOptions) : columns;
    const shown = numberRows(rowsAsShown(rows, props.grid));
    const document = toReportDocument(title, withTranslatedHeaders(t, printed), shown, {
      ...documentBase(),
      summary: summary.map(({ label, value, format }) => ({
        label: tr(t, 'summary', label),
        value: Number(value) || 0,
        format,
      })),
      subtitleLines: props.documentSubtitle,
      totalFields: props.totalFields,
      totals: props.totals,
    });
    return { ...document, data: [...document.data, ...documentFooter] };
  }

  return { documentBase, actions: useDocumentActions(build, !isReady || firms.loading || rows.length === 0) };
}
