/** The window's page reloads on a change; the program starts again when the core or the bridge changes. */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { installPackages, needBrowser } from './prepare.mjs';
import { root } from './project.mjs';

needBrowser();
installPackages();
const { build, createServer } = await import('vite');

const server = await createServer({ configFile: `${root}vite.config.ts`, server: { host: '127.0.0.1' } });
await server.listen();
const env = { ...process.env, BORVIK_DEV_SERVER: server.resolvedUrls.local[0] };

let program;
/**
 * Restarts queue on this promise, so a build that ends during a restart waits for it and two
 * programs are not started at once.
 */
let restarting = Promise.resolve();
// Exiting by hand fires the 'exit' event, which stops the program; dying from the signal itself
// would skip it.
process.once('SIGTERM', () => process.exit());
process.once('exit', () => program?.kill());

/**
 * The exit listener goes first, or the end of the old program would end this script too.
 */
async function restart() {
  program?.removeAllListeners('exit');
  if (program?.kill()) await once(program, 'exit');
  program = spawn(process.execPath, ['build/main/index.js', ...process.argv.slice(2)], {
    cwd: root,
    env,
    stdio: 'inherit',
  });
  program.once('exit', (code) => process.exit(code ?? 1));
}

// Until both first builds are done `program` is unset, so their END only resolves the promise;
// later ones restart the program.
for (const name of ['vite.bridge.config.ts', 'vite.core.config.ts']) {
  const watcher = await build({ configFile: root + name, logLevel: 'warn', build: { watch: {} } });
  const firstBuild = new Promise((resolve) => {
    watcher.on('event', ({ code }) => {
      if (code !== 'END') return;
      resolve();
      if (program) restarting = restarting.then(restart);
    });
  });
  await firstBuild;
}
restarting = restarting.then(restart);
