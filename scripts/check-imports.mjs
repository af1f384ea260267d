import { readdirSync, readFileSync } from 'node:fs';
import { importFault, placeFault, TOP_FOLDERS } from './layers.mjs';

const root = new URL('../', import.meta.url);

/** `import … from 'x'`, `export … from 'x'`, `import 'x'` and `import('x')`, as the formatter writes them. */
const IMPORT = /(?:^(?:import\b.*|export\b.*|\}) from |^import |\bimport\(\s*)'([^']+)'/gm;

const sourcesOf = (folder) =>
  readdirSync(new URL(folder, root), { recursive: true })
    .filter((name) => /\.tsx?$/.test(name))
    .map((name) => `${folder}/${name.replaceAll('\\', '/')}`);

const faults = new Set();
for (const file of TOP_FOLDERS.flatMap(sourcesOf)) {
  const misplaced = placeFault(file);
  if (misplaced) faults.add(misplaced);
  for (const [, specifier] of readFileSync(new URL(file, root), 'utf8').matchAll(IMPORT)) {
    const fault = importFault(file, specifier);
    if (fault) faults.add(`${file} imports ${specifier}: ${fault}`);
  }
}
for (const fault of faults) console.error(fault);
process.exitCode = faults.size > 0 ? 1 : 0;
