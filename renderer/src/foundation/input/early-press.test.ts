import { expect, test } from 'vitest';
import { judge, type Press } from './early-press';

const PAGE = { meets: ['page'] };
const DIALOG = { meets: ['dialog'], isInDialog: true };
const press = (name: string, at: number, meets: Partial<Press>): Partial<Press> => ({ name, at, ...meets });
/** Into a field. */
const type = (name: string, at: number, meets: Partial<Press>): Partial<Press> => ({
  ...press(name, at, meets),
  isTyped: true,
  isLetter: name.length === 1,
});
const click = (name: string, at: number, ...meets: unknown[]) => press(name, at, { meets });

/** What somebody presses, one after the other, in milliseconds, and whether the last of it is too early. */
const CASES: readonly [what: string, isEarly: boolean, ...Partial<Press>[]][] = [
  [
    'Enter, held until a question comes',
    true,
    press('Enter', 0, PAGE),
    { ...press('Enter', 900, DIALOG), isHeld: true },
  ],
  ['Enter, pressed twice', true, press('Enter', 0, PAGE), press('Enter', 200, DIALOG)],
  [
    'Enter, pressed three times',
    true,
    press('Enter', 0, PAGE),
    press('Enter', 300, DIALOG),
    press('Enter', 600, DIALOG),
  ],
  ['Enter, and again after a look', false, press('Enter', 0, PAGE), press('Enter', 500, DIALOG)],
  ['Enter twice where nothing comes', false, press('Enter', 0, PAGE), press('Enter', 200, PAGE)],
  [
    'the answer to a question that another key has asked for',
    false,
    press('Escape', 0, PAGE),
    press('Enter', 100, DIALOG),
  ],
  ['Save twice, which closes a dialog', true, press('Ctrl+S', 0, DIALOG), press('Ctrl+S', 200, PAGE)],
  [
    'Save for goods that typing has asked about',
    false,
    type('p', 0, PAGE),
    type('Enter', 100, PAGE),
    press('Ctrl+S', 300, DIALOG),
  ],
  [
    'Save by somebody who has typed on into their dialog',
    true,
    type('p', 0, PAGE),
    type('Enter', 100, PAGE),
    type('5', 200, DIALOG),
    press('Ctrl+S', 400, DIALOG),
  ],
  [
    'the same after a look',
    false,
    type('p', 0, PAGE),
    type('Enter', 100, PAGE),
    type('5', 200, DIALOG),
    press('Ctrl+S', 700, DIALOG),
  ],
  [
    'Save at the end of a form that a save has brought meanwhile',
    false,
    type('p', 0, PAGE),
    type('5', 100, { meets: ['next page'] }),
    press('Ctrl+S', 200, { meets: ['next page'] }),
  ],
  [
    'Enter behind a name that was typed on the button of a question',
    true,
    { ...press('p', 1000, DIALOG), isLetter: true },
    press('Enter', 1100, DIALOG),
  ],
  ['a double click that removes a line', true, click('1', 0, 'bin'), click('1', 200, 'next bin')],
  ['a double click on a switch', false, click('1', 0, 'switch'), click('1', 200, 'switch')],
  ['a double click on "Save & New"', true, click('Save', 0, 'button', 0), click('Save', 200, 'button', 1)],
  ['a click behind something typed', false, type('5', 0, PAGE), click('1', 100, 'button'), click('1', 150, 'button')],
];

test.each(CASES)('%s: too early %s', (_, isEarly, ...presses) => {
  expect(presses.reduce<Press | undefined>((last, next) => judge(next, last), undefined)).toMatchObject({ isEarly });
});
