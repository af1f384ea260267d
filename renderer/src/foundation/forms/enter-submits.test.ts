/*
 * Checks from which pressed elements Enter may submit a dialog, using plain objects that carry
 * just the three members enterSubmits reads.
 */
import { expect, test } from 'vitest';
import { enterSubmits } from './enter-submits';

/**
 * Tag names are upper-cased because enterSubmits compares them with names such as "TEXTAREA"; a
 * missing attribute gives null, so that the role falls through to the type.
 */
const element = (tagName: string, attributes: Record<string, string> = {}, isContentEditable = false) => ({
  tagName: tagName.toUpperCase(),
  isContentEditable,
  getAttribute: (name: string) => attributes[name] ?? null,
});

// The date section is editable like the rich text, yet submits, because its role is tested first.
test.each([
  ['nothing in particular', null, true],
  ['a single-line field', element('input', { type: 'text' }), true],
  ['a suggestion field at rest', element('input', { role: 'combobox', 'aria-expanded': 'false' }), true],
  ['a suggestion field with its list open', element('input', { role: 'combobox', 'aria-expanded': 'true' }), false],
  ['a choice list', element('div', { role: 'combobox' }), false],
  ['a multi-line field', element('textarea'), false],
  ['the day of a date field', element('span', { role: 'spinbutton' }, true), true],
  ['rich text', element('div', {}, true), false],
  ['a button', element('button'), false],
  ['a link', element('a'), false],
  ['a checkbox', element('input', { type: 'checkbox' }), false],
  ['an option', element('li', { role: 'option' }), false],
])('Enter on %s', (_name, pressed, submits) => {
  expect(enterSubmits(pressed)).toBe(submits);
});
