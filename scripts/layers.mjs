import { posix } from 'node:path';

/**
 * Who may import whom. A top folder imports itself and those in `uses`. Its `layers` run from the ground up: each of
 * these folders and files imports only the ones before it. Tests may import any layer of their own top folder.
 */
const HOUSE = {
  shared: { alias: '@shared', uses: [] },
  desktop: { alias: '@desktop', uses: [], runsInNode: true },
  bridge: { alias: '@bridge', uses: ['shared'] },
  main: {
    alias: '@main',
    uses: ['shared', 'desktop'],
    runsInNode: true,
    layers: [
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
  },
  'renderer/src': {
    alias: '@renderer',
    uses: ['shared'],
    layers: [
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
  },
};

export const TOP_FOLDERS = Object.keys(HOUSE);

const isTest = (file) => /\.test\.tsx?$/.test(file);
const topOf = (path) => TOP_FOLDERS.find((top) => `${path}/`.startsWith(`${top}/`));
const layerOf = (path, top) => path.slice(top.length + 1).split(/[/.]/)[0] || 'index';

/** The path that an import names, from the project's root; nothing for a package. */
function resolveImport(file, specifier) {
  if (specifier.startsWith('.')) return posix.join(posix.dirname(file), specifier);
  const [first, ...rest] = specifier.split('/');
  const top = TOP_FOLDERS.find((top) => HOUSE[top].alias === first);
  return top && posix.join(top, ...rest);
}

/** What is wrong with the place of a source file, if anything. */
export function placeFault(file) {
  const top = topOf(file);
  const layer = layerOf(file, top);
  if (!HOUSE[top].layers || HOUSE[top].layers.includes(layer)) return undefined;
  return `${top}/${layer} is in no layer. Move it into one, or add it to scripts/layers.mjs after everything it imports.`;
}

/** What is wrong with an import of a source file, if anything. */
export function importFault(file, specifier) {
  const top = topOf(file);
  const { uses, layers, runsInNode } = HOUSE[top];
  if (specifier.startsWith('node:')) {
    return runsInNode || isTest(file) ? undefined : `${top}/ runs in the window, which has no modules of Node.`;
  }
  const target = resolveImport(file, specifier);
  if (!target || target === 'package.json') return undefined;
  if (topOf(target) !== top) {
    return uses.includes(topOf(target)) ? undefined : `${top}/ may import only ${['itself', ...uses].join(', ')}.`;
  }
  if (!layers || isTest(file)) return undefined;
  const [own, imported] = [layerOf(file, top), layerOf(target, top)];
  if (!layers.includes(own) || layers.indexOf(imported) <= layers.indexOf(own)) return undefined;
  return `${own} lies below ${imported} (scripts/layers.mjs). Move what both need down, or pass it in from above.`;
}
