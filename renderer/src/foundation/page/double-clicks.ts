import { isSaveUnseen } from './leave-guards';

/** A date is one control: its parts become one text while all of it is selected. */
const CONTROL = 'button, a, input, [role]:not([role="spinbutton"])';

/** What a second click would undo: a box or a switch, and what opens and closes by the same button. */
const TOGGLE = '[type="checkbox"], [aria-expanded]:not(input), [data-mui-picker-open-button]';

const controlOf = (target: EventTarget | null): Element | null =>
  target instanceof Element ? (target.closest(CONTROL) ?? target) : null;

const isToggle = (target: EventTarget | null): boolean =>
  target instanceof Element && Boolean(target.closest(TOGGLE) ?? target.closest('label')?.control?.matches(TOGGLE));

/** As the browser counts clicks. */
const LONGEST_GAP_MS = 500;

/** An unsteady hand moves that far between two clicks. The browser counts only those within 2 px as a double click. */
const UNSTEADY_PX = 10;

/**
 * Many users click everything twice. Where the first click has opened, closed or removed something, the second would hit
 * what the user has not seen yet: it would answer a question, send it away, or remove the next line too. So it counts
 * only for what the first one hit, and not for a switch, which it would turn back: a bill paid in cash was saved as owed.
 * On a slow computer some press Save once more before they see that it has saved.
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
    if (event.detail === 0 || !isSecond) return;
    if (control === first && !(event.type === 'click' && isToggle(event.target))) return;
    event.preventDefault();
    event.stopPropagation();
  };
  for (const type of ['mousedown', 'click', 'dblclick'] as const) window.addEventListener(type, hear, true);
}
