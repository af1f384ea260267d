import { isEnteredAsNext } from '@renderer/foundation/forms/next-field';
import { ifScanned, putText } from '@renderer/foundation/state/taken-back';
import {
  type FocusEvent,
  type KeyboardEvent,
  type MouseEvent,
  useCallback,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { figureColumn, goesOnAsName, meantOver } from './line-keys';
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

const NOT_BEGUN = { index: -1, column: 'quantity' };

/**
 * Moves the focus to a cell as soon as its row is drawn, which is before the next key is handled.
 * Rows are counted from 0, and the blank ones follow the lines.
 */
export function useCellFocus(box: HTMLElement | null) {
  const [wanted, setWanted] = useState<{ index?: number; cell: string; top?: number } | null>(null);
  /** The row that had the focus last. */
  const [activeIndex, setActiveIndex] = useState<number | null>(null);
  /** How many rows the scrolled table had when a line was removed. It stays as high while the mouse is over it. */
  const [heldRows, setHeldRows] = useState(0);
  /** The cell that a key has led to, until another one is entered, or the mouse chooses it. */
  const ledTo = useRef<Element>(null);
  /** The first figure that was typed in a line: whoever corrects prices goes on with the price of the next one. */
  const begun = useRef(NOT_BEGUN);
  /** The field in which a figure may yet prove the name of new goods, and what it held. */
  const figure = useRef<{ field: HTMLInputElement; before: string }>(null);
  /** What was typed there of a name such as "7 Up", on its way to an empty row. */
  const nameBegun = useRef('');

  useLayoutEffect(() => {
    if (!wanted) return;
    const row = box?.querySelector(`[data-line="${wanted.index}"]`);
    const input =
      row?.querySelector<HTMLInputElement>(`input[data-cell="${wanted.cell}"]`) ?? row?.querySelector('input');
    ledTo.current = input ?? null;
    input?.focus({ preventScroll: true });
    input?.select();
    if (wanted.top === undefined) input?.closest('td')?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    else {
      box?.scrollTo({ top: wanted.top });
      // Nobody has asked for the quantity of the line that moves up.
      figure.current = input ? { field: input, before: input.value } : null;
    }
    // An empty row may first have to become a picker, which then gets the focus in its place.
    if (!input || input.readOnly || !nameBegun.current) return;
    putText(input, nameBegun.current);
    nameBegun.current = '';
    ifScanned(() => putText(input, ''));
  }, [box, wanted]);

  const focusCell = useCallback((index: number, cell: string) => {
    setActiveIndex(index);
    setWanted({ index, cell });
  }, []);

  /**
   * Goes on in the line that follows a removed one, which takes its place under the mouse: a second click there is meant
   * for it, and would otherwise remove a line further up. Without an index the focus stays where it is.
   */
  const moveUp = useCallback(
    (index?: number) => {
      const top = box?.scrollTop ?? 0;
      const last = [...(box?.querySelectorAll('[data-line]') ?? [])].at(-1);
      if (last && top > 0) setHeldRows((held) => Math.max(held, lineIndexOf(last)! + 1));
      setActiveIndex(index ?? null);
      // Not the item of the line that moves up: the next scan would replace it.
      setWanted({ index, cell: 'quantity', top });
    },
    [box],
  );
  const onMouseLeave = useCallback(() => setHeldRows(0), []);

  const onFocus = useCallback(({ target }: FocusEvent) => {
    if (isEnteredAsNext(target)) {
      ledTo.current = target;
      begun.current = NOT_BEGUN;
    } else if (target !== ledTo.current) ledTo.current = null;
    if (target !== figure.current?.field) figure.current = null;
    setActiveIndex((last) => lineIndexOf(target) ?? last);
  }, []);

  const onMouseDown = useCallback(() => {
    begun.current = NOT_BEGUN;
    ledTo.current = null;
    figure.current = null;
  }, []);

  /**
   * Leads what is typed over the goods that Enter has come to where it belongs, and answers whether it has. Nobody has
   * chosen them: they would leave the bill without a word.
   */
  const leadsOn = (event: KeyboardEvent, lineCount: number): boolean => {
    const [index, column] = [lineIndexOf(event.target), figureColumn(event)];
    if (index !== null && column && index !== begun.current.index) begun.current = { index, column };
    if (figure.current?.field === event.target && goesOnAsName(event)) {
      const { field, before } = figure.current;
      nameBegun.current = field.value;
      putText(field, before);
      focusCell(lineCount, 'item');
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
    watch: { onFocus, onMouseDown, onMouseUp, onMouseLeave },
  };
}
