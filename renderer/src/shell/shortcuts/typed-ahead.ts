import { isScreenOnItsWay } from '@renderer/foundation/page/history-position';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { ifScanned, putText } from '@renderer/foundation/state/taken-back';

/** A form that takes longer has failed or asks something. */
const LONGEST_WAIT_MS = 3000;

/** What was typed for a form that a key has opened and that is not there yet. */
let ahead: { text: string; since: number; field?: HTMLInputElement } | undefined;

const isLate = ({ since }: { since: number }) => performance.now() - since > LONGEST_WAIT_MS;

const isAwaited = () => ahead !== undefined && !ahead.field && !isLate(ahead) && (isScreenOnItsWay() || !isTextEntry());

/** Whoever opens a form by key types on at once; without its first letters a name would find somebody else. */
export function awaitForm(): void {
  ahead = { text: '', since: performance.now() };
}

/** Answers whether the key is kept for the form that is on its way. */
export function keepForForm({ key, ctrlKey, altKey, metaKey, isComposing }: KeyboardEvent): boolean {
  if (key.length !== 1 || ctrlKey || altKey || metaKey || isComposing || !isAwaited()) return false;
  const kept = ahead!;
  kept.text += key;
  ifScanned(() => {
    kept.text = kept.text.slice(0, -1);
    if (kept.field) putText(kept.field, kept.field.value.slice(0, -1));
  });
  return true;
}

/** The address changes first. A Tab that comes before its screen leads to another field of the old one. */
const isOldScreen = (): boolean => document.querySelector('main')?.dataset.address !== location.hash.slice(1);

/** The form's first field gets what was kept for it; a question or a field to mend does not. */
export function handToForm({ target }: FocusEvent): void {
  const kept = ahead;
  if (!kept || kept.field || isOldScreen()) return;
  const isFirst = target instanceof HTMLInputElement && isTextEntry(target) && target.value === '';
  if (!isFirst || !kept.text || isLate(kept)) {
    ahead = undefined;
    return;
  }
  kept.field = target;
  // Once the form is drawn, and before the next key.
  queueMicrotask(() => putText(target, kept.text));
}
