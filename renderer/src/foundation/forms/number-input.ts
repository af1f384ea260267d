import { PAUSE_MS } from '@renderer/foundation/input/early-press';
import { onceReleased } from '@renderer/foundation/state/once-released';
import type { FocusEvent, InputEvent, KeyboardEvent, MouseEvent } from 'react';

type Input = HTMLInputElement | HTMLTextAreaElement;

/** The field with the focus, if it is typed over. */
let current:
  | {
      input: Input;
      /** The mouse has been in it since it got the focus. */
      clicked: boolean;
      /** What was selected in it on the way there, until a key is pressed. */
      selected?: string;
    }
  | undefined;

export function selectWhole(input: Input, clicked = false): void {
  input.select();
  current = { input, clicked, selected: input.value };
}

let pressedAt = Number.NEGATIVE_INFINITY;

/** A click lasts no longer, and wherever it slips: nobody marks some digits in so short a time. */
const CLICK_MS = 300;

/**
 * A figure or a name is typed over, not into: the way into its field selects it, and so does the first click, for the
 * program may have moved the focus there already. A second click sets the caret.
 */
export const typedOver = {
  onFocus({ target }: FocusEvent<Input>) {
    if (current?.input !== target) selectWhole(target);
  },
  onMouseDown({ currentTarget: input, timeStamp, button, shiftKey, detail }: MouseEvent<Input>) {
    if (button > 0 || shiftKey || detail > 1) return;
    // Whoever presses again so soon has clicked twice, even if the browser counts one and one: his hand trembles.
    const isFirst = current?.input !== input || !current.clicked || timeStamp - pressedAt < PAUSE_MS;
    pressedAt = timeStamp;
    input.focus();
    // From a figure that is selected the browser would mark nothing, but drag it away.
    input.setSelectionRange(0, 0);
    current = { input, clicked: true };
    if (!isFirst) return;
    onceReleased(() => {
      const hasMarked = input.selectionStart !== input.selectionEnd;
      const isDrag = hasMarked && globalThis.event!.timeStamp - timeStamp >= CLICK_MS;
      if (!isDrag && current?.input === input) selectWhole(input, true);
    });
  },
  onKeyDown({ currentTarget }: KeyboardEvent<Input>) {
    if (current?.input === currentTarget) current.selected = undefined;
  },
  onBlur({ target, relatedTarget }: FocusEvent<Input>) {
    const dialog = relatedTarget?.closest('.MuiModal-root');
    const isHidden = dialog && !dialog.contains(target) && current?.selected === undefined;
    // After a look at another window, or at a question over the form, the typing goes on. Behind a question a click is the
    // first one again.
    if (isHidden && current) current.clicked = false;
    else if (document.activeElement !== target) current = undefined;
  },
};

/** Once drawn: a figure that has come or changed since the way into its field is no longer selected. */
export function selectAnew(input?: Input | null): void {
  if (!input || current?.input !== input || current.selected === undefined) return;
  if (current.selected !== input.value) selectWhole(input, current.clicked);
}

/** What makes an input a number field, in a form or in a line of a table. It takes every key: see `readNumber`. */
export const numberInput = (value: string, onType: (text: string) => void, onEnd: () => void) => ({
  ...typedOver,
  value,
  inputMode: 'decimal' as const,
  autoComplete: 'off',
  // Whoever types the figure that stands there already means it; React calls that no change.
  onInput({ currentTarget }: InputEvent<Input>) {
    // The key may have been pressed beside the field, and have led into it.
    if (current) current.selected = undefined;
    onType(currentTarget.value);
  },
  onKeyDown(event: KeyboardEvent<Input>) {
    typedOver.onKeyDown(event);
    // The key of an input method ends its own entry. It would write a figure that is tidied up before that once more.
    if (event.key === 'Enter' && !event.nativeEvent.isComposing) onEnd();
  },
  onBlur(event: FocusEvent<Input>) {
    typedOver.onBlur(event);
    if (!current) onEnd();
  },
});
