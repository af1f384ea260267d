import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { reportKey } from '@renderer/foundation/grid/report-texts';
import { NAMED_CHANNELS } from '@shared/ipc/catalogue';
import { parseSync } from 'vite';
import { expect, test } from 'vitest';

const SOURCE = fileURLToPath(new URL('../renderer/src/', import.meta.url));
const read = (...path) => readFileSync(join(SOURCE, ...path), 'utf8');

/** Groups count too, for a prefix may name one; the singular and the plural share their key. */
const keysOf = (texts, start) =>
  Object.entries(texts).flatMap(([name, text]) => [
    start + name.replace(/_(zero|one|other)$/, ''),
    ...(typeof text === 'string' ? [] : keysOf(text, `${start}${name}.`)),
  ]);

const NAMESPACES = readdirSync(join(SOURCE, 'locales/en')).map((file) => file.replace('.json', ''));
const KEYS = NAMESPACES.flatMap((name) => keysOf(JSON.parse(read('locales/en', `${name}.json`)), `${name}:`)).join(
  '\n',
);
const WITH_NAMESPACE = new RegExp(`^(${NAMESPACES.join('|')}):[\\w*][\\w.*-]*$`);

/** The texts that an expression may come to, with a star for what only the running program knows. */
function valuesOf(node) {
  if (node?.type === 'Literal' && typeof node.value === 'string') return [node.value];
  if (node?.type === 'TemplateLiteral') return [node.quasis.map(({ value }) => value.cooked).join('*')];
  if (node?.type === 'ConditionalExpression') return [node.consequent, node.alternate].flatMap(valuesOf);
  if (node?.type === 'LogicalExpression') return [node.left, node.right].flatMap(valuesOf);
  return [];
}

const option = (options, name) => options?.properties?.find(({ key }) => key?.name === name)?.value;

/** What stands before every key that the `t` of this block looks up, if the block has one of its own. */
function startIn(block) {
  const { init } =
    block.body
      .flatMap(({ declarations = [] }) => declarations)
      .find(({ id, init }) => init?.callee?.name === 'useTranslation' && option(id, 't')?.name === 't') ?? {};
  if (!init) return undefined;
  const [namespaces, options] = init.arguments;
  const namespace = namespaces ? (valuesOf(namespaces.elements?.[0] ?? namespaces)[0] ?? '*') : 'common';
  const prefix = option(options, 'keyPrefix');
  return `${namespace}:${prefix ? `${valuesOf(prefix)[0] ?? '*'}.` : ''}`;
}

/** A `t` that was handed in may belong to any namespace. */
function* keysUsedIn(node, start = '*') {
  if (typeof node !== 'object' || node === null) return;
  if (node.type === 'BlockStatement') start = startIn(node) ?? start;
  if (node.type === 'CallExpression' && (node.callee.property ?? node.callee).name === 't') {
    const [key, options] = node.arguments;
    const namespace = valuesOf(option(options, 'ns'))[0] ?? (node.callee.object?.name === 'texts' && 'common');
    const own = valuesOf(key).filter((key) => !key.includes(':'));
    yield* own.map((key) => (namespace ? `${namespace}:` : start) + key);
  }
  // Some requests are named like keys.
  yield* valuesOf(node).filter((text) => WITH_NAMESPACE.test(text) && !NAMED_CHANNELS.includes(text));
  for (const child of Object.values(node)) yield* keysUsedIn(child, start);
}

const exists = (key) => new RegExp(`^${key.replaceAll('.', '\\.').replaceAll('*', '.*')}$`, 'm').test(KEYS);

/** The parsed sources of a folder, by file. */
const parsed = (folder) =>
  readdirSync(join(SOURCE, folder), { recursive: true })
    .filter((file) => /(?<!\.test)\.tsx?$/.test(file))
    .map((file) => ({ file, program: parseSync(file, read(folder, file)).program }));

const WINDOW = parsed('.');

test('every text key that the window names is in the catalogues', () => {
  const used = WINDOW.flatMap(({ file, program }) => [...keysUsedIn(program)].map((key) => ({ file, key })));
  expect(used.length).toBeGreaterThan(1500);
  expect(used.filter(({ key }) => !exists(key))).toEqual([]);
});

/** Whatever the sources may name a text with: their own texts, and the names of fields. */
function* wordsIn(node) {
  if (typeof node !== 'object' || node === null) return;
  if (node.type === 'JSXText') yield node.value;
  if (node.type === 'Property' && node.key.type === 'Identifier') yield node.key.name;
  yield* valuesOf(node);
  for (const child of Object.values(node)) yield* wordsIn(child);
}

/** A star alone would stand for every text. */
const mayBe = (words) =>
  words
    .filter((text) => /[a-z]{3}/i.test(text.replace(/^\w+:/, '')))
    .map((text) => new RegExp(`(^|[.:])${text.replaceAll('.', '\\.').replaceAll('*', '[^.:]*')}$`));

test('every text of the catalogues is named somewhere', () => {
  const sources = [...WINDOW, ...parsed('../../shared'), ...parsed('../../main/data-loader')];
  const words = [...new Set(sources.flatMap(({ program }) => [...wordsIn(program)]))];
  const names = new Set(words);
  const keys = mayBe(words.filter((text) => /^[\w.:*-]+$/.test(text)));
  // Reports look their texts up by the English words.
  const english = new Set(words.map(reportKey));
  const phrases = mayBe(
    words.filter((text) => text.includes('*')).map((text) => text.split('*').map(reportKey).join('*')),
  );

  const isNamed = (key) => {
    const [, group, phrase] = /^reports:(text|columns|filterLabels|titles|summary)\.(.*)/.exec(key) ?? [];
    if (phrase)
      return english.has(phrase) || names.has(`${group}.${phrase}`) || phrases.some((may) => may.test(phrase));
    return names.has(key.split(/[.:]/).at(-1)) || keys.some((may) => may.test(key));
  };
  expect(KEYS.split('\n').filter((key) => !exists(`${key}.*`) && !isNamed(key))).toEqual([]);
});
