import { letterOfKey } from '../key-letter';

/** The pace of a slow scanner, in milliseconds for each key: faster than anybody types. */
const SCAN_KEY_GAP_MS = 50;

/** A single key may be late, most of all without a cable; after this time, the next one has nothing to do with it. */
export const LONGEST_GAP_MS = 150;

type Key = Pick<KeyboardEvent, 'key' | 'keyCode' | 'timeStamp'>;
/** Keys that follow each other at once. */
export type KeyRun = readonly Key[];

export const SCAN_INITIAL: KeyRun = Object.freeze([]);

export function withKey(run: KeyRun, key: Key): KeyRun {
  const last = run.at(-1);
  return last && key.timeStamp - last.timeStamp <= LONGEST_GAP_MS ? [...run, key] : [key];
}

const IS_LATIN = /^[ -~]*$/;

/** What a scanner has typed, once the last of the keys has ended it; nothing when a hand was at work. */
export function scannedText(run: KeyRun): string {
  const took = run.at(-1)!.timeStamp - run[0]!.timeStamp;
  if (took > (run.length - 1) * SCAN_KEY_GAP_MS) return '';
  // It presses Shift for capital letters.
  const written = run.filter(({ key }) => key.length === 1);
  const text = written.map(({ key }) => key).join('');
  // It knows nothing of a keyboard that writes Arabic, and presses the keys of its own letters and digits.
  return IS_LATIN.test(text) ? text : written.map((key) => letterOfKey(key) ?? key.key).join('');
}

/** The shortest bar code on goods has eight digits; names and amounts that a script types are no such numbers. */
export const isBarCode = (text: string): boolean => /^\d{8,}$/.test(text);
