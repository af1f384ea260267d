import { takesNames } from '@renderer/foundation/page/text-entry';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { type Field, noteField, noteKey, putText, takeBackTyped } from '@renderer/foundation/state/taken-back';
import { inWesternScript } from '@shared/format/typed-figure';
import { isItemCode } from './item-codes';
import { isBarCode, isDate, RUN_GAP_MS, SCAN_INITIAL, scannedTexts, withKey } from './scan-keys';
import { handOver, isCodeOfPlace } from './scan-places';

let run = SCAN_INITIAL;
/** When the last scan was closed. */
let closedAt = Number.NEGATIVE_INFINITY;
let waiting: ReturnType<typeof setTimeout> | undefined;
/** What was ended last has been typed, not scanned. */
let isTyping = false;

/** So many keys of a hand may come at once, when it is quick or its computer is far away. */
const LONGEST_BURST = 4;

/** Marks a text field that holds a code and nothing else. */
export const CODE_FIELD = { 'data-code-field': true };
/** Marks a field that finds things by their code, too: on its input, or on what stands beside that. */
export const SEARCH_FIELD = { 'data-search-field': true };

function fieldOf(target: EventTarget | null): Field | null {
  if (target instanceof HTMLTextAreaElement) return target;
  return target instanceof HTMLInputElement && !['checkbox', 'radio'].includes(target.type) ? target : null;
}

const takesFigures = (field: Field | null) => field?.inputMode === 'decimal';

/** Any other text field that Tab leads on from may have got a telephone number from a text expander. */
const GOODS = '[data-cell="item"]';

/** A code that is typed by hand may end as fast as a scan: the "12" of "RM12" must not take the place of the whole. */
const endsTyped = (field: Field, text: string) => text.length <= LONGEST_BURST && field.value !== text;

/** Who types an item means its quantity next, whichever item has that for its code. A shop that scans such codes says so. */
const isFigure = (field: Field | null, text: string) =>
  isTyping &&
  takesFigures(field) &&
  text.length <= LONGEST_BURST &&
  /^\d+$/.test(text) &&
  !featureOn('barcode_scan_enabled');

/** The code as the scanner meant it: the keyboard may write the digits of another script, and Caps Lock turns letters round. */
function asMeant(typed: string, event: KeyboardEvent): string {
  const text = isItemCode(typed) || isCodeOfPlace(typed) ? typed : inWesternScript(typed);
  if (!event.getModifierState('CapsLock') || isItemCode(text)) return text;
  const turned = text.replace(/./gu, (letter) => {
    const capital = letter.toUpperCase();
    return letter === capital ? letter.toLowerCase() : capital;
  });
  return isItemCode(turned) ? turned : text;
}

/** The parts of a date have no text field. */
const isPartOfDate = (target: EventTarget | null) => target instanceof Element && target.role === 'spinbutton';

/** Called before a key writes: the key before it may have moved the focus. */
export function noteText({ target }: Event): void {
  const field = fieldOf(target);
  if (!field || run.length === 0) return;
  noteField(field);
  // What cannot be taken stands in its field alone, and goes when another one gives that a new figure.
  for (const wrong of document.querySelectorAll<HTMLInputElement>('input[aria-invalid="true"]')) noteField(wrong);
}

/** Whoever reaches for the mouse is no scanner: what was typed before it stays, however fast more follows. */
export function noteMouse(): void {
  run = SCAN_INITIAL;
}

/**
 * Hears every key. A scanner types as a hand does, but at a pace of its own: what it has written is taken back, its last
 * key presses nothing, and the code goes to what is open for it.
 */
export function takeScan(event: KeyboardEvent): boolean {
  const { key, timeStamp, target } = event;
  if (!event.isTrusted) return false;
  const isAlone = !(event.repeat || event.ctrlKey || event.metaKey || event.altKey || event.isComposing);
  const closes = isAlone && !event.shiftKey && (key === 'Enter' || key === 'Tab');
  const field = fieldOf(target);
  const texts = (closes ? scannedTexts(run, timeStamp) : [])
    .map(({ text, keys }) => ({ text: asMeant(text, event), keys }))
    .filter(({ text }) => !isFigure(field, text));
  const closesAgain = closes && run.length === 0 && timeStamp - closedAt <= RUN_GAP_MS;
  if (closes && run.length > 0) isTyping = true;
  run = isAlone ? withKey(run, key, timeStamp) : SCAN_INITIAL;
  if (run.length > 0) noteKey(run.length === 1);
  if (run.length > 1) clearTimeout(waiting);

  // Some scanners close a code with two keys, and a blank in a code would press the button that has the focus.
  const isPartOfScan =
    closesAgain || (key === ' ' && run.length > 1 && !field && target !== document.body && !takesNames(target));
  if (isPartOfScan || texts.length === 0) return isPartOfScan;

  const holdsCodes = field?.closest('[data-code-field]') != null;
  const isCodeOfField = (text: string) => holdsCodes && !endsTyped(field, text);
  const findsCodes = field?.parentElement?.querySelector('[type="search"], [data-search-field]') != null;
  const mayBeUnknown = key === 'Enter' || findsCodes || !field || takesFigures(field) || field.matches(GOODS);
  const scanned =
    texts.find(({ text }) => isCodeOfPlace(text) || isItemCode(text)) ??
    texts.find(({ text }) => isCodeOfField(text) || (mayBeUnknown && isBarCode(text)));
  if (!scanned || (isDate(scanned.text) && isPartOfDate(target))) return false;

  const { text, keys } = scanned;
  isTyping = false;
  takeBackTyped(keys);
  if (field && !isCodeOfPlace(text) && (holdsCodes || findsCodes)) {
    // The last scan whole, not behind the one before.
    putText(field, text);
    // Scripts fill in whole forms at this pace, from field to field.
    if (key === 'Tab') return false;
  } else handOver(text);
  closedAt = timeStamp;
  return true;
}

/** For a letter that does something by itself: done once no other key has followed it as in a scan. */
export function onceAlone(act: () => void): void {
  waiting = setTimeout(act, RUN_GAP_MS);
}
