import { type FocusEvent, type MouseEvent, useCallback, useLayoutEffect, useState } from 'react';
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

  useLayoutEffect(() => {
    if (!wanted) return;
    const row = box?.querySelector(`[data-line="${wanted.index}"]`);
    const input =
      row?.querySelector<HTMLInputElement>(`input[data-cell="${wanted.cell}"]`) ?? row?.querySelector('input');
    if (wanted.top !== undefined) box?.scrollTo({ top: wanted.top });
    input?.focus({ preventScroll: true });
    input?.select();
    if (wanted.top === undefined) input?.closest('td')?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }, [box, wanted]);

  const focusCell = useCallback((index: number, cell: string) => {
    setActiveIndex(index);
    setWanted({ index, cell });
  }, []);

  /**
   * Lets the line that follows a removed one take its place under the mouse: a second click there is meant for it, and
   * would otherwise remove a line further up. The cursor goes to the first empty row, if there is one.
   */
  const moveUp = useCallback(
    (blankIndex?: number) => {
      const top = box?.scrollTop ?? 0;
      const last = [...(box?.querySelectorAll('[data-line]') ?? [])].at(-1);
      if (last && top > 0) setHeldRows((held) => Math.max(held, lineIndexOf(last)! + 1));
      setWanted({ index: blankIndex, cell: 'item', top });
    },
    [box],
  );
  const onMouseLeave = useCallback(() => setHeldRows(0), []);
  const onFocus = useCallback(({ target }: FocusEvent) => setActiveIndex((last) => lineIndexOf(target) ?? last), []);

  return {
    activeIndex,
    focusCell,
    moveUp,
    /** The height that is left under this many rows. */
    spareHeight: (rowCount: number) => Math.max(0, heldRows - rowCount) * ROW_HEIGHT,
    watch: { onFocus, onMouseUp, onMouseLeave },
  };
}
