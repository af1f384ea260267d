import { fileURLToPath } from 'node:url';
import { build } from 'vite';

const root = fileURLToPath(new URL('..', import.meta.url));

await build({
  configFile: `${root}vite.core.config.ts`,
  logLevel: 'warn',
  build: { ssr: `${root}bench/index.ts`, outDir: `${root}build/bench` },
});
await import(`${root}build/bench/index.js`);
