/** The folder of the project, and whether its program is running there. */
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

/** How the question whether the program is running says yes. */
const IN_USE = 3;

/** Ends the program with one line that says what to do. */
export function stop(message) {
  console.error(message);
  process.exit(1);
}

/** In a process of its own: a library that was loaded once stays, and this one may have to be made again. */
export function inSqlite(script) {
  const options = { cwd: root, stdio: 'ignore' };
  return spawnSync(process.execPath, ['-e', `const Database = require('better-sqlite3'); ${script}`], options);
}

/** A running program still loads screens and packages: nothing is replaced under it. */
export function stopWhileInUse() {
  const file = join(root, 'build/in-use');
  if (!existsSync(file)) return;
  const { status } = inSqlite(`
    const file = new Database(${JSON.stringify(file)}, { timeout: 0 });
    try { file.exec('BEGIN EXCLUSIVE') } catch { process.exit(${IN_USE}) }`);
  if (status === IN_USE) stop('Borvik is running, and this version differs from it. Close Borvik and start again.');
}
