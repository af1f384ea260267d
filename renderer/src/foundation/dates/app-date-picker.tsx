import { AdapterDayjs } from '@mui/x-date-pickers/AdapterDayjs';
import { DesktopDatePicker } from '@mui/x-date-pickers/DesktopDatePicker';
import { LocalizationProvider } from '@mui/x-date-pickers/LocalizationProvider';
import type { FieldRef } from '@mui/x-date-pickers/models';
import type { PickersTextFieldProps } from '@mui/x-date-pickers/PickersTextField';
import { onceReleased } from '@renderer/foundation/state/once-released';
import { useWrongEntry } from '@renderer/foundation/state/wrong-entries';
import type { Dayjs } from 'dayjs';
import { type MouseEvent, useCallback, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { fromIsoDate, toIsoDate } from './iso-dates';
import { fullYear } from './typed-day';
import { useDateKeys } from './use-date-keys';

/** The format of all date fields, which is also the placeholder of an empty one. */
const useAppDateFormat = (): string => 'DD/MM/YYYY';

/** Another year is still being typed, or was typed for a day and a month. */
export const isLikelyYear = (day: Dayjs): boolean => day.year() >= 1000 && day.year() < 2100;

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

/** What stands in the field while that is no day. */
interface Unfinished {
  entry: Dayjs | null;
  /** The day that the caller holds meanwhile; another one from there replaces the entry. */
  over: string;
  /** The user has left it so, or has typed what no date holds. */
  isWrong?: boolean;
}

type Field = FieldRef<Dayjs | null>;

/** The day that stands in the field. The year may be shown with zeros before the digits that were typed. */
function typedDay(field: Field, typedYear: string): Dayjs | null {
  const { day, month, year = '' } = Object.fromEntries(field.getSections().map(({ type, value }) => [type, value]));
  const isPadded = year === typedYear.padStart(4, '0');
  const found = fromIsoDate(`${fullYear(isPadded ? typedYear : year)}-${month}-${day}`);
  return found && isLikelyYear(found) ? found : null;
}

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
  const field = useRef<Field>(null);
  const [unfinished, setUnfinished] = useState<Unfinished | null>(null);
  const held = toIsoDate(value);
  const present = unfinished?.over === held ? unfinished : null;
  const shown = present ? present.entry : value;
  const isWrong = !disabled && present?.isWrong === true;

  const change = (day: Dayjs | null) => {
    const isKept = validOnly && day !== null && !day.isValid();
    setUnfinished(isKept ? { entry: day, over: held } : null);
    if (!isKept) onChange(day);
  };

  const dayOnEntering = useRef(value);
  const enter = () => {
    beginAnew();
    if (!present) dayOnEntering.current = value;
  };
  const leave = () => {
    // The focus also goes when the user turns to another window in the middle of a date.
    if (!field.current || field.current.isFieldFocused()) return;
    const before = dayOnEntering.current;
    const typed = typedDay(field.current, typedYear.current);
    const isEmpty = field.current.getSections().every(({ value }) => value === '');
    if (!present?.isWrong && (typed || (isEmpty && (clearable || !before)))) {
      if (toIsoDate(typed) === held) setUnfinished(null);
      else change(typed);
      return;
    }
    // The caller may hold a day that was passed on the way to this entry, which the user never meant.
    const kept = validOnly ? before : value;
    setUnfinished({ entry: shown, over: toIsoDate(kept), isWrong: true });
    if (kept !== value) onChange(kept);
  };

  const put = (entry: Unfinished | null) => {
    setUnfinished(entry);
    // Parts of a day are known to the toolkit alone.
    if (!shown) field.current?.clearValue();
  };
  const { typedYear, beginAnew, handlers } = useDateKeys(field, {
    mark: (isWrong) => (isWrong || present) && setUnfinished({ entry: shown, over: held, isWrong }),
    empty: () => put({ entry: null, over: held }),
    takeBack: () => put(unfinished),
  });
  const enterDay = useCallback(() => {
    flushSync(() => field.current?.setSelectedSections(0));
    field.current?.focusField();
  }, []);
  useWrongEntry(isWrong, enterDay);

  /** Whoever picks a day by mouse types on where he was; in the date itself, the next figure would change it again. */
  const keepTyping = (event: MouseEvent) => !field.current?.isFieldFocused() && event.preventDefault();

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
        onChange={change}
        format={useAppDateFormat()}
        label={label}
        minDate={minDate}
        maxDate={maxDate}
        disabled={disabled}
        slotProps={{
          // Whoever types goes on to the next field; the calendar's button would swallow what he types there.
          openPickerButton: { tabIndex: -1, onMouseDown: keepTyping },
          field: {
            ...handlers,
            clearable,
            onClear: () => change(null),
            onFocus: enter,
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
