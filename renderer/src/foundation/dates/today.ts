import { createStore } from '@renderer/foundation/state/store';
import { todayYmd } from '@shared/format/days';
import { useLayoutEffect, useRef } from 'react';

const shownDay = createStore(todayYmd());
// The clock alone begins a day, and no press: Save, pressed first after midnight, stores the date that the screen shows.
setInterval(() => shownDay.set(todayYmd()), 1000);

/** Today's day; whoever uses it is drawn anew when the next day begins. */
export const useToday = shownDay.use;

/** Runs when a day has ended. */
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
