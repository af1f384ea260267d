import Box from '@mui/material/Box';
import { keyframes, useTheme } from '@mui/material/styles';
import { BarChart, type BarProps } from '@mui/x-charts/BarChart';
import { textWidth } from '@renderer/foundation/reports/text-width';
import { prefersReducedMotion } from '@renderer/theme/motion';
import { formatCurrency } from '@shared/format/currency';
import type { MonthFigures } from '@shared/ipc/operations/dashboard';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { shortMoney } from './figures/texts';

const SERIES = ['sales', 'purchases', 'expenses'] as const;
type Series = (typeof SERIES)[number];

const CHART_SX = {
  '& .MuiChartsGrid-line': { strokeDasharray: '3 3' },
  '& .MuiChartsLabelMark-root': { width: 10, height: 10 },
  '& .MuiChartsLegend-root': { mb: 0 },
} as const;

const grow = keyframes({ from: { transform: 'scaleY(0)' } });

const barMotion = (series: number) => ({ animation: `${grow} 700ms ease-out ${series * 90}ms backwards` });

/** The library moves all its bars together; here one series follows the other. */
function GrowingBar({ seriesId, x, y, width, height, yOrigin, fill, className }: BarProps) {
  return (
    <Box component="g" sx={barMotion(SERIES.indexOf(seriesId as Series))} style={{ transformOrigin: `0 ${yOrigin}px` }}>
      <rect {...{ x, y, width, height, fill, className }} />
    </Box>
  );
}

/** The library would make room for the ends of the scale alone, and "Rs.500" is longer than "Rs.2k". */
function scaleFor(amounts: readonly number[]) {
  const most = Math.max(...amounts.map(Math.abs));
  // More may have gone back in a month than was bought.
  const sign = amounts.some((amount) => amount < 0) ? -1 : 1;
  const labels = [most, Number((most / 2).toPrecision(2))].map((amount) => shortMoney(sign * amount));
  return {
    width: 10 + Math.max(...labels.map((label) => textWidth(label, 'label'))),
    tickNumber: 4,
    // A label has no place for half a thousand.
    tickMinStep: most > 1000 ? 1000 : undefined,
  };
}

export function TrendBars({ months }: { months: MonthFigures[] }) {
  const { t } = useTranslation('dashboard');
  const { tokens, text } = useTheme().palette;
  const [slots] = useState(() => (prefersReducedMotion() ? undefined : { bar: GrowingBar }));
  const axis = { disableTicks: true, disableLine: true, tickLabelStyle: { fill: text.secondary } };
  const shown = SERIES.filter((id) => months[0]?.[id] !== undefined);
  const amounts = months.flatMap((month) => shown.map((id) => month[id] ?? 0));
  return (
    <BarChart
      skipAnimation
      colors={[tokens.chart1, tokens.chart2, tokens.chart3]}
      series={shown.map((id) => ({
        id,
        label: t(`chart.${id}`),
        data: months.map((month) => month[id] ?? 0),
        valueFormatter: (amount: number | null) => formatCurrency(amount),
      }))}
      xAxis={[{ ...axis, data: months.map(({ month }) => month), categoryGapRatio: 0.35, barGapRatio: 0.15 }]}
      yAxis={[{ ...axis, ...scaleFor(amounts), valueFormatter: shortMoney }]}
      borderRadius={4}
      grid={{ horizontal: true }}
      margin={{ top: 8, right: 0, bottom: 0, left: 0 }}
      slots={slots}
      slotProps={{ legend: { position: { vertical: 'bottom', horizontal: 'center' } } }}
      sx={CHART_SX}
    />
  );
}
