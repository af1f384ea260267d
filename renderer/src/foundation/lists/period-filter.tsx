import Box from '@mui/material/Box';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { fieldWidth } from '@renderer/theme/tokens';
import { useTranslation } from 'react-i18next';
import { FilterSelect } from './filter-select';
import { LIST_PERIODS, type ListPeriodValue, listPeriodValue } from './list-periods';

/** A whole day and both buttons have to find room in the narrow field. */
const DAY_SX = {
  width: fieldWidth.sm,
  '&& .MuiPickersOutlinedInput-root': { pl: 1, pr: '2px' },
  '&& .MuiInputAdornment-root': { m: 0 },
  '&& .MuiIconButton-root': { m: 0, minWidth: 24, px: '2px' },
} as const;

export interface PeriodFilterProps {
  value: ListPeriodValue;
  onChange: (value: ListPeriodValue) => void;
}

/** The period of a list: a preset, or days of the user's own. */
export function PeriodFilter({ value, onChange }: PeriodFilterProps) {
  const { t } = useTranslation();
  return (
    <Box sx={{ display: 'flex', gap: 1 }}>
      <FilterSelect
        label={t('list.period')}
        value={value.period}
        options={LIST_PERIODS.map((period) => ({ value: period, label: t(`list.periods.${period}`) }))}
        // A period of the user's own starts with the days of the choice before.
        onChange={(period) => onChange(listPeriodValue(period, undefined, value))}
        testId="list-period"
      />
      {value.period === 'custom' &&
        (['from', 'to'] as const).map((end) => (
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
        ))}
    </Box>
  );
}
