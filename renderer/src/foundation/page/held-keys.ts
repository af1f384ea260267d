import { isTextEntry } from './text-entry';

/** Whether the key writes where it is pressed. */
const writes = ({ key, target }: KeyboardEvent): boolean =>
  key === 'Enter' ? target instanceof HTMLTextAreaElement : key === ' ' && isTextEntry(target as Element);

/** As with two clicks. */
const LONGEST_GAP_MS = 500;

const dialogOf = (target: EventTarget | null) => (target instanceof Element ? target.closest('[role="dialog"]') : null);

/**
 * A held key repeats itself, also into a question or a menu that came after it was pressed, and would answer that
 * unread. So one press is one answer. Nor does the second of two presses answer a question that the first one led to:
 * some press everything twice, and the keys of an old keyboard bounce.
 */
export function ignoreHeldAnswers(): void {
  let last = { key: '', dialog: null as Element | null, timeStamp: 0 };

  /** Escape loses nothing. A dialog that asks for more than an answer starts in a field, and there the typing goes on. */
  function isSecondPress({ key, target, timeStamp }: KeyboardEvent): boolean {
    const dialog = dialogOf(target);
    const isNewQuestion = dialog !== last.dialog && target instanceof HTMLButtonElement && dialog !== null;
    const isAgain = key === last.key && timeStamp - last.timeStamp < LONGEST_GAP_MS;
    if (isNewQuestion && isAgain && key !== 'Escape') return true;
    last = { key, dialog, timeStamp };
    return false;
  }

  window.addEventListener(
    'keydown',
    (event) => {
      const isAgain = event.repeat || isSecondPress(event);
      if (!isAgain || !['Enter', 'Escape', ' '].includes(event.key) || writes(event)) return;
      event.preventDefault();
      event.stopPropagation();
    },
    true,
  );
}
