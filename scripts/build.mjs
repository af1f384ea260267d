import { rm } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { stopWhileInUse } from './prepare.mjs';

const root = fileURLToPath(new URL('..', import.meta.url));

stopWhileInUse();
await rm(`${root}build`, { recursive: true, force: true });
for (const configFile of ['vite.config.ts', 'vite.bridge.config.ts', 'vite.core.config.ts']) {
  await build({ configFile: root + configFile, logLevel: 'warn' });
}
