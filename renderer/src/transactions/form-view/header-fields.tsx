/*
 * Wraps the MUI text field and the app's date input so that callers get plain values instead of
 * events. The two date fields differ in what an emptied input means: `OptionalDay` reports null,
 * `RequiredDay` reports nothing.
 */
import Box from '@mui/material/Box';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { atMost } from '@renderer/foundation/forms/at-most';
import { DOCUMENT_ADDRESS_MAX } from '@shared/text-limits';

type TextProps = Omit<TextFieldProps, 'value' | 'onChange'> & {
  value: string;
  onChange: (text: string) => void;
  /** In characters. */
  most?: number;
};

/**
 * `atMost` is spread last, so its props win over the same ones in `field`.
 */
export function Text({ onChange, most, ...field }: TextProps) {
  return <TextField {...field} onChange={({ target }) => onChange(target.value)} {...atMost(most)} />;
}

/**
 * `field` is spread after the defaults, so a caller can set another length or row count.
 */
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

/** The document keeps its day while the field is empty. */
export function RequiredDay({ onChange, width, ...field }: DayProps<string>) {
  return (
    <Box sx={{ width }}>
      <AppDateInput {...field} fullWidth onChange={(day) => day && onChange(day)} />
    </Box>
  );
}
