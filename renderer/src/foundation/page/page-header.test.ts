/*
 * Checks how a page's actions are divided between buttons and menu, and how counts are written.
 */
import { expect, test } from 'vitest';
import { formatCount, type PageAction, splitPageActions } from './page-header';

const action = (id: string, kind?: PageAction['kind']): PageAction => ({
  id,
  kind,
  label: id,
  icon: null,
  onClick: () => {},
});

// The first letter gives the kind and the last the id; a lone 'A' matches no kind. In 'sA oB sC
// sD', A and C fill the two buttons, so D joins B in the menu although it is secondary.
test.each([
  ['two buttons at most, the rest in the menu in its order', 'sA oB sC sD', 'A C', 'B D'],
  ['no menu without a further action', 'sA sB', 'A B', ''],
  ['an action without a kind is in the menu', 'A', '', 'A'],
])('%s', (_name, actions, buttons, menu) => {
  const kinds = { s: 'secondary', o: 'overflow' } as const;
  const list = actions.split(' ').map((text) => action(text.at(-1)!, kinds[text[0] as 's' | 'o']));
  const ids = (part: PageAction[]) => part.map(({ id }) => id).join(' ');
  const split = splitPageActions(list);
  expect([ids(split.buttons), ids(split.menu)]).toEqual([buttons, menu]);
});

test.each([
  [undefined, '0'],
  [Number.NaN, '0'],
  [1234.5, '1,235'],
  [12480, '12,480'],
])('the count %s reads %s', (count, text) => {
  // The locale is given because the default follows the machine's language.
  expect(formatCount(count, 'en')).toBe(text);
});
