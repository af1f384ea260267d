import { CLOSED_LIST } from '@renderer/foundation/page/text-entry';
import { flushSync } from 'react-dom';
import { opened, openList, press, settleOpenList, takesOne } from './typed-choices';

const FIELD = `input:not([type="checkbox"], [aria-hidden]), textarea:not([aria-hidden]), ${CLOSED_LIST}`;
const FRAME = '.MuiInputBase-root, .MuiPickersInputBase-root';
const NAME = '.MuiInputLabel-root, [data-names-field]';
/** What a press does something to, and what the user takes for done: a switch, a save, another or a new tab. */
const BUTTON =
  'input[type="checkbox"], label:has([type="checkbox"]), [data-saves], [role="tab"], [data-shortcut="CTRL_T"]';
/** What keeps a press from the window while a list, a menu or a note is open, or fades out. */
const COVER = '.MuiPopover-root > .MuiBackdrop-root';
const LIST = '.MuiList-root';

/** What the mouse means: an open list covers the whole window, and would keep the press to itself. */
function controlUnder(shown: Element, { clientX, clientY }: MouseEvent): HTMLElement | null | undefined {
  const cover = shown.closest('.MuiModal-root');
  const pressed = document.elementsFromPoint(clientX, clientY).find((element) => !cover?.contains(element));
  const around = pressed?.closest(FRAME) ?? pressed?.closest(NAME)?.parentElement;
  // A date is typed from its day on, whichever part of it is pressed.
  return pressed?.closest<HTMLElement>(`${FIELD}, ${BUTTON}`) ?? around?.querySelector(`${FIELD}, [role="spinbutton"]`);
}

/** Makes a text the name of the field beside it: a click leads there. Else what is typed next would go nowhere. */
export const NAMES_FIELD = {
  'data-names-field': true,
  onClick: ({ currentTarget }: { currentTarget: Element }) =>
    currentTarget.parentElement?.querySelector('input')?.focus(),
};

function pressOn(control: HTMLElement | null | undefined, { detail }: MouseEvent): void {
  control?.focus();
  if (control?.matches(CLOSED_LIST)) opened(control);
  // A name is typed over the old one only after a click.
  if (control?.matches(`${BUTTON}, input[role="combobox"]`) && detail < 2) control.click();
}

/** A hand that goes on by mouse takes what was typed in an open list, as in the browser's own lists. */
function goOnFromList(event: MouseEvent): void {
  const target = event.target as Element;
  // One that still fades out covers the window, too: the second press of a double click meets it.
  const list = openList() ?? target.closest('.MuiBackdrop-invisible')?.parentElement?.querySelector(LIST);
  if (!list || !takesOne(list) || list.parentElement?.contains(target)) return;
  const control = controlUnder(list, event);
  const isSettled = settleOpenList();
  // A press gives up a name that is not in the list.
  if (!isSettled) flushSync(() => press(list, 'Escape'));
  // Otherwise the press would take the focus from the field that has just got it back.
  event.preventDefault();
  // But it saves nothing without that name.
  if (!isSettled && control?.matches(BUTTON)) return;
  pressOn(control, event);
}

/** The same beside a menu or a note, unless a wrong entry keeps that open. */
function goOnFromNote(event: MouseEvent): void {
  const cover = event.target as HTMLElement;
  const around = cover.parentElement;
  const list = around?.querySelector(LIST);
  const control = cover.matches(COVER) && !(list && takesOne(list)) && controlUnder(cover, event);
  if (!control) return;
  flushSync(() => cover.click());
  if (around?.ariaHidden !== 'true') return;
  event.preventDefault();
  pressOn(control, event);
}

/** What opens over a form keeps the next press to itself. Here that reaches what the user has pressed. */
export function passOnClicksBeside(): void {
  for (const goOn of [goOnFromList, goOnFromNote]) document.documentElement.addEventListener('mousedown', goOn, true);
}
