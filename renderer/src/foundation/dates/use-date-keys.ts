import type { FieldRef, FieldSelectedSections } from '@mui/x-date-pickers/models';
import { ifScanned } from '@renderer/foundation/state/taken-back';
import { inWesternScript } from '@shared/format/typed-figure';
import type { Dayjs } from 'dayjs';
import {
  type ClipboardEvent,
  type InputEvent,
  type KeyboardEvent,
  type MouseEvent,
  type RefObject,
  useCallback,
  useRef,
  useState,
} from 'react';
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

const partsOf = (field: HTMLElement) => [...field.querySelectorAll('[role="spinbutton"]')];

/** The toolkit corrects typed digits that it doubts, to other dates, but takes any that are pasted into a part. */
function paste(part: Element, digits: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text', digits);
  part.dispatchEvent(new window.ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

/**
 * How a date is typed. The click that enters the field selects all of it, wherever it hits, and the first digit then
 * replaces it: eight digits always give a date. An empty field begins at the day. A further click selects the day, the month or the year alone.
 */
export function useDateKeys(
  field: RefObject<FieldRef<Dayjs | null> | null>,
  startOver: () => void,
  takeBack: () => void,
) {
  const [selected, select] = useState<FieldSelectedSections>(null);
  const isEntering = useRef(false);
  const typing = useRef<Typing>(null);
  /** The field shows a year with four digits, however many were typed. */
  const typedYear = useRef('');

  const isEmpty = () => field.current?.getSections().every(({ value }) => value === '') ?? true;

  const write = (root: HTMLElement, place: number, digits: string) => {
    const shown = digits.padStart(place === 2 ? 4 : 2, '0');
    if (place === 2) typedYear.current = digits;
    if (!digits || field.current?.getSections()[place]?.value === shown) return;
    flushSync(() => select(place));
    flushSync(() => paste(partsOf(root)[place]!, shown));
  };
  /** How to make the field as it is now. The toolkit alone knows the parts of a date that is no day yet. */
  const present = (root: HTMLElement) => {
    const digits = () => field.current?.getSections().map(({ value }) => value) ?? [];
    const [before, year, earlier] = [digits(), typedYear.current, typing.current];
    return () => {
      flushSync(takeBack);
      if (String(digits()) !== String(before)) {
        flushSync(startOver);
        for (const [place, part] of before.entries()) write(root, place, part);
      }
      select(selected);
      typedYear.current = year;
      typing.current = earlier;
    };
  };
  const begin = () => {
    typing.current = null;
    flushSync(() => {
      startOver();
      select(0);
    });
  };
  const type = (root: HTMLElement, keys: string, place: FieldSelectedSections = selected) => {
    const first = typeof place === 'number' ? place : 0;
    const before = typing.current?.last === first ? typing.current : { text: '', first };
    const text = before.text + keys;
    // Eight digits are a whole date, also after a click that selected the month or the year alone.
    const start = /^\d{8}$/.test(text) ? 0 : before.first;
    const parts = typedParts(text, start);
    for (const [place, digits] of parts.entries()) write(root, start + place, digits);
    const last = start + parts.length - 1;
    flushSync(() => select(last));
    typing.current = { text, first: start, last };
  };

  const onMouseDown = ({ target }: MouseEvent<HTMLElement>) => {
    typing.current = null;
    isEntering.current = !field.current?.isFieldFocused();
    // What was selected at the last visit would decide where this click goes. And while all of the date is selected, its
    // parts are one text: the toolkit would find the one that is meant only later, and a digit replace the whole date.
    const isInText = selected === 'all' && target instanceof HTMLElement && target.isContentEditable;
    if (isEntering.current || isInText) flushSync(() => select(null));
  };
  const onClick = () => {
    if (!isEntering.current) return;
    isEntering.current = false;
    select(isEmpty() ? 0 : 'all');
  };
  const onKeyDown = ({ key, ctrlKey, metaKey, altKey, currentTarget }: KeyboardEvent<HTMLElement>) => {
    if (ctrlKey || metaKey || altKey || key === 'Shift') return;
    // The desktop's own keyboard on the screen names no key: only the text that follows tells what was typed.
    if (key === 'Process' || key === 'Unidentified') return;
    // A letter writes, too: the toolkit finds the month that it begins.
    if (key.length === 1) ifScanned(present(currentTarget));
    if (/^\d$/.test(inWesternScript(key))) {
      if (selected === 'all' || isEmpty()) begin();
    } else if (!/^[/.-]$/.test(key)) typing.current = null;
  };
  const onBeforeInput = (event: InputEvent<HTMLElement>) => {
    const typed = inWesternScript(event.data ?? '');
    const writes = /^[\d/.-]$/.test(typed);
    // Over all of the date, the toolkit takes a letter, a blank or Enter for a new one, and empties the field.
    if (writes || selected === 'all') event.preventDefault();
    if (!writes) return;
    if (/\d/.test(typed)) type(event.currentTarget, typed);
    else if (/\d$/.test(typing.current?.text ?? '')) type(event.currentTarget, '/');
  };
  const onPasteCapture = (event: ClipboardEvent<HTMLElement>) => {
    if (!event.isTrusted) return;
    event.preventDefault();
    event.stopPropagation();
    const text = inWesternScript(event.clipboardData.getData('text').trim());
    const digits = (dateKey(text) ? formatDate(text) : text).replace(/[^\d/.-]/g, '');
    const isWhole = selected === 'all' || isEmpty() || /\D/.test(text);
    if (isWhole) begin();
    type(event.currentTarget, digits, isWhole ? 0 : selected);
  };
  const enterAll = useCallback(() => {
    // The toolkit puts the focus into a part only while not all of them are selected.
    flushSync(() => select(null));
    field.current?.focusField();
    select('all');
  }, [field]);
  return { selected, select, enterAll, typedYear, onMouseDown, onClick, onKeyDown, onBeforeInput, onPasteCapture };
}
