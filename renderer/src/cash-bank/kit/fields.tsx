import Box from '@mui/material/Box';
import MenuItem from '@mui/material/MenuItem';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { AppDateInput, type AppDateInputProps } from '@renderer/foundation/dates/app-date-input';
import { atMost } from '@renderer/foundation/forms/at-most';
import { AmountTextField, type AmountTextFieldProps } from '@renderer/foundation/forms/numeric-fields';
import { isDay } from '@shared/format/days';
import type { ReactNode } from 'react';
import { useCashTexts } from '../cash-texts';

/** Fields of equal width side by side. */
export function FieldRow({ children }: { children: ReactNode }) {
  return (
    <Box
      sx={{ display: 'grid', gridAutoFlow: 'column', gridAutoColumns: 'minmax(0, 1fr)', gap: 2, alignItems: 'start' }}
    >
      {children}
    </Box>
  );
}

export interface Option<Value = number> {
  value: Value;
  label: string;
}

type SelectFieldProps<Value> = Pick<
  TextFieldProps,
  'label' | 'helperText' | 'required' | 'disabled' | 'autoFocus' | 'children'
> & {
  /** The field is empty while this is not among the options. */
  value: Value | null | undefined;
  options: readonly Option<Value>[];
  onChange?: (value: Value) => void;
};

export function SelectField<Value extends string | number>({
  value,
  options,
  onChange,
  children,
  ...field
}: SelectFieldProps<Value>) {
  return (
    <TextField
      {...field}
      select
      fullWidth
      value={options.find((option) => option.value === value)?.value ?? ''}
      onChange={({ target }) => target.value !== undefined && onChange?.(target.value as Value)}
    >
      {options.map(({ value, label }) => (
        <MenuItem key={value} value={value}>
          {label}
        </MenuItem>
      ))}
      {children}
    </TextField>
  );
}

/** What the user says of an entry, in a few lines. */
export function DescriptionField({ longest, ...field }: TextFieldProps & { longest: number }) {
  const t = useCashTexts();
  return <TextField {...field} label={t('entry.description')} multiline {...atMost(longest)} />;
}

/** A day that must be given; what is no day stays in the field and is marked. */
export function DayField({ value, ...field }: AppDateInputProps & { value: string }) {
  const t = useCashTexts();
  const isWrong = !field.disabled && !isDay(value);
  return (
    <AppDateInput
      {...field}
      value={value}
      fullWidth
      validOnly={false}
      error={isWrong}
      helperText={isWrong ? t('entry.invalidDate') : undefined}
    />
  );
}

export const AmountField = (field: AmountTextFieldProps) => <AmountTextField fullWidth {...field} />;

/** A value that a dialog shows but does not change. */
export function Fact({ label, children }: { label: string; children: ReactNode }) {
  return (
    <Typography color="textSecondary" sx={{ overflowWrap: 'anywhere' }}>
      {label}:{' '}
      <Box component="span" sx={{ fontWeight: 'fontWeightBold', color: 'text.primary' }}>
        {children}
      </Box>
    </Typography>
  );
}
