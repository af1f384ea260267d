/** The screen, dialog or menu that a press can reach. */
const placeOf = (element: Element) => [element.closest('.MuiModal-root'), window.location.hash.split('?')[0]] as const;

/** Whether what the press has met is no longer under the mouse. */
function hasMoved(met: Element, { clientX: x, clientY: y }: MouseEvent): boolean {
  const { left, right, top, bottom } = met.getBoundingClientRect();
  return met.isConnected && (x < left || x > right || y < top || y > bottom);
}

/**
 * Many users click everything twice. Where the first click has opened, closed or moved something, the second would hit
 * what the user has not seen yet: it would answer a question, send it away, or lead into the figure of another line.
 */
export function ignoreStraySecondClicks(): void {
  let first: { target: Element; place: ReturnType<typeof placeOf> } | undefined;
  const hear = (event: MouseEvent) => {
    const { target, type, detail } = event;
    if (!(target instanceof Element)) return;
    if (detail <= 1) {
      if (type === 'mousedown') first = { target, place: placeOf(target) };
      return;
    }
    if (!first || first.target === target) return;
    const isSamePlace = placeOf(target).every((part, at) => part === first!.place[at]);
    if (isSamePlace && !hasMoved(first.target, event)) return;
    event.preventDefault();
    event.stopPropagation();
  };
  for (const type of ['mousedown', 'click', 'dblclick'] as const) window.addEventListener(type, hear, true);
}
