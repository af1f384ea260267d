import { useState } from 'react';
import { liveBlankPicker } from '../rules/grid-rows';

const START_ROWS = 2;

/** The empty rows under the lines. */
export function useBlankRows(lineCount: number, focusCell: (index: number, cell: string) => void) {
  const [blanks, setBlanks] = useState<{ extra: number; promoted: number | null }>({ extra: 0, promoted: null });
  const count = (lineCount === 0 ? START_ROWS : 1) + blanks.extra;
  const promote = (promoted: number, extra = blanks.extra) => {
    setBlanks({ extra, promoted });
    focusCell(lineCount + promoted, 'item');
  };
  return {
    count,
    isLive: (blank: number) => liveBlankPicker(blank, blanks.promoted),
    promote,
    add: () => promote(count, blanks.extra + 1),
    /** One of them has become a line. */
    consume: () => setBlanks(({ extra }) => ({ extra: Math.max(0, extra - 1), promoted: null })),
  };
}
