/*
 * Runs docs/pictures/index.ts on an up-to-date build, with the core configuration resolved as for
 * a production build.
 */
import { buildWhenOld, installPackages, needBrowser, root } from './prepare.mjs';

installPackages();
await buildWhenOld();
await needBrowser();

const { loadConfigFromFile, runnerImport } = await import('vite');
const core = await loadConfigFromFile({ command: 'build', mode: 'production' }, `${root}vite.core.config.ts`);
await runnerImport(`${root}docs/pictures/index.ts`, core.config);
