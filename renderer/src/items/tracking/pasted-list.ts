import { withPlainBlanks } from '@shared/format/as-seen';
import type { ClipboardEvent } from 'react';

/** The codes of a list, one to a line. Two numbers on one line, as of a phone with two, stay together. */
export const codesOfList = (text: string): string[] =>
  text.split(/[\r\n]+/).flatMap((line) => withPlainBlanks(line) || []);

/** For the `onPaste` of a field that holds one code: by itself it would run the lines of a list together. */
export const onPastedList = (take: (codes: string[]) => void) => (event: ClipboardEvent) => {
  const codes = codesOfList(event.clipboardData.getData('text'));
  if (codes.length < 2) return;
  event.preventDefault();
  take(codes);
};
