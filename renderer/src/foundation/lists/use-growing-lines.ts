import { type UIEvent, useState } from 'react';

const LINES = 100;

/** Of a long list in a scrolling box, the first lines are drawn, and more whenever the user comes near their end. */
export function useGrowingLines<Row>(rows: readonly Row[]) {
  const [lines, setLines] = useState(LINES);
  return {
    drawn: rows.slice(0, lines),
    onScroll: ({ currentTarget }: UIEvent) => {
      const { scrollTop, clientHeight, scrollHeight } = currentTarget;
      if (scrollTop + 2 * clientHeight > scrollHeight && lines < rows.length) setLines(lines + LINES);
    },
    shrink: () => setLines(LINES),
  };
}
