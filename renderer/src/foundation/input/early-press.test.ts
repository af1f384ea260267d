/*
 * Plays short histories of presses through judge and checks its verdict on the last one. Each
 * press is judged against the judged one before it, so what was seen last and whether somebody
 * types blindly carry over from left to right. Times and places are plain values, so neither a
 * page nor a clock is needed.
 */
import { expect, test } from 'vitest';
import { judge, type Press } from './early-press';

const PAGE = { meets: ['page'] };
const NEXT_PAGE = { meets: ['next page'] };
const DIALOG = { meets: ['dialog'], isInDialog: true };

/**
 * The name stays fixed, so a press less than 500 ms after its like is a repeat and keeps what was
 * seen before. Enter at 0, 300 and 600 still compares the dialog with the page; at 500 it is no
 * repeat.
 */
const pressed = (name: string) => (at: number, place: Partial<Press>) => ({ name, at, ...place });
const [enter, leave, save] = [pressed('Enter'), pressed('Escape'), pressed('Ctrl+S')];
/** Another letter each time, into a field. */
const type = (at: number, place: Partial<Press>) => ({ name: `${at}`, at, isLetter: true, isTyped: true, ...place });
/**
 * One differing part is enough for something new: the same button with 0 and then 1 behind it
 * makes the second click early.
 */
const click = (at: number, ...meets: unknown[]) => ({ name: 'click', at, meets });

/** What somebody presses after how many milliseconds, and whether the last of it is too early. */
const CASES: readonly [what: string, isEarly: boolean, ...Partial<Press>[]][] = [
  ['Enter, held until a question comes', true, enter(0, PAGE), { ...enter(900, DIALOG), isHeld: true }],
  ['Enter twice', true, enter(0, PAGE), enter(200, DIALOG)],
  ['Enter three times', true, enter(0, PAGE), enter(300, DIALOG), enter(600, DIALOG)],
  ['Enter, and again after a look', false, enter(0, PAGE), enter(500, DIALOG)],
  ['Enter twice where nothing comes', false, enter(0, PAGE), enter(200, PAGE)],
  ['Enter for a question that another key has brought', false, leave(0, PAGE), enter(100, DIALOG)],
  ['Save twice, which closes a dialog', true, save(0, DIALOG), save(200, PAGE)],
  ['Save for a dialog that typing has brought', false, type(0, PAGE), save(300, DIALOG)],
  ['the same by somebody who has typed on', true, type(0, PAGE), type(200, DIALOG), save(400, DIALOG)],
  ['the same after a look', false, type(0, PAGE), type(200, DIALOG), save(700, DIALOG)],
  ['the same behind it', false, type(0, PAGE), type(100, DIALOG), leave(200, DIALOG), save(300, PAGE)],
  ['Save for a dialog that came in a pause', false, type(0, PAGE), type(600, DIALOG), save(700, DIALOG)],
  ['Save for one that a key has opened', false, enter(0, PAGE), type(100, DIALOG), save(200, DIALOG)],
  ['Save for the next form', false, type(0, PAGE), type(100, NEXT_PAGE), save(200, NEXT_PAGE)],
  ['a name on the button of a question', true, { ...type(0, DIALOG), isTyped: false }, enter(100, DIALOG)],
  ['a double click that removes a line', true, click(0, 'bin'), click(200, 'next bin')],
  ['a double click on a switch', false, click(0, 'switch'), click(200, 'switch')],
  ['a double click on "Save & New"', true, click(0, 'button', 0), click(200, 'button', 1)],
  ['a click behind something typed', false, type(0, PAGE), click(100, 'button'), click(150, 'button')],
];

test.each(CASES)('%s: too early %s', (_, isEarly, ...presses) => {
  // The explicit undefined lets judge fall back on its default press, infinitely long ago. Without
  // it, reduce would pass the first press on unjudged.
  expect(presses.reduce<Press | undefined>((last, next) => judge(next, last), undefined)).toMatchObject({ isEarly });
});
