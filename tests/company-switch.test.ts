import { rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { businessNamesDir, writePointer } from '@main/company-file/company-folders';
import { expect, onTestFinished, test, vi } from 'vitest';
import { makeBigCompany } from '../bench/big-company';
import { screen, startProgram } from './own-program';
import { newDataFolder } from './program';
import { DIALOG, MENU } from './screen';

test('a second company is created, left and deleted, and each keeps what the window remembers of it', async () => {
  const userData = newDataFolder();
  const start = () => startProgram({ userData, route: '/switch-company' });
  let program = await start();
  const currency = () => program.page.evaluate(() => localStorage.getItem('user_currency'));
  await program.page.evaluate(() => localStorage.setItem('user_currency', 'PKR'));
  await screen.click('New Company');
  await screen.fill('Business name', ' Asha & Sons ');
  await screen.press('Enter');
  await program.ended();

  program = await start();
  await screen.says('Firms in "Asha & Sons"');
  expect(await currency()).toBe(null);
  await program.page.evaluate(() => localStorage.setItem('user_currency', 'AED'));
  await screen.click('Open', '[aria-label="My Company"]');
  await program.ended();

  program = await start();
  await screen.says('Firms in "My Company"');
  expect(await currency()).toBe('PKR');
  await screen.click('More actions for Asha & Sons');
  await screen.click('Rename', MENU);
  await screen.fill('Display name', 'Old shop');
  await screen.press('Enter');
  await screen.click('More actions for Old shop');
  await screen.click('Delete', MENU);
  await screen.click('Delete', DIALOG);
  await screen.says('"Old shop" was deleted from the list.');
});

test("the first start offers the previous generation's companies, and goes on in the one that was open there", async () => {
  const [userData, legacy] = [newDataFolder(), newDataFolder()];
  const path = join(legacy, 'shop.vkf');
  await makeBigCompany(path, { parties: 2, items: 2, documents: 2, lines: 1 });
  writePointer(legacy, path);
  const names = { 'Old shop': path, Lost: join(legacy, 'lost.vkf') };
  writeFileSync(join(businessNamesDir(legacy), 'FileNames.json'), JSON.stringify(names));
  vi.stubEnv('BORVIK_V8_USERDATA_DIR', legacy);
  onTestFinished(() => {
    vi.unstubAllEnvs();
    rmSync(legacy, { recursive: true });
  });

  const first = await startProgram({ userData });
  await screen.says('File not found', DIALOG);
  await screen.click('Copy my companies from Borvik v8');
  await first.ended();
  await startProgram({ userData, route: '/switch-company' });
  await screen.says('Firms in "Old shop"');
  await screen.click('More page actions');
  await screen.click('Copy companies from Borvik v8');
  await screen.click('Copy selected');
  await screen.says('Copied 1 company: Old shop (listed as');
});
