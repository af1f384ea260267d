import { flushSync } from 'react-dom';

export type Field = HTMLInputElement | HTMLTextAreaElement;

/** What the fields held before the running keys, with what was selected. */
let before = new Map<Field, { text: string; selected: [number | null, number | null] }>();
/** How to undo what else those keys have done, the last first. */
let undos: (() => void)[] = [];

/** What was typed until now stays, whatever comes next. */
export function beginKeys(): void {
  before = new Map();
  undos = [];
}

/** Hears that a field is about to change. What cannot be taken stands in its field alone, and goes when the form changes. */
export function noteText({ target }: Event): void {
  const wrong = document.querySelectorAll<Field>('input[aria-invalid="true"]');
  for (const field of [target as Field, ...wrong]) {
    if (!field.matches('input, textarea') || before.has(field)) continue;
    before.set(field, { text: field.value, selected: [field.selectionStart, field.selectionEnd] });
  }
}

/** For whoever keeps more of a key than the text of its field: how to undo that, should the key be part of a scan. */
export function ifScanned(undo: () => void): void {
  // An answer of the core that arrives meanwhile has nothing to do with the key.
  if (globalThis.event) undos.unshift(undo);
}

/** As if the user had typed it, so that the field's form hears of it. */
export function putText(field: Field, text: string): void {
  const kind = field instanceof HTMLTextAreaElement ? HTMLTextAreaElement : HTMLInputElement;
  Object.getOwnPropertyDescriptor(kind.prototype, 'value')!.set!.call(field, text);
  field.dispatchEvent(new InputEvent('input', { bubbles: true }));
}

/** Leaves every field and form as if the running keys had not been pressed. */
export function takeBackKeys(): void {
  for (const [field, { text }] of before) if (field.value !== text) putText(field, text);
  flushSync(() => {
    for (const undo of undos.splice(0)) undo();
  });
  for (const [field, { selected }] of before) {
    if (field === document.activeElement) field.setSelectionRange(...selected);
  }
}
