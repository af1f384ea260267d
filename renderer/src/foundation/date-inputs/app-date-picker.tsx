import { AdapterDayjs } from '@mui/x-date-pickers/AdapterDayjs';
import { DesktopDatePicker } from '@mui/x-date-pickers/DesktopDatePicker';
import { LocalizationProvider } from '@mui/x-date-pickers/LocalizationProvider';
import type { PickersTextFieldProps } from '@mui/x-date-pickers/PickersTextField';
import type { Dayjs } from 'dayjs';

/** How date fields show a day and what an empty one asks for; the same form as everywhere else in the window. */
export const useAppDateFormat = (): string => 'DD/MM/YYYY';

export interface DateFieldProps {
  label?: string;
  /** The accessible name of a field without a label. */
  ariaLabel?: string;
  size?: 'small' | 'medium';
  fullWidth?: boolean;
  required?: boolean;
  disabled?: boolean;
  helperText?: PickersTextFieldProps['helperText'];
  error?: boolean;
  clearable?: boolean;
  testId?: string;
  /** Only a complete, possible day reaches the caller, or none. Forms with a message of their own want the rest too. */
  validOnly?: boolean;
}

export interface AppDatePickerProps extends DateFieldProps {
  value: Dayjs | null;
  onChange: (day: Dayjs | null) => void;
  minDate?: Dayjs;
  maxDate?: Dayjs;
}

export function AppDatePicker({
  value,
  onChange,
  label,
  minDate,
  maxDate,
  disabled,
  clearable,
  ariaLabel,
  testId,
  validOnly = true,
  ...textField
}: AppDatePickerProps) {
  const htmlInput = { 'aria-label': ariaLabel, 'data-testid': testId };
  return (
    <LocalizationProvider dateAdapter={AdapterDayjs}>
      <DesktopDatePicker
        value={value}
        onChange={(day) => {
          if (!day || !validOnly || day.isValid()) onChange(day);
        }}
        format={useAppDateFormat()}
        label={label}
        minDate={minDate}
        maxDate={maxDate}
        disabled={disabled}
        slotProps={{
          field: { clearable },
          textField: { ...textField, slotProps: { htmlInput, input: { 'aria-label': ariaLabel } } },
        }}
      />
    </LocalizationProvider>
  );
}
