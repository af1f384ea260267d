import { useState } from 'react';
import { liveBlankPicker } from '../rules/grid-rows';

const START_ROWS = 2;

/** The empty rows under the lines. */
export function useBlankRows(lineCount: number, focusCell: (index: number, cell: string) => void) {
  const [blanks, setBlanks] = useState({ extra: 0, promoted: null as number | null, used: 0 });
  // A row that has been entered may hold a text; a line that is scanned meanwhile does not take its place.
  const count = Math.max((lineCount === 0 ? START_ROWS : 1) + blanks.extra, (blanks.promoted ?? 0) + 1);
  const promote = (promoted: number, extra = blanks.extra) => {
    setBlanks(({ used }) => ({ extra, promoted, used }));
    focusCell(lineCount + promoted, 'item');
  };
  return {
    count,
    isLive: (blank: number) => liveBlankPicker(blank, blanks.promoted),
    promote,
    add: () => promote(count, blanks.extra + 1),
    /** Lasts while a row above becomes a line, so that what is typed in this one stays. */
    keyOf: (blank: number) => blanks.used + blank,
    /** One of them has become a line. */
    consume: () =>
      setBlanks(({ extra, promoted, used }) => ({
        extra: Math.max(0, extra - 1),
        promoted: promoted ? promoted - 1 : null,
        used: used + 1,
      })),
  };
}
