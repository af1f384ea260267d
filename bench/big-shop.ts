import { copyFileSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { newDataFolder, Program } from '../tests/program';
import { bigCompanyFile } from './big-company';

/**
 * Starts the program of a shopkeeper who has 5,000 parties, 5,000 items and 100,000 documents, changed by the given SQL,
 * and lets him look at the first screen for a moment, while the program reads the code of the others.
 */
export async function openBigShop(changes = ''): Promise<Program> {
  const userData = newDataFolder();
  const file = join(userData, 'borvik.sqlite');
  copyFileSync(await bigCompanyFile(), file);
  new Database(file).exec(changes).close();
  const program = await Program.start({ userData });
  await program.page.waitForSelector('nav');
  await new Promise((done) => setTimeout(done, 5000));
  return program;
}
