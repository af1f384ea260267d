import { type ChildProcess, fork } from 'node:child_process';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';

/** `CRASH_ROUNDS=100 npm test -- tests/crash` is the long form. */
export const rounds = Number(process.env.CRASH_ROUNDS ?? 8);

const root = fileURLToPath(new URL('../..', import.meta.url));
const outDir = (name: string) => join(root, 'build', `crash-${name}`);

/** Builds a file of this folder as the core is built, into a program of its own. */
export async function buildWork(name: string): Promise<void> {
  await build({
    configFile: join(root, 'vite.core.config.ts'),
    logLevel: 'warn',
    build: { ssr: join(root, `tests/crash/${name}.ts`), outDir: outDir(name) },
  });
}

export const beginWork = (name: string, dataFolder: string, task: string): ChildProcess =>
  fork(join(outDir(name), `${name}.js`), [`--user-data-dir=${dataFolder}`, task], { stdio: 'inherit' });
