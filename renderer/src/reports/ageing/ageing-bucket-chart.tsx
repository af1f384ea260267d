import Box from '@mui/material/Box';
import Stack from '@mui/material/Stack';
import { useTheme } from '@mui/material/styles';
import { PieChart } from '@mui/x-charts/PieChart';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import type { ReportSummaryCard } from '@renderer/foundation/reports/summary-cards';
import { formatCurrency } from '@shared/format/currency';
import { fieldSum } from '../row-sums';

const SIZE = 180;
const RING = { innerRadius: 52, outerRadius: 84 };

export function AgeingBucketChart({ buckets }: { buckets: readonly ReportSummaryCard[] }) {
  const text = useReportText();
  const { palette } = useTheme();
  const total = fieldSum(buckets, 'value');
  const slices = buckets.map(({ label, value }, step) => ({
    label: text(label),
    value,
    color: palette.tokens.sequentialBlue[step],
  }));
  return (
    <Stack
      direction="row"
      sx={{ alignItems: 'center', justifyContent: 'center', flexWrap: 'wrap', columnGap: 4, p: 1 }}
    >
      <Box sx={{ width: SIZE, height: SIZE, display: 'grid', placeItems: 'center' }}>
        {total > 0 ? (
          <PieChart
            width={SIZE}
            height={SIZE}
            margin={0}
            hideLegend
            skipAnimation
            series={[{ ...RING, data: slices, valueFormatter: ({ value }) => formatCurrency(value) }]}
            sx={{ '& path': { stroke: palette.background.paper, strokeWidth: 2 } }}
          />
        ) : (
          <Box
            sx={{
              width: 2 * RING.outerRadius,
              height: 2 * RING.outerRadius,
              borderRadius: '50%',
              border: RING.outerRadius - RING.innerRadius,
              borderColor: 'divider',
            }}
          />
        )}
      </Box>
      <Box component="table" sx={{ '& td': { px: 1, py: 0.25 }, '& td + td': { textAlign: 'right' } }}>
        <tbody>
          {slices.map(({ label, value, color }) => (
            <tr key={label}>
              <td>
                <Box sx={{ display: 'inline-block', width: 12, height: 12, bgcolor: color, marginInlineEnd: 1 }} />
                {label}
              </td>
              <td>{formatCurrency(value)}</td>
              <td>{total > 0 && `${((100 * value) / total).toFixed(1)}%`}</td>
            </tr>
          ))}
          <Box component="tr" sx={{ typography: 'total' }}>
            <td>{text('Total')}</td>
            <td>{formatCurrency(total)}</td>
          </Box>
        </tbody>
      </Box>
    </Stack>
  );
}
