/*
 * Checks which save variant is offered first.
 */
import { expect, test } from 'vitest';
import { splitMainAction } from './form-action-bar';

const split = ['new', 'preview', 'print'].map((id) => ({ id, label: id, run: () => {} }));

// The id "eway" is not among the variants, so it gives way to the default "preview"; with neither
// id the first variant, "new", is offered.
test.each([
  ['print', 'preview', 'print'],
  ['eway', 'preview', 'preview'],
  [null, undefined, 'new'],
])('with "%s" remembered and "%s" as default, "%s" is offered', (remembered, fallback, offered) => {
  expect(splitMainAction(split, remembered, fallback)?.id).toBe(offered);
});

test('without variants there is nothing to offer', () => {
  expect(splitMainAction([], 'print')).toBeUndefined();
});
