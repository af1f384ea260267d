import type { FieldRef } from '@mui/x-date-pickers/models';
import { ifScanned } from '@renderer/foundation/state/taken-back';
import { inWesternScript } from '@shared/format/typed-figure';
import type { Dayjs } from 'dayjs';
import { type FormEvent, type KeyboardEvent, type InputEvent as ReactInputEvent, type RefObject, useRef } from 'react';
import { fromIsoDate } from './iso-dates';

const YEAR = 2;
/** Since the date was entered or clicked. */
const NOTHING_TYPED = { digits: '', lastPart: 0, isWrong: false };

interface Entry {
  put: (day: Dayjs) => void;
  /** What is typed can be no date. */
  refuse: () => void;
  /** It was a scan. */
  takeBack: () => void;
}

/** The keys that the toolkit doesn't know. It takes the digits itself, and goes on from a part that is full. */
export function useDateKeys(field: RefObject<FieldRef<Dayjs | null> | null>, { put, refuse, takeBack }: Entry) {
  const typed = useRef(NOTHING_TYPED);
  const beginAnew = () => {
    typed.current = NOTHING_TYPED;
  };

  /** The toolkit knows the digits of one script. */
  const onBeforeInput = (event: ReactInputEvent<HTMLElement>) => {
    const text = inWesternScript(event.data);
    if (text === event.data) return;
    event.preventDefault();
    document.execCommand('insertText', false, text);
  };
  const onInput = ({ nativeEvent }: FormEvent<HTMLElement>) => {
    const { data } = nativeEvent as InputEvent;
    if (!data) return beginAnew();
    ifScanned(takeBack);
    const { digits, lastPart, isWrong } = typed.current;
    const isSeparator = '/.-'.includes(data);
    if (isWrong || (isSeparator ? lastPart === YEAR : /\D/.test(data))) {
      // Nothing that follows makes it a date, either: "3/4 elbow 10".
      typed.current = { ...typed.current, isWrong: true };
      refuse();
    } else if (isSeparator) field.current?.setSelectedSections(lastPart + 1);
    else {
      typed.current = { digits: digits + data, lastPart: field.current?.getActiveSectionIndex() ?? 0, isWrong };
      // Eight digits are a whole date, whichever part was clicked.
      const whole = fromIsoDate(typed.current.digits.replace(/^(..)(..)(....)$/, '$3-$2-$1'));
      if (whole) put(whole);
    }
  };
  const onClick = () => {
    beginAnew();
    if (field.current?.getSections().every(({ value }) => value === '')) field.current.setSelectedSections(0);
  };
  const onKeyDownCapture = (event: KeyboardEvent<HTMLElement>) => {
    if (event.key.startsWith('Arrow')) beginAnew();
    // As on a drop-down. The toolkit would take the arrow for another day.
    if (!event.altKey || event.key !== 'ArrowDown') return;
    event.preventDefault();
    event.stopPropagation();
    event.currentTarget.querySelector<HTMLElement>('[data-mui-picker-open-button]')?.click();
  };
  return { onBeforeInput, onInput, onClick, onKeyDownCapture, onFocus: beginAnew };
}
