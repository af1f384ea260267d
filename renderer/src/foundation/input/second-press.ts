import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { topDialog, watchForm } from './open-form';

/**
 * Nothing answers a press that was on its way before it was there: many press everything twice, hold keys down, or type
 * on without a look at what has come. This concerns what presses a button or saves. What writes always counts.
 */
const UNSEEN_MS = 500;

/** When the end of the last save could be seen. On a slow computer Save is pressed once more until then. */
let savedAt = Number.NEGATIVE_INFINITY;

export function noteSaved(): void {
  savedAt = Number.POSITIVE_INFINITY;
  requestAnimationFrame(() =>
    setTimeout(() => {
      savedAt = performance.now();
    }),
  );
}

const isSoon = (at: number, before: number) => at - before < UNSEEN_MS;

const NO_KEY = {
  name: '',
  at: Number.NEGATIVE_INFINITY,
  isTyped: false,
  /** Whether something has come since the first of the keys that were typed without a pause, or of the same one. */
  hasCome: () => false,
  /** Something has been written since, without a pause. */
  isBlind: false,
  /** Whether it is too early for what it would press or save. */
  isUnseen: () => false,
};
let last = NO_KEY;

export const isUnseen = (): boolean => last.isUnseen();

function note({ key, repeat: isHeld, timeStamp: at, ctrlKey, altKey, metaKey, target }: KeyboardEvent): void {
  const isShortcut = ctrlKey || altKey || metaKey;
  const isTyped = isTextEntry() && !isShortcut;
  const writes = key.length === 1 && !isShortcut;
  // Nobody types a name on the button of a question that he has read.
  const isMissed = writes && key !== ' ' && target instanceof HTMLButtonElement;
  const name = `${ctrlKey} ${altKey} ${key} ${location.hash}`;
  const isAgain = name === last.name && isSoon(at, Math.max(last.at, savedAt));
  const goesOn = isSoon(at, last.at);
  const hasCome = isAgain || (goesOn && last.isTyped) ? last.hasCome : watchForm();
  const isBlind = (goesOn && last.isBlind) || isMissed || (isTyped && writes && hasCome());
  const isUnseen = () => isHeld || (isAgain && hasCome()) || (isBlind && topDialog() !== undefined);
  last = { name, at, isTyped, hasCome, isBlind, isUnseen };
}

/** Hears every key, and takes one that would press a button which its user cannot have seen. */
export function takeUnseenPress(event: KeyboardEvent): boolean {
  const { key, target } = event;
  if (['Shift', 'Control', 'Alt', 'Meta'].includes(key)) return false;
  note(event);
  return ['Enter', ' '].includes(key) && !isTextEntry() && (target as Element).role !== 'combobox' && isUnseen();
}

/** What the last click has hit; of a double click, the first one. */
let clicked = { control: null as Element | null, x: 0, y: 0, isSecond: false };

/**
 * Takes the second press of a double click, unless it hits what the first one has hit. It would answer a question that
 * has come, send it away, or remove the next line, too.
 */
export function takeStrayClick({ type, target, detail, timeStamp, clientX: x, clientY: y }: MouseEvent): boolean {
  const hit = target as Element;
  const control = hit.closest('label') ?? hit.closest('button, a, input, [role]') ?? hit;
  if (type === 'mousedown') {
    // Whoever reaches for the mouse looks where he clicks.
    last = NO_KEY;
    const isOnSave = clicked.control?.matches('[data-saves]') && Math.hypot(x - clicked.x, y - clicked.y) < 10;
    const isSecond = detail % 2 === 0 || (isOnSave === true && isSoon(timeStamp, savedAt));
    clicked = isSecond ? { ...clicked, isSecond } : { control, x, y, isSecond };
  }
  // A click by a key or by the program has no count.
  return detail > 0 && clicked.isSecond && control !== clicked.control;
}
