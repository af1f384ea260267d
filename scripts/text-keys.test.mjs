import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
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

test('every text key that the window names is in the catalogues', () => {
  const used = readdirSync(SOURCE, { recursive: true })
    .filter((file) => /(?<!\.test)\.tsx?$/.test(file))
    .flatMap((file) => [...keysUsedIn(parseSync(file, read(file)).program)].map((key) => ({ file, key })));
  expect(used.length).toBeGreaterThan(1500);
  expect(used.filter(({ key }) => !exists(key))).toEqual([]);
});
