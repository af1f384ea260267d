import CircularProgress from '@mui/material/CircularProgress';
import { useToday } from '@renderer/foundation/dates/today';
import { tr, useReportText } from '@renderer/foundation/grid/report-texts';
import { Panel } from '@renderer/foundation/page/screens';
import { periodDetailLink } from '@renderer/foundation/reports/report-links';
import type { ReportSummaryCard } from '@renderer/foundation/reports/summary-cards';
import { formatCurrency } from '@shared/format/currency';
import { lazy, type ReactNode, Suspense, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSearchParams } from 'react-router';
import { useReportNavigate } from '../catalog/use-report-navigate';
import { useReportLayout } from '../frame/layout-context';
import { ReportGrid } from '../frame/report-grid';
import { ReportLayout } from '../frame/report-layout';
import { ChangePeriodButton, ReportPickFirst } from '../frame/report-states';
import { useReport } from '../frame/use-report';
import { fieldSum } from '../row-sums';
import { bucketGraphDays, countedPeriods, type GraphPeriod, groupingInForce, peakPeriod } from './graph-periods';
import type { TrendConfig } from './trend-configs';
import { TrendSwitches } from './trend-switches';

// The chart library is large, and the tables do without it.
const ReportTrendChart = lazy(() =>
  import('./report-trend-chart').then(({ ReportTrendChart }) => ({ default: ReportTrendChart })),
);

const GRAPH_DEFAULT_PERIOD = 'yearToDate';

/** A table report, or its chart while the address asks for that. */
export function TableOrTrend({ config, children }: { config: TrendConfig; children: ReactNode }) {
  const [query] = useSearchParams();
  return query.get('view') === 'chart' ? <TrendGraphReport config={config} /> : children;
}

function TrendGraphReport({ config }: { config: TrendConfig }) {
  const report = useReport(config.definitionRoute, { defaultPeriod: GRAPH_DEFAULT_PERIOD });
  const { rows, query } = report;
  const text = useReportText();
  const navigate = useReportNavigate();
  const grouping = groupingInForce(query.get('group'), rows.length);
  const isTable = query.get('chartView') === 'table';
  const periods = useMemo(
    () => bucketGraphDays(rows, grouping.id, config.fields, text('Week')),
    [rows, grouping, config, text],
  );
  const { cards, valueLabel, spoken } = useTrendSummary(config, periods, grouping.unit);
  const linkOf = ({ fromDate, toDate }: GraphPeriod) =>
    periodDetailLink(config.detailRoute, fromDate, toDate, query, config.detailParams);

  return (
    <ReportLayout
      report={report}
      description={config.description}
      columns={config.columns}
      rows={periods}
      totalFields={config.fields}
      totalsShown={isTable}
      summary={cards}
      chartParams={config.detailParams}
      scrollContent={!isTable}
    >
      <TrendSwitches grouping={grouping.id} isTable={isTable} onChange={report.setParams} />
      {isTable ? (
        <ReportGrid gridId={config.gridId} rows={periods} rowLink={linkOf} emptyTitle={config.emptyTitle} />
      ) : (
        <ChartPanel emptyText={text(config.emptyDescription)}>
          {periods.length > 0 && (
            <ReportTrendChart
              periods={periods}
              tone={config.tone}
              valueLabel={valueLabel}
              spokenSummary={spoken}
              onOpen={(period) => navigate(linkOf(period))}
            />
          )}
        </ChartPanel>
      )}
    </ReportLayout>
  );
}

function useTrendSummary(config: TrendConfig, periods: readonly GraphPeriod[], unit: string) {
  const { t } = useTranslation('reports');
  const today = useToday();
  const valueLabel = tr(t, 'summary', config.valueLabel);
  const peak = peakPeriod(periods);
  if (!peak) return { cards: [], valueLabel, spoken: '' };
  const total = fieldSum(periods, 'amount');
  const count = countedPeriods(periods, today);
  const averagePerPeriod = total / count;
  const peakLabel = config.peakLabel(unit);
  const cards: ReportSummaryCard[] = [
    { label: config.valueLabel, value: total, totalField: 'amount' },
    { label: `Average per ${unit}`, value: averagePerPeriod, caption: t('text.average_over_periods', { count }) },
    { label: peakLabel, value: peak.amount, caption: peak.period },
  ];
  const spoken = t('text.trend_chart_summary', {
    title: tr(t, 'titles', config.title),
    value: valueLabel,
    total: formatCurrency(total),
    count,
    best: `${tr(t, 'summary', peakLabel)} ${peak.period} (${formatCurrency(peak.amount)})`,
  });
  return { cards, valueLabel, spoken };
}

function ChartPanel({ emptyText, children }: { emptyText: string; children: ReactNode }) {
  const { loading } = useReportLayout();
  const progress = <CircularProgress size={28} sx={{ m: 'auto' }} />;
  const withoutChart = loading ? progress : <ReportPickFirst message={emptyText} picker={<ChangePeriodButton />} />;
  return (
    <Panel sx={{ flex: '1 0 auto', minHeight: 240, display: 'flex' }}>
      <Suspense fallback={progress}>{children || withoutChart}</Suspense>
    </Panel>
  );
}
