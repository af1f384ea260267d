import { INVOICE_THEMES, themeLabel } from '@shared/printing/themes';
import { expect, test } from 'vitest';
import { texts } from './texts';

test.each([
  ['actions.save', {}, 'Save'],
  ['errors.figure.digits', { count: 1 }, 'Max. 1 digit'],
  ['errors.figure.digits', { count: 0 }, 'Max. 0 digits'],
  ['errors.failedToLoad', { title: '<b>Rice & Sons</b>' }, 'Failed to load <b>Rice & Sons</b>'],
  ['forms:shell.save', {}, 'Save'],
  ['forms:no.such.key', {}, 'no.such.key'],
  ['forms:no.such.key', { defaultValue: 'Given' }, 'Given'],
])('%s with %o reads "%s"', (key, values, text) => {
  expect(texts.t(key, values)).toBe(text);
});

test('a key is looked up in its own namespace alone, and in English when the language has no texts', async () => {
  const items = texts.getFixedT(null, 'items');
  expect([items('actions.save'), items('common:actions.save')]).toEqual(['actions.save', 'Save']);
  await texts.changeLanguage('ur');
  expect(texts.t('actions.save')).toBe('Save');
  await texts.changeLanguage('en');
});

test('a sentence of the vocabulary is taken by its name, never copied, and can still be translated', () => {
  const { vocabulary, ...catalogues } = texts.getDataByLanguage('en')!;
  const sentences = Object.values(vocabulary!).filter((text) => text.split(' ').length > 2);
  const written = JSON.stringify(catalogues);
  expect(sentences.filter((text) => written.includes(JSON.stringify(text)))).toEqual([]);
  const names = [...written.matchAll(/\$t\(vocabulary:(\w+)\)/g)].map(([, name]) => name!);
  expect(names.filter((name) => !(name in vocabulary!))).toEqual([]);

  const problem = (language: string) => texts.getFixedT(language, 'utilities', 'importItems')('error.sameUnits');
  texts.addResource('de', 'utilities', 'importItems.error.sameUnits', 'Gleiche Einheiten.');
  expect(['en', 'ur', 'de'].map(problem)).toEqual([
    'Base Unit and Secondary Unit should be different.',
    'Base Unit and Secondary Unit should be different.',
    'Gleiche Einheiten.',
  ]);
});

test('every invoice theme can be translated', () => {
  const withoutFallback = texts.getFixedT('en', 'settings');
  const names = INVOICE_THEMES.map((theme) => themeLabel((key) => withoutFallback(key), theme));
  expect(names).toEqual(INVOICE_THEMES.map(({ label }) => label));
});
