/** The pace of a slow scanner, in milliseconds for each key: faster than anybody types. */
const SCAN_KEY_GAP_MS = 50;

/** A single key may be late, most of all without a cable; after this time, the next one has nothing to do with it. */
export const RUN_GAP_MS = 150;

/** Keys that follow each other at once, with the times when they were pressed. */
type KeyRun = readonly { text: string; at: number }[];

export const SCAN_INITIAL: KeyRun = Object.freeze([]);

/** A scanner presses them for capital letters. */
const SHIFTS = ['Shift', 'CapsLock'];

export function withKey(run: KeyRun, key: string, at: number): KeyRun {
  const isShift = SHIFTS.includes(key);
  if (key.length !== 1 && !isShift) return SCAN_INITIAL;
  const last = run.at(-1)?.at ?? at;
  return [...(at - last > RUN_GAP_MS ? SCAN_INITIAL : run), { text: isShift ? '' : key, at }];
}

/** The pace of a quick hand. */
const HAND_KEY_GAP_MS = 20;

/** Where a scanner may have begun: with the first key, or after some of a hand, each twice as slow as any of its own. */
function startsOf(run: KeyRun): number[] {
  const gaps = run.slice(1).map(({ at }, place) => at - run[place]!.at);
  const scanned = gaps.findIndex((gap) => gap < HAND_KEY_GAP_MS);
  const typed = gaps.slice(0, scanned < 0 ? undefined : scanned);
  const follows = typed.flatMap((_, place) =>
    Math.min(...gaps.slice(0, place + 1)) >= 2 * Math.max(...gaps.slice(place + 1)) ? place + 1 : [],
  );
  return [0, ...follows];
}

/** What a scanner may have sent, once Enter or Tab closes the run, and with how many keys; nothing when a hand has typed it. */
export function scannedTexts(run: KeyRun, closedAt: number): { text: string; keys: number }[] {
  return startsOf(run).flatMap((start) => {
    const keys = run.slice(start);
    const text = keys.map((key) => key.text).join('');
    // A quick hand's last two keys may come as fast.
    const isQuick =
      text.length > (start ? 2 : 1) &&
      closedAt - keys.at(-1)!.at <= RUN_GAP_MS &&
      closedAt - keys[0]!.at <= keys.length * SCAN_KEY_GAP_MS;
    return isQuick ? { text, keys: keys.length } : [];
  });
}

/** The shortest bar code on goods has eight digits; names and amounts that a script types are no such numbers. */
export const isBarCode = (text: string): boolean => /^\d{8,}$/.test(text);

/** A script types a date as eight digits, too: into the field of a date, they are one. */
export const isDate = (text: string): boolean => /^(0[1-9]|[12]\d|3[01])(0[1-9]|1[0-2])(19|20)\d\d$/.test(text);
