/** The Latin letter or the digit of a key, whatever Shift, CapsLock or an Arabic keyboard writes with it. */
export const letterOfKey = ({ keyCode }: Pick<KeyboardEvent, 'keyCode'>): string | undefined =>
  /[A-Z\d]/.exec(String.fromCharCode(keyCode))?.[0];
