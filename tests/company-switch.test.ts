/*
 * Checks how the program moves between companies, each time over a real restart. A change of
 * company ends the running program, so the tests wait for that end with endsBy and then start a
 * new one on the same data folder, which is all that links the runs. What is at stake is that each
 * company keeps its own data, logo, currency and window memory, and that companies can be brought
 * in from files, backups or an older data folder.
 */
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { businessNamesDir, writePointer } from '@main/company-file/company-folders';
import { SAMPLE_PICTURE } from '@shared/printing/testing/sample-documents';
import { expect, onTestFinished, test, vi } from 'vitest';
import { makeBigCompany } from '../bench/big-company';
import { screen, startProgram } from './own-program';
import { newDataFolder, type Program } from './program';
import { DIALOG, MENU } from './screen';

test('a second company is created, left and deleted, and each keeps what the window remembers of it', async () => {
  const userData = newDataFolder();
  // Reads the data folder afresh on each call, so a new run opens the company that the last one
  // switched to.
  const start = () => startProgram({ userData, route: '/switch-company' });
  let program = await start();
  const currency = () => program.page.evaluate(() => localStorage.getItem('user_currency'));
  await program.page.evaluate(() => localStorage.setItem('user_currency', 'PKR'));
  // What a cash sale leaves behind: the next new sale is one, too.
  await program.page.evaluate(() => localStorage.setItem('borvik.saleCashMode', 'cash'));
  await screen.click('New Company');
  await screen.fill('Business name', ' Asha & Sons ');
  // Creating a company also switches to it, which ends this run.
  await program.endsBy(() => screen.press('Enter'));

  program = await start();
  await screen.says('Firms in "Asha & Sons"');
  // The PKR and the cash mode set above belong to My Company and must not show up here.
  expect(await currency()).toBe(null);
  await screen.open('/sale/invoices/new');
  // Without "(Optional)", as in a sale on credit.
  expect(await screen.fieldValue('Customer')).toBe('');
  await screen.open('/switch-company');
  await program.page.evaluate(() => localStorage.setItem('user_currency', 'AED'));
  await program.endsBy(() => screen.click('Open', '[aria-label="My Company"]'));

  program = await start();
  await screen.says('Firms in "My Company"');
  expect(await currency()).toBe('PKR');
  // The renamed entry is found by its new name from here on, and it can be deleted because another
  // company is open.
  await screen.click('More actions for Asha & Sons');
  await screen.click('Rename', MENU);
  await screen.fill('Display name', 'Old shop');
  await screen.press('Enter');
  await screen.click('More actions for Old shop');
  await screen.click('Delete', MENU);
  await screen.click('Delete', DIALOG);
  await screen.says('"Old shop" was deleted from the list.');
});

/**
 * The parties are counted later on: a fresh copy of this company has exactly two.
 */
const SMALL = { parties: 2, items: 2, documents: 2, lines: 1 };

test('each company shows its own logo and currency, also one that only the window still kept', async () => {
  const userData = newDataFolder();
  let program = await startProgram({ userData, route: '/switch-company' });
  const logo = () => program.page.evaluate(() => document.querySelector<HTMLImageElement>('nav img')?.src);
  // Returns the poll, so that each caller adds the value it waits for.
  const currency = () => expect.poll(() => screen.fieldValue('Business currency'));
  // Replaces the shared program variable before it touches the screen, since logo and the later
  // steps must talk to the new run. It ends in the settings, where the currency field is.
  async function restartsBy(cause: () => Promise<void>): Promise<void> {
    await program.endsBy(cause);
    program = await startProgram({ userData, route: '/' });
    await screen.click('Settings', 'nav');
  }
  async function switchTo(name: string): Promise<void> {
    await screen.open('/switch-company');
    await restartsBy(() => screen.click('Open', `[aria-label="${name}"]`));
  }
  const firstLogo = SAMPLE_PICTURE;
  // Where older releases kept it. This page does not move it into the company file.
  await program.page.evaluate((logo) => localStorage.setItem('company_logo_1', logo), firstLogo);
  await screen.click('New Company');
  await screen.fill('Business name', 'Asha');
  await restartsBy(() => screen.press('Enter'));

  const firstCurrency = await screen.fieldValue('Business currency');
  await screen.choose('Country', 'Bangladesh');
  await currency().toBe('৳');
  const picture = join(userData, 'logo.png');
  // Within the viewport: a capture beyond it resizes the page, and the navigation is drawn anew.
  const clip = { x: 0, y: 0, width: 20, height: 20 };
  // The cast satisfies the path's type, which asks for a known picture extension.
  await program.page.screenshot({ path: picture as '.png', clip, captureBeyondViewport: false });
  await screen.click('Company: Asha. Click to edit.');
  // The first company's logo must not appear in the new one, though both have used the same window
  // storage.
  expect(await logo()).toBeUndefined();
  await screen.click('Update logo');
  await program.pickFile(`${DIALOG} input[type="file"]`, picture);
  await screen.shows(`${DIALOG} img`);
  await screen.click('Save logo');
  await screen.closed();

  await switchTo('My Company');
  await screen.shows('nav img');
  // The second value makes sure that the default currency differs from ৳; if they were equal, the
  // currency checks would prove nothing.
  expect([await logo(), firstCurrency === '৳']).toEqual([firstLogo, false]);
  await currency().toBe(firstCurrency);
  await switchTo('Asha');
  await screen.shows('nav img');
  expect(await logo()).toBe(`data:image/png;base64,${readFileSync(picture, 'base64')}`);
  await currency().toBe('৳');
});

test('a file from disk is opened, a backup becomes a company of its own, and a delete asks for the passcode', async () => {
  const userData = newDataFolder();
  // A company opened from a file is named after it, hence "Branch" below.
  const [branch, archive, letter] = ['Branch.vkf', 'branch.zip', 'letter.db'].map((name) => join(userData, name));
  await makeBigCompany(branch!, SMALL);
  writeFileSync(letter!, 'Dear Sir');
  const start = () => startProgram({ userData, route: '/switch-company' });
  const parties = (program: Program) => program.request('PARTIES_GET_LIST');
  let program = await start();
  async function pick(button: string, path?: string): Promise<void> {
    // The answer has to be in place before the click, because the click is what asks for the file.
    program.answers.chooseFile = () => path;
    await screen.click(button);
  }
  // Plain text is no company file. The restore is refused and the same run goes on.
  await pick('Restore Backup', letter);
  await screen.says('This backup could not be restored as a company: ');
  await pick('Open Company File', join(userData, 'borvik.sqlite'));
  await screen.says('"My Company" is already the open company.');
  await program.endsBy(() => pick('Open Company File', branch));

  program = await start();
  await screen.says('Firms in "Branch"');
  program.answers.chooseSavePath = () => archive;
  await screen.open('/debug/dump-db');
  await screen.click('Generate database dump');
  await expect.poll(() => program.request('BACKUP_STATUS_GET')).toMatchObject({ data: { lastBackupKind: 'manual' } });
  // Added after the backup was written, so it tells the two apart: the restored company has two
  // parties and Branch itself has three.
  await program.page.evaluate(() => window.borvik.parties.save({ fullName: 'Newcomer' }));
  await screen.open('/switch-company');
  await program.endsBy(() => pick('Restore Backup', archive));

  program = await start();
  expect(await parties(program)).toHaveLength(2);
  await program.endsBy(() => screen.click('Open', '[aria-label="Branch"]'));

  program = await start();
  expect(await parties(program)).toHaveLength(3);
  // My Company, Branch and the one restored from the backup.
  expect(await program.request('COMPANY_LIST')).toMatchObject({ companies: { length: 3 } });
  await (await program.page.waitForSelector('button[aria-pressed]'))!.click();
  await screen.says('Settings will now edit the business details of');
  await program.request('APP_LOCK_SET', { passcode: '2468' });
  await program.request('APP_LOCK_SWITCHES_SET', { enabled: true });
  await screen.click('More actions for My Company');
  await screen.click('Delete', MENU);
  await screen.click('Delete', DIALOG);
  await screen.says('Enter the app passcode to delete this company.', DIALOG);
  await screen.fill('Passcode', '1357');
  // A wrong passcode deletes nothing; it empties the field and leaves the question open for
  // another try.
  await screen.press('Enter');
  await screen.saysNoMore('Enter the app passcode');
  expect(await screen.fieldValue('Passcode')).toBe('');
  await screen.fill('Passcode', '2468');
  await screen.press('Enter');
  await screen.says('"My Company" was deleted from the list.');
});

test("the first start offers the previous generation's companies, and goes on in the one that was open there", async () => {
  const [userData, legacy] = [newDataFolder(), newDataFolder()];
  const path = join(legacy, 'shop.vkf');
  await makeBigCompany(path, SMALL);
  // Marks the shop as the company that was open in the older folder, which is why the new program
  // goes on in it.
  writePointer(legacy, path);
  // Lost has a name but no file, so it is shown as not found and cannot be copied.
  const names = { 'Old shop': path, Lost: join(legacy, 'lost.vkf') };
  writeFileSync(join(businessNamesDir(legacy), 'FileNames.json'), JSON.stringify(names));
  vi.stubEnv('BORVIK_V8_USERDATA_DIR', legacy);
  // Runs even when the test fails, so that later tests do not find the older folder through the
  // environment.
  onTestFinished(() => {
    vi.unstubAllEnvs();
    rmSync(legacy, { recursive: true });
  });

  const first = await startProgram({ userData });
  await screen.says('File not found', DIALOG);
  await first.endsBy(() => screen.click('Copy my companies from Borvik v8'));
  await startProgram({ userData, route: '/switch-company' });
  await screen.says('Firms in "Old shop"');
  await screen.click('More page actions');
  // Old shop is here already, so a second copy is listed under a different name instead of
  // replacing it.
  await screen.click('Copy companies from Borvik v8');
  await screen.click('Copy selected');
  await screen.says('Copied 1 company: Old shop (listed as');
});
