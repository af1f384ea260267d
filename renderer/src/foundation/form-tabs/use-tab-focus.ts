import { type FocusEvent, useEffect, useRef } from 'react';

/** Marks the tab strip, which moves from form to form and so is no place to return to. */
export const TAB_STRIP_CLASS = 'form-tab-strip';

const FIELDS = 'input:not([aria-hidden], :disabled), textarea:not([aria-hidden], :disabled)';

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
    if (last.current?.isConnected) last.current.focus();
    else if (isAdded || last.current) panel.querySelector<HTMLElement>(FIELDS)?.focus();
  }, [isActive, isAdded]);

  const onFocus = ({ target, currentTarget }: FocusEvent<HTMLElement>) => {
    if (currentTarget.contains(target) && !target.closest(`.${TAB_STRIP_CLASS}`)) last.current = target;
  };
  return { ref, onFocus };
}
