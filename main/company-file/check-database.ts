import { once } from 'node:events';
import { statSync } from 'node:fs';
import { createRequire } from 'node:module';
import { availableParallelism } from 'node:os';
import { Worker } from 'node:worker_threads';
import type { Row, SqliteConnection } from '@main/db/data-source';

/** Smaller files are checked faster than worker threads can start. */
const WORTH_THREADS_BYTES = 8 * 2 ** 20;
const MOST_THREADS = 4;

interface DatabaseCheck {
  /** The lines of the integrity check: the one line "ok" when the file is sound. */
  integrity: string[];
  /** The rows whose foreign key points to a missing row. */
  violations: Row[];
}

/** Checks the contents of a whole database file, and lets the program go on serving its window meanwhile. */
export async function checkDatabase(connection: SqliteConnection): Promise<DatabaseCheck> {
  const isLarge = statSync(connection.name).size >= WORTH_THREADS_BYTES;
  const rows = isLarge
    ? await checkInThreads(connection.name, checksByTable(connection))
    : ['integrity_check', 'foreign_key_check'].flatMap((pragma) => connection.pragma(pragma) as Row[]);
  const lines = rows.flatMap((row) => row.integrity_check ?? row.quick_check ?? []) as string[];
  const faults = lines.filter((line) => line !== 'ok');
  return { integrity: faults.length > 0 ? faults : ['ok'], violations: rows.filter((row) => 'fkid' in row) };
}

/** Together these find what one check of the whole file finds. The largest tables come first, so that all threads end at about the same time. */
function checksByTable(connection: SqliteConnection): string[] {
  const tables = connection
    .prepare(
      `SELECT '"' || replace(name, '"', '""') || '"' FROM sqlite_master LEFT JOIN sqlite_sequence USING (name)
       WHERE type = 'table' ORDER BY seq DESC`,
    )
    .pluck()
    .all();
  return ['quick_check', ...tables.flatMap((name) => [`integrity_check(${name})`, `foreign_key_check(${name})`])];
}

/** Runs in a worker thread. It is passed there as text, so it must not use anything but its parameter. */
function serveChecks(load: NodeJS.Require): void {
  const { parentPort, workerData } = load('node:worker_threads') as typeof import('node:worker_threads');
  const Database = load(workerData.library) as typeof import('better-sqlite3');
  const connection = new Database(workerData.path, { readonly: true, fileMustExist: true });
  parentPort?.on('message', (pragma: string) => parentPort.postMessage(connection.pragma(pragma)));
}

async function checkInThreads(path: string, pragmas: string[]): Promise<Row[]> {
  const library = createRequire(import.meta.url).resolve('better-sqlite3');
  const rows: Row[] = [];
  const work = async () => {
    const thread = new Worker(`(${serveChecks})(require)`, { eval: true, workerData: { library, path } });
    try {
      for (let pragma = pragmas.shift(); pragma; pragma = pragmas.shift()) {
        thread.postMessage(pragma);
        const [found] = (await once(thread, 'message')) as [Row[]];
        rows.push(...found);
      }
    } finally {
      // After a failure the other threads need not go on either.
      pragmas.length = 0;
      await thread.terminate();
    }
  };
  const threads = [...Array(Math.min(MOST_THREADS, availableParallelism()))].map(work);
  // While a thread still has the file open, Windows lets nobody replace it.
  await Promise.allSettled(threads);
  await Promise.all(threads);
  return rows;
}
