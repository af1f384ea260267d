import ShowChart from '@mui/icons-material/ShowChart';
import TableRows from '@mui/icons-material/TableRowsOutlined';
import Stack from '@mui/material/Stack';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { GRAPH_GROUPINGS, type GraphGrouping } from './graph-periods';

interface TrendSwitchesProps {
  grouping: GraphGrouping;
  isTable: boolean;
  /** With the keys of the address that change. */
  onChange(params: Record<string, string | undefined>): void;
}

export function TrendSwitches({ grouping, isTable, onChange }: TrendSwitchesProps) {
  const text = useReportText();
  return (
    <Stack direction="row" sx={{ justifyContent: 'space-between', flexWrap: 'wrap', gap: 1 }}>
      <ToggleButtonGroup
        exclusive
        size="small"
        aria-label={text('Group by')}
        value={grouping}
        onChange={(_, group) => group && onChange({ group })}
      >
        {GRAPH_GROUPINGS.map(({ id, label }) => (
          <ToggleButton key={id} value={id}>
            {text(label)}
          </ToggleButton>
        ))}
      </ToggleButtonGroup>
      <ToggleButtonGroup
        exclusive
        size="small"
        aria-label={text('View')}
        value={isTable ? 'table' : 'chart'}
        onChange={(_, mode) => mode && onChange({ chartView: mode === 'table' ? mode : undefined })}
      >
        <ToggleButton value="chart" sx={{ gap: 0.5 }}>
          <ShowChart fontSize="small" />
          {text('Chart')}
        </ToggleButton>
        <ToggleButton value="table" sx={{ gap: 0.5 }}>
          <TableRows fontSize="small" />
          {text('Table')}
        </ToggleButton>
      </ToggleButtonGroup>
    </Stack>
  );
}
