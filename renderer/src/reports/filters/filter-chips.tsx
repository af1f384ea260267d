import FilterAltOff from '@mui/icons-material/FilterAltOffOutlined';
import Chip from '@mui/material/Chip';
import Stack from '@mui/material/Stack';
import Tooltip from '@mui/material/Tooltip';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { useState } from 'react';
import type { ActiveReportFilter } from './active-filters';
import { DropPanel } from './drop-panel';
import { CHIP_MAX_WIDTH, fitChipCount } from './row-layout';

interface ReportActiveFiltersProps {
  active: readonly ActiveReportFilter[];
  onRemove(filter: ActiveReportFilter): void;
  onClear(): void;
  room: number;
}

const chipText = ({ label, value }: ActiveReportFilter) => `${label}: ${value}`;

export function ReportActiveFilters({ active, onRemove, onClear, room }: ReportActiveFiltersProps) {
  const text = useReportText();
  const count = fitChipCount(active.map(chipText), room);
  return (
    <>
      <Chips filters={active.slice(0, count)} onRemove={onRemove} />
      {count < active.length && <OtherChips filters={active.slice(count)} onRemove={onRemove} />}
      <ActionIcon label={text('Clear filters')} icon={<FilterAltOff fontSize="small" />} onClick={onClear} />
    </>
  );
}

type ChipsProps = Pick<ReportActiveFiltersProps, 'onRemove'> & { filters: readonly ActiveReportFilter[] };

const Chips = ({ filters, onRemove }: ChipsProps) =>
  filters.map((filter) => (
    <Chip
      key={`${filter.key}:${filter.item}`}
      label={chipText(filter)}
      onDelete={() => onRemove(filter)}
      sx={{ maxWidth: CHIP_MAX_WIDTH, minWidth: 0 }}
    />
  ));

/** One chip that counts those that do not fit, and opens them. */
function OtherChips(props: ChipsProps) {
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const listed = props.filters.map(chipText).join(' · ');
  return (
    <>
      <Tooltip title={listed} describeChild>
        <Chip
          variant="outlined"
          label={`+${props.filters.length}`}
          onClick={(event) => setAnchor(event.currentTarget)}
        />
      </Tooltip>
      <DropPanel anchor={anchor} onClose={() => setAnchor(null)} name={listed}>
        <Stack sx={{ p: 1.5, gap: 1, alignItems: 'flex-start' }}>
          <Chips {...props} />
        </Stack>
      </DropPanel>
    </>
  );
}
