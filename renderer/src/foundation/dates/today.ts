import { todayYmd } from '@shared/format/days';
import { useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { flushSync } from 'react-dom';

const LOOK_MS = 30_000;

const watchers = new Set<() => void>();
let lastSeen = todayYmd();

/** The timers of a computer that sleeps stand still, so the clock is also read when its user comes back. */
export function lookAtClock(): void {
  if (todayYmd() === lastSeen) return;
  lastSeen = todayYmd();
  flushSync(() => {
    for (const look of watchers) look();
  });
}

function watchClock(look: () => void): () => void {
  watchers.add(look);
  const timer = setInterval(look, LOOK_MS);
  return () => {
    watchers.delete(look);
    clearInterval(timer);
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
