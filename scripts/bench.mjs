import { buildWhenOld, installPackages, needBrowser, root } from './prepare.mjs';

installPackages();
await buildWhenOld();
await needBrowser();

const { build } = await import('vite');
await build({
  configFile: `${root}vite.core.config.ts`,
  logLevel: 'warn',
  build: { ssr: `${root}bench/index.ts`, outDir: `${root}build/bench` },
});
await import(`${root}build/bench/index.js`);
