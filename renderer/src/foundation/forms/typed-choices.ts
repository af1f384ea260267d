import { CLOSED_LIST, OPEN_LIST } from '@renderer/foundation/page/text-entry';
import { ifScanned } from '@renderer/foundation/state/taken-back';
import { isFigureKey } from '@shared/format/typed-figure';
import { flushSync } from 'react-dom';

/** After this long a key that leads on to no entry begins another name. */
const PAUSE_MS = 700;

const plain = (text: string) => text.trim().toLowerCase();
/** Some names have a sign before them, such as the flag of a country. */
const withoutSign = (name: string) => name.replace(/^[^\p{L}\p{N}]+/u, '');

/** The short name that ends some others, such as that of "PIECES (Pcs)". */
const shortName = (name: string) => /\(([^()]+)\)$/.exec(name)?.[1] ?? '';

/**
 * The place of the entry that a typed text means: the one of exactly that name, else the next that begins with it, else
 * the next whose short name does.
 */
export function entryFor(names: readonly string[], typed: string, current: number): number {
  const wanted = typed.toLowerCase();
  const readings = names.map((name) => [plain(name), withoutSign(plain(name))]);
  const exact = readings.findIndex((reading) => reading.includes(wanted));
  if (exact >= 0) return exact;
  const order = names.map((_, step) => (Math.max(current, -1) + 1 + step) % names.length);
  const begins = (at: number) => readings[at]!.some((name) => name.startsWith(wanted));
  const isShort = (at: number) => shortName(readings[at]![0]!).startsWith(wanted);
  for (const isMeant of [begins, isShort]) {
    if (names[current] !== undefined && wanted.length > 1 && isMeant(current)) return current;
    const next = order.find(isMeant);
    if (next !== undefined) return next;
  }
  return -1;
}

/** The text typed so far in the open list. */
let typing = { list: null as Element | null, text: '', at: 0 };
/** The open list in which keys have moved the highlight: the user means what is highlighted, or a name that is not there. */
let movedIn: Element | null = null;

const MOVES = ['ArrowDown', 'ArrowUp', 'Home', 'End'];
export const takesOne = (list: Element) => list.role === 'listbox' && list.ariaMultiSelectable !== 'true';
export const openList = () => [...document.querySelectorAll<HTMLElement>(OPEN_LIST)].at(-1);

const entriesOf = (list: Element) => [
  ...list.querySelectorAll<HTMLElement>(':is([role="option"], [role^="menuitem"]):not([aria-disabled="true"])'),
];

/** Moves the highlight to what is typed; answers whether the key belonged to a name. */
function typeInto(list: HTMLElement, key: string, time: number): boolean {
  const entries = entriesOf(list);
  const names = entries.map((entry) => entry.textContent);
  const highlighted = document.activeElement as HTMLElement;
  const current = entries.indexOf(highlighted);
  const before = typing.list === list ? typing : { list: null, text: '', at: 0 };
  const [first, ...others] = before.text;
  // One letter again and again goes from each name with it to the next.
  const isAgain = first === key && others.every((letter) => letter === key);
  let text = before.text + key;
  let found = entryFor(names, text, current);
  if (found < 0 && (isAgain || time - before.at > PAUSE_MS)) {
    text = key;
    found = key === ' ' ? -1 : entryFor(names, key, current);
  }
  if (key === ' ' && (found < 0 || !before.text)) return false;
  typing = { list, text, at: time };
  movedIn = list;
  // With nothing highlighted, Enter takes nothing: a name that is not in the list is no other one.
  (entries[found] ?? list).focus();
  ifScanned(() => {
    typing = before;
    highlighted.focus();
  });
  return true;
}

export const press = (target: HTMLElement, key: string) =>
  target.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));

/** Marks a drop-down: a figure that is typed on it is meant for the field behind it. */
export const BEFORE_NUMBER = { 'data-before-number': true };

/** Tab leads from a cheque's number to the buttons before what was paid: a figure typed on them is meant for that, too. */
const BAR_BUTTON = '[data-bar-start] button';

const isForNextField = (field: Element, key: string) =>
  (field.closest('[data-before-number]') !== null || field.matches(BAR_BUTTON)) && isFigureKey(key);

/** Leads a figure to the field behind the drop-down, where it takes the place of the old one. */
function leadsOn(field: HTMLElement, key: string): boolean {
  if (!isForNextField(field, key)) return false;
  const cell = field.closest('td');
  if (!cell) return false;
  const number = cell.nextElementSibling?.querySelector('input');
  number?.focus();
  number?.select();
  return number === document.activeElement;
}

/** The same from an open list that nobody has moved in: Enter pressed twice has opened it, and it would keep the figure. */
function leadsOut(list: HTMLElement, key: string): boolean {
  const field = document.querySelector<HTMLElement>('[role="combobox"][aria-expanded="true"]:not(input)');
  if (!field || movedIn === list || !isForNextField(field, key)) return false;
  flushSync(() => press(list, 'Escape'));
  leadsOn(field, key);
  return true;
}

/** Opens a closed drop-down, as its arrow key does. */
export function opened(field: HTMLElement): HTMLElement | undefined {
  flushSync(() => press(field, 'ArrowDown'));
  return field.ariaExpanded === 'true' ? openList() : undefined;
}

/**
 * For a key that leads on from an open list. Takes what the user has moved to, and answers false if he has typed a name
 * that is not there: then he stays.
 */
export function settleOpenList(): boolean {
  const list = openList();
  if (list?.role !== 'listbox') return true;
  const highlighted = document.activeElement as HTMLElement;
  if (movedIn !== list || !takesOne(list)) flushSync(() => press(list, 'Escape'));
  else if (highlighted === list) return false;
  else flushSync(() => highlighted.click());
  return true;
}

/**
 * Letters that are typed into a drop-down or a menu are a name, and so are the blanks in it. The toolkit lets a blank
 * choose, and forgets a slow typist's first letters.
 */
export function readTypedChoices(): void {
  // Below the document, where the window hears scans.
  document.documentElement.addEventListener(
    'keydown',
    (event) => {
      const { key, target, timeStamp, ctrlKey, metaKey, altKey } = event;
      if (!(target instanceof HTMLElement) || ctrlKey || metaKey || altKey || event.isComposing) return;
      const take = () => {
        event.preventDefault();
        event.stopPropagation();
      };
      const isLetter = key.length === 1;
      if (isLetter && key !== ' ' && target.matches(CLOSED_LIST)) {
        if (leadsOn(target, key)) return;
        take();
        const list = opened(target);
        if (!list) return;
        typeInto(list, key.toLowerCase(), timeStamp);
        ifScanned(() => press(list, 'Escape'));
        return;
      }
      if (isLetter && target.matches(BAR_BUTTON)) leadsOn(target, key);
      const list = target.closest<HTMLElement>(OPEN_LIST);
      if (!list) return;
      if (isLetter) {
        if (leadsOut(list, key)) return;
        if (typeInto(list, key.toLowerCase(), timeStamp) || takesOne(list)) take();
      } else if (MOVES.includes(key)) movedIn = list;
      else if (key === 'Tab' && takesOne(list) && movedIn === list) {
        event.stopPropagation();
        if (!settleOpenList()) event.preventDefault();
      }
    },
    true,
  );
}
