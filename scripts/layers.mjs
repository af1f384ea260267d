import { posix } from 'node:path';

/** A top folder may import itself and the folders in `uses`. */
const HOUSE = {
  shared: { alias: '@shared', uses: [] },
  desktop: { alias: '@desktop', uses: [], runsInNode: true },
  bridge: { alias: '@bridge', uses: ['shared'] },
  main: { alias: '@main', uses: ['shared', 'desktop'], runsInNode: true },
  'renderer/src': { alias: '@renderer', uses: ['shared'] },
};

/** The contents of these folders from the ground up: each imports only those before it. Tests may import any layer. */
const LAYERS = {
  main: [
    'app-folders',
    'app-version',
    'logger',
    'desktop',
    'support',
    'db',
    'access',
    'migrations',
    'repositories',
    'data-loader',
    'company-file',
    'printing',
    'workbooks',
    'services',
    'companies',
    'shell',
    'ipc',
    'legacy',
    'start',
    'index',
    'testing',
  ],
  'renderer/src': [
    'bridge',
    'local-storage',
    'locales',
    'texts',
    'theme',
    'foundation',
    'messaging',
    'printing',
    'payment-reminders',
    'parties',
    'items',
    'transactions',
    'payments',
    'expenses',
    'cash-bank',
    'reports',
    'dashboard',
    'settings',
    'utilities',
    'business-setup',
    'online-store',
    'sync',
    'more',
    'shell',
    'main',
    'gallery',
  ],
  'renderer/src/foundation': [
    'state',
    'dates',
    'page',
    'requests',
    'rights',
    'settings',
    'parties',
    'input',
    'forms',
    'grid',
    'reports',
    'lists',
    'form-tabs',
    'routes',
    'transactions',
  ],
};

/** Packages that may need a successor, and the only files that may import them, so that it is a day's work. */
const PLACES = {
  exceljs: ['main/workbooks/first-sheet.ts', 'main/workbooks/write-sheet.ts', 'main/testing/workbooks.ts'],
  '@cantoo/pdf-lib': ['desktop/documents/join-pdfs.ts', 'tests/pdf.ts'],
};

const TOP_FOLDERS = Object.keys(HOUSE);
export const SOURCE_FOLDERS = [...TOP_FOLDERS, 'tests', 'bench'];

/** What an import may leave off the name of a file. */
const ENDINGS = ['', '.ts', '.tsx', '/index.ts', '/index.tsx'];

/** Whole-program tests and measurements lie beside the house. */
const isTest = (file) => /\.test\.tsx?$/.test(file) || !topOf(file);
const isIn = (path, folder) => `${path}/`.startsWith(`${folder}/`);
const topOf = (path) => TOP_FOLDERS.find((top) => isIn(path, top));
const layerOf = (path, folder) => path.slice(folder.length + 1).split(/[/.]/)[0] || 'index';
const layeredFoldersOf = (path) => Object.keys(LAYERS).filter((folder) => isIn(path, folder));

/** The path that an import names, from the project's root; nothing for a package. */
function resolveImport(file, specifier) {
  if (specifier.startsWith('.')) return posix.join(posix.dirname(file), specifier);
  const [first, ...rest] = specifier.split('/');
  const top = TOP_FOLDERS.find((top) => HOUSE[top].alias === first);
  return top && posix.join(top, ...rest);
}

/** What is wrong with the place of a source file, if anything. */
export function placeFault(file) {
  const folder = layeredFoldersOf(file).find((folder) => !LAYERS[folder].includes(layerOf(file, folder)));
  if (!folder) return undefined;
  const place = `${folder}/${layerOf(file, folder)}`;
  return `${place} is in no layer. Move it into one, or add it to scripts/layers.mjs after everything it imports.`;
}

function layerFault(file, target) {
  for (const folder of layeredFoldersOf(file).filter((folder) => isIn(target, folder))) {
    const [own, imported] = [layerOf(file, folder), layerOf(target, folder)];
    const allowedUpTo = LAYERS[folder].indexOf(own);
    if (allowedUpTo >= 0 && LAYERS[folder].indexOf(imported) > allowedUpTo) {
      return `${own} lies below ${imported} (scripts/layers.mjs). Move what both need down, or pass it in from above.`;
    }
  }
  return undefined;
}

/** What is wrong with an import of a source file, if anything. */
export function importFault(file, specifier) {
  const places = PLACES[specifier];
  if (places) return places.includes(file) ? undefined : `Only ${places.join(', ')} may import it.`;
  const top = topOf(file);
  if (!top) return undefined;
  const { uses, runsInNode } = HOUSE[top];
  if (specifier.startsWith('node:')) {
    return runsInNode || isTest(file) ? undefined : `${top}/ runs in the window, which has no modules of Node.`;
  }
  const target = resolveImport(file, specifier);
  if (!target || target === 'package.json') return undefined;
  if (topOf(target) !== top) {
    return uses.includes(topOf(target)) ? undefined : `${top}/ may import only ${['itself', ...uses].join(', ')}.`;
  }
  return isTest(file) ? undefined : layerFault(file, target);
}

/** Rules that guard nothing any more. `sources` maps each file to what it imports; `folders` are those without any too. */
export function lapsedRules(sources, folders, packages) {
  const files = [...sources.keys(), ...folders.map((folder) => `${folder}/`)];
  const layers = Object.entries(LAYERS).flatMap(([folder, layers]) =>
    layers
      .filter((layer) => !files.some((file) => isIn(file, folder) && layerOf(file, folder) === layer))
      .map((layer) => `${folder}/${layer}`),
  );
  const places = Object.entries(PLACES).flatMap(([name, places]) =>
    packages.includes(name) ? places.filter((file) => !sources.get(file)?.includes(name)) : name,
  );
  return [...layers, ...places].map(
    (name) => `scripts/layers.mjs has a rule for ${name}, which is not there any more.`,
  );
}

/** The two neighbours, files or folders, that an import joins: where the paths of its ends part. */
function neighboursOf(file, target) {
  const ends = [file, target].map((path) => path.split(/(?<=\/)/));
  const shared = ends[0].findIndex((name, at) => name !== ends[1][at]);
  return ends.map((names) => names.slice(0, shared + 1).join(''));
}

/** For each file and folder, the neighbours that it imports, each with the imports that do so. */
function importsAmongNeighbours(sources) {
  const graph = new Map();
  for (const [file, specifiers] of sources) {
    if (isTest(file)) continue;
    for (const specifier of specifiers) {
      const path = resolveImport(file, specifier);
      const target = path && ENDINGS.map((ending) => posix.normalize(path + ending)).find((name) => sources.has(name));
      if (!target || target === file) continue;
      const [from, to] = neighboursOf(file, target);
      if (!graph.has(from)) graph.set(from, new Map());
      graph.get(from).set(to, [...(graph.get(from).get(to) ?? []), `${file} imports ${specifier}`]);
    }
  }
  return graph;
}

/** The shortest way from a file or folder back to itself, if there is one. */
function wayBack(graph, start) {
  const ways = new Map([[start, [start]]]);
  for (const [place, way] of ways) {
    for (const next of graph.get(place)?.keys() ?? []) {
      if (next === start) return [...way, start];
      if (!ways.has(next)) ways.set(next, [...way, next]);
    }
  }
  return undefined;
}

/** Enough to find them: the direction with few imports is usually the wrong one. */
const IMPORTS_NAMED = 5;

function circleFault(graph, circle) {
  const imports = circle.slice(1).flatMap((to, at) => {
    const all = graph.get(circle[at]).get(to);
    const more = all.length - IMPORTS_NAMED;
    return more > 0 ? [...all.slice(0, IMPORTS_NAMED), `and ${more} more of ${to}`] : all;
  });
  const heading = `${circle.join(' -> ')} is a circle. Move what both need down, or pass it in from above.`;
  return [heading, ...imports].join('\n  ');
}

/**
 * In every folder, the files and sub-folders import each other one way only; a sub-folder counts as one, types count,
 * tests do not. `sources` maps each file to what it imports.
 */
export function circleFaults(sources) {
  const graph = importsAmongNeighbours(sources);
  const named = new Set();
  const faults = [];
  for (const start of graph.keys()) {
    const circle = !named.has(start) && wayBack(graph, start);
    if (!circle) continue;
    for (const place of circle) named.add(place);
    faults.push(circleFault(graph, circle));
  }
  return faults;
}
