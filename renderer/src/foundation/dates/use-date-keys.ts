import type { FieldRef, FieldSelectedSections } from '@mui/x-date-pickers/models';
import type { Dayjs } from 'dayjs';
import { type KeyboardEvent, type RefObject, useCallback, useRef, useState } from 'react';
import { flushSync } from 'react-dom';

/**
 * How a date is typed. The click that enters the field selects all of it, wherever it hits, and the first digit then
 * replaces it: eight digits always give a date. An empty field begins at the day. A further click selects the day, the month or the year alone.
 */
export function useDateKeys(field: RefObject<FieldRef<Dayjs | null> | null>, startOver: () => void) {
  const [selected, select] = useState<FieldSelectedSections>(null);
  const [, countKeys] = useState(0);
  const isEntering = useRef(false);
  /** Which part the last digit went to. */
  const typedIn = useRef<FieldSelectedSections>(null);

  const isEmpty = () => field.current?.getSections().every(({ value }) => value === '') ?? true;

  const onMouseDown = () => {
    isEntering.current = !field.current?.isFieldFocused();
    // What was selected at the last visit would decide where this click goes.
    if (isEntering.current) flushSync(() => select(null));
  };
  const onClick = () => {
    if (!isEntering.current) return;
    isEntering.current = false;
    select(isEmpty() ? 0 : 'all');
  };
  const onKeyDown = ({ key, ctrlKey, metaKey, altKey }: KeyboardEvent) => {
    if (ctrlKey || metaKey || altKey) return;
    if (/^\d$/.test(key)) {
      const isFirst = selected === 'all' || isEmpty();
      typedIn.current = isFirst ? 0 : selected;
      // The toolkit forgets all but the last digit when something else on the page is still being drawn.
      flushSync(() => {
        countKeys((count) => count + 1);
        if (!isFirst) return;
        startOver();
        select(0);
      });
    } else if (/^[/.-]$/.test(key) && typeof selected === 'number' && selected < 2 && typedIn.current === selected) {
      // "5/3/2026": a second digit might have followed.
      select(selected + 1);
    }
  };
  const enterAll = useCallback(() => {
    // The toolkit puts the focus into a part only while not all of them are selected.
    flushSync(() => select(null));
    field.current?.focusField();
    select('all');
  }, [field]);
  return { selected, select, enterAll, onMouseDown, onClick, onKeyDown };
}
