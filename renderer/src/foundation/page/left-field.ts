import type { MouseEvent } from 'react';
import { flushSync } from 'react-dom';
import { isTextEntry } from './text-entry';

/**
 * For what leads away from a form, or only switches something there: who looks something up, say, types on where he was.
 * React also hands on the clicks in a dialog opened from here; those lead to the field that was clicked.
 */
export const KEEPS_TYPING = {
  onMouseDown: (event: MouseEvent) =>
    event.currentTarget.contains(event.target as Node) && isTextEntry() && event.preventDefault(),
};

let left: { field: Element | null; button: HTMLElement } | undefined;

/** A field may commit its text only on losing the focus; the form must have that before its button is pressed. */
export function leaveFieldFor(button: HTMLElement): void {
  left = { field: document.activeElement, button };
  flushSync(() => button.focus());
}

/**
 * Left on the button, or nowhere, the focus would turn the next capital letter into a shortcut. It stays where the form
 * has put it, for that is where something is to be mended.
 */
export function returnToField(): void {
  if (!left) return;
  const { field, button } = left;
  left = undefined;
  const isLost = [button, document.body].includes(document.activeElement as HTMLElement);
  if (isLost && field instanceof HTMLElement && field.isConnected) field.focus();
}
