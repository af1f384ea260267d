import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { topDialog, watchForm } from './open-form';

/**
 * Nothing answers a press that was on its way before it was there: many press everything twice, hold keys down, or type
 * on without a look at what has come. This concerns what presses a button or saves. What writes always counts.
 */
const UNSEEN_MS = 500;

/** When the end of the last save could be seen. On a slow computer Save is pressed once more until then. */
let saveSeenAt = Number.NEGATIVE_INFINITY;

export function noteSaved(): void {
  saveSeenAt = Number.POSITIVE_INFINITY;
  requestAnimationFrame(() =>
    setTimeout(() => {
      saveSeenAt = performance.now();
    }),
  );
}

const isSoon = (at: number, before: number) => at - before < UNSEEN_MS;

const NO_KEY = {
  name: '',
  at: Number.NEGATIVE_INFINITY,
  isHeld: false,
  isInField: false,
  /** Whether something has come since the first of several presses of the same key. */
  hasChanged: () => false,
  dialog: undefined as Element | undefined,
  /** The dialog came while somebody was filling in a field, and he has not paused since. */
  isNew: false,
  /** He has typed something since. */
  isTyping: false,
};
let last = NO_KEY;

function note(event: KeyboardEvent): void {
  const { key, code, repeat: isHeld, timeStamp: at } = event;
  const isShortcut = event.ctrlKey || event.altKey || event.metaKey;
  const writes = key.length === 1 && !isShortcut && (key !== ' ' || isTextEntry());
  // Nobody types a name on the button of a question that he has read.
  const isMissed = writes && event.target instanceof HTMLButtonElement;
  const name = `${isShortcut} ${code || key} ${location.hash}`;
  const isAgain = name === last.name && isSoon(at, Math.max(last.at, saveSeenAt));
  const goesOn = isSoon(at, last.at);
  const dialog = topDialog();
  const hasCome = dialog !== last.dialog;
  last = {
    name,
    at,
    isHeld,
    isInField: isTextEntry() && !isShortcut,
    hasChanged: isAgain ? last.hasChanged : watchForm(),
    dialog,
    isNew: isMissed || (goesOn && (hasCome ? last.isInField : last.isNew)),
    isTyping: writes || (goesOn && !hasCome && last.isTyping),
  };
}

/** Whether the last key is too early for what it would press or save; to be asked when it does so. */
export function watchUnseen(): () => boolean {
  const { isHeld, dialog, isNew, isTyping, hasChanged } = last;
  const isTypedBlindly = dialog !== undefined && isNew && isTyping;
  return () => isHeld || isTypedBlindly || hasChanged();
}

/** Hears every key, and takes one that would press a button which its user cannot have seen. */
export function takeUnseenPress(event: KeyboardEvent): boolean {
  const { key, repeat, target } = event;
  if (['Shift', 'Control', 'Alt', 'Meta'].includes(key)) return false;
  note(event);
  // Pressed once more by hand, it loses nothing.
  if (key === 'Escape') return repeat;
  const presses = (key === 'Enter' || key === ' ') && !isTextEntry() && (target as Element).role !== 'combobox';
  return presses && watchUnseen()();
}

/** The dialog that now shows was asked for, and what is typed is meant for it. */
export function noteExpected(): void {
  last = { ...last, dialog: topDialog(), isNew: false };
}

/** An unsteady hand moves that far between two clicks. */
const UNSTEADY_PX = 10;

let clicked = { control: null as Element | null, x: 0, y: 0, at: Number.NEGATIVE_INFINITY, isSecond: false };

function controlOf(target: EventTarget | null): Element | null {
  if (!(target instanceof Element)) return null;
  return target.closest('label')?.control ?? target.closest('button, a, input, [role]') ?? target;
}

/** Takes the end of a slow click from the entry of a list that the click has opened under it. */
export function takeStrayRelease({ target, clientX, clientY }: MouseEvent): boolean {
  const isStill = Math.hypot(clientX - clicked.x, clientY - clicked.y) < UNSTEADY_PX;
  const list = (target as Partial<Element>).closest?.('[role="listbox"]');
  return isStill && list != null && !list.contains(clicked.control);
}

/**
 * Takes the second press of a double click, unless it hits what the first one has hit. It would answer a question that
 * has come, send it away, or remove the next line, too.
 */
export function takeStrayClick(event: MouseEvent): boolean {
  const { type, target, clientX: x, clientY: y, timeStamp: at, detail } = event;
  const control = controlOf(target);
  if (type === 'mousedown') {
    // Whoever reaches for the mouse looks where he clicks.
    last = NO_KEY;
    const moved = Math.hypot(x - clicked.x, y - clicked.y);
    // The browser counts clicks in one place only. Those that go on there are meant.
    const isUnsteady = moved > 0 && isSoon(at, clicked.at);
    const isStray = moved < UNSTEADY_PX && !clicked.isSecond && (isUnsteady || isSoon(at, saveSeenAt));
    const isSecond = detail % 2 === 0 || isStray;
    clicked = { control: isSecond ? clicked.control : control, x, y, at, isSecond };
  }
  // A click by a key or by the program has no count.
  return detail > 0 && clicked.isSecond && control !== clicked.control;
}
