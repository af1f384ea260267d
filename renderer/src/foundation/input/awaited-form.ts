import { borvik } from '@renderer/bridge';
import { isScreenOnItsWay } from '@renderer/foundation/page/history-position';
import { isLeaveAwaited } from '@renderer/foundation/page/leave-guards';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { PAUSE_MS } from './early-press';
import { findShortcutButton, hasCome, topDialog, whatShows } from './open-form';
import { takeScan } from './scans/hear-keys';
import { isScanWaiting, placeBeingSaved } from './scans/scan-places';

/** A form that reads for longer has failed. */
const LONGEST_READ_MS = 10_000;

interface AwaitedForm {
  /** What was there when the form was asked for. */
  before: readonly unknown[];
  isReading: () => boolean;
  /** What was typed for it, and clicked in it meanwhile. */
  presses: (KeyboardEvent | MouseEvent)[];
  typedAt: number;
}

/** From the key that opens a form until that form has got what was typed for it. */
let awaited: AwaitedForm | undefined;
/** The key that is being pressed once more. */
let pressed: KeyboardEvent | undefined;

/** Whoever opens a form by key types on at once. On a slow computer he is through with it before it is there. */
export function awaitForm(before = whatShows()): void {
  // The gallery has no core.
  const start = { before, isReading: borvik?.app.watchAnswers() ?? (() => false) };
  if (awaited) Object.assign(awaited, start);
  else {
    awaited = { ...start, presses: [], typedAt: 0 };
    void handOver(awaited);
  }
}

function endWait(): void {
  awaited = undefined;
  pressed = undefined;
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
  // A click by a key or by the program has no count.
  if (!event.isTrusted || event.detail === 0) return false;
  const isBehind = awaited && (pressed ?? awaited.presses[0]) && isThere(awaited);
  if (isBehind) awaited!.presses.push(event);
  else dropKept();
  return isBehind === true;
}

/** "Save & New" brings the next form, and so may the answer to a question. */
export function awaitNextForm({ target }: MouseEvent): void {
  if (isQuestion() || (target as Element).closest('[data-shortcut="CTRL_N"]')) awaitForm();
}

/** Whoever saves a new item in its dialog types the quantity next, into a line that is not there yet. */
export const awaitFormBehind = () => topDialog() && awaitForm();

/** A form that shows a circle waits for its record; a button with one saves. */
const WITHOUT_RECORD = '[data-form] [role="progressbar"]:not(button *)';
const isOnItsWay = () => isScreenOnItsWay() || document.querySelector(WITHOUT_RECORD) !== null;

/** The button that leaves what a saved form still asks, such as which bills it pays, for the next form being typed. */
function wayOn({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): HTMLElement | undefined {
  const isLetter = key.length === 1 && key !== ' ' && !(ctrlKey || altKey || metaKey);
  return isLetter && !isTextEntry() && topDialog() ? findShortcutButton('TYPE_ON') : undefined;
}

/** Keeps what is typed for a form that is not ready yet. */
export function keepForForm(event: KeyboardEvent): boolean {
  const { key, isTrusted, isComposing, location } = event;
  // The desktop marks a key that it presses as the left one of two.
  if (pressed?.key === key && location === 1) {
    // Scans are told by their pace. Only here is the true time known: the browser reckons from a clock that may be set.
    Object.defineProperty(event, 'timeStamp', { value: pressed.timeStamp });
    pressed = undefined;
    return false;
  }
  // An input method writes by itself.
  if (!isTrusted || isComposing || key === 'Process') return false;
  // What was scanned before a save is part of it, but of no bill that is still there because its save was refused.
  const isBehindScan = event.ctrlKey && isScanWaiting();
  if (!awaited && (isBehindScan || (isOnItsWay() && !isTextEntry()) || wayOn(event)))
    awaitForm(isScreenOnItsWay() || placeBeingSaved() ? undefined : []);
  // A question in the place of the form is there to be answered.
  if (!awaited || (awaited.presses.length === 0 && isQuestion() && !wayOn(event))) return false;
  // Each of the others knows by itself whether they were held.
  if (['Shift', 'Control', 'Alt', 'AltGraph', 'Meta'].includes(key)) return true;
  awaited.presses.push(event);
  awaited.typedAt = performance.now();
  document.documentElement.ariaBusy = 'true';
  return true;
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

/** A question may be ticked off for good, but nothing is typed into it. */
const isQuestion = () => topDialog()?.querySelector('input:not([type="checkbox"]), textarea') === null;

const isThere = ({ before }: AwaitedForm) => hasCome(before) && !isOnItsWay() && !isQuestion();

async function handOver(form: AwaitedForm): Promise<void> {
  for (let since = performance.now(); ; ) {
    // Then the page shows what it was told by now.
    await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
    if (awaited !== form) return;
    const now = performance.now();
    const [next] = form.presses;
    const way = next instanceof KeyboardEvent && wayOn(next);
    // The next form may be asked for during a save, or in place of an answer.
    const isForForm = !next?.altKey && !isQuestion();
    if (isLeaveAwaited() || isOnItsWay() || (isForForm && placeBeingSaved())) since = now;
    else if (pressed || isScanWaiting() || (isForForm && form.isReading() && now - since < LONGEST_READ_MS)) continue;
    else if (!next) endWait();
    else if (way) way.click();
    else if (next.altKey || isThere(form)) doAgain(form.presses.shift()!);
    else if (now - form.typedAt > PAUSE_MS) dropKept();
  }
}
