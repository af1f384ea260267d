import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { topDialog, watchForm } from './open-form';

/**
 * Nothing answers a press that was on its way before it was there: many press everything twice, hold keys down, or type
 * on without a look at what has come. This concerns what presses a button, answers or saves. What writes always counts.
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
  writes: false,
  dialog: undefined as Element | undefined,
  /** Somebody types on who has not seen the dialog that has come meanwhile. */
  isBlind: false,
  /** Whether something has come since the first of several presses of the same key. */
  hasChanged: () => false,
};
let last = NO_KEY;

const writes = ({ key, ctrlKey, altKey, metaKey }: KeyboardEvent) =>
  key.length === 1 && !(ctrlKey || altKey || metaKey);

function isTypedBlindly(event: KeyboardEvent, dialog: Element | undefined): boolean {
  if (!dialog) return false;
  // Nobody types a name on the button of a question that he has read.
  if (writes(event) && event.key !== ' ' && event.target instanceof HTMLButtonElement) return true;
  if (!isSoon(event.timeStamp, last.at)) return false;
  return dialog === last.dialog ? last.isBlind : writes(event) || last.writes;
}

/** Whether the key presses something, or saves the dialog that it is pressed in. */
function answers({ key, repeat, target }: KeyboardEvent): boolean {
  if (!(target instanceof Element)) return false;
  // Pressed once more, Escape loses nothing.
  if (key === 'Escape') return repeat;
  if (key === ' ' || !target.closest('[role="dialog"]')) return [' ', 'Enter'].includes(key) && !isTextEntry(target);
  return key === 'Enter' && !target.matches('textarea, [aria-expanded="true"]');
}

/** Hears every key. Takes one that would answer what its user cannot have seen. */
export function takeUnseenAnswer(event: KeyboardEvent): boolean {
  const { key, code, timeStamp, repeat } = event;
  if (['Shift', 'Control', 'Alt', 'Meta'].includes(key)) return false;
  const name = `${event.ctrlKey || event.metaKey} ${code || key}`;
  const isAgain = name === last.name && isSoon(timeStamp, Math.max(last.at, saveSeenAt));
  const dialog = topDialog();
  last = {
    name,
    at: timeStamp,
    writes: writes(event),
    dialog,
    isBlind: isTypedBlindly(event, dialog),
    hasChanged: isAgain ? last.hasChanged : watchForm(),
  };
  return answers(event) && (repeat || last.isBlind || last.hasChanged());
}

/** For a key that saves, be it a moment later: whether that would save what its user cannot have seen. */
export function watchUnseen(): () => boolean {
  const { isBlind, hasChanged } = last;
  return () => isBlind || hasChanged();
}

/** The dialog that now shows was asked for, and what is typed is meant for it. */
export function noteExpected(): void {
  last = { ...last, dialog: topDialog(), isBlind: false };
}

/** An unsteady hand moves that far between two clicks. */
const UNSTEADY_PX = 10;

let clicked = { control: null as Element | null, x: 0, y: 0, at: Number.NEGATIVE_INFINITY, isSecond: false };

function controlOf(target: EventTarget | null): Element | null {
  if (!(target instanceof Element)) return null;
  return target.closest('label')?.control ?? target.closest('button, a, input, [role]') ?? target;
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
    const isNear = Math.hypot(x - clicked.x, y - clicked.y) < UNSTEADY_PX;
    // Clicks that go on in the same place are counted.
    const isSecond = !clicked.isSecond && isNear && isSoon(at, Math.max(clicked.at, saveSeenAt));
    clicked = { control: isSecond ? clicked.control : control, x, y, at, isSecond };
  }
  // A click by a key or by the program has no count.
  return detail > 0 && clicked.isSecond && control !== clicked.control && !isTextEntry(control);
}
