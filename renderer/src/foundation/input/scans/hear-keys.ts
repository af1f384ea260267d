import { featureOn } from '@renderer/foundation/settings/snapshot';
import { beginKeys, type Field, putText, takeBackKeys } from '@renderer/foundation/state/taken-back';
import { codeMeant, isItemCode } from './item-codes';
import { isBarCode, LONGEST_GAP_MS, SCAN_INITIAL, scannedText, withKey } from './scan-keys';
import { handOver, isCodeOfPlace } from './scan-places';

/** Marks a text field that holds a code, or finds things by theirs; on the field, or on anything in it. */
export const CODE_FIELD = { 'data-code-field': true };
const FOR_CODES = '.MuiTextField-root:is([data-code-field], :has([data-code-field])) input';
/** What a blank presses. */
const BUTTON = 'button:not([role="combobox"]), [type="checkbox"], [type="radio"]';

let run = SCAN_INITIAL;

/** Up to four digits are a quantity, unless the shop says that it scans codes. */
const isFigure = (text: string) => /^\d{1,4}$/.test(text) && !featureOn('barcode_scan_enabled');

const isKnown = (text: string) => !isFigure(text) && (isCodeOfPlace(text) || isItemCode(text));

/** Whoever reaches for the mouse is no scanner, however fast a script types from click to click. */
export function noteMouse(): void {
  run = SCAN_INITIAL;
}

/**
 * Hears every key. A scanner types as a hand does, but at a pace of its own: what it has written is taken back, its last
 * key presses nothing, and the code goes to what is open for it.
 */
export function takeScan(event: KeyboardEvent): boolean {
  const { key } = event;
  const field = event.target as Field;
  run = withKey(run, event);
  if (run.length === 1) beginKeys();
  if (key === ' ' && run.length > 1) return field.matches(BUTTON);
  if (key.length === 1 || key === 'Shift') return false;

  const scanned = key === 'Enter' || key === 'Tab' ? scannedText(run) : '';
  const text = scanned && codeMeant(scanned);
  run = SCAN_INITIAL;
  // Scripts fill in telephone numbers at this pace, too, and go on by Tab.
  const mayBeNew = key === 'Enter' || field.inputMode === 'decimal';
  const isCode = text.length > 1 && (isKnown(text) || (mayBeNew && isBarCode(text)));
  if (!isCode) return false;

  takeBackKeys();
  // The last scan whole, not behind the one before.
  if (field.matches(FOR_CODES) && !isCodeOfPlace(text)) putText(field, text);
  else handOver(text);
  return true;
}

/** For a letter that does something by itself: done unless another key has followed it as in a scan. */
export function onceAlone(act: () => void): void {
  const keys = run;
  setTimeout(() => run === keys && act(), LONGEST_GAP_MS);
}
