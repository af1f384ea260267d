import { isTextEntry } from './text-entry';

/** Whether the key writes where it is pressed. */
const writes = ({ key, target }: KeyboardEvent): boolean =>
  key === 'Enter' ? target instanceof HTMLTextAreaElement : key === ' ' && isTextEntry(target as Element);

/**
 * A held key repeats itself, also into a question or a menu that came after it was pressed, and would answer that
 * unread. So one press is one answer.
 */
export function ignoreHeldAnswers(): void {
  window.addEventListener(
    'keydown',
    (event) => {
      if (!event.repeat || !['Enter', 'Escape', ' '].includes(event.key) || writes(event)) return;
      event.preventDefault();
      event.stopPropagation();
    },
    true,
  );
}
