/** The screen, dialog or menu that a press can reach. */
const placeOf = (element: Element) => [element.closest('.MuiModal-root'), window.location.hash.split('?')[0]] as const;

/**
 * Many users click everything twice. Where the first click has opened or closed something, the second would hit what the
 * user has not seen yet: it would answer a question, or send it away.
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
    if (!first || first.target === target || placeOf(target).every((part, at) => part === first!.place[at])) return;
    event.preventDefault();
    event.stopPropagation();
  };
  for (const type of ['mousedown', 'click', 'dblclick'] as const) window.addEventListener(type, hear, true);
}
