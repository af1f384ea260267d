import Box from '@mui/material/Box';
import { useGridApiRef } from '@mui/x-data-grid';
import { tr, useReportText } from '@renderer/foundation/grid/report-texts';
import { useScrollReturn } from '@renderer/foundation/page/left-views';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { FILL_COLUMN_SX, PAGE_GUTTER_SX, Panel } from '@renderer/foundation/page/screens';
import { summaryLineCards } from '@renderer/foundation/reports/summary-cards';
import { ReportSummaryLine } from '@renderer/foundation/reports/summary-line';
import { reportGridTotals } from '@renderer/foundation/reports/to-report-document';
import { type ReactNode, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { reportDescription, reportTitle } from '../catalog/catalog';
import { useReportMenuEntry } from '../catalog/use-catalog';
import { describeActiveFilters, filterLabel } from '../filters/active-filters';
import type { FilterState } from '../filters/control-props';
import { FilterControl } from '../filters/filter-control';
import { optionListOf } from '../filters/filter-options';
import { ReportFilterRow } from '../filters/filter-row';
import { isUnsetFilterValue, type ReportFilterSpec } from '../filters/filter-spec';
import { REQUIRED_WIDTH, ROW_PARTS } from '../filters/row-layout';
import { ReportHeaderTools } from './header-tools';
import { ReportLayoutContext } from './layout-context';
import type { ReportLayoutProps } from './layout-props';
import { PanelToggles, usePanels } from './panel-toggles';
import { ReportDateRangeButton } from './period-button';
import { asOfDayText, periodButtonText } from './period-text';
import { ReportErrorState, ReportPickFirst, ReportUnavailable } from './report-states';
import { OriginLink, ReportTitleMenu } from './title-tools';
import { useRecentEntry } from './use-recent-entry';
import type { FramedReport } from './use-report';
import { useReportDocument } from './use-report-document';

/**
 * The content is not squeezed below this height; in a low window the box around it scrolls
 * instead.
 */
const REPORT_CONTENT_MIN_HEIGHT = 240;

/** The frame around every report: header, filter row, summary line, and the content or what stands in its place. */
export function ReportLayout<Answered extends object, Shown extends object = Answered>(
  given: ReportLayoutProps<Answered, Shown>,
) {
  // Within the frame a row is a row.
  const props = given as unknown as ReportLayoutProps;
  const { report, columns, aside, filterExtras, filterExtrasWidth = REQUIRED_WIDTH } = props;
  const { pageId, mode, requiredKeys, offReason, isUpToDate } = report.frame;
  const { t } = useTranslation('reports');
  const text = useReportText();
  const { title, info } = useHeading(props);
  const { filters, active, specs, missing, areNamed } = useFilters(report);
  const panels = usePanels(pageId, aside?.defaultOpen);
  const { totals, cards } = useFigures(props, panels.aside.shown);
  // With the required filters picked, missing is undefined and there is no filter to ask for.
  const standIn = standInFor(props, title, missing && <PickFilter spec={missing} filters={filters} />);
  // Created here so that the content's grid and the documents share one handle, which is how a
  // document can follow the order on the screen.
  const grid = useGridApiRef();
  // A document needs an up-to-date answer, the names of the picked filter values and real content
  // on the screen; while one of these is lacking it is not ready.
  const isReady = isUpToDate && areNamed && !standIn;
  const { documentBase, actions } = useReportDocument({ ...props, grid }, title, active, isReady);
  const periodButton = useRef<HTMLButtonElement>(null);
  const content = useRef<HTMLElement>(null);
  // Chart counts only for a report that offers the switch, so a stray view in the query of another
  // report is not taken for one.
  useRecentEntry(report, Boolean(props.chartParams) && report.query.get('view') === 'chart');

  const hasPeriod = !mode.hideDateRange;
  const period = hasPeriod && (
    <ReportDateRangeButton
      ref={periodButton}
      value={report.view}
      onChange={report.setPeriod}
      asOf={mode.asOfOnly}
      labels={props.dateLabels}
    />
  );
  const emptyPeriod = {
    title: mode.asOfOnly
      ? t('layout.nothingAsOf', { day: asOfDayText(report.view, text) })
      : t('layout.nothingFor', { period: periodButtonText(report.view, text) }),
    // Clicks the period button itself, so the panel opens anchored to it just as it does for a
    // user.
    change: () => periodButton.current?.click(),
  };
  // The summary toggle needs cards to fold away. Opening the chart panel takes its cards out of
  // the line, so this toggle can come and go with that panel.
  const toggles = (aside || cards.length > 0) && (
    <PanelToggles aside={aside && panels.aside} summary={cards.length > 0 ? panels.summary : undefined} />
  );

  return (
    <ReportLayoutContext
      value={{ loading: report.loading, grid, columns, totals, documentBase, ...(hasPeriod && { emptyPeriod }) }}
    >
      <PageHeader
        title={title}
        info={info}
        backTo={{ label: t('menu.title'), href: '/reports' }}
        titleMenu={<ReportTitleMenu />}
        crumb={<OriginLink />}
        toolbar={!offReason && <ReportHeaderTools {...props} documents={actions} />}
      />
      <Box sx={{ ...FILL_COLUMN_SX, ...PAGE_GUTTER_SX, pt: 1, gap: 0.5, height: '100%', overflow: 'hidden auto' }}>
        {!offReason && (hasPeriod || specs.length > 0 || filterExtras || toggles) && (
          <ReportFilterRow
            specs={specs}
            requiredKeys={requiredKeys}
            filters={filters}
            active={active}
            leading={filterExtras}
            leadingWidth={filterExtrasWidth}
            period={period}
            periodWidth={mode.asOfOnly ? ROW_PARTS.periodAsOf : ROW_PARTS.periodRange}
            trailing={toggles}
          />
        )}
        {!standIn && panels.summary.shown && <ReportSummaryLine cards={cards} isWaiting={!report.answer} />}
        <Box
          ref={content}
          onScroll={useScrollReturn('report', content)}
          data-testid="report-content"
          data-up-to-date={isUpToDate}
          sx={{
            ...FILL_COLUMN_SX,
            mt: 0.5,
            gap: 1,
            minHeight: REPORT_CONTENT_MIN_HEIGHT,
            overflow: props.scrollContent ? 'auto' : 'hidden',
          }}
        >
          {!standIn && aside && panels.aside.shown && (
            <Panel sx={{ maxHeight: '45%', overflow: 'auto', flexShrink: 0 }}>{aside.content}</Panel>
          )}
          {standIn || props.children}
        </Box>
      </Box>
    </ReportLayoutContext>
  );
}

function useHeading({ report, forceTitle, description, notes = [] }: ReportLayoutProps) {
  const { t } = useTranslation('reports');
  const text = useReportText();
  const { pageId } = report.frame;
  const entry = useReportMenuEntry(`/reports/${pageId}`);
  // A forced title wins over that of the menu entry, and the catalogue's title serves a page that
  // has no entry.
  return {
    title: forceTitle ? tr(t, 'titles', forceTitle) : (entry?.title ?? reportTitle(t, pageId)),
    info: [description ? text(description) : reportDescription(t, pageId), ...notes.map(text)].join(' '),
  };
}

function useFilters({ view, setFilters, frame: { specs, lists, requiredKeys } }: FramedReport) {
  const { t } = useTranslation('reports');
  const values = view.filters;
  const active = useMemo(() => describeActiveFilters(t, specs, values, lists), [t, specs, values, lists]);
  const isUnset = (spec: ReportFilterSpec) => isUnsetFilterValue(values[spec.key]);
  // Required filters still unset are held back from the row and asked for one at a time, in the
  // order of specs. With two unset, the first takes the place of the content; once it is picked it
  // moves into the row and the second is asked for.
  const unpicked = specs.filter((spec) => requiredKeys.includes(spec.key) && isUnset(spec));
  return {
    filters: { values, lists, onChange: setFilters },
    active,
    /** A required filter joins the row once it is picked. */
    specs: specs.filter((spec) => !unpicked.includes(spec)),
    missing: unpicked[0],
    /** The names of the picked parties, items and so on have arrived, so a document can state them. */
    areNamed: specs.every((spec) => isUnset(spec) || !optionListOf(spec, lists).loading),
  };
}

function useFigures(props: ReportLayoutProps, isAsideOpen: boolean) {
  const { report, columns, rows = report.rows, totalFields, summary = [], aside, totalsShown = true } = props;
  // An empty totals object counts as not given, so the sums over the rows apply.
  const given = props.totals && Object.keys(props.totals).length > 0 ? props.totals : undefined;
  // Memoized because ReportGrid fits its columns anew whenever it gets another totals object.
  const totals = useMemo(
    () => given ?? reportGridTotals(columns, rows, totalFields),
    [given, columns, rows, totalFields],
  );
  // The count comes from the same rows as the sums, so a screen that gives its own rows gets cards
  // that agree with its totals.
  const own = summaryLineCards(summary, totalsShown ? totals : undefined, rows.length);
  return { totals, cards: [...((!isAsideOpen && aside?.summary) || []), ...own] };
}

/** What stands in place of the content, if anything does. */
function standInFor(props: ReportLayoutProps, title: string, pickFilter: ReactNode): ReactNode {
  const { report, selection, error = report.frame.error } = props;
  // The order of the checks sets what wins: the reason for an unavailable report, then an error,
  // then a required filter, and last the screen's own selection. Even an empty error text counts
  // as a failure, since the check is for undefined.
  const { offReason } = report.frame;
  if (offReason) return <ReportUnavailable title={title} reason={offReason} />;
  if (error !== undefined) return <ReportErrorState message={error} onRetry={report.refresh} />;
  return (
    pickFilter || (selection?.missing && <ReportPickFirst message={selection.message} picker={selection.picker} />)
  );
}

/**
 * Places the filter's real control in the content with the usual onChange, so a pick here changes
 * the same state as one in the filter row.
 */
function PickFilter({ spec, filters }: { spec: ReportFilterSpec; filters: FilterState }) {
  const { t } = useTranslation('reports');
  return (
    <ReportPickFirst
      message={t('layout.pickFirst', { filter: filterLabel(t, spec) })}
      picker={<FilterControl spec={spec} filters={filters} width={320} autoFocus />}
    />
  );
}
