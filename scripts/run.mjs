/** Runs a file of the sources that drives the built program: `node scripts/run.mjs bench/index.ts`. */

import { buildWhenOld, installPackages, needBrowser } from './prepare.mjs';
import { root } from './project.mjs';

needBrowser();
installPackages();
await buildWhenOld();

const [file] = process.argv.splice(2, 1);
const { loadConfigFromFile, runnerImport } = await import('vite');
const core = await loadConfigFromFile({ command: 'build', mode: 'production' }, `${root}vite.core.config.ts`);
await runnerImport(root + file, core.config);
