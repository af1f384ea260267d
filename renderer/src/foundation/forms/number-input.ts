import { ungrouped } from '@shared/format/lenient-numbers';
import type { ChangeEvent, FocusEvent, KeyboardEvent, MouseEvent } from 'react';
import { isAllowedNumericText, type NumericFilterSpec } from './numeric-filters';

type Input = HTMLInputElement | HTMLTextAreaElement;

/** The number field with the focus. */
let current:
  | {
      input: Input;
      /** The mouse has been in it since it got the focus. */
      clicked: boolean;
      /** What was selected in it on the way there, until a key is pressed. */
      selected?: string;
    }
  | undefined;

function select(input: Input, clicked: boolean): void {
  input.select();
  current = { input, clicked, selected: input.value };
}

/**
 * A figure is typed over, not into: the way into its field selects it, and so does the first click, for the program
 * may have moved the focus there already. A second click sets the caret.
 */
const typedOver = {
  onFocus({ target }: FocusEvent<Input>) {
    // After a look at another window the typing goes on.
    if (current?.input === target) return;
    select(target, false);
  },
  onMouseDown(event: MouseEvent<Input>) {
    const input = event.currentTarget;
    if (current?.input === input && current.clicked) return;
    // The browser would set the caret when the button comes up.
    event.preventDefault();
    input.focus();
    select(input, true);
  },
  onKeyDown({ currentTarget: input }: KeyboardEvent<Input>) {
    if (current?.input !== input || current.selected === undefined) return;
    // A figure that follows from the field just left has changed since, and is no longer selected.
    if (current.selected !== input.value) input.select();
    current.selected = undefined;
  },
  onBlur({ target }: FocusEvent<Input>) {
    if (document.activeElement !== target) current = undefined;
  },
};

/** The text after a keystroke or a paste; none when the field may not hold it. */
export function typedNumber(text: string, before: string, filter: NumericFilterSpec): string | undefined {
  const number = ungrouped(text);
  // A stored value may be longer than can be typed. It can still be edited, as long as it grows no longer.
  const [whole = '', decimals = ''] = before.replace(/^[+-]/, '').split('.');
  const room = {
    digitsBeforeDecimal: Math.max(filter.digitsBeforeDecimal, whole.length),
    digitsAfterDecimal: Math.max(filter.digitsAfterDecimal, decimals.length),
    allowNegative: filter.allowNegative || before.startsWith('-'),
  };
  return isAllowedNumericText(number, room) ? number : undefined;
}

interface NumberInputOptions {
  /** As typed; it may be a number only half. */
  value: string;
  filter: NumericFilterSpec;
  onChange: (text: string) => void;
}

/** What makes an input a number field, in a form or in a line of a table. */
export const numberInput = ({ value, filter, onChange }: NumberInputOptions) => ({
  ...typedOver,
  value,
  inputMode: 'decimal' as const,
  autoComplete: 'off',
  onChange({ target }: ChangeEvent<Input>) {
    const text = typedNumber(target.value, value, filter);
    if (text !== undefined) onChange(text);
  },
});
