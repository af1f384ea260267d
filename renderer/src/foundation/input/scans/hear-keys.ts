import { featureOn } from '@renderer/foundation/settings/snapshot';
import { beginKeys, type Field, putText, takeBackKeys } from '@renderer/foundation/state/taken-back';
import { closeOpenLists, markedEntry } from '../beside';
import { goOn } from '../going-on';
import { topDialog } from '../open-form';
import { codeMeant, isItemCode } from './item-codes';
import { isBarCode, isWritten, LONGEST_GAP_MS, SCAN_INITIAL, type Scan, scanOf, withKey } from './scan-keys';
import { handOver, isCodeOfPlace } from './scan-places';

/** Marks a text field that holds a code, or finds things by theirs; on the field, or on anything in it. */
export const CODE_FIELD = { 'data-code-field': true };
const FOR_CODES = '.MuiTextField-root:is([data-code-field], :has([data-code-field])) input';
/** Of these, a field that holds a code bears the mark itself. There any text that is scanned is one. */
const HOLDS_CODE = '.MuiTextField-root[data-code-field] input';
/** Marks a text field from which each code goes to a list. */
export const CODE_ENTRY = { 'data-code-entry': true };
const FOR_ENTRIES = '[data-code-entry] input';
/** What a blank presses. */
const BUTTON = 'button:not([role="combobox"]), [type="checkbox"], [type="radio"]';

let run = SCAN_INITIAL;
/** What was marked in an open drop-down before the running keys: each letter marks another entry. */
let marked: HTMLElement | null = null;
let lastScan: Scan | undefined;
/** The dialog that was open behind a code that nobody knows, until something is pressed by hand. */
let unseen: Element | undefined;

/** Up to four digits are a quantity, unless the shop says that it scans codes. */
const isFigure = (text: string) => /^\p{Nd}{1,4}$/u.test(text) && !featureOn('barcode_scan_enabled');

const isKnown = (text: string) => !isFigure(text) && (isCodeOfPlace(text) || isItemCode(text));

/** Whoever reaches for the mouse is no scanner, however fast a script types from click to click. */
export function noteMouse(): void {
  run = SCAN_INITIAL;
  unseen = undefined;
}

/** Whether an unknown code may have opened the dialog, or stand in it: that for a new party bears it as a name. */
export const isUnseen = (dialog: Element): boolean => dialog === unseen;

/** How the keyboard wrote what was scanned last: once it was stored so, also in the letters of Urdu. */
export const asWritten = (code: string): string => (lastScan?.meant === code ? lastScan.written : code);

/** Writes what the scanner meant in place of what the keyboard made of it. */
function writeMeant(field: Field, { meant }: Scan): void {
  takeBackKeys();
  const { value, selectionStart, selectionEnd } = field;
  putText(field, value.slice(0, selectionStart!) + meant + value.slice(selectionEnd!));
}

/**
 * Hears every key. A scanner types as a hand does, but at a pace of its own: what it has written is taken back, its last
 * key presses nothing, and the code goes to what is open for it.
 */
export function takeScan(event: KeyboardEvent): boolean {
  const { key, ctrlKey, altKey, metaKey } = event;
  const field = event.target as Field;
  // A shortcut writes nothing, however soon a scan follows it. Ctrl with Alt is AltGr.
  if (ctrlKey !== altKey || metaKey) {
    run = SCAN_INITIAL;
    return false;
  }
  const before = run;
  run = withKey(run, event);
  if (run.length === 1) {
    if (before.length > 0) unseen = undefined;
    beginKeys();
    marked = markedEntry();
  }
  if (key === ' ' && run.length > 1) return field.matches(BUTTON);
  if (isWritten(event) || key === 'Shift') return false;

  const scan = key === 'Enter' || key === 'Tab' ? scanOf(run) : undefined;
  run = SCAN_INITIAL;
  if (!scan) {
    unseen = undefined;
    return false;
  }
  lastScan = scan;
  // Scripts fill in telephone numbers at this pace, too, and go on by Tab.
  const mayBeNew = key === 'Enter' || field.inputMode === 'decimal';
  const holdsCode = field.matches(HOLDS_CODE);
  const isForCodes = field.matches(FOR_CODES);
  const code = [scan.meant, scan.written]
    .map((text) => codeMeant(text))
    .find((text) => isKnown(text) || (mayBeNew && (holdsCode || isBarCode(text))));
  if (code === undefined) {
    if (!isForCodes && !field.matches(FOR_ENTRIES))
      setTimeout(() => {
        unseen = topDialog();
      });
    else if (scan.isOtherScript) writeMeant(field, scan);
    return false;
  }

  takeBackKeys();
  if (field.closest('[role="listbox"], [role="menu"]')) closeOpenLists(null, marked);
  if (!isForCodes || isCodeOfPlace(code)) handOver(code);
  else {
    // The last scan whole, not behind the one before.
    putText(field, code);
    if (holdsCode) goOn(field);
  }
  return true;
}

/** For a letter that does something by itself: done unless another key has followed it as in a scan. */
export function onceAlone(act: () => void): void {
  const keys = run;
  setTimeout(() => run === keys && act(), LONGEST_GAP_MS);
}
