/*
 * Moves a company from one computer to another, once as a copied data folder and once as a backup,
 * and looks for its sale 4711 on the other side. `oldComputer` lays out a data folder, starts the
 * program in it and stores that sale. The first test then kills the program and the second has it
 * write a backup.
 */
import { mkdirSync, renameSync, rmSync, symlinkSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { registerCompany } from '@main/companies/company-list';
import { writePointer } from '@main/company-file/company-folders';
import { documentOf, lineOf } from '@main/testing/documents';
import { todayYmd } from '@shared/format/days';
import { expect, test } from 'vitest';
import { makeBigCompany } from '../bench/big-company';
import { screen, startProgram } from './own-program';
import { newDataFolder, Program } from './program';

const { click, open, says, shows } = screen;

/** A company that the old computer made and opened last, and the program there. */
async function oldComputer(name: string) {
  const userData = join(newDataFolder(), 'home/asha/Borvik');
  const file = join(userData, 'BusinessNames', `${name}.vkf`);
  mkdirSync(dirname(file), { recursive: true });
  // The company file is made first, then entered in the list and named as the one opened last, so
  // that the program starts with it.
  await makeBigCompany(file, { parties: 2, items: 1, documents: 0, lines: 0 });
  registerCompany(userData, name, file);
  writePointer(userData, file);
  const program = await Program.start({ userData });
  const [party] = (await program.request('PARTIES_GET_LIST')) as { id: number }[];
  await program.request(
    'SALE_SAVE',
    documentOf(party!.id, [lineOf(1, 1, 100)], { refNumber: '4711', date: todayYmd() }),
  );
  return program;
}

test('a data folder that was copied from a computer which died opens with its last sale', async () => {
  const old = await oldComputer('Big Traders');
  // The program gets no chance to close its files, so the folder moves on just as the kill left
  // it.
  await old.stop('SIGKILL');
  const userData = join(newDataFolder(), 'home/bela/Borvik');
  mkdirSync(dirname(userData), { recursive: true });
  // Besides giving the folder another user's path, the move takes the old path away, so nothing
  // can still be read from there.
  renameSync(old.userData, userData);
  // As the browser there has left it.
  const lock = join(userData, 'browser/window/SingletonLock');
  // A symlink can't be made where one exists, so a leftover lock goes first. The new one names
  // another computer and a process that isn't running here.
  rmSync(lock, { force: true });
  symlinkSync('old-computer-4242', lock);

  const program = await startProgram({ userData, route: '/sale/invoices' });
  await says('4711');
  const { companies } = (await program.request('COMPANY_LIST')) as { companies: object[] };
  expect(companies).toEqual([expect.objectContaining({ name: 'Big Traders', current: true, fileMissing: false })]);
});

test('a backup is restored by mouse: in the place of an empty company, and beside one that holds other books', async () => {
  const stick = newDataFolder();
  for (const name of ['New Company', 'Big Traders']) {
    const old = await oldComputer(name);
    old.answers.chooseSavePath = () => join(stick, `${name}.zip`);
    await old.request('BACKUP_CREATE');
    await old.dispose();
  }

  const program = await startProgram({ route: '/utilities/restore', userData: newDataFolder() });
  const restore = async (name: string) => {
    program.answers.chooseFile = () => join(stick, `${name}.zip`);
    await click('Choose a backup file');
    await click('Choose file and restore');
  };
  // The company in the fresh folder is empty, so the backup takes its place without a question and
  // the page loads again.
  await program.loadsAnew(() => restore('New Company'));
  await shows('nav');
  await open('/sale/invoices');
  await says('4711');

  await open('/utilities/restore');
  await restore('Big Traders');
  // The open company now holds a sale, so the program asks. Restoring beside it ends the program,
  // which is then started again on the same folder.
  await program.endsBy(() => program.click('Restore as a New Company', 'button'));
  const again = await startProgram({ userData: program.userData, route: '/sale/invoices' });
  await says('4711');
  const { companies } = (await again.request('COMPANY_LIST')) as { companies: object[] };
  // Both companies have a sale 4711, so it is the list that tells them apart: two entries, with
  // the restored one open.
  expect(companies).toMatchObject([{ current: false }, { current: true }]);
});
