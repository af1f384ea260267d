import { flushSync } from 'react-dom';

/** What follows from leaving a field may move the form, and that must not take a button from under the pressed mouse. */
export function onceReleased(work: () => void): void {
  if (!document.querySelector(':active')) {
    work();
    return;
  }
  const wait = new AbortController();
  const go = ({ clientX, clientY }: PointerEvent) => {
    wait.abort();
    const met = document.elementFromPoint(clientX, clientY);
    flushSync(work);
    if (document.elementFromPoint(clientX, clientY) !== met) ignoreDoubleClick();
  };
  for (const end of ['pointerup', 'pointercancel'] as const)
    window.addEventListener(end, go, { capture: true, signal: wait.signal });
}

/** The second press of a double click is meant for what the first one has met, and not for what has come there since. */
function ignoreDoubleClick(): void {
  const wait = new AbortController();
  const ignore = (event: MouseEvent) => {
    if (event.detail > 1) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else if (event.type === 'mousedown') wait.abort();
  };
  for (const part of ['mousedown', 'click'] as const)
    window.addEventListener(part, ignore, { capture: true, signal: wait.signal });
}
