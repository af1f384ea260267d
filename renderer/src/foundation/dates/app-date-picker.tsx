import { AdapterDayjs } from '@mui/x-date-pickers/AdapterDayjs';
import { DesktopDatePicker } from '@mui/x-date-pickers/DesktopDatePicker';
import { LocalizationProvider } from '@mui/x-date-pickers/LocalizationProvider';
import type { FieldRef } from '@mui/x-date-pickers/models';
import type { PickersTextFieldProps } from '@mui/x-date-pickers/PickersTextField';
import { onceReleased } from '@renderer/foundation/state/once-released';
import { TextExchange } from '@renderer/foundation/state/text-exchange';
import { useWrongEntry } from '@renderer/foundation/state/wrong-entries';
import type { Dayjs } from 'dayjs';
import { type MouseEvent, useCallback, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { fromIsoDate, toIsoDate } from './iso-dates';
import { useDateKeys } from './use-date-keys';

/** The format of all date fields, which is also the placeholder of an empty one. */
const useAppDateFormat = (): string => 'DD/MM/YYYY';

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
  /** Without it, a day can be replaced but not taken away. */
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

/** Another year is still being typed, or was typed for a day and a month. */
const isLikely = (day: Dayjs) => day.year() >= 1000 && day.year() < 2100;

/** A date field. An entry that is no day stays in it and is marked, and no form around it is saved until it is mended. */
export function AppDatePicker({
  value,
  onChange,
  label,
  minDate,
  maxDate,
  disabled = false,
  clearable = false,
  ariaLabel,
  testId,
  error,
  helperText,
  validOnly = true,
  ...textField
}: AppDatePickerProps) {
  const { t } = useTranslation();
  const field = useRef<FieldRef<Dayjs | null>>(null);
  const held = toIsoDate(value);
  const [exchange] = useState(() => new TextExchange(held));
  /** The toolkit also gives days that no calendar has, and years that are half typed. */
  const [shown, setShown] = useState(value);
  const [isMarked, setMarked] = useState(false);
  useLayoutEffect(() => {
    if (!exchange.hear(held)) return;
    setShown(fromIsoDate(held));
    setMarked(false);
  }, [exchange, held]);

  const tell = (day: Dayjs | null) => {
    const text = toIsoDate(day);
    if (text === exchange.last) return;
    exchange.tell(text);
    onChange(day);
  };
  const change = (day: Dayjs | null) => {
    setShown(day);
    setMarked(false);
    if (!day || isLikely(day) || !(validOnly || day.isValid())) tell(day);
  };

  const dayOnEntering = useRef(value);
  const leave = () => {
    // The focus also goes when the user turns to another window in the middle of a date.
    if (!field.current || field.current.isFieldFocused()) return;
    const [day, month, year] = field.current.getSections().map(({ value }) => value);
    // The year "26" reads 0026 in the field.
    const typed = fromIsoDate(`${year!.replace(/^00(?=[1-9])/, '20')}-${month}-${day}`);
    const mayBeEmpty = clearable || !dayOnEntering.current;
    const isRight = typed ? isLikely(typed) : mayBeEmpty && !(day || month || year);
    if (isRight && !isMarked) return change(typed);
    setMarked(true);
    // A day that was passed on the way to this entry was never meant.
    tell(dayOnEntering.current);
  };

  const giveBack = (day: Dayjs | null) => {
    field.current?.clearValue();
    change(day);
  };
  const keys = useDateKeys(field, {
    put: change,
    refuse: () => {
      giveBack(dayOnEntering.current);
      setMarked(true);
    },
    takeBack: () => giveBack(shown),
  });
  const enterDay = useCallback(() => {
    flushSync(() => field.current?.setSelectedSections(0));
    field.current?.focusField();
  }, []);
  const isWrong = isMarked && !disabled;
  useWrongEntry(isWrong, enterDay);

  /** Of the calendar, whose years lead to their days. */
  const view = useRef('day');
  const htmlInput = { 'aria-label': ariaLabel, 'data-testid': testId };
  const enterByLabel = (event: MouseEvent) => {
    // The label stands for a hidden input, which takes no keys.
    event.preventDefault();
    enterDay();
  };
  return (
    <LocalizationProvider dateAdapter={AdapterDayjs}>
      <DesktopDatePicker
        value={shown}
        onViewChange={(next) => {
          view.current = next;
        }}
        // A year that is looked up counts only with one of its days.
        onChange={(day, { source }) => (source === 'view' && view.current === 'year') || change(day)}
        format={useAppDateFormat()}
        label={label}
        minDate={minDate}
        maxDate={maxDate}
        disabled={disabled}
        slotProps={{
          // Whoever types goes on to the next field; the calendar's button would swallow what he types there.
          openPickerButton: { tabIndex: -1, onMouseDown: (event) => event.preventDefault() },
          field: {
            ...keys,
            clearable,
            onClear: () => change(null),
            onInput: (event) => {
              setMarked(false);
              keys.onInput(event);
            },
            onFocus: () => {
              keys.onFocus();
              dayOnEntering.current = value;
            },
            onBlur: () => onceReleased(leave),
            fieldRef: field,
          },
          textField: {
            ...textField,
            error: isWrong || error,
            helperText: isWrong ? t('errors.invalidDate') : helperText,
            slotProps: { htmlInput, input: { 'aria-label': ariaLabel }, inputLabel: { onClick: enterByLabel } },
          },
        }}
      />
    </LocalizationProvider>
  );
}
