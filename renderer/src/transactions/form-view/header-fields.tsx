import Box from '@mui/material/Box';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { useState } from 'react';

type TextProps = Omit<TextFieldProps, 'value' | 'onChange'> & {
  value: string;
  onChange: (text: string) => void;
  /** In characters. */
  most?: number;
};

export function Text({ onChange, most, ...field }: TextProps) {
  return (
    <TextField
      {...field}
      onChange={({ target }) => onChange(target.value)}
      slotProps={{ htmlInput: { maxLength: most } }}
    />
  );
}

export const Address = (field: TextProps) => <Text multiline maxRows={3} {...field} />;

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

/** May be emptied to type another day; left empty, it shows its day again. */
export function RequiredDay({ label, value, onChange, width }: DayProps<string>) {
  const [isEmpty, setEmpty] = useState(false);
  const change = (day: string) => {
    setEmpty(day === '');
    if (day) onChange(day);
  };
  return (
    <Box
      sx={{ width }}
      onBlur={({ currentTarget, relatedTarget }) => currentTarget.contains(relatedTarget) || setEmpty(false)}
    >
      <AppDateInput label={label} fullWidth value={isEmpty ? '' : value} onChange={change} />
    </Box>
  );
}
