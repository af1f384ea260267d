import { goOn } from '@renderer/foundation/input/going-on';
import { onceReleased } from '@renderer/foundation/state/once-released';
import { ifScanned } from '@renderer/foundation/state/taken-back';
import { useWrongEntry } from '@renderer/foundation/state/wrong-entries';
import {
  type ChangeEvent,
  type FocusEvent,
  type KeyboardEvent,
  useCallback,
  useId,
  useReducer,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import { selectWhole, typedOver } from '../number-input';
import { PICKER_POPUP_INITIAL, pickerPopupReducer } from './popup-state';

interface PickerOptions<Row> {
  /** What the field shows while nothing is typed. */
  valueText: string;
  /** A text that names nothing, left in the field earlier. It is looked for like one that is being typed. */
  leftText?: string;
  rowsFor: (typed: string) => Row[];
  /** The row that is highlighted before the user moves; -1 for none. */
  startRow: (typed: string, rows: readonly Row[]) => number;
  /** Whether the text is a name begun, which a save must not take for one row or another. */
  isBegun?: (typed: string) => boolean;
  onChoose: (row: Row) => void;
  /** The field loses the focus; the picker still holds what was typed and highlighted. */
  onLeave: () => void;
}

/**
 * A text field with a list of matches. The toolkit's own control moves its highlight only after drawing every row,
 * and then to the old choice; here the highlight follows from the text, so that a scanner's Enter finds it in place.
 */
export function usePicker<Row>({
  valueText,
  leftText = '',
  rowsFor,
  startRow,
  isBegun = () => false,
  onChoose,
  onLeave,
}: PickerOptions<Row>) {
  const listId = useId();
  const [popup, dispatch] = useReducer(pickerPopupReducer, PICKER_POPUP_INITIAL);
  const [draft, setDraft] = useState<string | null>(null);
  const [place, setPlace] = useState<number | null>(null);
  /** The save was held for this text. */
  const [isAsked, setAsked] = useState(false);
  const field = useRef<HTMLInputElement>(null);
  const dialogHasSaved = useRef(false);
  const typed = draft ?? leftText;
  const rows = popup.open ? rowsFor(typed) : [];
  const index = popup.open ? (place ?? startRow(typed, rows)) : -1;
  const highlighted = rows[index];
  const reached = place === null ? undefined : highlighted;

  const open = () => dispatch({ type: 'open' });
  const reset = () => {
    dispatch({ type: 'close' });
    setDraft(null);
    setPlace(null);
    setAsked(false);
  };

  const isUnclear = draft !== null && !reached && isBegun(draft);
  const ask = useCallback(() => {
    field.current?.focus();
    dispatch({ type: 'open' });
    setAsked(true);
  }, []);
  useWrongEntry(isUnclear, ask);

  const choose = (row: Row) => {
    // It is drawn before the cursor goes on: half a name that stood there would else count as meant.
    flushSync(() => {
      reset();
      onChoose(row);
    });
    // The choice may have led elsewhere by itself, such as into the dialog for a new party.
    if (document.activeElement === field.current) goOn(field.current!);
  };

  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    typedOver.onKeyDown(event);
    if (event.nativeEvent.isComposing || event.ctrlKey || event.metaKey) return;
    const step = event.key === 'ArrowDown' ? 1 : event.key === 'ArrowUp' ? -1 : 0;
    if (step && rows.length > 0) setPlace((Math.max(index + step, -1) + rows.length) % rows.length);
    else if (event.key === 'Enter' && highlighted) choose(highlighted);
    // A text that marks nothing stays, and the list says why.
    else if (step || (event.key === 'Enter' && draft?.trim())) open();
    else if (event.key === 'Escape' && popup.open) {
      event.stopPropagation();
      // What stood there before is there again, for the next name to replace it.
      flushSync(reset);
      selectWhole(event.currentTarget);
    } else return;
    event.preventDefault();
  };

  const inputProps = {
    ref: field,
    role: 'combobox',
    autoComplete: 'off',
    spellCheck: false,
    'aria-autocomplete': 'list' as const,
    'aria-expanded': popup.open,
    'aria-controls': popup.open ? listId : undefined,
    'aria-activedescendant': highlighted ? `${listId}-${index}` : undefined,
    value: draft ?? (leftText || valueText),
    onKeyDown,
    onChange({ target }: ChangeEvent<HTMLInputElement>) {
      if (draft === null) ifScanned(reset);
      setDraft(target.value);
      setPlace(null);
      open();
      dispatch({ type: 'input', reason: 'input' });
    },
    onFocus: typedOver.onFocus,
    // A name that is being typed is mended where it is clicked.
    onMouseDown: popup.typedSinceOpen ? undefined : typedOver.onMouseDown,
    onClick: open,
    onBlur(event: FocusEvent<HTMLInputElement>) {
      const { target, relatedTarget } = event;
      const dialog = relatedTarget?.closest('.MuiModal-root');
      const isHeld = isUnclear && relatedTarget?.closest('[data-saves]');
      if (!isHeld) typedOver.onBlur(event);
      // A look at another window, or at a dialog over the form, is not the end of the typing; nor is a save that is held.
      if (document.activeElement === target || (dialog && !dialog.contains(target)) || isHeld) return;
      onceReleased(() => {
        onLeave();
        reset();
      });
    },
  };

  return {
    ...popup,
    field,
    listId,
    typed,
    /** Whether the user has changed the text since he came to the field. */
    isTyped: draft !== null,
    isAsked,
    rows,
    index,
    highlighted,
    /** The row that the arrow keys have led to. */
    reached,
    inputProps,
    choose,
    reset,
    toggle: () => dispatch({ type: popup.open ? 'close' : 'open' }),
    openDialog(name: string) {
      dispatch({ type: 'openDialog', name });
      // Also where a choice has just emptied it: who gives up the dialog finds what he typed.
      setDraft(draft);
    },
    takeSaved() {
      reset();
      dialogHasSaved.current = true;
    },
    closeDialog() {
      // A dialog gives the focus back as it closes; only then may the cursor go on.
      flushSync(() => dispatch({ type: 'closeDialog' }));
      if (dialogHasSaved.current) goOn(field.current!);
      else if (document.activeElement === field.current) selectWhole(field.current!);
      dialogHasSaved.current = false;
    },
  };
}

export type Picker<Row> = ReturnType<typeof usePicker<Row>>;
