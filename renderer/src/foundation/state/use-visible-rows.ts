import { useLayoutEffect, useState } from 'react';

/** Rows drawn beyond each edge, so that slow scrolling shows no gap. */
const SPARE_ROWS = 4;

/** Which rows of equal height a scrolling box shows: from `first` up to, but without, `end`. */
export function useVisibleRows(box: HTMLElement | null, rowHeight: number, count: number) {
  const [top, setTop] = useState(0);
  const [fitting, setFitting] = useState(10);

  useLayoutEffect(() => {
    if (!box) return;
    const scrolled = () => setTop(Math.floor(box.scrollTop / rowHeight));
    const sizes = new ResizeObserver(() => {
      // A box in a hidden tab has no height; its rows stay for when the tab comes back.
      if (box.clientHeight === 0) return;
      setFitting(Math.ceil(box.clientHeight / rowHeight));
      scrolled();
    });
    sizes.observe(box);
    box.addEventListener('scroll', scrolled, { passive: true });
    return () => {
      sizes.disconnect();
      box.removeEventListener('scroll', scrolled);
    };
  }, [box, rowHeight]);

  const start = Math.min(top, count - fitting);
  return { first: Math.max(0, start - SPARE_ROWS), end: Math.min(count, Math.max(0, start) + fitting + SPARE_ROWS) };
}
