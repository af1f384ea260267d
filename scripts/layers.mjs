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
    'reports',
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
    'page',
    'requests',
    'rights',
    'settings',
    'dates',
    'parties',
    'forms',
    'grid',
    'reports',
    'lists',
    'form-tabs',
    'routes',
    'transactions',
  ],
};

export const TOP_FOLDERS = Object.keys(HOUSE);

const isTest = (file) => /\.test\.tsx?$/.test(file);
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
  const top = topOf(file);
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
