import type { MouseEvent } from 'react';
import { flushSync } from 'react-dom';
import { isTextEntry } from './text-entry';

/** For what leads away from a form, or only switches something there: who looks something up types on where he was. */
export const KEEPS_TYPING = {
  // React also hands on the clicks in a dialog opened from here; those lead to the field that was clicked.
  onMouseDown: (event: MouseEvent) =>
    event.currentTarget.contains(event.target as Node) && isTextEntry() && event.preventDefault(),
};

let left: { field: HTMLElement; button: HTMLElement } | undefined;

/** A field may commit its text only on losing the focus; the form must have that before its button is pressed. */
export function leaveFieldFor(button: HTMLElement): void {
  left = { field: document.activeElement as HTMLElement, button };
  flushSync(() => button.focus());
}

/** After a refused save. The focus stays where the form has put it, for that is where something is to be mended. */
export function returnToField(): void {
  if (left && [left.button, document.body].includes(document.activeElement as HTMLElement)) left.field.focus();
  left = undefined;
}
