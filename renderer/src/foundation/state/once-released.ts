import { flushSync } from 'react-dom';

/** What follows from leaving a field may move the form, and that must not take a button from under the pressed mouse. */
export function onceReleased(work: () => void): void {
  if (!document.querySelector(':active')) {
    work();
    return;
  }
  const wait = new AbortController();
  const go = () => {
    wait.abort();
    flushSync(work);
  };
  // The mouse events of a finger come after it has left the screen.
  for (const end of ['pointerup', 'pointercancel', 'mouseup'])
    window.addEventListener(end, go, { capture: true, signal: wait.signal });
}
