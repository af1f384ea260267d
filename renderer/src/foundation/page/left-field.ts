import { flushSync } from 'react-dom';

let left: HTMLElement | null = null;

/** A field may commit its text only on losing the focus; the form must have that before its button is pressed. */
export function leaveFieldFor(button: HTMLElement): void {
  left = document.activeElement as HTMLElement | null;
  flushSync(() => button.focus());
}

/** Left on the button, or nowhere, the focus would turn the next capital letter into a shortcut. */
export function returnToField(): void {
  if (left?.isConnected && document.activeElement?.matches('body, button')) left.focus();
  left = null;
}
