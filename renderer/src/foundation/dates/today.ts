import { todayYmd } from '@shared/format/days';
import { useLayoutEffect, useRef, useSyncExternalStore } from 'react';

const LOOK_MS = 30_000;
/** The timers of a computer that sleeps stand still, so the clock is also read when its user comes back. */
const SIGNS_OF_THE_USER = ['focus', 'pointerdown', 'keydown'];

function watchClock(look: () => void): () => void {
  const timer = setInterval(look, LOOK_MS);
  for (const sign of SIGNS_OF_THE_USER) window.addEventListener(sign, look, true);
  return () => {
    clearInterval(timer);
    for (const sign of SIGNS_OF_THE_USER) window.removeEventListener(sign, look, true);
  };
}

/** Today's day; whoever uses it is drawn anew when the next day begins. */
export const useToday = (): string => useSyncExternalStore(watchClock, todayYmd);

/** Runs when a day has ended, before the user's next click or key is answered. */
export function useNewDay(begin: (ended: string) => void): void {
  const today = useToday();
  const seen = useRef(today);
  useLayoutEffect(() => {
    const ended = seen.current;
    if (ended === today) return;
    seen.current = today;
    begin(ended);
  });
}
