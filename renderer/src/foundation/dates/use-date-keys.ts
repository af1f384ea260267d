import type { FieldRef } from '@mui/x-date-pickers/models';
import { ifScanned } from '@renderer/foundation/state/taken-back';
import { inWesternScript } from '@shared/format/typed-figure';
import type { Dayjs } from 'dayjs';
import { type ClipboardEvent, type InputEvent, type KeyboardEvent, type RefObject, useRef } from 'react';
import { flushSync } from 'react-dom';
import { dateKey, formatDate } from './day-keys';
import { typedParts } from './typed-day';

interface Typing {
  text: string;
  /** The part that it began with: the day, the month or the year. */
  first: number;
  /** The part that it has reached. */
  last: number;
}

const CALENDAR_BUTTON = '[data-mui-picker-open-button]';

/** The keys that write, and those that a keyboard on the screen does not name. */
const GOES_ON = /^(.|Shift|Process|Unidentified)$/u;

/** The toolkit corrects typed digits that it doubts, to other dates, but takes any that are pasted into a part. */
function paste(part: Element, digits: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text', digits);
  part.dispatchEvent(new window.ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

interface Entry {
  /** Says whether the text that is typed can be part of a date. */
  mark: (isWrong: boolean) => void;
  empty: () => void;
  takeBack: () => void;
}

/**
 * How a date is typed: from the part that was clicked or entered on. Digits go on into the next part, and so does a
 * separator; parts that are not typed stay. Eight digits are a whole date wherever they begin.
 */
export function useDateKeys(field: RefObject<FieldRef<Dayjs | null> | null>, { mark, empty, takeBack }: Entry) {
  const typing = useRef<Typing>(null);
  /** The field shows a year with four digits, however many were typed. */
  const typedYear = useRef('');

  const digits = () => field.current?.getSections().map(({ value }) => value) ?? [];
  const select = (place: number) => flushSync(() => field.current?.setSelectedSections(place));

  const write = (root: HTMLElement, place: number, typed: string) => {
    const shown = typed.padStart(place === 2 ? 4 : 2, '0');
    if (place === 2) typedYear.current = typed;
    if (!typed || digits()[place] === shown) return;
    select(place);
    flushSync(() => paste(root.querySelectorAll('[role="spinbutton"]')[place]!, shown));
  };
  const type = (root: HTMLElement, keys: string, place = field.current?.getActiveSectionIndex() ?? null) => {
    const before = typing.current?.last === place ? typing.current : { text: '', first: place ?? 0, last: place ?? 0 };
    const text = before.text + keys;
    const isWrong = /[^\d/.-]/.test(text);
    flushSync(() => mark(isWrong));
    typing.current = { ...before, text };
    if (isWrong) return;
    // All of it was selected.
    if (place === null) flushSync(empty);
    const first = /^\d{8}$/.test(text) ? 0 : before.first;
    const parts = typedParts(text, first);
    for (const [at, typed] of parts.entries()) write(root, first + at, typed);
    const last = first + parts.length - 1;
    select(last);
    typing.current = { text, first, last };
  };
  /** How to make the field as it is now. The toolkit alone knows the parts of a date that is no day yet. */
  const present = (root: HTMLElement) => {
    const [before, year, earlier] = [digits(), typedYear.current, typing.current];
    const place = field.current?.getActiveSectionIndex() ?? 0;
    return () => {
      flushSync(takeBack);
      if (String(digits()) !== String(before)) {
        flushSync(empty);
        for (const [at, part] of before.entries()) write(root, at, part);
      }
      select(place);
      typedYear.current = year;
      typing.current = earlier;
    };
  };

  const beginAnew = () => {
    typing.current = null;
  };
  const onClick = () => {
    if (digits().every((part) => part === '')) select(0);
  };
  /** As on a drop-down. The toolkit would take the arrow for another day. */
  const onKeyDownCapture = (event: KeyboardEvent<HTMLElement>) => {
    if (!event.altKey || event.key !== 'ArrowDown') return;
    event.preventDefault();
    event.stopPropagation();
    event.currentTarget.closest('.MuiFormControl-root')!.querySelector<HTMLElement>(CALENDAR_BUTTON)?.click();
  };
  const onKeyDown = ({ key, ctrlKey, metaKey, altKey, currentTarget }: KeyboardEvent<HTMLElement>) => {
    if (!GOES_ON.test(key)) beginAnew();
    else if (key.length === 1 && !ctrlKey && !metaKey && !altKey) ifScanned(present(currentTarget));
  };
  const onBeforeInput = (event: InputEvent<HTMLElement>) => {
    event.preventDefault();
    if (event.data && event.data !== '\n') type(event.currentTarget, inWesternScript(event.data));
  };
  const onPasteCapture = (event: ClipboardEvent<HTMLElement>) => {
    if (!event.isTrusted) return;
    event.preventDefault();
    event.stopPropagation();
    const text = inWesternScript(event.clipboardData.getData('text').trim());
    beginAnew();
    if (/^\d+$/.test(text)) type(event.currentTarget, text);
    else type(event.currentTarget, dateKey(text) ? formatDate(text) : text, 0);
  };
  // Only what takes digits away reaches the field as its own input.
  return {
    typedYear,
    beginAnew,
    handlers: {
      onMouseDown: beginAnew,
      onClick,
      onKeyDownCapture,
      onKeyDown,
      onBeforeInput,
      onInput: beginAnew,
      onPasteCapture,
    },
  };
}
