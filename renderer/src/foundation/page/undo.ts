import { isTextEntry } from './text-entry';

/**
 * The browser undoes what was typed last, wherever that was. After an item has been chosen this is the quantity of the
 * line above, and under a dialog nobody sees it change. So outside the field that has the focus only the very last thing
 * is undone, as when somebody has pressed Tab too early.
 */
export function keepUndoInSight(): void {
  /** The field typed into last, while nothing has been chosen or pressed since. */
  let last: EventTarget | null = null;
  const isMeant = (field: Element) =>
    field === document.activeElement || (field === last && !field.closest('[aria-hidden="true"]'));

  const hear = <Type extends keyof DocumentEventMap>(
    type: Type,
    listener: (event: DocumentEventMap[Type], target: Element) => void,
  ) => document.addEventListener(type, (event) => listener(event, event.target as Element), true);
  hear('input', (_, field) => {
    last = field;
  });
  hear('click', (_, target) => {
    if (!isTextEntry(target)) last = null;
  });
  hear('keydown', ({ key }, { role }) => {
    if (key === 'Enter' && role === 'combobox') last = null;
  });
  hear('beforeinput', (event, field) => {
    if (event.inputType.startsWith('history') && !isMeant(field)) event.preventDefault();
  });
}
