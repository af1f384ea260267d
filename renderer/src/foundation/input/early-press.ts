import { countSaves } from '@renderer/foundation/page/leave-guards';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { hasCome, topDialog, whatShows } from './open-form';

/** Whoever pauses so long has seen what has come. */
export const PAUSE_MS = 500;

/** A press of a key or of the mouse. */
const NO_PRESS = {
  /** The same for what a hurried hand does twice. */
  name: '',
  at: Number.NEGATIVE_INFINITY,
  isHeld: false,
  /** It goes into a field. */
  isTyped: false,
  isLetter: false,
  isInDialog: false,
  /** What is there to answer it. */
  meets: [] as readonly unknown[],
  /** What was there when the user looked last. */
  seen: [] as readonly unknown[],
  /** He has written something since, though not for the dialog that has come. */
  isBlind: false,
  /** It was on its way before what it would press or save was there. */
  isEarly: false,
};
export type Press = typeof NO_PRESS;

/** Many press everything twice, hold keys down, or type on without a look at what has come. */
export function judge(found: Partial<Press>, last = NO_PRESS): Press {
  const press = { ...NO_PRESS, ...found };
  const { isTyped, isLetter, isInDialog, meets } = press;
  const goesOn = press.at - last.at < PAUSE_MS;
  const isAgain = goesOn && press.name === last.name;
  const seen = isAgain || (goesOn && isInDialog && last.isTyped) ? last.seen : meets;
  const isNew = hasCome(seen, meets);
  // Nobody types a name on the button of a question that he has read.
  const isBlind = isInDialog && ((goesOn && last.isBlind) || (isLetter && (isNew || !isTyped)));
  return { ...press, seen, isBlind, isEarly: press.isHeld || (isAgain && isNew) || isBlind };
}

let last = NO_PRESS;

/** Whether the last key is too early for what it would press or save. What writes always counts. */
export const isEarly = (): boolean => last.isEarly;

/** After a save a pause begins when its end can be seen. On a slow computer Save is pressed once more until then. */
export function noteSaved(): void {
  last = { ...last, at: Number.POSITIVE_INFINITY };
  requestAnimationFrame(() =>
    setTimeout(() => {
      last = { ...last, at: performance.now() };
    }),
  );
}

/** Hears every key, and takes one that is too early for the button that it would press. */
export function takeEarlyKey(event: KeyboardEvent): boolean {
  const { key, repeat: isHeld, timeStamp: at, ctrlKey, altKey, metaKey } = event;
  if (['Shift', 'Control', 'Alt', 'Meta'].includes(key)) return false;
  const control = event.target as Element;
  const isShortcut = ctrlKey || altKey || metaKey;
  const isTyped = isTextEntry() && !isShortcut;
  const isLetter = key.length === 1 && !isShortcut && (isTyped || (key !== ' ' && control.matches('button')));
  const name = `${ctrlKey} ${altKey} ${key} ${location.hash}`;
  const isInDialog = topDialog() !== undefined;
  last = judge({ name, at, isHeld, isTyped, isLetter, isInDialog, meets: whatShows() }, last);
  return ['Enter', ' '].includes(key) && !isTextEntry() && control.role !== 'combobox' && last.isEarly;
}

/** A hand trembles by less, in a click and between two. The browser counts only presses that are still nearer. */
const TREMBLE_PX = 10;

/** The last press of the mouse, and where it has got to. */
let clicked = { name: '', button: 0, x: 0, y: 0, isSecond: false };

/**
 * Takes the second press of a double click, unless it hits what the first one has hit. It would answer a question that
 * has come, send it away, or remove the next line, too.
 */
export function takeEarlyClick(event: MouseEvent): boolean {
  const { type, target, detail, button, timeStamp: at, clientX: x, clientY: y } = event;
  // A click by a key or by the program has no count.
  if (detail === 0) return false;
  const hit = target as Element;
  // A label hands its click on to its field.
  const control =
    (hit as HTMLInputElement).labels?.[0] ?? hit.closest('label') ?? hit.closest('button, a, input, [role]') ?? hit;
  if (type === 'mousedown') {
    const isNear = button === clicked.button && Math.hypot(x - clicked.x, y - clicked.y) < TREMBLE_PX;
    // A finger trembles more, and is counted. Presses that go on in one place are meant.
    clicked.isSecond = !clicked.isSecond && (isNear || detail > 1) && at - last.at < PAUSE_MS;
  }
  // Who sees nothing happen presses Save once more, and may meet that of the next tab in the same place.
  const place = control.getBoundingClientRect();
  const name = control.matches('[data-saves]') ? `${place.x} ${place.y} ${location.hash}` : `${at}`;
  clicked = { ...clicked, name: clicked.isSecond ? clicked.name : name, button, x, y };
  last = judge({ name: clicked.name, at, meets: [control, countSaves()] }, last);
  return last.isEarly;
}
