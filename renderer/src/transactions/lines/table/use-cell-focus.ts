import { ifScanned, putText } from '@renderer/foundation/state/taken-back';
import {
  type ClipboardEvent,
  type CompositionEvent,
  type FocusEvent,
  type KeyboardEvent,
  type MouseEvent,
  useCallback,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { figureColumn, goesOnAsName, isItemField, isUntouched, meantOver } from './line-keys';
import { ROW_HEIGHT } from './table-frame';

/**
 * The place of the row that an event came from; none for a dialog or a list, whose events React also passes up. The
 * toolkit's drop-downs name their value as the target of a blur, which is no element.
 */
export function lineIndexOf(target: EventTarget): number | null {
  const line = target instanceof Element && target.closest<HTMLElement>('tr[data-line]');
  return line ? Number(line.dataset.line) : null;
}

/** The place of the row that the focus leaves for good: not for a list or a dialog of that row, nor for another window. */
export function leftLineIndex({ target, relatedTarget }: FocusEvent): number | null {
  const next = relatedTarget as HTMLElement | null;
  const index = lineIndexOf(target);
  const stays = document.activeElement === target || next?.closest('.MuiModal-root');
  return stays || (next && lineIndexOf(next) === index) ? null : index;
}

/** A click beside a typed name makes a line of its row, and is meant for the field that then stands under the mouse. */
function onMouseUp({ currentTarget, clientX, clientY }: MouseEvent): void {
  if (currentTarget.contains(document.activeElement)) return;
  // The event itself still tells of the cell that is gone.
  const cell = document.elementFromPoint(clientX, clientY)?.closest('td');
  if (currentTarget.contains(cell ?? null)) cell?.querySelector<HTMLInputElement>('input:not(.blank)')?.focus();
}

/** Whether a key leads to the goods of a line from outside of it, and neither back from a dialog nor to mend them. */
function isEnteredByKey(target: HTMLElement, from: Element | null): boolean {
  const isOutside = from !== null && !from.closest('.MuiModal-root') && lineIndexOf(from) !== lineIndexOf(target);
  return isOutside && isItemField(target) && target.ariaInvalid !== 'true' && !document.querySelector(':active');
}

const NOT_BEGUN = { index: -1, column: 'quantity' };

/**
 * Moves the focus to a cell as soon as its row is drawn, which is before the next key is handled.
 * Rows are counted from 0, and the blank ones follow the lines.
 */
export function useCellFocus(box: HTMLElement | null, lineCount: number) {
  const [wanted, setWanted] = useState<{ index?: number; cell: string; top?: number } | null>(null);
  /** The row that had the focus last. */
  const [activeIndex, setActiveIndex] = useState<number | null>(null);
  /** How many rows the scrolled table had when a line was removed. It stays as high while the mouse is over it. */
  const [heldRows, setHeldRows] = useState(0);
  /** The cell that a key has led to, until another one is entered, or the mouse chooses it. */
  const ledTo = useRef<Element>(null);
  /** The field of another line that the key was pressed in. */
  const ledFrom = useRef<HTMLElement>(null);
  /** The first figure that was typed in a line: whoever corrects prices goes on with the price of the next one. */
  const begun = useRef(NOT_BEGUN);
  /** The field in which a figure may yet prove the name of new goods, and what it held. */
  const figure = useRef<{ field: HTMLInputElement; before: string }>(null);
  /** What was typed there of a name such as "7 Up", on its way to an empty row. */
  const nameBegun = useRef('');
  /** The goods over which a keyboard for another script puts its words together. */
  const composedOver = useRef<{ field: HTMLInputElement; before: string }>(null);
  /** The height that a table stays scrolled to while the focus moves. */
  const heldTop = useRef<number>(undefined);

  useLayoutEffect(() => {
    if (!wanted) return;
    const row = box?.querySelector(`[data-line="${wanted.index}"]`);
    const input =
      row?.querySelector<HTMLInputElement>(`input[data-cell="${wanted.cell}"]`) ?? row?.querySelector('input');
    ledTo.current = input ?? null;
    if (wanted.top !== undefined) box?.scrollTo({ top: wanted.top });
    heldTop.current = wanted.top;
    input?.focus({ preventScroll: true });
    heldTop.current = undefined;
    input?.select();
    if (wanted.top === undefined) input?.closest('td')?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    // An empty row may first have to become a picker, which then gets the focus in its place.
    if (!input || input.readOnly || !nameBegun.current) return;
    putText(input, nameBegun.current);
    nameBegun.current = '';
    ifScanned(() => putText(input, ''));
  }, [box, wanted]);

  const focusCell = useCallback((index: number, cell: string, top = heldTop.current) => {
    const left = document.activeElement as HTMLElement;
    // An empty row that becomes a picker is no other line.
    const leftIndex = lineIndexOf(left);
    if (leftIndex !== index) ledFrom.current = leftIndex === null ? null : left;
    setActiveIndex(index);
    setWanted({ index, cell, top });
  }, []);

  /**
   * Lets the line that follows a removed one take its place under the mouse: a second click there is meant for it, and
   * would otherwise remove a line further up. What is typed next is new goods, also if they have a number for a name.
   */
  const moveUp = useCallback(
    (blankIndex?: number) => {
      const top = box?.scrollTop ?? 0;
      const last = [...(box?.querySelectorAll('[data-line]') ?? [])].at(-1);
      if (last && top > 0) setHeldRows((held) => Math.max(held, lineIndexOf(last)! + 1));
      if (blankIndex === undefined) setWanted({ cell: '', top });
      else focusCell(blankIndex, 'item', top);
    },
    [box, focusCell],
  );
  const onMouseLeave = useCallback(() => setHeldRows(0), []);

  const onFocus = useCallback(({ target, relatedTarget }: FocusEvent<HTMLElement>) => {
    if (target !== ledTo.current) {
      const isLed = isEnteredByKey(target, relatedTarget);
      ledTo.current = isLed ? target : null;
      ledFrom.current = null;
      if (isLed && lineIndexOf(relatedTarget!) === null) begun.current = NOT_BEGUN;
    }
    if (target !== figure.current?.field) figure.current = null;
    setActiveIndex((last) => lineIndexOf(target) ?? last);
  }, []);

  const onMouseDown = useCallback(() => {
    begun.current = NOT_BEGUN;
    ledTo.current = null;
    figure.current = null;
  }, []);

  /** Begins new goods with the text of a field, which gets back what it held. */
  const leadTextOn = ({ field, before }: { field: HTMLInputElement; before: string }) => {
    nameBegun.current = field.value;
    putText(field, before);
    focusCell(lineCount, 'item');
  };

  const isLedOver = (target: EventTarget): target is HTMLInputElement =>
    target === ledTo.current && lineIndexOf(target)! < lineCount && isItemField(target) && isUntouched(target);
  const onCompositionStart = ({ target }: CompositionEvent) => {
    composedOver.current = isLedOver(target) ? { field: target, before: target.value } : null;
  };
  const onCompositionEnd = () => {
    if (composedOver.current) leadTextOn(composedOver.current);
    composedOver.current = null;
  };
  const onPaste = (event: ClipboardEvent) => {
    if (!isLedOver(event.target)) return;
    event.preventDefault();
    nameBegun.current = event.clipboardData.getData('text').trim();
    focusCell(lineCount, 'item');
  };

  /** Whoever goes back from where Enter has led means the field that he has just left, and not the bin beside it. */
  const onKeyDownCapture = (event: KeyboardEvent) => {
    const { key, shiftKey, ctrlKey, metaKey, target } = event;
    const isBack = key === 'Tab' ? shiftKey && !ctrlKey : key === 'Backspace' && isLedOver(target);
    const from = ledFrom.current;
    // Whoever has typed since, or selects the text himself, goes back over that.
    if (key !== 'Shift') ledFrom.current = null;
    if ((ctrlKey || metaKey) && key.toLowerCase() === 'a') ledTo.current = null;
    if (!isBack || target !== ledTo.current || !isItemField(target) || !from?.isConnected) return;
    event.preventDefault();
    event.stopPropagation();
    from.focus();
    if (from instanceof HTMLInputElement) from.select();
  };

  /**
   * Leads what is typed over the goods that Enter has come to where it belongs, and answers whether it has. Nobody has
   * chosen them: they would leave the bill without a word.
   */
  const leadsOn = (event: KeyboardEvent): boolean => {
    const [index, column] = [lineIndexOf(event.target), figureColumn(event)];
    if (index !== null && column && index !== begun.current.index) begun.current = { index, column };
    if (figure.current?.field === event.target && goesOnAsName(event)) {
      leadTextOn(figure.current);
      return true;
    }
    const meant = event.target === ledTo.current && meantOver(event);
    if (index === null || !meant) return false;
    if (meant === 'goods') focusCell(lineCount, 'item');
    else {
      const cell = `[data-line="${index}"] input[data-cell="${begun.current.column}"]`;
      const field = box?.querySelector<HTMLInputElement>(cell);
      figure.current = field ? { field, before: field.value } : null;
      focusCell(index, begun.current.column);
    }
    return true;
  };

  return {
    activeIndex,
    focusCell,
    moveUp,
    leadsOn,
    /** The height that is left under this many rows. */
    spareHeight: (rowCount: number) => Math.max(0, heldRows - rowCount) * ROW_HEIGHT,
    watch: {
      onKeyDownCapture,
      onCompositionStart,
      onCompositionEnd,
      onPaste,
      onFocus,
      onMouseDown,
      onMouseUp,
      onMouseLeave,
    },
  };
}
