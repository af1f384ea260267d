import { press } from '@renderer/foundation/input/beside';
import { putText } from '@renderer/foundation/state/taken-back';
import { isFigureKey, typedFigure } from '@shared/format/typed-figure';
import type { KeyboardEvent } from 'react';
import { flushSync } from 'react-dom';

/** Whether somebody types on a button who means a field. A blank presses it. */
const typesOnButton = ({ key, target }: KeyboardEvent): boolean =>
  (target as HTMLElement).matches('.icon-button') && /^\S$/.test(key);

/**
 * Leads a figure that is typed on a button to the field before it. Whoever goes back to correct that field meets the
 * button first; in the next line, the figure would look for goods.
 */
export function leadsBack(event: KeyboardEvent): boolean {
  if (!typesOnButton(event) || !(isFigureKey(event.key) || event.key === '-')) return false;
  const button = event.target as HTMLElement;
  const fields = button.closest('tr')!.querySelectorAll<HTMLElement>('input, [role="combobox"]');
  const isBefore = (field: HTMLElement) => field.compareDocumentPosition(button) & Node.DOCUMENT_POSITION_FOLLOWING;
  const field = [...fields].filter(isBefore).at(-1)!;
  field.focus();
  if (field instanceof HTMLInputElement) field.select();
  return true;
}

/** Whether no number begins so, in any script or currency, but a name does, such as "Soap" or "#8 Screw". */
const beginsName = (key: string) => /^[^\s\p{Nd}\p{Sc}.,+\-−]$/u.test(key);

/** The column that a figure is typed into. */
export function figureColumn({ key, target }: KeyboardEvent): string | undefined {
  const isFigure = target instanceof HTMLInputElement && target.dataset.cell !== 'item' && isFigureKey(key);
  return isFigure ? target.dataset.cell : undefined;
}

export const isItemField = (target: EventTarget): target is HTMLInputElement =>
  target instanceof HTMLInputElement && target.dataset.cell === 'item';

/** Whether the text of a field stands ready to be replaced. */
export const isUntouched = ({ value, selectionStart, selectionEnd }: HTMLInputElement): boolean =>
  value !== '' && selectionStart === 0 && selectionEnd === value.length;

/**
 * What a key is meant for that is typed over the goods of a line or over their quantity: a figure for one of its columns,
 * and a name for new goods.
 */
export function meantOver({ key, target }: KeyboardEvent): 'figure' | 'goods' | undefined {
  const field = target as HTMLInputElement;
  if (!isUntouched(field) || !['item', 'quantity'].includes(field.dataset.cell ?? '')) return undefined;
  if (beginsName(key)) return 'goods';
  return isItemField(field) && isFigureKey(key) ? 'figure' : undefined;
}

/**
 * Whether a figure is followed by what no figure holds: what looked like a quantity is a name such as "7 Up", "7/29" or
 * "4" Pipe".
 */
export function goesOnAsName({ key, target }: KeyboardEvent): boolean {
  const { value, selectionStart } = target as HTMLInputElement;
  return /^[\p{L}"'/]$/u.test(key) && /^[\p{Nd}.,]\P{L}*$/u.test(value) && selectionStart === value.length;
}

/** Whether the key asks for the item of the next line. */
export function endsLine(event: KeyboardEvent): boolean {
  const field = event.target as HTMLElement;
  const isEnter = event.key === 'Enter' && field.matches('input, [role="combobox"]');
  if (isEnter) event.preventDefault();
  // Behind a name that was typed for a figure, its quantity would become that of the next line.
  const ends = isEnter && !field.matches('[aria-invalid="true"]');
  // A name that is typed on a button means the next item; a blank in it would press the button.
  return ends || typesOnButton(event);
}

/**
 * Whether Tab would lead on from a name that was typed for a figure. Whoever types the next goods without looking goes on
 * with their price, which would become that of this line. Shift+Tab leads out, and so does Tab once the name is gone.
 */
export function leavesName({ key, shiftKey, target }: KeyboardEvent): boolean {
  if (key !== 'Tab' || shiftKey || !(target as HTMLElement).matches('[inputmode="decimal"][aria-invalid="true"]'))
    return false;
  const { value } = target as HTMLInputElement;
  return /^\p{L}/u.test(value) && typedFigure(value) === undefined;
}

/** Enters the first line of the field's form that has no goods yet. Answers whether there is one. */
export function enterBlankLine(field: HTMLElement): boolean {
  const goods = field
    .closest('main')
    ?.querySelectorAll<HTMLInputElement>('[data-quick-entry] input, [data-line] td:nth-child(2) input');
  const blank = [...(goods ?? [])].find((input) => input.value === '' && input.checkVisibility());
  blank?.focus();
  return blank !== undefined;
}

/** Chooses the goods whose name was typed into another field of the form. Answers whether there is a line for them. */
export function chooseInBlankLine(field: HTMLElement, name: string): boolean {
  if (!flushSync(() => enterBlankLine(field))) return false;
  const goods = document.activeElement as HTMLInputElement;
  flushSync(() => putText(goods, name));
  press(goods, 'Enter');
  return true;
}
