import { isSaveUnseen } from './leave-guards';

/** A date is one control: its parts become one text while all of it is selected. */
const CONTROL = 'button, a, input, [role]:not([role="spinbutton"])';

const controlOf = (target: EventTarget | null): Element | null =>
  target instanceof Element ? (target.closest(CONTROL) ?? target) : null;

/** As the browser counts clicks. */
const LONGEST_GAP_MS = 500;

/** An unsteady hand moves that far between two clicks. The browser counts only those within 2 px as a double click. */
const UNSTEADY_PX = 10;

/**
 * Many users click everything twice. Where the first click has opened, closed or removed something, the second would hit
 * what the user has not seen yet: it would answer a question, send it away, or remove the next line too. So it counts
 * only for what the first one hit. On a slow computer some press Save once more before they see that it has saved.
 */
export function ignoreStraySecondClicks(): void {
  let first: Element | null = null;
  let last = { clientX: Number.NaN, clientY: Number.NaN, timeStamp: 0 };
  let isSecond = false;
  const hear = (event: MouseEvent) => {
    const control = controlOf(event.target);
    if (event.type === 'mousedown') {
      const { clientX, clientY, timeStamp } = event;
      const moved = Math.hypot(clientX - last.clientX, clientY - last.clientY);
      const isUnsteady = !isSecond && moved > 0 && timeStamp - last.timeStamp < LONGEST_GAP_MS;
      const savesAgain = control?.matches('[data-saves]') && isSaveUnseen(timeStamp);
      last = { clientX, clientY, timeStamp };
      // Clicks that go on in the same place are counted.
      isSecond = event.detail % 2 === 0 || (moved < UNSTEADY_PX && Boolean(isUnsteady || savesAgain));
      if (!isSecond) first = control;
    }
    // A click by a key or by the program has no count.
    if (event.detail === 0 || !isSecond || control === first) return;
    event.preventDefault();
    event.stopPropagation();
  };
  for (const type of ['mousedown', 'click', 'dblclick'] as const) window.addEventListener(type, hear, true);
}
