import Box from '@mui/material/Box';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { AdapterDayjs } from '@mui/x-date-pickers/AdapterDayjs';
import { LocalizationProvider } from '@mui/x-date-pickers/LocalizationProvider';
import { TimeField } from '@mui/x-date-pickers/TimeField';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { atMost } from '@renderer/foundation/forms/at-most';
import { DOCUMENT_ADDRESS_MAX } from '@shared/text-limits';
import dayjs from 'dayjs';
import { useMemo } from 'react';

type TextProps = Omit<TextFieldProps, 'value' | 'onChange'> & {
  value: string;
  onChange: (text: string) => void;
  /** In characters. */
  most?: number;
};

export function Text({ onChange, most, ...field }: TextProps) {
  return <TextField {...field} onChange={({ target }) => onChange(target.value)} {...atMost(most)} />;
}

export const Address = (field: TextProps) => <Text multiline maxRows={3} most={DOCUMENT_ADDRESS_MAX} {...field} />;

interface DayProps<Day> {
  label: string;
  value: Day;
  onChange: (day: Day) => void;
  width?: number;
}

export function OptionalDay({ onChange, width, ...field }: DayProps<string | null>) {
  return (
    <Box sx={{ width }}>
      <AppDateInput {...field} fullWidth clearable onChange={(day) => onChange(day || null)} />
    </Box>
  );
}

/** "hh:mm" on a 24-hour clock, whatever the system's language; without `onClear` a half-typed time changes nothing. */
export function TimeOfDay({ label, value, onChange, onClear }: DayProps<string> & { onClear?: () => void }) {
  const time = useMemo(() => (value ? dayjs(`2000-01-01T${value}`) : null), [value]);
  return (
    <LocalizationProvider dateAdapter={AdapterDayjs}>
      <TimeField
        label={label}
        format="HH:mm"
        ampm={false}
        value={time}
        onChange={(typed) => (typed?.isValid() ? onChange(typed.format('HH:mm')) : onClear?.())}
      />
    </LocalizationProvider>
  );
}

/** The document keeps its day while the field is empty. */
export function RequiredDay({ onChange, width, ...field }: DayProps<string>) {
  return (
    <Box sx={{ width }}>
      <AppDateInput {...field} fullWidth onChange={(day) => day && onChange(day)} />
    </Box>
  );
}
