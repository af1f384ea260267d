import Box from '@mui/material/Box';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useTranslation } from 'react-i18next';
import { fieldWidth } from '../../theme/tokens';
import { LIST_PERIODS, type ListPeriod, type ListPeriodValue, listPeriodValue } from '../list-periods';
import { AppDateInput } from './app-date-input';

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
      <TextField
        select
        label={t('list.period')}
        value={value.period}
        // A period of the user's own starts with the days of the choice before.
        onChange={(event) => onChange(listPeriodValue(event.target.value as ListPeriod, undefined, value))}
        sx={{ width: fieldWidth.md }}
        data-testid="list-period"
      >
        {LIST_PERIODS.map((period) => (
          <MenuItem key={period} value={period}>
            {t(`list.periods.${period}`)}
          </MenuItem>
        ))}
      </TextField>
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
