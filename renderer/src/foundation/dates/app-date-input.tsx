import { ifScanned } from '@renderer/foundation/state/taken-back';
import { TextExchange } from '@renderer/foundation/state/text-exchange';
import type { Dayjs } from 'dayjs';
import { useLayoutEffect, useState } from 'react';
import { AppDatePicker, type DateFieldProps, isLikelyYear } from './app-date-picker';
import { fromIsoDate, toIsoDate } from './iso-dates';

export interface AppDateInputProps extends DateFieldProps {
  /** A day "yyyy-mm-dd", or the empty text. */
  value: string | null | undefined;
  onChange: (day: string) => void;
  min?: string;
  max?: string;
}

/** A date field bound to a day written as text. */
export function AppDateInput({ value, onChange, min, max, ...field }: AppDateInputProps) {
  const text = value ?? '';
  const [exchange] = useState(() => new TextExchange(text));
  const [shown, setShown] = useState(() => fromIsoDate(text));
  useLayoutEffect(() => {
    if (exchange.hear(text)) setShown(fromIsoDate(text));
  }, [exchange, text]);

  const change = (day: Dayjs | null) => {
    ifScanned(() => setShown(shown));
    setShown(day);
    // After two typed digits the year reads as 20, on its way to 2024.
    if (day?.isValid() && !isLikelyYear(day)) return;
    const next = toIsoDate(day);
    if (next === exchange.last) return;
    exchange.tell(next);
    onChange(next);
  };

  return (
    <AppDatePicker
      {...field}
      value={shown}
      onChange={change}
      minDate={fromIsoDate(min) ?? undefined}
      maxDate={fromIsoDate(max) ?? undefined}
    />
  );
}
