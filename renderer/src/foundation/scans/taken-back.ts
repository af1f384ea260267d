import { flushSync } from 'react-dom';

export type Field = HTMLInputElement | HTMLTextAreaElement;

/** What the fields held before the running keys, with what was selected. */
const before = new Map<Field, { text: string; selected: [number | null, number | null] }>();
let undos: (() => void)[] = [];

/** Other keys have begun: what the earlier ones wrote stays. */
export function keepTyped(): void {
  before.clear();
  undos = [];
}

export function noteField(field: Field): void {
  if (before.has(field)) return;
  before.set(field, { text: field.value, selected: [field.selectionStart, field.selectionEnd] });
}

/** For whoever keeps more of a key than the text of its field: how to undo that, should the key be part of a scan. */
export function ifScanned(undo: () => void): void {
  const { event } = globalThis;
  if (!event) return;
  if (event instanceof InputEvent || event instanceof KeyboardEvent) undos.push(undo);
}

/** As if the user had typed it, so that the field's form hears of it. */
export function putText(field: Field, text: string): void {
  const kind = field instanceof HTMLTextAreaElement ? HTMLTextAreaElement : HTMLInputElement;
  Object.getOwnPropertyDescriptor(kind.prototype, 'value')!.set!.call(field, text);
  field.dispatchEvent(new InputEvent('input', { bubbles: true }));
}

/** A date that is typed in part has no text that its input could take. */
function emptyDate(input: Field): void {
  const focused = document.activeElement as HTMLElement;
  for (const part of input.closest('[role="group"]')?.querySelectorAll<HTMLElement>('[role="spinbutton"]') ?? []) {
    flushSync(() => part.focus());
    flushSync(() => part.dispatchEvent(new KeyboardEvent('keydown', { key: 'Delete', bubbles: true })));
  }
  focused.focus();
}

/** Leaves every field and form as if the running keys had not been pressed. */
export function takeBackTyped(): void {
  for (const [field, { text }] of before) {
    if (field.value !== text) putText(field, text);
    if (field.value !== text) emptyDate(field);
  }
  flushSync(() => {
    for (const undo of undos.reverse()) undo();
  });
  for (const [field, { selected }] of before) {
    if (field === document.activeElement && selected[0] !== null) field.setSelectionRange(...selected);
  }
  keepTyped();
}
