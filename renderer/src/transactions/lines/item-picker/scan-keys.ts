/** A scanner sends its keys faster than anybody types. */
export const SCAN_KEY_GAP_MS = 50;

/** As long as the shortest bar code on goods: no hand types that many keys at a scanner's pace. */
export const BAR_CODE_MIN_LENGTH = 8;

interface ScanBuffer {
  text: string;
  /** When its last character came, in milliseconds. */
  at: number;
}

export const SCAN_INITIAL: Readonly<ScanBuffer> = Object.freeze({ text: '', at: 0 });

/** The characters that came in one quick run up to this moment. */
export const runningBurst = (buffer: ScanBuffer, now: number): string =>
  now - buffer.at > SCAN_KEY_GAP_MS ? '' : buffer.text;

export const withKey = (buffer: ScanBuffer, key: string, now: number): ScanBuffer =>
  key.length === 1 ? { text: runningBurst(buffer, now) + key, at: now } : SCAN_INITIAL;

/** A scan is a quick run of characters, closed by Enter, that makes up the whole text of the field. */
export function scanKey(buffer: ScanBuffer, key: string, now: number, inputText: string, scanningOn: boolean) {
  const candidate = key === 'Enter' && scanningOn ? runningBurst(buffer, now).trim() : '';
  return { buffer: withKey(buffer, key, now), code: candidate && candidate === inputText.trim() ? candidate : null };
}
