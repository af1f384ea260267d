import type { Dayjs } from 'dayjs';
import { useState } from 'react';
import { AppDatePicker, type DateFieldProps } from './app-date-picker';
import { fromIsoDate, toIsoDate } from './iso-dates';

export interface AppDateInputProps extends DateFieldProps {
  /** A day "yyyy-mm-dd", or the empty text. */
  value: string | null | undefined;
  onChange: (day: string) => void;
  min?: string;
  max?: string;
}

interface FieldState {
  /** The last text that came from the caller. */
  received: string;
  /** Texts on their way to the caller and back, oldest first. */
  sent: readonly string[];
  shown: Dayjs | null;
}

/** What the field holds once the caller's text has changed. */
export function receiveDay(state: FieldState, value: string): FieldState {
  if (value === state.received) return state;
  const echo = state.sent.indexOf(value);
  // The field's own change coming back must not disturb what the user has typed since.
  if (echo >= 0) return { ...state, received: value, sent: state.sent.slice(echo + 1) };
  return { received: value, sent: [], shown: fromIsoDate(value) };
}

/** A date field bound to a day written as text. */
export function AppDateInput({ value, onChange, min, max, ...field }: AppDateInputProps) {
  const text = value ?? '';
  const [held, setState] = useState<FieldState>(() => ({ received: text, sent: [], shown: fromIsoDate(text) }));
  const state = receiveDay(held, text);
  if (state !== held) setState(state);

  const change = (shown: Dayjs | null) => {
    // After two typed digits the year reads as 20, on its way to 2024.
    if (shown && shown.year() < 1000) return setState((state) => ({ ...state, shown }));
    const next = toIsoDate(shown);
    if (next === text) return setState((state) => ({ ...state, shown, sent: [] }));
    setState((state) => ({ ...state, shown, sent: [...state.sent, next] }));
    onChange(next);
  };

  return (
    <AppDatePicker
      {...field}
      value={state.shown}
      onChange={change}
      minDate={fromIsoDate(min) ?? undefined}
      maxDate={fromIsoDate(max) ?? undefined}
    />
  );
}
