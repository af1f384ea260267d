import { join } from 'node:path';
import Database from 'better-sqlite3';
import { appDir } from '../app-folders';

let held: Database.Database | undefined;

/**
 * The program loads screens and packages when they are needed, so the commands that build and install it must not
 * replace them meanwhile. They ask for this lock, which the system gives back however the program ends.
 */
export function holdOwnFiles(): void {
  held = new Database(join(appDir, 'build/in-use'));
  held.exec('BEGIN; SELECT * FROM sqlite_master');
}
