type Key = Pick<KeyboardEvent, 'key' | 'repeat' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/** Tells an Alt pressed and released by itself from one held for another key, a click or another window. */
export function createLoneAltDetector() {
  let armed = false;
  return {
    keyDown(press: Key, inTextEntry: boolean): void {
      if (press.key !== 'Alt') armed = false;
      else if (!press.repeat) armed = !(inTextEntry || press.ctrlKey || press.metaKey || press.shiftKey);
    },
    /** Answers whether this was a lone Alt. */
    keyUp({ key }: Pick<KeyboardEvent, 'key'>): boolean {
      if (key !== 'Alt') return false;
      const fires = armed;
      armed = false;
      return fires;
    },
    disarm(): void {
      armed = false;
    },
  };
}
