import { AdapterDayjs } from '@mui/x-date-pickers/AdapterDayjs';
import { DesktopDatePicker } from '@mui/x-date-pickers/DesktopDatePicker';
import { LocalizationProvider } from '@mui/x-date-pickers/LocalizationProvider';
import type { FieldRef } from '@mui/x-date-pickers/models';
import type { PickersTextFieldProps } from '@mui/x-date-pickers/PickersTextField';
import type { Dayjs } from 'dayjs';
import { useRef, useState } from 'react';
import { fromIsoDate, toIsoDate } from './iso-dates';

/** The format of all date fields, which is also the placeholder of an empty one. */
export const useAppDateFormat = (): string => 'DD/MM/YYYY';

/** A lower year is still being typed. */
export const FIRST_YEAR = 1000;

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
  /** Passes on only a valid day or an empty field. Forms that show their own message for an invalid day pass false. */
  validOnly?: boolean;
}

interface AppDatePickerProps extends DateFieldProps {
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
  // An invalid entry stays visible while the user types, though the caller is not told of it.
  const [unfinished, setUnfinished] = useState<{ entry: Dayjs; over: string } | null>(null);
  const held = toIsoDate(value);
  const shown = unfinished?.over === held ? unfinished.entry : value;

  const change = (day: Dayjs | null) => {
    const isKept = validOnly && day !== null && !day.isValid();
    setUnfinished(isKept ? { entry: day, over: held } : null);
    if (!isKept) onChange(day);
  };

  const field = useRef<FieldRef<Dayjs | null>>(null);
  const dayOnEntering = useRef(value);
  /** Makes the field show what the caller holds, so that a form never saves another day than the user sees. */
  const leave = () => {
    const sections = field.current?.getSections() ?? [];
    // The focus also goes when the user turns to another window in the middle of a date.
    if (field.current?.isFieldFocused() || sections.every(({ value }) => value === '')) return;
    const { year = '', month, day } = Object.fromEntries(sections.map(({ type, value }) => [type, value]));
    // "24" means 2024; the toolkit would wait for four digits.
    const typed = fromIsoDate(`${year.replace(/^00/, '20')}-${month}-${day}`);
    if (typed && typed.year() >= FIRST_YEAR) {
      if (toIsoDate(typed) !== held) change(typed);
    } else if (validOnly || typed) {
      // The caller holds a day that was passed on the way to this entry, which the user never meant.
      if (!dayOnEntering.current) field.current?.clearValue();
      change(dayOnEntering.current);
    }
  };
  const enter = () => {
    if (!value || (value.isValid() && value.year() >= FIRST_YEAR && !unfinished)) dayOnEntering.current = value;
  };

  const htmlInput = { 'aria-label': ariaLabel, 'data-testid': testId };
  return (
    <LocalizationProvider dateAdapter={AdapterDayjs}>
      <DesktopDatePicker
        value={shown}
        onChange={change}
        format={useAppDateFormat()}
        label={label}
        minDate={minDate}
        maxDate={maxDate}
        disabled={disabled}
        slotProps={{
          field: { clearable, onFocus: enter, onBlur: leave, fieldRef: field },
          textField: { ...textField, slotProps: { htmlInput, input: { 'aria-label': ariaLabel } } },
        }}
      />
    </LocalizationProvider>
  );
}
