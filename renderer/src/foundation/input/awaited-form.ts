import { borvik } from '@renderer/bridge';
import { isScreenOnItsWay } from '@renderer/foundation/page/history-position';
import { isLeaveAwaited } from '@renderer/foundation/page/leave-guards';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { findShortcutButton, topDialog, watchForm } from './open-form';
import { takeScan } from './scans/hear-keys';
import { isScanWaiting, placeBeingSaved } from './scans/scan-places';

/** A form that takes longer has failed. */
const LONGEST_WAIT_MS = 10_000;
/** Whoever types for something that is not on the screen sees it when he stops. */
const PAUSE_MS = 500;

interface AwaitedForm {
  /** Whether something else has come than was there when the form was asked for. */
  hasCome: () => boolean;
  isReading: () => boolean;
  /** What was typed for it. */
  keys: KeyboardEvent[];
  typedAt: number;
}

/** From the key that opens a form until that form has got what was typed for it. */
let awaited: AwaitedForm | undefined;
/** The key that is being pressed once more. */
let pressed: KeyboardEvent | undefined;

/** Whoever opens a form by key types on at once. On a slow computer he is through with it before it is there. */
export function awaitForm(hasCome = watchForm()): void {
  // The gallery has no core.
  const start = { hasCome, isReading: borvik?.app.watchAnswers() ?? (() => false) };
  if (awaited) Object.assign(awaited, start);
  else {
    awaited = { ...start, keys: [], typedAt: 0 };
    void handOver(awaited);
  }
}

function endWait(): void {
  awaited = undefined;
  document.documentElement.ariaBusy = null;
}

/** What was typed for a form that does not come is for no other one. Goods that were scanned are sold all the same. */
export function dropKept(): void {
  const keys = awaited?.keys ?? [];
  endWait();
  for (const key of keys) takeScan(key);
}

/** "Save & New" brings the next form, and so may the answer to a question. */
export function awaitNextForm({ target }: MouseEvent): void {
  if (isQuestion() || (target as Element).closest('[data-shortcut="CTRL_N"]')) awaitForm();
}

/** Whoever saves a new item in its dialog types the quantity next, into a line that is not there yet. */
export const awaitFormBehind = () => topDialog() && awaitForm();

const isLeaving = () => isLeaveAwaited() || isScreenOnItsWay();

/** The button that leaves what a saved form still asks, such as which bills it pays, for the next form being typed. */
function wayOn({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): HTMLElement | undefined {
  const isLetter = key.length === 1 && key !== ' ' && !(ctrlKey || altKey || metaKey);
  return isLetter && !isTextEntry() && topDialog() ? findShortcutButton('TYPE_ON') : undefined;
}

/** Keeps what is typed for a form that is not ready yet. */
export function keepForForm(event: KeyboardEvent): boolean {
  const { key, isTrusted, isComposing, location } = event;
  // An input method writes by itself.
  if (!isTrusted || isComposing || key === 'Process') return false;
  // The desktop marks a key that it presses as the left one of two.
  if (pressed?.key === key && location === 1) {
    // Scans are told by their pace. Only here is the true time known: the browser reckons from a clock that may be set.
    Object.defineProperty(event, 'timeStamp', { value: pressed.timeStamp });
    pressed = undefined;
    return false;
  }
  // What was scanned before a save is part of it, but of no bill that is still there because its save was refused.
  if (!awaited && event.ctrlKey && isScanWaiting()) awaitForm(placeBeingSaved() ? undefined : () => true);
  if (!awaited && ((isScreenOnItsWay() && !isTextEntry()) || wayOn(event))) awaitForm();
  // A question in the place of the form is there to be answered.
  if (!awaited || (awaited.keys.length === 0 && isQuestion() && !wayOn(event))) return false;
  // Each of the others knows by itself whether they were held.
  if (['Shift', 'Control', 'Alt', 'AltGraph', 'Meta'].includes(key)) return true;
  awaited.keys.push(event);
  awaited.typedAt = performance.now();
  document.documentElement.ariaBusy = 'true';
  return true;
}

/** Done when the page has drawn what it was told by then, or after a long time. */
async function until(isDone: () => boolean): Promise<void> {
  const since = performance.now();
  do await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
  while (!isDone() && performance.now() - since < LONGEST_WAIT_MS);
}

function pressAgain(event: KeyboardEvent): void {
  pressed = event;
  const { key, code, keyCode, altKey: alt, shiftKey: shift, ctrlKey: control, metaKey: meta, repeat } = event;
  const stroke = { key, code, keyCode, alt, shift, control, meta, repeat };
  borvik.app.pressKeys([
    { ...stroke, isUp: false },
    { ...stroke, isUp: true },
  ]);
}

/** A question may be ticked off for good, but nothing is typed into it. */
const isQuestion = () => topDialog()?.querySelector('input:not([type="checkbox"]), textarea') === null;

async function handOver(form: AwaitedForm): Promise<void> {
  const { keys } = form;
  const isBusy = () => form.isReading() || placeBeingSaved() !== undefined;
  for (;;) {
    await until(() => !pressed && !isLeaving() && !isScanWaiting() && (isQuestion() || keys[0]?.altKey || !isBusy()));
    if (awaited !== form) return;
    if (keys.length === 0) return endWait();
    const way = wayOn(keys[0]!);
    if (way) way.click();
    // The next form may be asked for during a save, or in place of an answer.
    else if (keys[0]!.altKey || (form.hasCome() && !isQuestion())) pressAgain(keys.shift()!);
    else {
      await until(() => performance.now() - form.typedAt > PAUSE_MS);
      if (awaited === form) dropKept();
      return;
    }
  }
}
