import { AppDatePicker, type DateFieldProps } from './app-date-picker';
import { fromIsoDate, toIsoDate } from './iso-dates';

export interface AppDateInputProps extends DateFieldProps {
  /** A day "yyyy-mm-dd", or the empty text. */
  value: string | null | undefined;
  onChange: (day: string) => void;
  min?: string;
  max?: string;
}

/** A date field bound to a day written as text. */
export const AppDateInput = ({ value, onChange, min, max, ...field }: AppDateInputProps) => (
  <AppDatePicker
    {...field}
    value={fromIsoDate(value)}
    onChange={(day) => onChange(toIsoDate(day))}
    minDate={fromIsoDate(min) ?? undefined}
    maxDate={fromIsoDate(max) ?? undefined}
  />
);
