import { flushSync } from 'react-dom';

export type Field = HTMLInputElement | HTMLTextAreaElement;

interface Pressed {
  /** Where the focus was. */
  focused: HTMLElement | null;
  /** What the fields held, with what was selected. */
  before: Map<Field, { text: string; selected: [number | null, number | null] }>;
  undos: (() => void)[];
}

/** The running keys. */
let pressed: Pressed[] = [];

/** A key is pressed. With the first of a run, what the earlier ones wrote stays. */
export function noteKey(isFirst: boolean): void {
  if (isFirst) pressed = [];
  pressed.push({ focused: document.activeElement as HTMLElement | null, before: new Map(), undos: [] });
}

export function noteField(field: Field): void {
  const selected: [number | null, number | null] = [field.selectionStart, field.selectionEnd];
  pressed.at(-1)?.before.set(field, { text: field.value, selected });
}

/** For whoever keeps more of a key than the text of its field: how to undo that, should the key be part of a scan. */
export function ifScanned(undo: () => void): void {
  // An answer of the core that arrives meanwhile has nothing to do with the key.
  if (globalThis.event && !(globalThis.event instanceof MouseEvent)) pressed.at(-1)?.undos.push(undo);
}

/** As if the user had typed it, so that the field's form hears of it. */
export function putText(field: Field, text: string): void {
  const kind = field instanceof HTMLTextAreaElement ? HTMLTextAreaElement : HTMLInputElement;
  Object.getOwnPropertyDescriptor(kind.prototype, 'value')!.set!.call(field, text);
  field.dispatchEvent(new InputEvent('input', { bubbles: true }));
}

/** Leaves every field and form as if the last keys, so many, had not been pressed. */
export function takeBackTyped(keys: number): void {
  const taken = pressed.slice(-keys).reverse();
  const before = new Map(taken.flatMap((key) => [...key.before]));
  for (const [field, { text }] of before) if (field.value !== text) putText(field, text);
  // What a field does to undo a key is no key itself.
  pressed = [];
  flushSync(() => {
    for (const undo of taken.flatMap(({ undos }) => undos.reverse())) undo();
  });
  const focused = taken.at(-1)?.focused;
  if (focused !== document.activeElement) focused?.focus();
  for (const [field, { selected }] of before) {
    if (field === document.activeElement && selected[0] !== null) field.setSelectionRange(...selected);
  }
}
