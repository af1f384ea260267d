import { type FocusEvent, useCallback, useLayoutEffect, useState } from 'react';

/** The place of the row that an element stands in; none for a dialog or a list, whose events React also passes up. */
export function lineIndexOf(element: Element): number | null {
  const line = element.closest<HTMLElement>('tr[data-line]');
  return line ? Number(line.dataset.line) : null;
}

/** Whether the focus leaves a row for good: not for a list or a dialog of that row, nor for another window. */
export function leavesLine({ nativeEvent, relatedTarget: next }: FocusEvent): boolean {
  const left = nativeEvent.target as Element;
  const line = left.closest('tr[data-line]');
  const stays = document.activeElement === left || line?.contains(next) || next?.closest('.MuiModal-root');
  return line !== null && !stays;
}

/**
 * Moves the focus to a cell as soon as its row is drawn, which is before the next key is handled.
 * Rows are counted from 0, and the blank ones follow the lines.
 */
export function useCellFocus(box: HTMLElement | null) {
  const [wanted, setWanted] = useState<{ index: number; cell: string; scrolls: boolean } | null>(null);
  /** The row that had the focus last. */
  const [activeIndex, setActiveIndex] = useState<number | null>(null);

  useLayoutEffect(() => {
    if (!wanted) return;
    const row = box?.querySelector(`[data-line="${wanted.index}"]`);
    const input =
      row?.querySelector<HTMLInputElement>(`input[data-cell="${wanted.cell}"]`) ?? row?.querySelector('input');
    input?.focus({ preventScroll: true });
    input?.select();
    if (wanted.scrolls) input?.closest('td')?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }, [box, wanted]);

  const focusCell = useCallback((index: number, cell: string, scrolls = true) => {
    setActiveIndex(index);
    setWanted({ index, cell, scrolls });
  }, []);

  const onFocus = useCallback(({ target }: FocusEvent) => setActiveIndex((last) => lineIndexOf(target) ?? last), []);

  return { activeIndex, focusCell, onFocus };
}
