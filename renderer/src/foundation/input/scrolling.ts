import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { closeOpenLists } from './beside';

/** The page moves away from under a drop-down or a menu. Who is typing only looks up and down, and types on where he was. */
export function noteScroll({ target }: MouseEvent): void {
  if (!isTextEntry()) closeOpenLists(target as Element);
}

/** Takes the press on a scroll bar, which would take the focus along. The browser scrolls by it all the same. */
export function takeScrollBar(event: MouseEvent): boolean {
  const box = event.target as Element;
  if (!/auto|scroll/.test(getComputedStyle(box).overflow)) return false;
  const { left, top } = box.getBoundingClientRect();
  const [x, y] = [event.clientX - left - box.clientLeft, event.clientY - top - box.clientTop];
  // What a box scrolls is as large as its inside, without the bars.
  const isOnBar = x < 0 || y < 0 || x >= box.clientWidth || y >= box.clientHeight;
  if (isOnBar) noteScroll(event);
  return isOnBar;
}
