import { type FocusEvent, useEffect, useRef } from 'react';

/** Marks the tab strip, which moves from form to form and so is no place to return to. */
export const TAB_STRIP_CLASS = 'form-tab-strip';

/** A key that is pressed on a switch would turn it. */
const FIELDS = ':is(input, textarea):not([aria-hidden], :disabled, [type="checkbox"])';

/** Goods that were typed in an empty row have become a line in its place while another tab was opened. */
function quantityBehind(goods: HTMLElement | null, panel: HTMLElement): HTMLElement | null {
  const line = goods?.closest<HTMLElement>('[data-line]')?.dataset.line;
  return panel.querySelector(`[data-line="${line}"] [data-cell="quantity"]`);
}

/**
 * Gives a tab its last focus back when it becomes active; an added tab starts in its first field. Left on the page,
 * the focus would turn the next capital letter into a shortcut.
 */
export function useTabFocus(isActive: boolean, isAdded: boolean) {
  const ref = useRef<HTMLElement>(null);
  const last = useRef<HTMLElement>(null);

  useEffect(() => {
    const panel = ref.current;
    // A form may have placed the focus itself, and a question about the tab keeps it.
    if (!isActive || !panel || panel.contains(document.activeElement) || panel.closest('[aria-hidden="true"]')) return;
    const field = last.current;
    if (field?.isConnected) field.focus();
    else if (field || isAdded) (quantityBehind(field, panel) ?? panel.querySelector<HTMLElement>(FIELDS))?.focus();
  }, [isActive, isAdded]);

  const onFocus = ({ target, currentTarget }: FocusEvent<HTMLElement>) => {
    if (currentTarget.contains(target) && !target.closest(`.${TAB_STRIP_CLASS}`)) last.current = target;
  };
  return { ref, onFocus };
}
