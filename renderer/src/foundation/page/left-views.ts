import { type RefObject, type UIEvent, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useLocation, useNavigationType } from 'react-router';

/** How the parts of each page stood when the user went on, by the step of the window's history and by the address. */
const leftViews = new Map<string, unknown>();

/** How a part of this page was left, for whoever comes back to it. Opened anew, as from the menu, it begins at its top. */
export function useLeftView<View>(part: string) {
  const { key, pathname, search, state } = useLocation();
  const address = `${part} ${pathname}${search}`;
  const step = `${key} ${address}`;
  const left = leftViews.get(step) ?? (state?.isWayBack && leftViews.get(address));
  return {
    left: left as View | undefined,
    keep: (view: View): void => void leftViews.set(step, view).set(address, view),
  };
}

/** A page that has become shorter since is not waited for. */
const MOST_FRAMES = 30;

/** Tries with every frame, until the page has grown to where it was left. Answers the way to end that. */
export function onceGrown(goBack: () => boolean): () => void {
  let frame = 0;
  const tryAgain = (tries: number) => {
    frame = requestAnimationFrame(() => goBack() || tries === 0 || tryAgain(tries - 1));
  };
  tryAgain(MOST_FRAMES);
  return () => cancelAnimationFrame(frame);
}

/** Begins every page at the top of its scroller, and leads back to where it was left. Answers the scroller's `onScroll`. */
export function useScrollReturn(part: string, scroller: RefObject<HTMLElement | null>) {
  const { key, pathname } = useLocation();
  const isReplaced = useNavigationType() === 'REPLACE';
  const { left = 0, keep } = useLeftView<number>(part);
  const shown = useRef<string>(undefined);

  const begin = useEffectEvent(() => {
    const box = scroller.current!;
    // A search or a filter only changes the address of the page that stands.
    const isSamePage = isReplaced && shown.current === pathname;
    shown.current = pathname;
    if (isSamePage) return keep(box.scrollTop);
    const goBack = () => {
      box.scrollTop = left;
      return box.scrollTop > left - 1;
    };
    if (!goBack()) return onceGrown(goBack);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step of the history begins anew
  useLayoutEffect(begin, [key]);
  return ({ currentTarget }: UIEvent) => keep(currentTarget.scrollTop);
}
