import { flushSync } from 'react-dom';

export type Field = HTMLInputElement | HTMLTextAreaElement;

/** What the fields held before the running keys, with what was selected. */
const before = new Map<Field, { text: string; selected: [number | null, number | null] }>();
let undos: (() => void)[] = [];
/** Where they were pressed. */
let focused: HTMLElement | null = null;

/** Other keys have begun: what the earlier ones wrote stays. */
export function keepTyped(): void {
  before.clear();
  undos = [];
  focused = document.activeElement as HTMLElement | null;
}

export function noteField(field: Field): void {
  if (before.has(field)) return;
  before.set(field, { text: field.value, selected: [field.selectionStart, field.selectionEnd] });
}

/** For whoever keeps more of a key than the text of its field: how to undo that, should the key be part of a scan. */
export function ifScanned(undo: () => void): void {
  // An answer of the core that arrives meanwhile has nothing to do with the key.
  if (globalThis.event && !(globalThis.event instanceof MouseEvent)) undos.push(undo);
}

/** As if the user had typed it, so that the field's form hears of it. */
export function putText(field: Field, text: string): void {
  const kind = field instanceof HTMLTextAreaElement ? HTMLTextAreaElement : HTMLInputElement;
  Object.getOwnPropertyDescriptor(kind.prototype, 'value')!.set!.call(field, text);
  field.dispatchEvent(new InputEvent('input', { bubbles: true }));
}

/** Leaves every field and form as if the running keys had not been pressed. */
export function takeBackTyped(): void {
  for (const [field, { text }] of before) if (field.value !== text) putText(field, text);
  // What a field does to undo a key is no key itself.
  const all = undos.reverse();
  undos = [];
  flushSync(() => {
    for (const undo of all) undo();
  });
  if (focused !== document.activeElement) focused?.focus();
  for (const [field, { selected }] of before) {
    if (field === document.activeElement && selected[0] !== null) field.setSelectionRange(...selected);
  }
  keepTyped();
}
