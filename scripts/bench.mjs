/*
 * Runs bench/index.ts through Vite, which is imported late because installPackages may first have
 * to install it.
 */
import { buildWhenOld, installPackages, needBrowser, root } from './prepare.mjs';

installPackages();
await buildWhenOld();
await needBrowser();

const { runnerImport } = await import('vite');
await runnerImport(`${root}bench/index.ts`, { configFile: `${root}vite.core.config.ts` });
