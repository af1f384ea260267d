import { ungrouped } from '@shared/format/lenient-numbers';
import type { ChangeEvent, FocusEvent, MouseEvent } from 'react';
import { isAllowedNumericText, type NumericFilterSpec } from './numeric-filters';

type Input = HTMLInputElement | HTMLTextAreaElement;

/** The number field with the focus, and whether the mouse has been in it since it got that. */
let current: { input: Input; clicked: boolean } | undefined;

/**
 * A figure is typed over, not into: the way into its field selects it, and so does the first click, for the program
 * may have moved the focus there already. A second click sets the caret.
 */
const typedOver = {
  onFocus({ target }: FocusEvent<Input>) {
    // After a look at another window the typing goes on.
    if (current?.input === target) return;
    current = { input: target, clicked: false };
    target.select();
  },
  onMouseDown(event: MouseEvent<Input>) {
    const input = event.currentTarget;
    if (current?.input === input && current.clicked) return;
    // The browser would set the caret when the button comes up.
    event.preventDefault();
    input.focus();
    input.select();
    current = { input, clicked: true };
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
