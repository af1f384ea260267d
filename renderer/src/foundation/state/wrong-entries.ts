import { createContext, use, useLayoutEffect } from 'react';

/** The fields of one page, form tab or dialog that show something which cannot be saved. */
export class WrongEntries {
  readonly #focusers = new Set<() => void>();

  add(focus: () => void): () => void {
    this.#focusers.add(focus);
    return () => void this.#focusers.delete(focus);
  }

  /** Takes the user to such a field; answers whether there was one. */
  show(): boolean {
    const [focus] = this.#focusers;
    focus?.();
    return focus !== undefined;
  }
}

export const WrongEntriesContext = createContext(new WrongEntries());

/** While the field is wrong, no form around it is saved; `focus` must not change from one drawing to the next. */
export function useWrongEntry(isWrong: boolean, focus: () => void): void {
  const entries = use(WrongEntriesContext);
  useLayoutEffect(() => (isWrong ? entries.add(focus) : undefined), [entries, isWrong, focus]);
}
