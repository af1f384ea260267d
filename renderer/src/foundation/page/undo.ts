import { isTextEntry } from './text-entry';

/** The field typed into last, while nothing has been chosen or pressed since. */
let last: EventTarget | null = null;

export function noteTyping({ target }: Event): void {
  last = target;
}

export function noteClick({ target }: Event): void {
  if (!isTextEntry(target as Element)) last = null;
}

export function noteChoice({ key, target }: KeyboardEvent): void {
  if (key === 'Enter' && (target as Element).role === 'combobox') last = null;
}

/**
 * The browser undoes what was typed last, wherever that was. After an item has been chosen this is the quantity of the
 * line above, and under a dialog nobody sees it change. So outside the field that has the focus only the very last thing
 * is undone, as when somebody has pressed Tab too early.
 */
export function takeUnseenUndo({ inputType, target }: InputEvent): boolean {
  const field = target as Element;
  const isMeant = field === document.activeElement || (field === last && !field.closest('[aria-hidden="true"]'));
  return inputType.startsWith('history') && !isMeant;
}
