import { isTextEntry } from '@renderer/foundation/page/text-entry';

/** What an Alt opens that is pressed and released by itself, not held for another key, a click or another window. */
let open: (() => void) | undefined;
let isAlone = false;

/** Answers the function that stops it. */
export function onLoneAlt(opens: () => void): () => void {
  open = opens;
  return () => {
    if (open === opens) open = undefined;
  };
}

export function noteAlt({ key, repeat, ctrlKey, metaKey, shiftKey }: KeyboardEvent): void {
  if (key !== 'Alt') isAlone = false;
  else if (!repeat) isAlone = !(isTextEntry() || ctrlKey || metaKey || shiftKey);
}

export function forgetAlt(): void {
  isAlone = false;
}

export function takeLoneAlt({ key }: KeyboardEvent): boolean {
  if (key !== 'Alt' || !isAlone || !open) return false;
  isAlone = false;
  open();
  return true;
}
