import { borvik } from '@renderer/bridge';
import { getHistoryPosition, isScreenOnItsWay } from '@renderer/foundation/page/history-position';
import { countSaves, isLeaveAwaited, watchSaves } from '@renderer/foundation/page/leave-guards';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { isScanWaiting, placeBeingSaved } from '@renderer/foundation/scans/scan-places';
import { findShortcutButton, topDialog } from './controls';

/** A form that takes longer has failed. */
const LONGEST_WAIT_MS = 10_000;
/** Whoever types for something that is not on the screen sees it when he stops. */
const PAUSE_MS = 700;

const MODIFIERS = ['Shift', 'Control', 'Alt', 'AltGraph', 'Meta'];

/** One of these changes when a new form comes. */
function formNow() {
  const { keys, index } = getHistoryPosition();
  return [keys[index], countSaves(), topDialog()];
}

interface AwaitedForm {
  before: ReturnType<typeof formNow>;
  isReading: () => boolean;
  /** The user has reached for the mouse instead. */
  isGivenUp: boolean;
  /** What was typed for it. */
  keys: KeyboardEvent[];
  /** Those of them that are being pressed once more. */
  pressed: KeyboardEvent[];
}

/** From the key that opens a form until that form has got what was typed for it. */
let awaited: AwaitedForm | undefined;

function endWait(): void {
  awaited = undefined;
  document.documentElement.ariaBusy = null;
}

/** When the last key was pressed that was not meant for what is on the screen. */
let blindAt = Number.NEGATIVE_INFINITY;

/** Whoever opens a form by key types on at once. On a slow computer he is through with it before it is there. */
export function awaitForm(): void {
  // The gallery has no core.
  const isReading = borvik?.app.watchAnswers() ?? (() => false);
  const start = { before: formNow(), isReading, isGivenUp: false };
  if (awaited) Object.assign(awaited, start);
  else {
    awaited = { ...start, keys: [], pressed: [] };
    void handOver(awaited);
  }
}

const isLeaving = () => isLeaveAwaited() || isScreenOnItsWay();
const isNew = ({ before }: AwaitedForm) => formNow().some((part, at) => part !== before[at]);

/** The desktop marks a key that it presses as the left one of two, and leaves the mark out where there are two. */
const isPressedAgain = ({ type, key, location }: KeyboardEvent, next?: KeyboardEvent) =>
  type === next?.type && key === next.key && location === (MODIFIERS.includes(key) ? 0 : 1);

/** Whether the key writes something. A space presses buttons. */
const isLetter = ({ key, ctrlKey, altKey, metaKey }: KeyboardEvent) =>
  key.length === 1 && key !== ' ' && !(ctrlKey || altKey || metaKey);

/** The button that leaves what a saved form still asks, such as which bills it pays, for the next form being typed. */
const wayOn = (event?: KeyboardEvent) =>
  event && isLetter(event) && !isTextEntry() && topDialog() ? findShortcutButton('TYPE_ON') : undefined;

/** Must come before whatever else hears keys: what is kept counts once the form is ready for it, a scan too. */
export function keepKeysForForms(): void {
  const hear = (event: KeyboardEvent) => {
    // An input method writes by itself.
    if (!event.isTrusted || event.isComposing || event.key === 'Process') return;
    // It may also be a question's answer that leads to the next form.
    const leadsToNext = (isScreenOnItsWay() && !isTextEntry()) || wayOn(event);
    if (!awaited && event.type === 'keydown' && leadsToNext) awaitForm();
    if (!awaited) return;
    const { keys, pressed } = awaited;
    if (isPressedAgain(event, pressed[0])) {
      // Scans are told by their pace. Only here is the true time known: the browser reckons from a clock that may be set.
      Object.defineProperty(event, 'timeStamp', { value: pressed.shift()!.timeStamp });
      return;
    }
    const areSomeLeft = keys.length + pressed.length > 0;
    // Where keys wait, none comes up before them: an Alt that is up before its S opens the menu.
    if (event.type === 'keyup' && !areSomeLeft) return;
    // Some forms start over at once, while the last record is still being saved.
    const isThere = isTextEntry() && !isLeaving() && !isNew(awaited) && !isScanWaiting() && !placeBeingSaved();
    if (!areSomeLeft && isThere) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    keys.push(event);
    document.documentElement.ariaBusy = 'true';
  };
  window.addEventListener('keydown', hear, true);
  window.addEventListener('keyup', hear, true);
  // What was typed before a click would land where that leads; a scan would not.
  const forget = () => {
    if (awaited?.keys.length) awaited.isGivenUp = true;
    else endWait();
  };
  window.addEventListener('pointerdown', forget, true);
  // One hand clicks "Save & New" while the other types the next customer. A name without its start is another's.
  const startAnew = ({ isTrusted, target }: MouseEvent) => {
    if (!awaited && isTrusted && (target as Element).closest('[data-shortcut="CTRL_N"]')) awaitForm();
  };
  window.addEventListener('click', startAnew, true);
  // Whoever saves a new item in its dialog types the quantity next, into a line that is not there yet.
  watchSaves(() => {
    if (topDialog()) awaitForm();
  });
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

async function handOver(form: AwaitedForm): Promise<void> {
  const { keys, pressed } = form;
  const nextDown = () => keys.find(({ type }) => type === 'keydown');
  // The next form may be asked for while this one is being saved.
  const opensNext = () => nextDown()?.altKey && !nextDown()?.ctrlKey;
  const isBusy = () => form.isReading() || placeBeingSaved() !== undefined;
  for (;;) {
    await until(
      () => pressed.length === 0 && !isLeaving() && !isScanWaiting() && (opensNext() || isQuestion() || !isBusy()),
    );
    if (awaited !== form) return;
    if (pressed.length > 0 || keys.length === 0) break;
    const way = wayOn(keys.find(({ type, key }) => type === 'keydown' && !MODIFIERS.includes(key)));
    if (way) {
      way.click();
      continue;
    }
    // A key that opens a form answers nothing: it leaves a saved payment's question, and others ask about leaving.
    const isUnread = isQuestion() && !opensNext();
    const isBlind = form.isGivenUp || isLeaving() || !isNew(form) || isUnread;
    if (isBlind) blindAt = nextDown()?.timeStamp ?? blindAt;
    pressed.push(...takeNext(keys));
    borvik.app.pressKeys(pressed.map(strokeOf));
  }
  endWait();
}

/** Whether the key presses a button of a question, such as the one that a form asks before it saves. */
export const isAnswer = ({ key, target }: KeyboardEvent): boolean =>
  key === 'Enter' && target instanceof HTMLButtonElement && isQuestion();

/**
 * Whether the key belongs to what is typed for a form that did not come, or into a question that nobody has read. It
 * must neither change the old form nor answer.
 */
export function isTypedBlindly(event: KeyboardEvent): boolean {
  const { key, timeStamp, target } = event;
  if (key === 'Escape') blindAt = Number.NEGATIVE_INFINITY;
  const isNoAnswer = isLetter(event) && target instanceof HTMLButtonElement && isQuestion();
  if (!isNoAnswer && timeStamp - blindAt > PAUSE_MS) return false;
  blindAt = timeStamp;
  return true;
}
