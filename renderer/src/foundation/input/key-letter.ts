/** The Latin letter or the digit of a key, whatever Shift, CapsLock or an Arabic keyboard writes with it. */
export const letterOfKey = ({ keyCode }: Pick<KeyboardEvent, 'keyCode'>): string | undefined =>
  /[A-Z\d]/.exec(String.fromCharCode(keyCode))?.[0];

/** What the keys in these places write on an American keyboard, the second with Shift. Those of letters follow a rule. */
const AMERICAN_SIGNS: Readonly<Record<string, string>> = {
  Backquote: '`~',
  Digit1: '1!',
  Digit2: '2@',
  Digit3: '3#',
  Digit4: '4$',
  Digit5: '5%',
  Digit6: '6^',
  Digit7: '7&',
  Digit8: '8*',
  Digit9: '9(',
  Digit0: '0)',
  Minus: '-_',
  Equal: '=+',
  BracketLeft: '[{',
  BracketRight: ']}',
  Backslash: '\\|',
  Semicolon: ';:',
  Quote: `'"`,
  Comma: ',<',
  Period: '.>',
  Slash: '/?',
};

/** What a key writes on an American keyboard, whatever it writes here. */
export function americanSign({ code, shiftKey }: Pick<KeyboardEvent, 'code' | 'shiftKey'>): string | undefined {
  const letter = /^Key([A-Z])$/.exec(code)?.[1];
  const signs = letter ? letter.toLowerCase() + letter : AMERICAN_SIGNS[code];
  return signs?.[shiftKey ? 1 : 0];
}
