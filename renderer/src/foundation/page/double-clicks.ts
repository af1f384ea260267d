/** A date is one control: its parts become one text while all of it is selected. */
const CONTROL = 'button, a, input, [role]:not([role="spinbutton"])';

const controlOf = (target: EventTarget | null): Element | null =>
  target instanceof Element ? (target.closest(CONTROL) ?? target) : null;

/**
 * Many users click everything twice. Where the first click has opened, closed or removed something, the second would hit
 * what the user has not seen yet: it would answer a question, send it away, or remove the next line too. So it counts
 * only for what the first one hit.
 */
export function ignoreStraySecondClicks(): void {
  let first: Element | null = null;
  const hear = (event: MouseEvent) => {
    const control = controlOf(event.target);
    // Clicks that go on in the same place are counted; a key press or the program has none.
    const isSecond = event.detail > 0 && event.detail % 2 === 0;
    if (!isSecond && event.type === 'mousedown') first = control;
    if (!isSecond || control === first) return;
    event.preventDefault();
    event.stopPropagation();
  };
  for (const type of ['mousedown', 'click', 'dblclick'] as const) window.addEventListener(type, hear, true);
}
