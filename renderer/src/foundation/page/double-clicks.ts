import { isSaveUnseen } from './leave-guards';

/** A date is one control: its parts become one text while all of it is selected. */
const CONTROL = 'button, a, input, [role]:not([role="spinbutton"])';

const controlOf = (target: EventTarget | null): Element | null =>
  target instanceof Element ? (target.closest(CONTROL) ?? target) : null;

/**
 * Many users click everything twice. Where the first click has opened, closed or removed something, the second would hit
 * what the user has not seen yet: it would answer a question, send it away, or remove the next line too. So it counts
 * only for what the first one hit. On a slow computer some press Save once more before they see that it has saved.
 */
export function ignoreStraySecondClicks(): void {
  let first: Element | null = null;
  let place = '';
  let isSecond = false;
  const hear = (event: MouseEvent) => {
    const control = controlOf(event.target);
    if (event.type === 'mousedown') {
      const before = place;
      place = `${event.clientX} ${event.clientY}`;
      const savesAgain = place === before && control?.matches('[data-saves]') && isSaveUnseen(event.timeStamp);
      // Clicks that go on in the same place are counted.
      isSecond = event.detail % 2 === 0 || Boolean(savesAgain);
      if (!isSecond) first = control;
    }
    // A click by a key or by the program has no count.
    if (event.detail === 0 || !isSecond || control === first) return;
    event.preventDefault();
    event.stopPropagation();
  };
  for (const type of ['mousedown', 'click', 'dblclick'] as const) window.addEventListener(type, hear, true);
}
