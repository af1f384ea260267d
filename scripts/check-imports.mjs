/*
 * Reads the imports of the source files as text, puts them to the rules of layers.mjs and prints
 * what they find, ending with exit code 1 if there is a fault. Paths run from the project's root
 * with forward slashes on every system, because the rules compare them as plain strings.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import { circleFaults, importFault, lapsedRules, placeFault, SOURCE_FOLDERS } from './layers.mjs';

const root = new URL('../', import.meta.url);

/** `import … from 'x'`, `export … from 'x'`, `import 'x'` and `import('x')`, as the formatter writes them. */
const IMPORT = /(?:^(?:import\b.*|export\b.*|\}) from |^import |\bimport\(\s*)'([^']+)'/gm;

const sourcesOf = (folder) =>
  readdirSync(new URL(folder, root), { recursive: true })
    .filter((name) => /\.tsx?$/.test(name))
    .map((name) => `${folder}/${name.replaceAll('\\', '/')}`);

const importsOf = (file) =>
  [...readFileSync(new URL(file, root), 'utf8').matchAll(IMPORT)].map(([, specifier]) => specifier);

/**
 * A layer may be a folder without any .ts or .tsx file; sourcesOf misses it, and lapsedRules would
 * call its rule outdated.
 */
const foldersOf = (folder) =>
  readdirSync(new URL(folder, root), { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isDirectory())
    .map((entry) => relative(fileURLToPath(root), join(entry.parentPath, entry.name)).replaceAll('\\', '/'));

const sources = new Map(SOURCE_FOLDERS.flatMap(sourcesOf).map((file) => [file, importsOf(file)]));
const { dependencies } = JSON.parse(readFileSync(new URL('package.json', root), 'utf8'));
/**
 * A Set, because placeFault gives the same text for each file of an unlisted folder.
 */
const faults = new Set([
  ...circleFaults(sources),
  ...lapsedRules(sources, SOURCE_FOLDERS.flatMap(foldersOf), Object.keys(dependencies)),
]);
for (const [file, specifiers] of sources) {
  const misplaced = placeFault(file);
  if (misplaced) faults.add(misplaced);
  for (const specifier of specifiers) {
    const fault = importFault(file, specifier);
    if (fault) faults.add(`${file} imports ${specifier}: ${fault}`);
  }
}
for (const fault of faults) console.error(fault);
process.exitCode = faults.size > 0 ? 1 : 0;
