/*
 * Presses and releases Alt through the real noteAlt and takeLoneAlt, with something in between,
 * and checks whether the menu is clicked. The page is a stub with just the focused element and a
 * menu button.
 */
import { expect, test, vi } from 'vitest';
import { noteAlt, takeLoneAlt } from './lone-alt';

const open = vi.fn();

class Field {
  matches = () => true;
}
vi.stubGlobal('HTMLElement', Field);
const page = { activeElement: null as Field | null, querySelector: () => ({ click: open }) };
vi.stubGlobal('document', page);

const key = (key: string, more = {}) => ({ key, ...more }) as KeyboardEvent;
const nothing = () => {};

test.each([
  { what: 'by itself', opens: true },
  { what: 'and held for a while', between: () => noteAlt(key('Alt', { repeat: true })), opens: true },
  { what: 'for another key', between: () => noteAlt(key('Tab')), opens: false },
  { what: 'for a click or another window', between: () => noteAlt({}), opens: false },
  { what: 'with Ctrl', down: key('Alt', { ctrlKey: true }), opens: false },
  { what: 'in a field', field: new Field(), opens: false },
])('an Alt pressed $what opens the menu: $opens', ({ down = key('Alt'), between = nothing, field = null, opens }) => {
  open.mockClear();
  page.activeElement = field;
  // A first press that is no repeat sets the state anew, so no case depends on the one before. An
  // event without a key clears it.
  noteAlt(down);
  between();
  expect(takeLoneAlt(key('Alt'))).toBe(opens);
  expect(open).toHaveBeenCalledTimes(Number(opens));
});
