import { americanSign, letterOfKey } from '../key-letter';

/** The pace of a slow scanner, in milliseconds for each key: faster than anybody types. */
const SCAN_KEY_GAP_MS = 50;

/** A single key may be late, most of all without a cable; after this time, the next one has nothing to do with it. */
export const LONGEST_GAP_MS = 150;

type Key = Pick<KeyboardEvent, 'key' | 'code' | 'keyCode' | 'shiftKey' | 'getModifierState' | 'timeStamp'>;
/** Keys that follow each other at once. */
export type KeyRun = readonly Key[];

export const SCAN_INITIAL: KeyRun = Object.freeze([]);

export function withKey(run: KeyRun, key: Key): KeyRun {
  const last = run.at(-1);
  return last && key.timeStamp - last.timeStamp <= LONGEST_GAP_MS ? [...run, key] : [key];
}

/** Windows has no name for the key of an Arabic keyboard that writes two letters. */
export const isWritten = ({ key }: Pick<Key, 'key'>): boolean => key.length === 1 || key === 'Unidentified';

const IS_LATIN = /^[\p{scx=Latin}\p{scx=Common}]$/u;

/** Whether the key is one of an Urdu, Arabic or Hindi keyboard. With Shift, some of their letters are plain signs. */
function isOfOtherScript(press: Key): boolean {
  const letter = letterOfKey(press);
  const isLetter = letter !== undefined && /\D/.test(letter) && !press.getModifierState('AltGraph');
  return !IS_LATIN.test(press.key) || (isLetter && press.key.toUpperCase() !== letter);
}

export interface Scan {
  /** As it stands in the field. */
  written: string;
  /** As the scanner means it, which presses the keys of an American keyboard, whatever they write here. */
  meant: string;
  isOtherScript: boolean;
}

/** What a scanner has typed, once the last of the keys has ended it; nothing when a hand was at work. */
export function scanOf(run: KeyRun): Scan | undefined {
  const took = run.at(-1)!.timeStamp - run[0]!.timeStamp;
  // It presses Shift for capital letters.
  const presses = run.filter(isWritten);
  if (presses.length < 2 || took > (run.length - 1) * SCAN_KEY_GAP_MS) return undefined;
  const written = presses.map(({ key }) => key).join('');
  const isOtherScript = presses.some(isOfOtherScript);
  // A Latin keyboard of another country may be that of the scanner, too.
  const isPlain = !isOtherScript && /^[ -~]*$/.test(written);
  const meant = isPlain ? written : presses.map((press) => americanSign(press) ?? press.key).join('');
  return { written, meant, isOtherScript };
}

/** The shortest bar code on goods has eight digits; names and amounts that a script types are no such numbers. */
export const isBarCode = (text: string): boolean => /^\d{8,}$/.test(text);
