import Box from '@mui/material/Box';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { fieldWidth } from '@renderer/theme/tokens';
import { useTranslation } from 'react-i18next';
import { FilterSelect } from './filter-select';
import { type DayRange, LIST_PERIODS, type ListPeriodValue, listPeriodValue } from './list-periods';

/** The narrow field must fit a full date and both buttons. */
const DAY_SX = {
  width: fieldWidth.sm,
  '&& .MuiPickersOutlinedInput-root': { pl: 1, pr: '2px' },
  '&& .MuiInputAdornment-root': { m: 0 },
  '&& .MuiIconButton-root': { m: 0, minWidth: 24, px: '2px' },
} as const;

interface PeriodFilterProps {
  value: ListPeriodValue;
  onChange: (value: ListPeriodValue) => void;
}

/** The period of a list: a preset or a custom range. */
export function PeriodFilter({ value, onChange }: PeriodFilterProps) {
  const { t } = useTranslation();
  return (
    <Box sx={{ display: 'flex', gap: 1 }}>
      <FilterSelect
        label={t('list.period')}
        value={value.period}
        options={LIST_PERIODS.map((period) => ({ value: period, label: t(`list.periods.${period}`) }))}
        // A custom range starts with the days of the previous choice.
        onChange={(period) => onChange(listPeriodValue(period, undefined, value))}
        testId="list-period"
      />
      {value.period === 'custom' && (
        <DayRangeFields value={value} onChange={(days) => onChange({ ...value, ...days })} />
      )}
    </Box>
  );
}

/** The first and the last day of a custom range. */
export function DayRangeFields({ value, onChange }: { value: DayRange; onChange: (value: DayRange) => void }) {
  const { t } = useTranslation();
  return (['from', 'to'] as const).map((end) => (
    <Box key={end} sx={DAY_SX}>
      <AppDateInput
        clearable
        fullWidth
        label={t(`filters.${end}`)}
        value={value[end]}
        onChange={(day) => onChange({ ...value, [end]: day })}
        testId={`list-period-${end}`}
      />
    </Box>
  ));
}
