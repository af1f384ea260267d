import { borvik } from '@renderer/bridge';
import { isScreenOnItsWay } from '@renderer/foundation/page/history-position';
import { isSaving } from '@renderer/foundation/page/leave-guards';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { beginKeys, takeBackKeys } from '@renderer/foundation/state/taken-back';
import { PAUSE_MS } from './early-press';
import { findShortcutButton, hasCome, topDialog, whatShows } from './open-form';
import { takeScan } from './scans/hear-keys';
import { isScanWaiting } from './scans/scan-places';

/** A form that reads for longer has failed. */
const LONGEST_READ_MS = 10_000;
/** Whoever clicks or presses Escape waits no longer for what he has typed before. */
const LONGEST_WAIT_MS = 2000;

interface AwaitedForm {
  /** What was there when the form was asked for. */
  before: readonly unknown[];
  /** The dialog that leads to it. Any other one is in sight, and gets its keys at once. */
  dialog: Element | undefined;
  isReading: () => boolean;
  /** What was typed for it, and clicked in it meanwhile. */
  presses: (KeyboardEvent | MouseEvent)[];
  typedAt: number;
  /** When a click or Escape behind them is answered, whatever has become of the others. */
  endsAt: number;
  /** The browser is writing a letter with an accent. */
  isComposing?: boolean;
}

/** From what opens a form until that form has got what was typed for it. */
let awaited: AwaitedForm | undefined;
/** The key that is being pressed once more. */
let pressed: KeyboardEvent | undefined;
/** The key kept last, until the browser has told its letter. */
let written: KeyboardEvent | undefined;

/** Whoever opens a form by key types on at once. On a slow computer he is through with it before it is there. */
export function awaitForm(dialog?: Element, before = whatShows()): void {
  // The gallery has no core.
  const start = { before, dialog, isReading: borvik?.app.watchAnswers() ?? (() => false) };
  if (awaited) Object.assign(awaited, start);
  else {
    // A box may have swallowed it.
    pressed = undefined;
    awaited = { ...start, presses: [], typedAt: 0, endsAt: Number.POSITIVE_INFINITY };
    void handOver(awaited);
  }
}

function endWait(): void {
  awaited = undefined;
  document.documentElement.ariaBusy = null;
}

/** No form follows a refused save: what is typed from now on mends the one that is there. */
export function awaitNoForm(): void {
  if (awaited?.presses.length === 0) endWait();
}

/** What was typed for a form that does not come is for no other one. Goods that were scanned are sold all the same. */
function dropKept(): void {
  const presses = awaited?.presses ?? [];
  endWait();
  for (const press of presses) if (press instanceof KeyboardEvent) takeScan(press);
}

/** A click leaves a form that has not come yet. In one that has, it waits behind what was typed for it. */
export function keepClick(event: MouseEvent): boolean {
  // A click by a key has no count.
  if (!event.isTrusted || (event.type === 'click' && event.detail === 0)) return false;
  const isBehind = awaited && (pressed ?? awaited.presses[0]) && isThere(awaited);
  if (isBehind) keep(awaited!, event);
  else dropKept();
  return isBehind === true;
}

/** "Save & New" brings the next form, and so may the answer to a question. */
export function awaitNextForm({ target }: MouseEvent): void {
  if (isQuestion() || (target as Element).closest('[data-shortcut="CTRL_N"]')) awaitForm(topDialog());
}

/** Whoever saves a new item in its dialog types the quantity next, into a line that is not there yet. */
export function awaitFormBehind(): void {
  const dialog = topDialog();
  if (dialog) awaitForm(dialog);
}

/** A form that shows a circle waits for its record; a button with one saves. */
const WITHOUT_RECORD = '[data-form] [role="progressbar"]:not(button *)';
const isOnItsWay = () => isScreenOnItsWay() || document.querySelector(WITHOUT_RECORD) !== null;

/** The button that leaves what a saved form still asks, such as which bills it pays, for the next form being typed. */
function wayOn({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): HTMLElement | undefined {
  const isLetter = key.length === 1 && key !== ' ' && !(ctrlKey || altKey || metaKey);
  return isLetter && !isTextEntry() && topDialog() ? findShortcutButton('TYPE_ON') : undefined;
}

function keep(form: AwaitedForm, press: KeyboardEvent | MouseEvent): void {
  form.presses.push(press);
  form.typedAt = performance.now();
  const isWayOut = press instanceof MouseEvent || press.key === 'Escape';
  if (isWayOut) form.endsAt = Math.min(form.endsAt, form.typedAt + LONGEST_WAIT_MS);
  document.documentElement.ariaBusy = 'true';
}

/** Keeps what is typed for a form that is not ready yet. Before the sign-in and under the lock there is none. */
export function keepForForm(event: KeyboardEvent, mayOpen: boolean): boolean | 'written' {
  const { key, isTrusted, isComposing, location } = event;
  written = undefined;
  // The desktop marks a key that it presses as the left one of two.
  if (pressed?.key === key && location === 1) {
    // Scans are told by their pace. Only here is the true time known: the browser reckons from a clock that may be set.
    Object.defineProperty(event, 'timeStamp', { value: pressed.timeStamp });
    pressed = undefined;
    // Nobody has waited for it any longer.
    return !awaited || !mayOpen;
  }
  // An input method writes by itself.
  if (!mayOpen || !isTrusted || isComposing || key === 'Process') return false;
  // What was scanned before a save is part of it, but of no bill that is still there because its save was refused.
  if (!awaited && event.ctrlKey && isScanWaiting()) awaitForm(topDialog(), isSaving() ? undefined : []);
  if (!awaited && ((isOnItsWay() && !isTextEntry()) || wayOn(event)))
    awaitForm(undefined, isScreenOnItsWay() ? undefined : []);
  // Escape leads out of what is there.
  const isForForm = awaited && (awaited.presses[0] || (key !== 'Escape' && (!isInSight(awaited) || wayOn(event))));
  if (!isForForm) return false;
  // Each of the others knows by itself whether they were held.
  if (['Shift', 'Control', 'Alt', 'AltGraph', 'Meta', 'Dead'].includes(key)) return true;
  keep(awaited!, event);
  const isLetter = key.length === 1 && key !== ' ' && event.ctrlKey === event.altKey && !event.metaKey;
  if (isLetter) written = event;
  return isLetter ? 'written' : true;
}

/** Only now the browser tells which letter a key has written, for it may have an accent. */
export function keepLetter({ key }: KeyboardEvent): boolean {
  const letter = written;
  written = undefined;
  if (letter) Object.defineProperty(letter, 'key', { value: key });
  return letter !== undefined;
}

/** In a field, a letter with an accent is written by the browser. Behind letters that are kept, it is kept, too. */
export function keepComposed({ type, data }: CompositionEvent): void {
  if (type === 'compositionstart' && awaited && (pressed ?? awaited.presses[0])) {
    awaited.isComposing = true;
    beginKeys();
  } else if (type === 'compositionend' && awaited?.isComposing) {
    awaited.isComposing = false;
    takeBackKeys();
    for (const key of data) keep(awaited, new KeyboardEvent('keydown', { key }));
  }
}

function doAgain(event: KeyboardEvent | MouseEvent): void {
  if (event instanceof MouseEvent) {
    // A list that the typing has opened there is closed again.
    const control = document.elementFromPoint(event.clientX, event.clientY) as HTMLElement | null;
    control?.dispatchEvent(new MouseEvent(event.type, event));
    if (event.type === 'mousedown') control?.focus();
    return;
  }
  pressed = event;
  const { key, code, keyCode, altKey: alt, shiftKey: shift, ctrlKey: control, metaKey: meta, repeat } = event;
  const stroke = { key, code, keyCode, alt, shift, control, meta, repeat };
  borvik.app.pressKeys([
    { ...stroke, isUp: false },
    { ...stroke, isUp: true },
  ]);
}

/** A question may be ticked off for good, or ask for a passcode, but nothing is typed into it ahead. */
const isQuestion = () =>
  topDialog()?.querySelector('input:not([type="checkbox"], [type="password"]), textarea') === null;

/** Whatever is saved beneath a dialog may wait for what is typed there. */
const isInSight = ({ dialog }: AwaitedForm) => ![undefined, dialog].includes(topDialog());

/** What leads to another form, or to another line of this one. */
const isComing = () => isSaving() || isOnItsWay() || isScanWaiting();

const isThere = ({ before }: AwaitedForm) => hasCome(before) && !isOnItsWay() && !isQuestion();

/** A box or a menu of the desktop has the focus beside the page, and gets whatever is pressed. */
const isBoxOpen = () => document.activeElement?.matches('html > :not(body)') === true;

async function handOver(form: AwaitedForm): Promise<void> {
  for (let since = performance.now(); ; ) {
    // Then the page shows what it was told by now.
    await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
    if (awaited !== form) return;
    const now = performance.now();
    const [next] = form.presses;
    const way = next instanceof KeyboardEvent && wayOn(next);
    const isWaiting = !isInSight(form);
    if (isBoxOpen()) dropKept();
    else if (now > form.endsAt) {
      dropKept();
      for (const press of form.presses) if (press instanceof MouseEvent) doAgain(press);
    } else if (isWaiting && isComing()) since = now;
    else if (pressed || form.isComposing || (isWaiting && form.isReading() && now - since < LONGEST_READ_MS)) continue;
    else if (!next) endWait();
    else if (way) way.click();
    // The next form may be asked for in place of an answer.
    else if (next.altKey || isThere(form)) {
      doAgain(form.presses.shift()!);
      // It goes on, so that the click behind it is not lost.
      if (form.endsAt < Number.POSITIVE_INFINITY) form.endsAt = now + LONGEST_WAIT_MS;
    } else if (now - form.typedAt > PAUSE_MS) dropKept();
  }
}
