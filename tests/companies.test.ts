/*
 * Follows one data folder through two runs of the program: the first creates and restores
 * companies, then ends by opening another, and the second must come up in that company with the
 * window's storage intact.
 */
import { join } from 'node:path';
import { toForwardSlashes } from '@main/support/files';
import { afterAll, expect, test } from 'vitest';
import { newDataFolder, Program } from './program';

const userData = newDataFolder();
let program: Program;
afterAll(() => program.dispose());

test('another company opens with a restart, and what the window remembers comes along', async () => {
  const first = toForwardSlashes(join(userData, 'borvik.sqlite'));
  // Every file question is answered with the open company's own file, so the restore below makes a
  // copy of My Company.
  program = await Program.start({ userData, answers: { chooseFile: () => first } });
  expect(await program.request('COMPANY_LIST')).toMatchObject({ activeName: 'My Company', activePath: first });
  expect(await program.request('COMPANY_CREATE', { name: 'Asha & Sons' })).toMatchObject({ success: true });
  expect(await program.request('COMPANY_RESTORE_BACKUP')).toMatchObject({
    success: true,
    name: expect.stringMatching(/^Copy .*: My Company$/),
  });
  await program.page.evaluate(() => localStorage.setItem('remembered', 'yes'));

  await program.endsBy(() => program.request('COMPANY_OPEN', { name: 'Asha & Sons' }));
  expect(program.calls.find(({ name }) => name === 'relaunch')?.args).toEqual([['--relaunch']]);

  // The relaunch was merely recorded, so the test starts the next run itself with the same
  // argument.
  program = await Program.start({ userData, args: ['--relaunch'] });
  const list = await program.request('COMPANY_LIST');
  expect(list).toMatchObject({ activeName: 'Asha & Sons' });
  expect(await program.page.evaluate(() => localStorage.getItem('remembered'))).toBe('yes');
});
