/** The pace of a slow scanner, in milliseconds for each key: faster than anybody types. */
const SCAN_KEY_GAP_MS = 50;

/** A single key may be late; after this time, the next one has nothing to do with it. */
export const RUN_GAP_MS = 100;

/** Keys that follow each other at once. */
interface KeyRun {
  text: string;
  keys: number;
  /** When the first and the last of them were pressed. */
  since: number;
  at: number;
}

export const SCAN_INITIAL: Readonly<KeyRun> = Object.freeze({ text: '', keys: 0, since: 0, at: 0 });

/** A scanner presses them for capital letters. */
const SHIFTS = ['Shift', 'CapsLock'];

export function withKey(run: KeyRun, key: string, at: number): KeyRun {
  const isShift = SHIFTS.includes(key);
  if (key.length !== 1 && !isShift) return SCAN_INITIAL;
  const { text, keys, since } = at - run.at > RUN_GAP_MS ? { ...SCAN_INITIAL, since: at } : run;
  return { text: isShift ? text : text + key, keys: keys + 1, since, at };
}

/** What a scanner may have sent, once Enter or Tab closes the run; empty when a hand has typed it. */
export function scannedText({ text, keys, since, at }: KeyRun, closedAt: number): string {
  const isQuick = closedAt - at <= RUN_GAP_MS && closedAt - since <= keys * SCAN_KEY_GAP_MS;
  return isQuick && text.length > 1 ? text : '';
}

/** The shortest bar code on goods has eight digits; names and amounts that a script types are no such numbers. */
export const isBarCode = (text: string): boolean => /^\d{8,}$/.test(text);

/** A script types a date as eight digits, too: into the field of a date, they are one. */
export const isDate = (text: string): boolean => /^(0[1-9]|[12]\d|3[01])(0[1-9]|1[0-2])(19|20)\d\d$/.test(text);
