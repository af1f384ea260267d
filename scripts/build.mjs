/*
 * Empties the build folder and fills it again from three Vite configurations in turn, unless the
 * program is running.
 */
import { rm } from 'node:fs/promises';
import { build } from 'vite';
import { root, stopWhileInUse } from './project.mjs';

stopWhileInUse();
await rm(`${root}build`, { recursive: true, force: true });
for (const configFile of ['vite.config.ts', 'vite.bridge.config.ts', 'vite.core.config.ts']) {
  await build({ configFile: root + configFile, logLevel: 'warn' });
}
