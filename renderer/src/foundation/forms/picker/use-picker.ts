import { goOn } from '@renderer/foundation/input/going-on';
import { requestLeave, setLeaveGuard } from '@renderer/foundation/page/leave-guards';
import { onceReleased } from '@renderer/foundation/state/once-released';
import { ifScanned } from '@renderer/foundation/state/taken-back';
import { useWrongEntry } from '@renderer/foundation/state/wrong-entries';
import {
  type ChangeEvent,
  type FocusEvent,
  type KeyboardEvent,
  type MouseEvent,
  useCallback,
  useId,
  useLayoutEffect,
  useReducer,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import { PICKER_POPUP_INITIAL, pickerPopupReducer } from './popup-state';
import { restingPointer } from './resting-pointer';

/** Before the questions of the forms, which are to find the text in their values. */
const GUARD_PRIORITY = 20;

/** A key may lead away while a text stands in the field only; leaving the field hands it to the form first. */
function useTextBeforeLeaving(isTyped: boolean): void {
  useLayoutEffect(() => {
    if (!isTyped) return;
    const remove = setLeaveGuard((goOn) => {
      // A menu that leads away closes first, and gives the field its focus back.
      flushSync(() => {});
      const field = document.activeElement as HTMLElement | null;
      flushSync(() => field?.blur());
      field?.focus();
      remove();
      requestLeave(goOn);
    }, GUARD_PRIORITY);
    return remove;
  }, [isTyped]);
}

/** The buttons that save the form. */
const SAVES = '[data-saves]';

const STEPS: Readonly<Record<string, number>> = { ArrowDown: 1, ArrowUp: -1, PageDown: 5, PageUp: -5 };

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
  onClear: () => void;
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
  onClear,
  onLeave,
}: PickerOptions<Row>) {
  const listId = useId();
  const [popup, dispatch] = useReducer(pickerPopupReducer, PICKER_POPUP_INITIAL);
  const [draft, setDraft] = useState<string | null>(null);
  const [moved, setMoved] = useState<{ index: number; byKeys: boolean } | null>(null);
  /** The save was held for this text. */
  const [isAsked, setAsked] = useState(false);
  const [pointer] = useState(restingPointer);
  /** The dialog for a new row is open, and whether it has brought one. */
  const adding = useRef({ isOpen: false, hasBrought: false });
  const field = useRef<HTMLInputElement>(null);
  useTextBeforeLeaving(draft !== null);
  const typed = draft ?? leftText;
  const rows = popup.open ? rowsFor(typed) : [];
  const index = popup.open ? (moved?.index ?? startRow(typed, rows)) : -1;
  const highlighted = rows[index];

  const open = () => dispatch({ type: 'open' });
  const close = () => {
    dispatch({ type: 'close' });
    pointer.rests();
    setMoved(null);
    setAsked(false);
  };
  // Who has moved through the list means what is highlighted there.
  const isUnclear = draft !== null && !moved?.byKeys && isBegun(draft);
  const listMatches = useCallback(() => {
    dispatch({ type: 'open' });
    dispatch({ type: 'input', reason: 'input' });
  }, []);
  const ask = useCallback(() => {
    field.current?.focus();
    listMatches();
    setAsked(true);
  }, [listMatches]);
  useWrongEntry(isUnclear, ask);
  const reset = () => {
    close();
    setDraft(null);
  };
  /** What was chosen is drawn before the cursor goes on: half a name that stood there would else count as meant. */
  const choose = (row: Row) => {
    flushSync(() => {
      reset();
      onChoose(row);
    });
    // The choice may have led elsewhere by itself, such as to the quantity of new goods.
    if (!adding.current.isOpen && document.activeElement === field.current) goOn(field.current!);
  };

  const move = (step: number) => {
    const last = rows.length - 1;
    const wanted = index + step;
    const wrapped = wanted < 0 ? last : wanted > last ? 0 : wanted;
    setMoved({ index: Math.abs(step) === 1 ? wrapped : Math.max(0, Math.min(last, wanted)), byKeys: true });
  };

  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    pointer.rests(event.timeStamp);
    if (event.nativeEvent.isComposing || event.ctrlKey || event.metaKey) return;
    const step = STEPS[event.key];
    if (step && popup.open) move(step);
    // With the list closed a page key scrolls the form. If it opened the list, the next one would choose somebody else.
    else if (step === 1 || step === -1) open();
    else if (event.key === 'Enter' && highlighted) choose(highlighted);
    // A text that marks nothing stays, and the list says why.
    else if (event.key === 'Enter' && draft?.trim()) listMatches();
    else if (event.key === 'Escape' && popup.open) {
      event.stopPropagation();
      reset();
    } else return;
    event.preventDefault();
  };

  const inputProps = {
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
      ifScanned(() => {
        if (!popup.open) close();
        setDraft(draft);
        setMoved(moved);
      });
      setDraft(target.value);
      setMoved(null);
      setAsked(false);
      open();
      dispatch({ type: 'input', reason: 'input' });
    },
    onClick({ currentTarget: input }: MouseEvent<HTMLInputElement>) {
      if (!popup.open && draft === null && input.selectionStart === input.selectionEnd) input.select();
      open();
    },
    onFocus({ target }: FocusEvent<HTMLInputElement>) {
      field.current = target;
      // Who comes back from the search, say, goes on with Enter.
      if (draft) listMatches();
    },
    onBlur({ target, relatedTarget }: FocusEvent<HTMLInputElement>) {
      // A look at another window is not the end of the typing.
      if (document.activeElement === target) return;
      if (popup.dialogName !== null) return;
      // The save is held, and comes back here.
      if (isUnclear && relatedTarget?.closest(SAVES)) return;
      // Nor is a dialog that opens over the form, such as the question about an item that was scanned.
      const dialog = relatedTarget?.closest('.MuiModal-root');
      if (dialog && !dialog.contains(target)) return close();
      onceReleased(() => {
        if (draft === '') onClear();
        onLeave();
        reset();
      });
    },
  };

  return {
    ...popup,
    listId,
    typed,
    /** Whether the user has changed the text since he came to the field. */
    isTyped: draft !== null,
    isAsked,
    rows,
    index,
    highlighted,
    movedBy: moved && (moved.byKeys ? ('keys' as const) : ('pointer' as const)),
    inputProps,
    choose,
    reset,
    toggle: popup.open ? close : open,
    /** Enter would take another row than the text names if a pointer that only lies there marked it. */
    point: (at: number, event: MouseEvent) =>
      pointer.pointsAtRow(event) && at !== index && setMoved({ index: at, byKeys: false }),
    openDialog(name: string) {
      close();
      adding.current = { isOpen: true, hasBrought: false };
      // Also where a choice has just emptied it: who gives up the dialog finds what he typed.
      setDraft(draft);
      dispatch({ type: 'openDialog', name });
    },
    /** What the dialog has saved is the choice, whatever was typed. */
    takeSaved() {
      reset();
      adding.current.hasBrought = true;
    },
    closeDialog() {
      // A dialog gives the focus back as it closes; only then may the cursor go on.
      flushSync(() => dispatch({ type: 'closeDialog' }));
      const { hasBrought } = adding.current;
      adding.current = { isOpen: false, hasBrought: false };
      if (document.activeElement !== field.current) return;
      if (hasBrought) goOn(field.current!);
      // What was typed is still there; the next code or name takes its place.
      else field.current?.select();
    },
  };
}

export type Picker<Row> = ReturnType<typeof usePicker<Row>>;
