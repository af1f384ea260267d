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
  /** Whether something has come since the first of several presses of the same key. */
  hasChanged: () => false,
  dialog: undefined as Element | undefined,
  /** Nobody has paused since the dialog came. */
  isNew: false,
  /** Something has been typed since. */
  isTyping: false,
};
let last = NO_KEY;

const writes = ({ key, ctrlKey, altKey, metaKey }: KeyboardEvent) =>
  key.length === 1 && !(ctrlKey || altKey || metaKey);

/** Nobody types a name on the button of a question that he has read. */
const misses = (event: KeyboardEvent) =>
  writes(event) && event.key !== ' ' && event.target instanceof HTMLButtonElement;

function note(event: KeyboardEvent): void {
  const { key, code, ctrlKey, metaKey, timeStamp: at } = event;
  const name = `${ctrlKey || metaKey} ${code || key}`;
  const isAgain = name === last.name && isSoon(at, Math.max(last.at, saveSeenAt));
  const goesOn = isSoon(at, last.at);
  const dialog = topDialog();
  const hasCome = dialog !== last.dialog;
  last = {
    name,
    at,
    hasChanged: isAgain ? last.hasChanged : watchForm(),
    dialog,
    isNew: misses(event) || (goesOn && (hasCome || last.isNew)),
    isTyping: writes(event) || (goesOn && !hasCome && last.isTyping),
  };
}

/** Whether what the last key would answer or save has come too late for it; to be asked when the key does its work. */
export function watchUnseen(): () => boolean {
  const { dialog, isNew, isTyping, hasChanged } = last;
  const isTypedBlindly = dialog !== undefined && isNew && isTyping;
  return () => isTypedBlindly || hasChanged();
}

/** Whether the key presses something, or saves the dialog that it is pressed in. */
function answers({ key, repeat, target }: KeyboardEvent): boolean {
  const control = target as Element;
  // Pressed once more by hand, Escape loses nothing.
  if (key === 'Escape') return repeat;
  if (key === 'Enter' && control.closest?.('[role="dialog"]')) {
    return !control.matches('textarea, [aria-expanded="true"]');
  }
  return (key === 'Enter' || key === ' ') && !isTextEntry(control);
}

/** Hears every key, and takes one that would answer what its user cannot have seen. */
export function takeUnseenAnswer(event: KeyboardEvent): boolean {
  if (['Shift', 'Control', 'Alt', 'Meta'].includes(event.key)) return false;
  note(event);
  return answers(event) && (event.repeat || watchUnseen()());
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
  return detail > 0 && clicked.isSecond && control !== clicked.control && !control?.matches(':read-write');
}
