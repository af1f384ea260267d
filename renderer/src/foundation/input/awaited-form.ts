import { borvik } from '@renderer/bridge';
import { isScreenOnItsWay } from '@renderer/foundation/page/history-position';
import { isLeaveAwaited } from '@renderer/foundation/page/leave-guards';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { findShortcutButton, topDialog, watchForm } from './open-form';
import { takeScan } from './scans/hear-keys';
import { isScanWaiting, placeBeingSaved } from './scans/scan-places';
import { noteExpected } from './second-press';

/** A form that takes longer has failed. */
const LONGEST_WAIT_MS = 10_000;
/** Whoever types for something that is not on the screen sees it when he stops. */
const PAUSE_MS = 500;

const MODIFIERS = ['Shift', 'Control', 'Alt', 'AltGraph', 'Meta'];

interface AwaitedForm {
  /** Whether something else has come than was there when the form was asked for. */
  hasCome: () => boolean;
  isReading: () => boolean;
  isKnown: boolean;
  /** What was typed for it, and when the last of it came. */
  keys: KeyboardEvent[];
  typedAt: number;
  /** Those of them that are being pressed once more. */
  pressed: KeyboardEvent[];
}

/** From the key that opens a form until that form has got what was typed for it. */
let awaited: AwaitedForm | undefined;

/** Whoever opens a form by key types on at once. On a slow computer he is through with it before it is there. */
export function awaitForm(): void {
  // The gallery has no core.
  const start = { hasCome: watchForm(), isReading: borvik?.app.watchAnswers() ?? (() => false), isKnown: false };
  if (awaited) Object.assign(awaited, start);
  else {
    awaited = { ...start, keys: [], typedAt: 0, pressed: [] };
    void handOver(awaited);
  }
}

function endWait(): void {
  awaited = undefined;
  document.documentElement.ariaBusy = null;
}

/** What was typed for a form that does not come is for no other one. Goods that were scanned are sold all the same. */
export function dropKept(): void {
  const keys = awaited?.keys.splice(0) ?? [];
  endWait();
  for (const key of keys) if (key.type === 'keydown') takeScan(key);
}

/** One hand clicks "Save & New" while the other types the next customer. A name without its start is another's. */
export function awaitNextForm({ isTrusted, target }: MouseEvent): void {
  if (!awaited && isTrusted && (target as Element).closest('[data-shortcut="CTRL_N"]')) awaitForm();
}

/** Whoever saves a new item in its dialog types the quantity next, into a line that is not there yet. */
export function awaitFormBehind(): void {
  if (topDialog()) awaitForm();
}

const isLeaving = () => isLeaveAwaited() || isScreenOnItsWay();

/** The desktop marks a key that it presses as the left one of two, and leaves the mark out where there are two. */
const isPressedAgain = ({ type, key, location }: KeyboardEvent, next?: KeyboardEvent) =>
  type === next?.type && key === next.key && location === (MODIFIERS.includes(key) ? 0 : 1);

/** The button that leaves what a saved form still asks, such as which bills it pays, for the next form being typed. */
function wayOn(event?: KeyboardEvent): HTMLElement | undefined {
  const isLetter = event?.key.length === 1 && event.key !== ' ' && !(event.ctrlKey || event.altKey || event.metaKey);
  return isLetter && !isTextEntry() && topDialog() ? findShortcutButton('TYPE_ON') : undefined;
}

/** Keeps what is typed for a form that is not ready yet. */
export function keepForForm(event: KeyboardEvent): boolean {
  // An input method writes by itself.
  if (!event.isTrusted || event.isComposing || event.key === 'Process') return false;
  // It may also be a question's answer that leads to the next form.
  const leadsToNext = (isScreenOnItsWay() && !isTextEntry()) || wayOn(event);
  if (!awaited && event.type === 'keydown' && leadsToNext) awaitForm();
  if (!awaited) return false;
  const { keys, pressed, hasCome } = awaited;
  if (isPressedAgain(event, pressed[0])) {
    // Scans are told by their pace. Only here is the true time known: the browser reckons from a clock that may be set.
    Object.defineProperty(event, 'timeStamp', { value: pressed.shift()!.timeStamp });
    return false;
  }
  if (keys.length + pressed.length === 0) {
    // Some forms start over at once, while the last record is still being saved.
    const isThere = isTextEntry() && !isLeaving() && !hasCome() && !isScanWaiting() && !placeBeingSaved();
    // Where keys wait, none comes up before them: an Alt that is up before its S opens the menu.
    if (isThere || event.type === 'keyup') return false;
  }
  keys.push(event);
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

/** What such a key leads to must be there before the next one. */
const leadsOn = ({ type, key, ctrlKey, altKey }: KeyboardEvent) =>
  type === 'keydown' && !MODIFIERS.includes(key) && (key.length > 1 || ctrlKey || altKey);

/** Takes the next keys that can be pressed at once. */
function takeNext(keys: KeyboardEvent[]): KeyboardEvent[] {
  const last = keys.findIndex(leadsOn);
  const next = keys.findIndex(({ type }, at) => at > last && type === 'keydown');
  return keys.splice(0, last < 0 || next < 0 ? keys.length : next);
}

const strokeOf = (event: KeyboardEvent) => ({
  key: event.key,
  code: event.code,
  keyCode: event.keyCode,
  alt: event.altKey,
  shift: event.shiftKey,
  control: event.ctrlKey,
  meta: event.metaKey,
  repeat: event.repeat,
  isUp: event.type === 'keyup',
});

/** A question may be ticked off for good, but nothing is typed into it. */
const isQuestion = () => topDialog()?.querySelector('input:not([type="checkbox"]), textarea') === null;

/** Whether the key presses a button of a question, such as the one that a form asks before it saves. */
export const isAnswer = ({ key, target }: KeyboardEvent): boolean =>
  key === 'Enter' && target instanceof HTMLButtonElement && isQuestion();

async function handOver(form: AwaitedForm): Promise<void> {
  const { keys, pressed } = form;
  const isBusy = () => form.isReading() || placeBeingSaved() !== undefined;
  // The next form may be asked for while this one is being saved, or instead of an answer to what it asks.
  const opensNext = () => {
    const next = keys.find(({ type }) => type === 'keydown');
    return next?.altKey && !next.ctrlKey;
  };
  for (;;) {
    await until(
      () => pressed.length === 0 && !isLeaving() && !isScanWaiting() && (opensNext() || isQuestion() || !isBusy()),
    );
    if (awaited !== form) return;
    if (!form.isKnown && !isQuestion()) {
      form.isKnown = true;
      noteExpected();
    }
    if (pressed.length > 0 || keys.length === 0) return endWait();
    const way = wayOn(keys.find(({ type, key }) => type === 'keydown' && !MODIFIERS.includes(key)));
    if (way) way.click();
    else if (isLeaving() || !form.hasCome() || (isQuestion() && !opensNext())) {
      await until(() => performance.now() - form.typedAt > PAUSE_MS);
      if (awaited === form) dropKept();
      return;
    } else {
      pressed.push(...takeNext(keys));
      borvik.app.pressKeys(pressed.map(strokeOf));
    }
  }
}
