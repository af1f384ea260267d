import { flushSync } from 'react-dom';

let waiting: (() => void)[] = [];

/** What follows from leaving a field may move the form, and that must not take a button from under the pressed mouse. */
export function onceReleased(work: () => void): void {
  if (document.querySelector(':active')) waiting.push(work);
  else work();
}

/** The mouse, or the finger, is up. */
export function noteRelease(): void {
  const works = waiting;
  waiting = [];
  for (const work of works) flushSync(work);
}
